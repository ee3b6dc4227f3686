// Draws many pictures at once: they are laid out on sheets, photographed by Chromium and cut apart.
import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { delimiter, join } from 'node:path'
import { chromium } from 'playwright-core'
import sharp from 'sharp'

// Pixels of one photograph.
const SHEET_WIDTH = 3720
const SHEET_HEIGHT = 3000
const GAP = 4

/** CHROMIUM names the browser; otherwise it is looked for where commands are. */
function findChromium() {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const names = ['chromium', 'chromium-browser', 'google-chrome']
  const files = names.flatMap(name => folders.map(folder => join(folder, name)))
  return [process.env.CHROMIUM, ...files].find(file => file && existsSync(file))
}

export async function openBrowser() {
  const executablePath = findChromium()
  if (!executablePath) throw new Error('Chromium is missing: install it, or name it in CHROMIUM')
  return chromium.launch({
    executablePath,
    args: ['--font-render-hinting=none', '--allow-file-access-from-files'],
  })
}

/** The faces of numbers and titles, as style text with the fonts inside. */
export async function fontFaces() {
  const faces = []
  for (const [style, weight] of [
    ['normal', 600],
    ['normal', 700],
    ['normal', 800],
    ['italic', 700],
    ['italic', 800],
  ]) {
    faces.push(await face('Barlow', `barlow/files/barlow-latin-${weight}-${style}.woff2`, weight, style))
  }
  const title = '@fontsource/zcool-qingke-huangyou'
  const css = await readFile(new URL(`../node_modules/${title}/400.css`, import.meta.url), 'utf8')
  const folder = new URL(`../node_modules/${title}/`, import.meta.url)
  // The Chinese face comes in a hundred pieces by character range; the browser picks what it needs.
  const pieces = css.replaceAll(/url\(\.\/([^)]+)\)/g, (_, file) => `url(${new URL(file, folder)})`)
  return faces.join('') + pieces
}

async function face(family, file, weight, style) {
  const data = await readFile(new URL(`../node_modules/@fontsource/${file}`, import.meta.url), 'base64')
  return `@font-face{font-family:${family};font-weight:${weight};font-style:${style};src:url(data:font/woff2;base64,${data})}`
}

/**
 * Draws pictures of the form { w, h, body, scale = 3 } and gives each its raw pixels as a sharp image.
 * `body` is SVG or HTML text of w × h points. The emoji set has hard edges where parts overlap: pictures that
 * are seen large are drawn `fine` times as large and made smaller.
 */
export async function render(browser, pictures) {
  const images = new Map()
  const byScale = groupBy(pictures, p => (p.scale ?? 3) * (p.fine ?? 1))
  const jobs = []
  for (const [scale, group] of byScale) for (const sheet of layOut(group, scale)) jobs.push({ scale, sheet })
  const fonts = await fontFaces()
  const worker = async () => {
    for (let job = jobs.pop(); job; job = jobs.pop()) {
      const { scale, sheet } = job
      const context = await browser.newContext({
        deviceScaleFactor: scale,
        viewport: { width: Math.ceil(sheet.width), height: Math.ceil(sheet.height) },
      })
      const page = await context.newPage()
      await page.goto(new URL('sheet.html', import.meta.url).href)
      const cells = sheet.cells.map(
        ({ x, y, picture }) =>
          `<div style="position:absolute;overflow:hidden;left:${x}px;top:${y}px;width:${picture.w}px;height:${picture.h}px">${picture.body}</div>`,
      )
      await page.setContent(`<style>${fonts}body{margin:0}svg{display:block}</style>${cells.join('')}`, {
        timeout: 300_000,
      })
      await page.evaluate(() => document.fonts.ready)
      const shot = await page.screenshot({ omitBackground: true, timeout: 300_000 })
      await context.close()
      for (const { x, y, picture } of sheet.cells) {
        const area = {
          left: Math.round(x * scale),
          top: Math.round(y * scale),
          width: Math.round(picture.w * scale),
          height: Math.round(picture.h * scale),
        }
        const drawn = await sharp(shot).extract(area).png({ compressionLevel: 1 }).toBuffer()
        images.set(
          picture,
          picture.fine ? sharp(drawn).resize(Math.round(area.width / picture.fine)) : sharp(drawn),
        )
      }
    }
  }
  await Promise.all(Array.from({ length: 6 }, worker))
  return images
}

const groupBy = (list, key) => {
  const groups = new Map()
  for (const item of list) groups.set(key(item), [...(groups.get(key(item)) ?? []), item])
  return groups
}

/** Rows from the tallest to the lowest; every picture begins on a whole point. */
function layOut(pictures, scale) {
  const sheets = []
  let sheet = null
  let [x, y, rowHeight] = [0, 0, 0]
  for (const picture of [...pictures].sort((a, b) => b.h - a.h)) {
    if (sheet && (x + picture.w) * scale > SHEET_WIDTH) [x, y, rowHeight] = [0, y + rowHeight + GAP, 0]
    if (!sheet || (y + picture.h) * scale > SHEET_HEIGHT) {
      sheet = { cells: [], width: 0, height: 0 }
      sheets.push(sheet)
      ;[x, y, rowHeight] = [0, 0, 0]
    }
    sheet.cells.push({ x, y, picture })
    sheet.width = Math.max(sheet.width, x + picture.w)
    sheet.height = Math.max(sheet.height, y + picture.h)
    rowHeight = Math.max(rowHeight, Math.ceil(picture.h))
    x += Math.ceil(picture.w) + GAP
  }
  return sheets
}
