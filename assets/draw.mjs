// Draws every picture of the product again. `node draw.mjs` draws all, `node draw.mjs level hall_` only names that contain a word.
import { execFileSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { mkdir, readdir, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'

const here = fileURLToPath(new URL('.', import.meta.url))
if (!existsSync(`${here}node_modules`)) {
  execFileSync('npm', ['install', '--no-package-lock', '--no-audit', '--no-fund'], {
    cwd: here,
    stdio: 'inherit',
  })
}

const { openBrowser, render } = await import('./kit/render.mjs')
const { default: sharp } = await import('sharp')
const anew = process.argv.includes('--anew')
const words = process.argv.slice(2).filter(word => word !== '--anew')
const wanted = name => words.length === 0 || words.some(word => name.includes(word))

const browser = await openBrowser()
try {
  const pictures = []
  const makers = []
  for (const file of (await readdir(`${here}recipes`)).sort()) {
    if (!file.endsWith('.mjs')) continue
    const recipe = await import(`./recipes/${file}`)
    for (const [name, picture] of Object.entries(recipe.pictures ?? {})) {
      if (wanted(name)) pictures.push({ name, ...(typeof picture === 'function' ? picture() : picture) })
    }
    for (const [name, make] of Object.entries(recipe.files ?? {})) if (wanted(name)) makers.push([name, make])
  }
  const images = await render(browser, pictures)
  await Promise.all(
    pictures.map(async picture => {
      const data = await encode(picture, images.get(picture))
      if (anew || !(await looksAsBefore(picture.name, data))) await save(picture.name, data)
    }),
  )
  for (const [name, make] of makers) await save(name, await make({ browser }))
  console.log(`${pictures.length + makers.length} files drawn`)
} finally {
  await browser.close()
}

/** Pictures marked `smooth` keep all their colours: a palette shows steps in large soft gradients. */
function encode({ name, quality, smooth }, image) {
  if (name.endsWith('.webp'))
    return image.webp({ quality: quality ?? 82, effort: 6, alphaQuality: 90 }).toBuffer()
  if (/\.jpe?g$/.test(name)) {
    return image
      .flatten({ background: '#fff' })
      .jpeg({ quality: quality ?? 82, mozjpeg: true })
      .toBuffer()
  }
  return image.png({ palette: !smooth, quality: quality ?? 92, effort: 10, compressionLevel: 9 }).toBuffer()
}

/**
 * Edges and letters come out a shade different from run to run. A picture that looks the same keeps its file,
 * so that only real changes are committed. `--anew` writes it in any case, for changes too small to count.
 */
async function looksAsBefore(name, data) {
  const file = `${here}../public/${name}`
  if (!existsSync(file)) return false
  const [before, after] = await Promise.all([pixels(file), pixels(data)])
  if (before.length !== after.length) return false
  let sum = 0
  let strong = 0
  for (let i = 0; i < after.length; i++) {
    const change = Math.abs(before[i] - after[i])
    sum += change
    if (change > 48) strong++
  }
  return sum / after.length < 1.5 && strong / after.length < 0.01
}

function pixels(source) {
  return sharp(source).flatten({ background: '#888' }).removeAlpha().raw().toBuffer()
}

/** Names are paths under `public/`. */
async function save(name, data) {
  const file = `${here}../public/${name}`
  await mkdir(dirname(file), { recursive: true })
  await writeFile(file, data)
}
