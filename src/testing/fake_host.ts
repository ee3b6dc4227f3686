import { type HostFacts, hostPort, type PortMessage } from '../platform/host/host_port'
import { readJson, writeJson } from '../platform/host/port_text'

type HostMethod = ((args: never) => unknown) | unknown

/** What a channel's methods answer: a value, or a function of the arguments. A function that throws refuses. */
export type FakeChannels = Record<string, Record<string, HostMethod>>

interface HostCall {
  channel: string
  method: string
  args: unknown
}

/** A host for tests. Methods that it does not know answer null. */
export interface FakeHost {
  /** Every call so far, in order. */
  calls: HostCall[]
  /** The arguments of each call of a method, on whatever channel. */
  argsOf(method: string): unknown[]
  /** The parameters of each request to a service. */
  paramsOf(service: string): unknown[]
  /** The texts that it was asked to show. */
  toasts(): string[]
  /** Changes or adds answers. */
  answer(channels: FakeChannels): void
  /** Calls the client, as the host does; completes with the client's answer. */
  call(channel: string, method: string, args?: unknown): Promise<unknown>
}

/** Puts a host at the other end of the port that answers at once. Everything passes through JSON, as in the app. */
export function fakeHost(channels: FakeChannels = {}, facts: Partial<HostFacts> = {}): FakeHost {
  const answers: FakeChannels = {}
  const calls: HostCall[] = []
  const waiting = new Map<number, { resolve: (value: unknown) => void; reject: (reason: Error) => void }>()
  let nextId = 1
  const tell = (message: PortMessage) => transport.receive(writeJson(message))
  const transport = {
    receive: (_text: string) => {},
    send(text: string) {
      const message = readJson(text) as PortMessage
      if (message.t === 'call') {
        const { id, channel, method, args } = message
        calls.push({ channel, method, args })
        void answerOf(answers[channel]?.[method], args).then(
          value => tell({ t: 'answer', id, value: value ?? null }),
          error => tell({ t: 'error', id, message: error instanceof Error ? error.message : String(error) }),
        )
      } else if (message.t === 'answer') waiting.get(message.id)?.resolve(message.value)
      else if (message.t === 'error') waiting.get(message.id)?.reject(new Error(message.message))
    },
  }
  const host: FakeHost = {
    calls,
    argsOf: method => calls.filter(call => call.method === method).map(call => call.args),
    paramsOf: service =>
      calls
        .map(({ args }) => args as { key?: string; params?: unknown } | null)
        .filter(args => args?.key === service)
        .map(args => args?.params),
    toasts: () => host.argsOf('makeToast').map(args => (args as { label: string }).label),
    answer(more) {
      for (const [channel, methods] of Object.entries(more))
        answers[channel] = { ...answers[channel], ...methods }
    },
    call: (channel, method, args = null) =>
      new Promise((resolve, reject) => {
        const id = nextId++
        waiting.set(id, { resolve, reject })
        tell({ t: 'call', id, channel, method, args })
      }),
  }
  host.answer(channels)
  void hostPort.connect(transport)
  tell({ t: 'welcome', platform: 'android', insets: { top: 0, bottom: 0 }, ...facts })
  return host
}

async function answerOf(answer: HostMethod, args: unknown): Promise<unknown> {
  return typeof answer === 'function' ? answer(args as never) : answer
}

/** The answers of services, by their keys, as the base channel's two request methods. */
export function fakeServices(services: Record<string, HostMethod>): FakeChannels {
  const ask = ({ key, params }: { key: string; params: unknown }) => answerOf(services[key], params)
  return { 'kadu.base.bridge': { ntHttpGet: ask, ntHttpPost: ask } }
}
