/** Whoever has cancelled his account may have no name any more. */
export const personName = (name: string | null | undefined): string => name || '未知用户'
