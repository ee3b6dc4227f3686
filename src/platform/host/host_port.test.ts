import { expect, it } from 'vitest'
import { HostError, HostPort, type PortTransport } from './host_port'

/** A host's end of the port that keeps what it was sent. */
function openPort() {
  const sent: string[] = []
  const transport: PortTransport = { send: text => sent.push(text), receive: () => {} }
  const port = new HostPort()
  const connected = port.connect(transport)
  const welcome = () => transport.receive('{"t":"welcome","platform":"ios","insets":{"top":44,"bottom":34}}')
  return { port, sent, connected, welcome, tell: (text: string) => transport.receive(text) }
}

const idOf = (call = '') => (JSON.parse(call) as { id: number }).id

it('holds early calls back until the handshake is done', async () => {
  const { port, sent, connected, welcome } = openPort()
  void port.call('kadu.base.bridge', 'isStressTest', {})
  expect(sent).toEqual(['{"t":"hello","version":1}'])
  welcome()
  expect((await connected).platform).toBe('ios')
  const call = `{"t":"call","id":${idOf(sent[1])},"channel":"kadu.base.bridge","method":"isStressTest","args":{}}`
  expect(sent[1]).toBe(call)
})

it('gives answers and errors to their calls, with long numbers whole', async () => {
  const { port, sent, welcome, tell } = openPort()
  welcome()
  const [first, second] = [port.call('a', 'one'), port.call('a', 'two')]
  // A client before has asked the same host, which answers late.
  tell('{"t":"answer","id":1,"value":{"uid":1002}}')
  tell(`{"t":"error","id":${idOf(sent[2])},"message":"no network"}`)
  tell(`{"t":"answer","id":${idOf(sent[1])},"value":{"version_id":9007199254740993,"uid":1001}}`)
  expect(await first).toEqual({ version_id: 9007199254740993n, uid: 1001 })
  await expect(second).rejects.toThrow(HostError)
})

it('keeps host calls for a handler that comes later, and removes only its own handler', async () => {
  const { port, sent, welcome, tell } = openPort()
  welcome()
  tell('{"t":"call","id":7,"channel":"kadu.message.bridge","method":"receivedMessage","args":{"type":"msg"}}')
  const seen: unknown[] = []
  const removeFirst = port.handle('kadu.message.bridge', (_, args) => void seen.push(args))
  port.handle('kadu.message.bridge', () => {
    throw new Error('odd message')
  })
  removeFirst()
  tell('{"t":"call","id":8,"channel":"kadu.message.bridge","method":"receivedMessage","args":null}')
  await Promise.resolve()
  expect(seen).toEqual([{ type: 'msg' }])
  expect(sent).toContain('{"t":"answer","id":7,"value":null}')
  expect(sent).toContain('{"t":"error","id":8,"message":"Error: odd message"}')
})
