import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

/** Another running back end keeps its world in the same file. */
export class FileInUse extends Error {
  constructor(readonly file: string, readonly pid: number) {
    super(`${file} 正由另一个后端（进程 ${pid}）使用`)
  }
}

export const lockOf = (file: string) => `${file}.lock`

function isAlive(pid: number): boolean {
  try {
    process.kill(pid, 0)
    return true
  }
  catch (error) {
    // The process of another user can't be reached, but it runs.
    return (error as NodeJS.ErrnoException).code === 'EPERM'
  }
}

function findHolder(file: string): number | undefined {
  try {
    const pid = Number(readFileSync(lockOf(file), 'utf8'))
    return pid && pid !== process.pid && isAlive(pid) ? pid : undefined
  }
  catch {
    return undefined
  }
}

/** Two back ends on one file would overwrite each other's records. A lock whose process is gone, as after a crash, is taken over. */
export function lock(file: string): void {
  const holder = findHolder(file)
  if (holder) throw new FileInUse(file, holder)
  try {
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(lockOf(file), String(process.pid))
  }
  catch {
    // As on a full disk. The world can't be written either then, and says so.
  }
}

export const unlock = (file: string): void => rmSync(lockOf(file), { force: true })
