// Brings what the project needs: its packages, and for the journeys a browser with Chinese and emoji fonts.
import { execFileSync, spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { brotliDecompressSync } from 'node:zlib'

const STAMP = 'node_modules/.installed'

export function installPackages() {
  const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
  if (existsSync(STAMP) && readFileSync(STAMP, 'utf8') === wanted) return
  console.log('Installing packages …')
  execFileSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  writeFileSync(STAMP, wanted)
}

const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe']
const ELSEWHERE = ['/Applications/Google Chrome.app/Contents/MacOS/Google Chrome']

/** The browser named in CHROMIUM, else the first one found on this machine. */
export function findChromium() {
  const onPath = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap(dir => BROWSERS.map(name => join(dir, name)))
  return [process.env.CHROMIUM, ...onPath, ...ELSEWHERE].find(path => path && existsSync(path))
}

const OLDEST = 'node_modules/@sparticuz/chromium/bin/chromium'

/** Chromium 92, the oldest web view that the client serves. There is a build for Linux only. */
export function oldestChromium() {
  if (process.platform !== 'linux' || process.arch !== 'x64') return undefined
  if (!existsSync(OLDEST)) {
    writeFileSync(`${OLDEST}.part`, brotliDecompressSync(readFileSync(`${OLDEST}.br`)), { mode: 0o755 })
    renameSync(`${OLDEST}.part`, OLDEST)
  }
  return OLDEST
}

const hasFonts = () => {
  const fonts = spawnSync('fc-list', [], { encoding: 'utf8' }).stdout ?? ''
  return /Noto Sans CJK|PingFang/.test(fonts) && /Emoji/.test(fonts)
}

/** True when the browser and the fonts are there. */
export function installChromium() {
  const onLinux = process.platform === 'linux'
  if (findChromium() && (!onLinux || hasFonts())) return true
  const packages = ['chromium', 'fonts-noto-cjk', 'fonts-noto-color-emoji']
  if (!existsSync('/etc/debian_version') || process.getuid?.() !== 0) {
    console.error(`The journeys need Chromium or Chrome${onLinux ? `; install: ${packages.join(' ')}` : ''}.`)
    return false
  }
  console.log('Installing Chromium and fonts …')
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
  const apt = args => execFileSync('apt-get', args, { env, stdio: ['ignore', 'ignore', 'inherit'] })
  apt(['update', '-q'])
  apt(['install', '-qy', '--no-install-recommends', ...packages])
  return true
}
