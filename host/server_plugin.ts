import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Plugin } from 'vite'
import { webPage } from './web_pages'

type Next = () => void

/** The address the host names, and the one that clients use until they know it. */
const imagePaths = ['/host/image', '/imageproxy2/dimgm/scaleImage']

/** The stand-in host's network: scaled pictures and web pages. Files lie in public/host. */
function answer(request: IncomingMessage, response: ServerResponse, next: Next): void {
  const url = new URL(request.url ?? '/', 'http://localhost')
  if (imagePaths.includes(url.pathname)) {
    const picture = findPicture(url)
    if (picture) request.url = picture
    else response.statusCode = 404
    return picture ? next() : void response.end()
  }
  const page = url.pathname.startsWith('/host/web/') ? webPage(url) : null
  if (!page) return next()
  response.setHeader('Content-Type', 'text/html; charset=utf-8')
  response.end(page)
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
