import { extensionOf, type Attachment } from '@/common/files'

/** An application keeps only the addresses of its files, so they are named by their order. */
export const toMaterials = (urls?: string[] | null): Attachment[] =>
  (urls ?? []).map((fileUrl, index) => ({ fileUrl, fileName: `附件${index + 1}.${extensionOf(fileUrl.split('?')[0]!)}` }))
