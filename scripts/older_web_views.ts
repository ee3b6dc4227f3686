// The build's part in serving the web views of older phones: see "Which phones are served" in ARCHITECTURE.md.
import type { Plugin } from 'vite'

/** Loaded before all else, where something is missing. */
const FILLED_IN = 'src/platform/older/filled_in.ts'

/**
 * What Chromium 92 or iOS 15 cannot read, and the build leaves as it is. In a script it stops the whole file, in a style
 * sheet the rule.
 */
const REFUSED: Record<'js' | 'css', [what: string, text: RegExp][]> = {
  js: [
    ['a lookbehind', /\(\?<[=!]/],
    ['flags inside a regular expression', /\(\?[ims]*-?[ims]+:/],
    ['the flag v of a regular expression', /RegExp\([^()]*,\s*["'`]\w*v/],
    ['a static block', /\bstatic\s*\{/],
    ['import attributes', /\bfrom\s*["'`][^"'`]+["'`]\s*with\s*\{/],
    ['a style that transform can say', /\bstyle:\{[^{}]*\b(?:translate|scale|rotate):/],
    ['a mask without its prefix, which no tool adds there', /\bstyle:\{[^{}]*\bmask\w*:/],
  ],
  css: [
    ['a rule that can be written without it', /@(?:layer|container|scope|starting-style|property)\b/],
    ['a selector that a data attribute can replace', /:has\(/],
    ['what holds for all that has no focus, and would not hold at all', /:not\([^)]*:focus-visible/],
    ['what transform can say', /[{;](?:translate|scale|rotate):/],
    ['a colour that must be worked out', /\b(?:color-mix|light-dark|oklch|oklab)\(/],
  ],
}

export function olderWebViews(): Plugin {
  return {
    name: 'older-web-views',
    config: () => ({
      build: {
        // By their names, private members would be written anew, too: larger and slower.
        target: 'es2022',
        cssTarget: ['chrome92', 'ios15'],
        rolldownOptions: { input: { filled_in: FILLED_IN } },
      },
      css: {
        postcss: {
          plugins: [
            {
              postcssPlugin: 'older-web-views',
              Declaration(declaration) {
                const { prop, value } = declaration
                // A web view without bars of its own is as high either way.
                if (value.includes('dvh')) declaration.cloneBefore({ value: value.replaceAll('dvh', 'vh') })
                // The older name of the same.
                if (prop === 'overflow-wrap' && value === 'anywhere')
                  declaration.cloneBefore({ prop: 'word-break', value: 'break-word' })
              },
            },
          ],
        },
      },
    }),
    transformIndexHtml: {
      order: 'post',
      handler(_, { bundle }) {
        const chunk = Object.values(bundle ?? {}).find(({ name }) => name === 'filled_in')
        const address = chunk ? `./${chunk.fileName}` : `/${FILLED_IN}`
        // Modules run in the order in which the parser finds them. `toSpliced` is the youngest of what is filled in.
        const script = `[].toSpliced || document.write('<script type=module src=${address}><\\/script>')`
        return [{ tag: 'script', children: script, injectTo: 'head-prepend' }]
      },
    },
    generateBundle(_, bundle) {
      for (const file of Object.values(bundle)) {
        const kind = /\.(js|css)$/.exec(file.fileName)?.[1] as 'js' | 'css' | undefined
        const text = file.type === 'chunk' ? file.code : String(file.source)
        for (const [what, pattern] of kind ? REFUSED[kind] : []) {
          const found = pattern.exec(text)
          const place = found && text.slice(Math.max(0, found.index - 40), found.index + 60)
          if (place) this.error(`${file.fileName}: older web views do not know ${what}: … ${place} …`)
        }
      }
    },
  }
}
