/*
 * Starts the gateway's server on `PORT`, or on 8787 without one.
 */
import { createGateway } from '.'
import { startServer } from './server'

const { origin } = await startServer(createGateway(console.log), 'dist', Number(process.env.PORT ?? 8787))
console.log(`The built app and the demo shop: ${origin}`)
