// Measures the built client as a person meets it. Times count only on a machine that does nothing else.
import { spawnSync } from 'node:child_process'
import { loadavg } from 'node:os'
import { findChromium, installChromium, installPackages } from './install.mjs'
import { BUDGET, compressedSize, entryScripts, ROOM_BUDGET, scriptsUntilRoom } from './sizes.mjs'

installPackages()
if (!installChromium()) process.exit(1)
spawnSync('npx', ['vite', 'build', '--logLevel=error'], {
  stdio: 'inherit',
  shell: process.platform === 'win32',
})
const { chromium } = await import('playwright-core')
const { preview } = await import('vite')
const server = await preview({ preview: { port: 0 }, logLevel: 'warn' })
const [address] = server.resolvedUrls.local
const browser = await chromium.launch({ executablePath: findChromium(), args: ['--js-flags=--expose-gc'] })

const report = (what, value, budget) =>
  console.log(`${what.padEnd(58)} ${value.padStart(10)}${budget ? `   at most ${budget}` : ''}`)
const milliseconds = value => `${Math.round(value)} ms`
const median = values => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]

async function open(settings) {
  const context = await browser.newContext({ viewport: { width: 375, height: 812 }, hasTouch: true })
  const page = await context.newPage()
  const started = performance.now()
  await page.goto(address + settings)
  return {
    page,
    context,
    app: page.frameLocator('iframe'),
    since: () => performance.now() - started,
  }
}

/** The time from opening the app to something that can be seen, the middle one of five. */
async function timeTo(settings, find) {
  const times = []
  for (let run = 0; run < 5; run++) {
    const { context, app, since } = await open(settings)
    await find(app).first().waitFor()
    times.push(since())
    await context.close()
  }
  return median(times)
}

report('Scripts of client.html, gzip', `${compressedSize(entryScripts()).toFixed(0)} kB`, String(BUDGET))
const untilRoom = compressedSize(scriptsUntilRoom())
report('Scripts until the first room is seen, gzip', `${untilRoom.toFixed(0)} kB`, String(ROOM_BUDGET))
report('Opening to the login page', milliseconds(await timeTo('', app => app.getByText('一键登录'))))
report('Opening to the home shell', milliseconds(await timeTo('?user=1001', app => app.getByRole('tab'))))

const { page, app } = await open('?user=1001')
const card = app.getByRole('button', { name: /的直播间/ }).first()
await card.waitFor()
// The last banner, popup and picture of the hall.
await page.waitForTimeout(4000)
const tapped = performance.now()
await card.tap()
await app.getByRole('img', { name: '直播画面' }).waitFor()
report('Tap on a room to its moving picture', milliseconds(performance.now() - tapped), '500 ms')

const session = await page.context().newCDPSession(page)
/** The least of five readings: messages go on coming between a collection and its reading. */
const heap = async () => {
  const sizes = []
  while (sizes.length < 5) {
    await session.send('HeapProfiler.collectGarbage')
    sizes.push((await session.send('Runtime.getHeapUsage')).usedSize)
  }
  return `${(Math.min(...sizes) / 1e6).toFixed(1)} MB`
}
const tracer = await browser.newBrowserCDPSession()
/** What each task of the page's main thread takes of the processor meanwhile: others on the machine do not count. */
async function tasksDuring(milliseconds) {
  const threads = new Map()
  const keep = ({ value }) => {
    for (const { name, pid, tid, args, dur = 0, tdur = dur } of value) {
      const thread = threads.get(`${pid} ${tid}`) ?? { tasks: [] }
      threads.set(`${pid} ${tid}`, thread)
      if (name === 'thread_name') thread.name = args.name
      else if (name === 'ThreadControllerImpl::RunTask') thread.tasks.push(tdur / 1000)
    }
  }
  tracer.on('Tracing.dataCollected', keep)
  const traceConfig = { recordMode: 'recordAsMuchAsPossible', includedCategories: ['toplevel'] }
  await tracer.send('Tracing.start', { transferMode: 'ReportEvents', traceConfig })
  await page.waitForTimeout(milliseconds)
  const complete = new Promise(resolve => tracer.once('Tracing.tracingComplete', resolve))
  await tracer.send('Tracing.end')
  await complete
  tracer.off('Tracing.dataCollected', keep)
  const work = ({ tasks }) => tasks.reduce((sum, task) => sum + task, 0)
  const pages = [...threads.values()].filter(({ name }) => name === 'CrRendererMain')
  return pages.toSorted((one, other) => work(other) - work(one))[0].tasks
}
await page.waitForTimeout(3000)
await page.evaluate(() => window.standInHost.flood(200, 70))
const early = await tasksDuring(20_000)
report('200 messages a second: memory at 20 s', await heap())
const tasks = [...early, ...(await tasksDuring(40_000))]
report('200 messages a second: memory at 60 s', await heap())
report('Tasks over 50 ms in that minute', String(tasks.filter(task => task > 50).length), '0')
report('The longest of them', milliseconds(Math.max(...tasks)))
console.log(`\nLoad of the machine: ${loadavg()[0].toFixed(1)}`)
await browser.close()
await server.close()
