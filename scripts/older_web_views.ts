// The build's part in serving the web views of older phones: see "Which phones" in ARCHITECTURE.md.
import type { Plugin } from 'vite'

/** Chromium 92 and iOS 15 by their names would also write private members anew, larger and slower. */
export const OLDEST = 'es2022'

/** Loaded before all else where something is missing. */
export const FILLED_IN = 'src/platform/filled_in.ts'

/** What the build leaves as it is in `OLDEST`, and iOS 15 or Chromium 92 cannot read: one of it stops a whole file. */
const UNREADABLE: [what: string, text: RegExp][] = [
  ['a lookbehind', /\(\?<[=!]/],
  ['flags inside a regular expression', /\(\?[ims]*-?[ims]+:/],
  ['a regular expression with the flag v', /RegExp\([^()]*,\s*["'`]\w*v/],
  ['a static block', /\bstatic\s*\{/],
  ['import attributes', /\bfrom\s*["'`][^"'`]+["'`]\s*with\s*\{/],
]

export function olderWebViews(): Plugin {
  return {
    name: 'older-web-views',
    transformIndexHtml: {
      order: 'post',
      handler(_, { bundle }) {
        const chunk = Object.values(bundle ?? {}).find(({ name }) => name === 'filled_in')
        const address = chunk ? `./${chunk.fileName}` : `/${FILLED_IN}`
        // Modules run in the order in which the parser finds them.
        const script = `[].toSpliced || document.write('<script type=module src=${address}><\\/script>')`
        return [{ tag: 'script', children: script, injectTo: 'head-prepend' }]
      },
    },
    generateBundle(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type !== 'chunk') continue
        for (const [what, text] of UNREADABLE) {
          const found = text.exec(file.code)
          const place = found && file.code.slice(Math.max(0, found.index - 30), found.index + 50)
          if (place) this.error(`${file.fileName}: the oldest web views cannot read ${what}: ${place}`)
        }
      }
    },
  }
}
