import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Plugin } from 'vite'
import { takeUpload, uploadPath } from './uploads.ts'
import { webPage } from './web_pages.ts'

/** The address the host names, and the one that clients use until they know it. */
const imagePaths = ['/host/image', '/imageproxy2/dimgm/scaleImage']

/** The stand-in host's network: scaled pictures, uploads and web pages. Files lie in public/host. */
function answer(request: IncomingMessage, response: ServerResponse, next: () => void): void {
  const url = new URL(request.url ?? '/', 'http://localhost')
  if (url.pathname.startsWith(uploadPath)) {
    void takeUpload(url, request, response)
  } else if (url.pathname.startsWith('/host/web/')) {
    response.setHeader('Content-Type', 'text/html; charset=utf-8')
    response.end(webPage(url))
  } else {
    // An unknown picture keeps its address, under which there is nothing.
    if (imagePaths.includes(url.pathname)) request.url = findPicture(url) ?? '/host/no-picture'
    next()
  }
}

/** "…?url=<picture>&w=…": gives the picture itself; the browser scales it. Only pictures of this server. */
function findPicture(url: URL): string | null {
  const picture = URL.parse(url.searchParams.get('url') ?? '', 'http://localhost')
  return picture && /^\/(host|assets)\//.test(picture.pathname) ? picture.pathname : null
}

export function standInServer(): Plugin {
  return {
    name: 'stand-in-host-server',
    configureServer: server => void server.middlewares.use(answer),
    configurePreviewServer: server => void server.middlewares.use(answer),
  }
}
