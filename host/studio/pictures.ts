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

export interface PersonFiles {
  kind: string
  scene: string
  poses: Record<string, PoseFile> & { still: PoseFile }
}

export interface PictureIndex {
  people: PersonFiles[]
  stages: Record<string, string>
}

/** The address of the folder that holds them, as the page knows it. */
let folder = ''

export function setFolder(address: string): void {
  folder = address
}

const known = new Map<string, Promise<ImageBitmap>>()
let index: Promise<PictureIndex> | null = null

export function loadIndex(): Promise<PictureIndex> {
  index ??= fetch(`${folder}index.json`).then(answer => answer.json())
  return index
}

/** Kept: the files are small, and rooms share them. */
export function loadPicture(file: string): Promise<ImageBitmap> {
  let picture = known.get(file)
  if (!picture) {
    picture = fetch(folder + file)
      .then(answer => {
        if (!answer.ok) throw new Error(`No picture "${file}"`)
        return answer.blob()
      })
      .then(blob => createImageBitmap(blob))
    known.set(file, picture)
    picture.catch(() => known.delete(file))
  }
  return picture
}
