/** Records hold only the paths of the back end's own files. A phone loads its pages from another origin, so it gets whole addresses, and sends them back. */
import type { FastifyInstance } from 'fastify'

export const completeAddresses = (json: string, host = ''): string => json.replaceAll('"/h5/', `"http://${host}/h5/`)
const shortenAddresses = (json: string, host: string) => json.replaceAll(`"http://${host}/h5/`, '"/h5/')

export function translateAddresses(server: FastifyInstance): void {
  server.addHook('preValidation', async (request) => {
    if (request.body) request.body = JSON.parse(shortenAddresses(JSON.stringify(request.body), request.host))
  })
  server.addHook('onSend', async ({ host }, reply, payload) =>
    typeof payload === 'string' && String(reply.getHeader('content-type')).startsWith('application/json') ? completeAddresses(payload, host) : payload)
}
