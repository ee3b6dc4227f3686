import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { join, resolve } from 'node:path'
import type { Plugin } from 'vite'
import { activityPage } from './activity_pages.ts'
import { fileTypes } from './file_types.ts'
import { filterPack } from './filter_packs.ts'
import { readUrl } from './read_url.ts'
import { takeUpload, uploadPath } from './uploads.ts'
import { webPage } from './web_pages.ts'

/** The address of the picture service that the host names, and the one that clients use until they know it. */
const imagePaths = ['/host/image', '/imageproxy2/dimgm/scaleImage']

/** The stand-in host's network: scaled pictures, uploads and web pages. `folder` holds the files of public/. */
const answerFrom =
  (folder: string) =>
  (request: IncomingMessage, response: ServerResponse, next: (error?: unknown) => void): void => {
    let url = new URL(request.url ?? '/', 'http://localhost')
    const scales = imagePaths.includes(url.pathname)
    // Whoever has gone in the middle needs no answer.
    const giveUp = (error: unknown) => response.destroyed || next(error)
    // The picture itself will do: the browser scales it.
    if (scales) url = readUrl(url.searchParams.get('url') ?? '', url) ?? url
    if (url.pathname.startsWith(uploadPath)) {
      takeUpload(url, request, response).catch(giveUp)
    } else if (scales) {
      sendPicture(folder, url.pathname, response).catch(giveUp)
    } else if (url.pathname.startsWith('/host/filters/')) {
      const pack = filterPack(/(\w+)\.zip$/.exec(url.pathname)?.[1] ?? '')
      response.writeHead(pack ? 200 : 404, { 'Content-Type': 'application/zip' })
      response.end(pack || undefined)
    } else if (url.pathname.startsWith('/host/web/')) {
      sendPage(webPage(url), response)
    } else if (url.pathname.startsWith('/host/activity/')) {
      sendPage(activityPage(url), response)
    } else {
      next()
    }
  }

function sendPage(page: string, response: ServerResponse): void {
  response.setHeader('Content-Type', 'text/html; charset=utf-8')
  response.end(page)
}

/** Plain names only: nothing outside the two folders can be asked for. */
async function sendPicture(folder: string, path: string, response: ServerResponse): Promise<void> {
  const type = fileTypes[/^\/(?:host|assets)\/[\w/-]+\.(\w+)$/.exec(path)?.[1] ?? '']
  const picture = type && (await readFile(join(folder, path)).catch(() => null))
  if (picture) response.writeHead(200, { 'Content-Type': type, 'Cache-Control': 'max-age=3600' })
  else response.writeHead(404)
  response.end(picture || undefined)
}

export function standInServer(): Plugin {
  return {
    name: 'stand-in-host-server',
    // By default every page of this machine may read what lies here; file servers made for apps let none.
    config: () => ({ server: { cors: false } }),
    configureServer({ middlewares, config }) {
      middlewares.use(answerFrom(config.publicDir))
    },
    configurePreviewServer({ middlewares, config }) {
      middlewares.use(answerFrom(resolve(config.root, config.build.outDir)))
    },
  }
}
