/** Opens a film far enough to know its size and to take a picture from it. */
export async function openFilm(address: string): Promise<HTMLVideoElement> {
  const film = Object.assign(document.createElement('video'), { muted: true, preload: 'auto', src: address })
  await new Promise((loaded, failed) => {
    film.onloadeddata = loaded
    film.onerror = () => failed(new Error('视频无法读取'))
  })
  return film
}

/** What is seen now, as a photo. */
export function photograph(seen: CanvasImageSource, width: number, height: number): Promise<Blob> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  canvas.getContext('2d')?.drawImage(seen, 0, 0, width, height)
  return new Promise((done, failed) => {
    canvas.toBlob(photo => (photo ? done(photo) : failed(new Error('照片无法保存'))), 'image/jpeg', 0.9)
  })
}
