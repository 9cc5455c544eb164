import { calculations, processValue, type Calculation, type Processed, type WorkerAnswer, type WorkerRequest } from './calculations'

const answer = (message: WorkerAnswer) => postMessage(message)

function processBusinessData(values: number[]): Processed {
  const start = performance.now()
  const step = Math.ceil(values.length / 20)
  const data = values.map((value, i) => {
    if (i % step === 0) answer({ type: 'progress', progress: Math.round(i / values.length * 100) })
    return processValue(value)
  })
  answer({ type: 'progress', progress: 100 })
  return { time: Math.ceil(performance.now() - start), data }
}

function compute({ type, data }: WorkerRequest): unknown {
  if (type === 'processBusinessData') return processBusinessData(data as number[])
  if (!Object.hasOwn(calculations, type)) throw new Error(`未知的操作类型: ${type}`)
  return calculations[type as Calculation](data as never)
}

addEventListener('message', ({ data: request }: MessageEvent<WorkerRequest>) => {
  try {
    answer({ type: 'result', operation: request.type, result: compute(request), originalData: request.data })
  }
  catch (error) {
    answer({ type: 'error', error: (error as Error).message })
  }
})
