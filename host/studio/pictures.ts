export interface Eyes {
  /** The skin between them. */
  lid: string
  /** [left, top, width, height] as parts of the picture's side. */
  left: [number, number, number, number]
  right: [number, number, number, number]
}

export interface PoseFile {
  file: string
  eyes: Eyes | null
}

interface PersonFiles {
  kind: string
  scene: string
  poses: Record<string, PoseFile> & { still: PoseFile }
}

interface PictureIndex {
  people: PersonFiles[]
  stages: Record<string, string>
}

/** The address of the folder that holds them, as the page knows it. */
let folder = ''

export function setFolder(address: string): void {
  folder = address
}

let index: Promise<PictureIndex> | null = null

export function loadIndex(): Promise<PictureIndex> {
  index ??= fetchAtLast(`${folder}index.json`).then(answer => answer.json())
  index.catch(() => {
    index = null
  })
  return index
}

/** Not kept: the browser has the file, and a scene draws from it only once. */
export async function loadPicture(file: string): Promise<ImageBitmap> {
  const answer = await fetchAtLast(folder + file)
  if (!answer.ok) throw new Error(`No picture "${file}"`)
  return createImageBitmap(await answer.blob())
}

/** A stream that begins where the network has a gap shows its picture after it. */
async function fetchAtLast(address: string): Promise<Response> {
  for (;;) {
    try {
      return await fetch(address)
    } catch {
      await new Promise(done => setTimeout(done, 1000))
    }
  }
}
