// Records a canvas scene as an H.264 clip. The scene draws itself for any time from 0 to 1, so its end meets its start.
import { execFile } from 'node:child_process'
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'

const run = promisify(execFile)

/**
 * `scene(canvas, pictures)` runs in the browser and gives back `draw(t)`; `pictures` are SVG texts by name.
 * Gives { clip, still }: an MP4 and the sharpest picture of its first frame.
 */
export async function film(browser, { width, height, fps, seconds, scene, pictures, crf = 27 }) {
  const folder = await mkdtemp(join(tmpdir(), 'film-'))
  const count = fps * seconds
  let next = 0
  const worker = async () => {
    const page = await browser.newPage()
    await page.setContent('<canvas></canvas>')
    await page.evaluate(
      async ({ width, height, source, pictures }) => {
        const canvas = document.querySelector('canvas')
        Object.assign(canvas, { width, height })
        const images = {}
        for (const [name, svg] of Object.entries(pictures)) {
          images[name] = new Image()
          images[name].src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`
          await images[name].decode()
        }
        // biome-ignore lint/security/noGlobalEval: the scene is our own function, sent as text
        window.drawFrame = globalThis.eval(`(${source})`)(canvas, images)
      },
      { width, height, source: scene.toString(), pictures },
    )
    while (next < count) {
      const i = next++
      const data = await page.evaluate(t => {
        window.drawFrame(t)
        return document.querySelector('canvas').toDataURL('image/png')
      }, i / count)
      await writeFile(
        join(folder, `${String(i).padStart(4, '0')}.png`),
        data.slice(data.indexOf(',') + 1),
        'base64',
      )
    }
    await page.close()
  }
  try {
    await Promise.all(Array.from({ length: 6 }, worker))
    const clip = join(folder, 'clip.mp4')
    const input = ['-framerate', `${fps}`, '-i', join(folder, '%04d.png')]
    const coding = [
      '-c:v',
      'libx264',
      '-preset',
      'veryslow',
      '-crf',
      `${crf}`,
      '-pix_fmt',
      'yuv420p',
      '-movflags',
      '+faststart',
    ]
    await run('ffmpeg', ['-y', '-loglevel', 'error', ...input, ...coding, '-an', clip])
    return { clip: await readFile(clip), still: await readFile(join(folder, '0000.png')) }
  } finally {
    await rm(folder, { recursive: true })
  }
}
