import { element } from './element'
import type { PhoneFiles } from './files'
import { openFilm, photograph } from './film'
import type { Screens } from './phone'

type MediaKind = 'image' | 'video'

const numbered = (count: number, name: (number: string) => string) =>
  Array.from({ length: count }, (_, index) => name(String(index + 1).padStart(2, '0')))

/** What has been taken with this phone. The last film is too short to be published. */
const taken: Record<MediaKind, string[]> = {
  image: [...numbered(12, number => `gallery/g${number}.jpg`), 'gallery/cat.gif'],
  video: ['films/f05.mp4', 'films/f07.mp4', 'films/f08.mp4'],
}
const views = ['covers/c59.webp', 'album/p59.webp', 'stages/beach.webp', 'stages/garden.webp']
let shots = 0

/** Lets the person choose something from the gallery: its path, or null when they close it. */
export async function choose(
  screens: Screens,
  files: PhoneFiles,
  site: string,
  kind: MediaKind,
): Promise<string | null> {
  let path: string | null = null
  const cells = taken[kind].map((name, index) => {
    const address = site + name
    return element(
      'button',
      {
        type: 'button',
        ariaLabel: `${kind === 'image' ? '照片' : '视频'} ${index + 1}`,
        onclick: () => {
          path = files.list(address)
          screen.close()
        },
      },
      element('img', { src: address.replace('.mp4', '.webp'), alt: '' }),
    )
  })
  const screen = screens.open('相册', element('div', { className: `gallery ${kind}` }, ...cells))
  await screen.closed
  return path
}

/** Shows what is before the camera until the person takes it, or closes the camera. */
export async function shoot(
  screens: Screens,
  files: PhoneFiles,
  site: string,
  kind: MediaKind,
): Promise<string | null> {
  const view = element('img', { src: site + views[shots++ % views.length], alt: '' })
  let photo: Promise<Blob> | null = null
  const shutter = element('button', {
    type: 'button',
    ariaLabel: kind === 'image' ? '拍摄' : '录制',
    onclick: () => {
      photo = photograph(view, view.naturalWidth, view.naturalHeight)
      screen.close()
    },
  })
  const screen = screens.open('相机', element('div', { className: 'camera' }, view, shutter))
  await screen.closed
  if (!photo) return null
  return kind === 'image' ? files.keep(await photo, 'jpg') : files.list(`${site}films/f05.mp4`)
}

/** What the client is told of a file. It gets no picture with more than so many pixels. */
export async function describe(files: PhoneFiles, path: string, kind: MediaKind, pixels: number) {
  const url = files.addressOf(path)
  const data = await files.read(path)
  if (kind === 'image') {
    const picture = await createImageBitmap(data)
    const { width, height } = picture
    const factor = Math.sqrt(pixels / (width * height))
    if (factor >= 1) return { path, url, size: data.size, width, height }
    const smaller = await photograph(picture, Math.floor(width * factor), Math.floor(height * factor))
    return describe(files, files.keep(smaller, 'jpg'), kind, pixels)
  }
  const { videoWidth: width, videoHeight: height, duration } = await openFilm(url)
  return { path, url, size: data.size, width, height, duration: Math.round(duration * 1000) }
}
