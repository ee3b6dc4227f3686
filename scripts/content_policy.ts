import type { Plugin } from 'vite'

/** Pictures, films, animations and activities come from anywhere; code comes with the app alone. */
const POLICY = [
  "default-src 'self'",
  // The file cache is WebAssembly. Older web views don't know the word for that; in a worker they need none.
  "script-src 'self' 'wasm-unsafe-eval'",
  "style-src 'self' 'unsafe-inline'",
  "img-src 'self' https: http: data: blob:",
  "media-src 'self' https: http: blob:",
  "connect-src 'self' https: http: blob: data:",
  "worker-src 'self'",
  'frame-src https: http:',
  "object-src 'none'",
  "base-uri 'none'",
  "form-action 'none'",
].join('; ')

/** Says in the built pages what these may load and run. The development server has scripts of its own in them. */
export function contentPolicy(): Plugin {
  return {
    name: 'content-policy',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      // Behind the charset, which a browser only looks for in the first kilobyte.
      handler: page =>
        page.replace(
          /<meta charset.*/,
          `$&\n    <meta http-equiv="Content-Security-Policy" content="${POLICY}" />`,
        ),
    },
  }
}
