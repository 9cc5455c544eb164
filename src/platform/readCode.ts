import CodeWorker from './codeWorker?worker'

let worker: Worker | undefined

function ask(picture: Blob | ImageBitmap): Promise<string> {
  const reader = worker ??= new CodeWorker()
  return new Promise((resolve, reject) => {
    reader.onmessage = ({ data }) => resolve(data)
    reader.onerror = ({ message }) => {
      // The network may have been lost while the reader loaded, so the next picture gets a new one.
      reader.terminate()
      worker = undefined
      reject(new Error(`Codes can't be read: ${message}`))
    }
    reader.postMessage(picture, picture instanceof Blob ? [] : [picture])
  })
}

let last: Promise<unknown> = Promise.resolve()

/**
 * The text of the QR code in a picture, the empty text when it shows none.
 * A worker reads one picture after the other, so that the page stays quick meanwhile.
 */
export function readCode(picture: Blob | ImageBitmap): Promise<string> {
  const answer = last.then(() => ask(picture))
  last = answer.catch(() => {})
  return answer
}

/** Loads the reader, so that it is there when the first picture is. */
export const prepareReader = (): Promise<unknown> => readCode(new Blob())
