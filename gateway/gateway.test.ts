/*
 * Tests the gateway over real HTTP: how it names and refuses operations, and how it serves
 * pictures. A further test checks that joinAreas rejects a duplicate without any server.
 */
import { expect, it, onTestFinished } from 'vitest'
import { createGateway } from '.'
import { shell } from './areas/shell'
import { joinAreas } from './handlers'
import { startServer } from './server'

/**
 * Every call starts a server with a fresh shop, closed when the test ends, even if it fails.
 */
async function start() {
  const { origin, close } = await startServer(createGateway(), 'gateway/pictures')
  onTestFinished(close)
  return origin
}

// The codes are those inside the JSON reply. "toString" gets 501 because only the handlers' own
// keys count as operations, not inherited ones.
it.each([
  ['1', 'module=app&action=index&app=footer&access_id=unknown', 200],
  ['1', 'module=app&action=index&m=footer', 501],
  ['1', 'module=app&action=index&app=footer&m=footer', 501],
  ['1', 'module=app&action=mch&app=agreement', 501],
  ['1', 'module=app&action=mch&m=agreement', 200],
  ['1', 'module=app&action=pay&app=wallet_pay', 501],
  ['1', 'module=app&action=pay&app=wallet_pay&m=wallet_pay', 203],
  ['null', 'module=app&action=index&app=footer', 400],
  ['1', 'api=toString', 501],
  ['1', 'api=app/index/footer', 501],
  ['1', 'module=app&action=login&app=chang_pid&pid=user1003', 203],
  ['1', 'module=app&action=login&app=token&access_id=unknown', 500],
])('store %s answers %s with code %i', async (store, form, code) => {
  const response = await fetch(`${await start()}/gw?store_id=${store}`, {
    method: 'POST',
    body: new URLSearchParams(form),
  })
  // An unexpected error is answered in plain text, so json() would throw: even the 500 in the
  // table is a handler's reply.
  expect(await response.json()).toHaveProperty('code', code)
})

it('does not start when two areas answer one operation', () => {
  expect(() => joinAreas({ shell, other: { 'app/index/footer': shell['app/index/footer'] } })).toThrow(
    'app/index/footer',
  )
})

// The slash is encoded because fetch would resolve a plain "../" before sending.
it('serves its pictures and nothing outside their folder', async () => {
  const origin = await start()
  expect((await fetch(`${origin}/pic/images/icon1/landing_logo2x.png`)).status).toBe(200)
  expect((await fetch(`${origin}/pic/..%2findex.ts`)).status).toBe(404)
})
