import calculateWorkerUrl from './calculateWorker?worker&url'

interface StatusRecord { status: 'running' | 'error' | 'terminated', createdAt: Date, lastActive: Date, terminatedAt?: Date, error?: string }

/** The build renames scripts, so their paths are looked up here. */
const builtScripts: Record<string, string> = { '/utils/calculate-worker': calculateWorkerUrl }

const noRecord = { status: 'unknown', createdAt: null, lastActive: null, terminatedAt: null, error: null } as const
const log = (...parts: unknown[]) => console.log('at demo/workjs:', ...parts)

/** Starts background workers under names, and remembers what became of each. */
export class WorkerManager {
  /** The workers that are held. A caller may look one up and replace its handlers. */
  readonly workers = new Map<string, Worker>()
  private readonly records = new Map<string, StatusRecord>()
  /** The temporary scripts of workers that were made from a routine. */
  private readonly resources = new WeakMap<Worker, string>()

  createWorker(name: string, script: string | (() => void), options: WorkerOptions = {}): Worker {
    this.terminateWorker(name)
    const worker = this.start(name, script, options)
    this.records.set(name, { status: 'running', createdAt: new Date(), lastActive: new Date() })
    worker.onerror = (event) => {
      console.error(`at demo/workjs: Worker ${name} error:`, event)
      this.workers.delete(name)
      this.update(name, { status: 'error', error: event.message, lastActive: new Date() })
    }
    worker.onmessage = ({ data }) => {
      log(`Worker ${name} message:`, data)
      this.update(name, { lastActive: new Date() })
    }
    this.workers.set(name, worker)
    log(`Worker ${name} created. Total workers: ${this.workers.size}`)
    return worker
  }

  postMessage(name: string, data: unknown): void {
    const worker = this.workers.get(name)
    if (!worker) throw new Error(`Worker "${name}" 不存在`)
    this.update(name, { lastActive: new Date() })
    worker.postMessage(data)
  }

  terminateWorker(name: string): void {
    if (this.stop(name)) log(`Worker ${name} terminated. Total workers: ${this.workers.size}`)
  }

  terminateAllWorkers(): void {
    for (const name of this.workers.keys()) {
      this.stop(name)
      log(`Worker "${name}" 已终止`)
    }
    log('All workers terminated')
  }

  getWorkerStatus = (name: string) => ({ name, exists: this.workers.has(name), ...this.records.get(name) ?? noRecord })
  getAllWorkersStatus = () => [...this.workers.keys()].map(this.getWorkerStatus)
  isWorkerRunning = (name: string): boolean => this.records.get(name)?.status === 'running'
  getWorkerCount = (): number => this.workers.size

  private start(name: string, script: unknown, options: WorkerOptions): Worker {
    try {
      if (typeof script === 'string') return new Worker(builtScripts[script] ?? script, { type: 'module', ...options })
      if (typeof script !== 'function') throw new TypeError('Invalid script type. Expected string or function.')
      const url = URL.createObjectURL(new Blob([`(${script})()`], { type: 'text/javascript' }))
      const worker = new Worker(url, options)
      this.resources.set(worker, url)
      return worker
    }
    catch (cause) {
      const { message } = cause as Error
      console.error(`at demo/workjs: 创建 Worker "${name}" 失败:`, message)
      throw new Error(`创建 Worker 失败: ${message}`, { cause })
    }
  }

  /** Returns whether a worker of that name was held. */
  private stop(name: string): boolean {
    const worker = this.workers.get(name)
    if (!worker) return false
    const url = this.resources.get(worker)
    if (url) URL.revokeObjectURL(url)
    worker.terminate()
    this.update(name, { status: 'terminated', terminatedAt: new Date() })
    return this.workers.delete(name)
  }

  private update(name: string, changes: Partial<StatusRecord>) {
    this.records.set(name, { ...this.records.get(name)!, ...changes })
  }
}

export const workJS = new WorkerManager()
