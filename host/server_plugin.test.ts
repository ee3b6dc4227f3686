import { once } from 'node:events'
import { createServer, type RequestListener, request, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { standInServer } from './server_plugin'

let server: Server
let port: number
const picture = { 'Content-Type': 'image/png' }

beforeAll(async () => {
  let answer: RequestListener = () => {}
  const plugin = standInServer() as unknown as { configureServer(vite: object): void }
  plugin.configureServer({
    config: { publicDir: 'public' },
    middlewares: { use: (handler: typeof answer) => (answer = handler) },
  })
  server = createServer((...call) => answer(...call)).listen(0, '127.0.0.1')
  await once(server, 'listening')
  port = (server.address() as AddressInfo).port
})
afterAll(() => server.close())

/** The status of the answer to an upload. `sends` tells how much of it comes. */
async function upload(headers: object, sends = 'all'): Promise<number | undefined> {
  const sent = request({
    port,
    host: '127.0.0.1',
    method: 'POST',
    path: '/host/upload',
    headers: { ...headers },
  })
  const answer = once(sent, 'response')
  if (sends === 'all') sent.end('picture')
  else sent.flushHeaders()
  const [{ statusCode }] = await answer
  sent.destroy()
  return statusCode
}

it('goes on after an upload that broke off', async () => {
  const broken = request({ port, host: '127.0.0.1', method: 'POST', path: '/host/upload', headers: picture })
  broken.on('error', () => {})
  broken.setHeader('Content-Length', 100)
  broken.write('pic')
  await once(server, 'request')
  broken.destroy()
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(await upload(picture)).toBe(200)
})

it.each([
  ['no picture', { 'Content-Type': 'text/plain' }, 415],
  ['a drawing', { 'Content-Type': 'image/svg+xml' }, 415],
  ['what is too large', { ...picture, 'Content-Length': 50_000_001 }, 415],
  ['what has no size', { ...picture, 'Transfer-Encoding': 'chunked' }, 415],
  ['what another website sends', { ...picture, Origin: 'https://other.cn' }, 403],
  ['what a page without a site sends', { ...picture, Origin: 'null' }, 403],
])('refuses %s before it has come', async (_, headers, status) => {
  expect(await upload(headers, 'nothing')).toBe(status)
})

it('gives an upload back in parts, as an iPhone asks for a film', async () => {
  const site = `http://127.0.0.1:${port}`
  const path = await fetch(`${site}/host/upload`, { method: 'POST', headers: picture, body: 'picture' })
  const file = `${site}/${await path.text()}`
  const ask = async (Range: string) => {
    const answer = await fetch(file, { headers: { Range } })
    return [answer.status, answer.headers.get('content-range'), await answer.text()]
  }
  expect(await ask('bytes=0-1')).toEqual([206, 'bytes 0-1/7', 'pi'])
  expect(await ask('bytes=3-')).toEqual([206, 'bytes 3-6/7', 'ture'])
  expect(await (await fetch(file)).text()).toBe('picture')
})
