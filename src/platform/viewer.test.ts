import { expect, test, vi } from 'vitest'
import { viewFile } from './viewer'

const written = vi.hoisted(() => new Map<string, string>())
vi.mock('@capacitor/file-viewer', () => ({ FileViewer: { openDocumentFromLocalPath: () => {} } }))
vi.mock('@capacitor/filesystem', () => {
  const append = ({ path, data }: { path: string, data: string }) => ({ uri: written.set(path, (written.get(path) ?? '') + atob(data)) && path })
  return { Directory: { Cache: 'CACHE' }, Filesystem: { writeFile: append, appendFile: append } }
})

test('a file is written whole under its name, which can\'t lead out of the folder or be too long for it', async () => {
  const content = 'abcdefg'.repeat(500_000)
  await viewFile(new Blob([content]), '../../合同.pdf')
  expect([...written.keys()]).toEqual(['documents/__.._合同.pdf'])
  expect([...written.values()][0] === content).toBe(true)
  await viewFile(new Blob(), `${'约'.repeat(120)}.pdf`)
  expect([...written.keys()][1]).toBe(`documents/${'约'.repeat(56)}.pdf`)
})
