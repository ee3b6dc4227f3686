// What browsers have got since the types that tsconfig.json names. It is filled in (`filled_in.ts`), or whoever uses it
// does without where it is missing.

interface HTMLElement {
  inert: boolean
}

interface CanvasPath {
  /** With one radius for all corners. */
  roundRect(x: number, y: number, width: number, height: number, radius?: number): void
}

interface ScrollToOptions {
  behavior?: ScrollBehavior | 'instant'
}

interface Navigator {
  /** iOS has it since 16.4. */
  readonly userActivation?: { readonly isActive: boolean }
}

/** Only a host that runs in a browser takes canvases: Chromium has had them for long, iOS since 16.4. */
declare class OffscreenCanvas extends EventTarget {
  constructor(width: number, height: number)
  width: number
  height: number
  /** Not there: it lets the type go wherever an `ImageBitmap` can be drawn or sent. */
  readonly close: never
  transferToImageBitmap(): ImageBitmap
  getContext(kind: '2d', options?: CanvasRenderingContext2DSettings): OffscreenCanvasRenderingContext2D | null
}

interface OffscreenCanvasRenderingContext2D extends Omit<CanvasRenderingContext2D, 'canvas'> {
  readonly canvas: OffscreenCanvas
}

interface HTMLCanvasElement {
  transferControlToOffscreen(): OffscreenCanvas
}

interface HTMLVideoElement {
  /** Only the host calls it. iOS has it since 15.4. */
  requestVideoFrameCallback(callback: () => void): number
}

/** The back key of an Android phone, for the host's own screens. */
declare class CloseWatcher extends EventTarget {
  destroy(): void
}

/** The app's own files. Without them the file cache keeps its index in memory. */
interface StorageManager {
  getDirectory(): Promise<FileSystemDirectoryHandle>
}

interface FileSystemDirectoryHandle {
  entries(): AsyncIterable<[name: string, entry: { kind: 'file' | 'directory' }]>
  getDirectoryHandle(name: string, options?: { create: boolean }): Promise<FileSystemDirectoryHandle>
  getFileHandle(name: string, options?: { create: boolean }): Promise<FileSystemFileHandle>
  removeEntry(name: string): Promise<void>
}

interface FileSystemFileHandle {
  getFile(): Promise<File>
  createSyncAccessHandle(): Promise<{ write(data: Uint8Array): number; flush(): void; close(): void }>
}

interface IDBDatabase {
  /** Browsers that do not know the options always write to the disk. */
  transaction(
    stores: string,
    mode: IDBTransactionMode,
    options: { durability: 'strict' | 'relaxed' },
  ): IDBTransaction
}
