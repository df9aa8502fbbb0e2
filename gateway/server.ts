import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { send, type Gateway } from '.'
import { findFile } from './pictures'

/** Serves a built app from `folder` with the gateway behind it. Port 0 takes a free one. */
export async function startServer(gateway: Gateway, folder: string, port = 0) {
  const server = createServer((request, response) =>
    gateway.middleware(request, response, async ({ pathname }) =>
      send(response, await findFile(folder, pathname === '/' ? 'index.html' : pathname)),
    ),
  )
  await once(server.listen(port, '127.0.0.1'), 'listening')
  return {
    origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    close: () => server.close().closeAllConnections(),
  }
}
