import { onBeforeUnmount } from 'vue'
import type { WorkerAnswer } from './calculations'
import { workJS } from './workjs'

/** One named worker of a demo page. Workers outlive pages, so the page stops all of them when it closes. */
export function useDemoWorker(name: string) {
  onBeforeUnmount(() => workJS.terminateAllWorkers())

  /** Replaces the manager's handlers. */
  function listen(handleAnswer: (answer: WorkerAnswer) => void, handleError?: (event: ErrorEvent) => void) {
    const worker = workJS.workers.get(name)!
    worker.onmessage = ({ data }) => handleAnswer(data)
    if (handleError) worker.onerror = handleError
  }

  return {
    create: () => void workJS.createWorker(name, '/utils/calculate-worker'),
    terminate: () => workJS.terminateWorker(name),
    getStatus: () => workJS.getWorkerStatus(name),
    post: (type: string, data: unknown) => workJS.postMessage(name, { type, data }),
    listen,
  }
}

export const randomBetween = (min: number, max: number): number => min + Math.floor(Math.random() * (max - min + 1))
export const randomNumbers = (length: number, max: number): number[] => Array.from({ length }, () => randomBetween(0, max))

/** How much sooner the worker was done than the main thread. It is negative when the worker took longer. */
export const formatGain = (mainThreadTime: number, workerTime: number): string => `${((mainThreadTime - workerTime) / mainThreadTime * 100).toFixed(2)}%`

export const basicSample = (name: string): string => `import { workJS } from './workjs'

// 1. 创建 Worker
workJS.createWorker('${name}', '/utils/calculate-worker')

// 2. 发送任务
workJS.postMessage('${name}', { type: 'calculateSum', data: [1, 2, 3, 4, 5] })

// 3. 取得 Worker
const worker = workJS.workers.get('${name}')

// 4. 接收结果
worker.onmessage = ({ data }) => console.log(data.result)

// 5. 用完后终止
workJS.terminateWorker('${name}')`
