/**
 * In the page: tells what a person finds on the one in front, also further down: a line for each row, button and
 * paragraph, with its texts, {pictures} and (unwritten names), and what lies on colours. ✓ is chosen, ✗ can't be used.
 */
export function describeScreen(): string {
  // Begins with an empty line, so that say has somewhere to put words before the first row. Empty
  // lines are dropped at the end.
  const lines: string[][] = [[]]
  const say = (word: string) => lines.at(-1)?.push(word)
  const nameOf = (picture: string) => {
    // Where the address carries the real picture in a url parameter, that one is used; otherwise
    // the address itself.
    const path = new URL(picture, location.href).searchParams.get('url') ?? picture
    // Uploaded and generated pictures have no lasting name, so they all get the same word.
    if (/^(data|blob):|\/upload\//.test(path)) return '{own}'
    // Cuts the folders, the prefix and the ending: /img/lvlive_rose.png becomes {rose}.
    return `{${path.replaceAll(/^.*\/(lvlive_)?|\.\w+$|[?#].*$/g, '')}}`
  }
  /** What stands out: neither white nor black, nor a grey. */
  const hueOf = (paint: string) => {
    // Text without a colour in it leaves the defaults, whose width of 0 gives no hue.
    const [red = 0, green = 0, blue = 0, opacity = 1] =
      /rgba?\((.*?)\)/.exec(paint)?.[1]?.split(',').map(Number) ?? []
    const most = Math.max(red, green, blue)
    const width = most - Math.min(red, green, blue)
    if (opacity < 0.3 || width < 80) return ''
    const sixth =
      most === red
        ? (green - blue) / width
        : most === green
          ? 2 + (blue - red) / width
          : 4 + (red - green) / width
    // Adding 6 keeps the index from going negative, and % 6 closes the circle. For rgb(255, 64,
    // 128) the sixth is -64 / 191, about -0.34; 5.66 rounds to 6, which is 0 again: red.
    return `${['red', 'yellow', 'green', 'cyan', 'blue', 'pink'][Math.round(sixth + 6) % 6]}:`
  }
  /** Not beside the screen, as the next tab is. */
  const isHere = ({ x, width }: DOMRect) => width > 1 && x + width / 2 > 0 && x + width / 2 < innerWidth

  const tellOfItself = (element: Element, { backgroundImage, backgroundColor }: CSSStyleDeclaration) => {
    // Only the first colour found counts, so a gradient's first one goes before the plain
    // background.
    const ground = hueOf(`${backgroundImage} ${backgroundColor}`)
    if (ground) say(ground)
    if (element.matches(':checked, [aria-selected=true], [aria-checked=true], [aria-pressed=true]')) say('✓')
    if (element.matches(':disabled')) say('✗')
    const [, background] = /^url\("(.*)"\)/.exec(backgroundImage) ?? []
    if (background) say(nameOf(background))
    const isSilent = element.matches('button, a') && !element.textContent
    if (element instanceof HTMLImageElement) say(nameOf(element.src))
    else if (element.matches('canvas, video, svg')) say(`{${element.ariaLabel ?? element.localName}}`)
    else if (element.matches('input:not([type=checkbox], [type=radio])')) {
      const { value, placeholder } = element as HTMLInputElement
      // An empty field falls through to its placeholder, which is what a person sees there.
      say(element.ariaValueText || value || placeholder)
    } else if (isSilent && element.ariaLabel) say(`(${element.ariaLabel})`)
  }

  const tell = (element: Element) => {
    const style = getComputedStyle(element)
    const isHidden = style.display === 'none' || style.opacity === '0' || style.clipPath === 'inset(50%)'
    // Leaves out everything inside as well. Visibility is treated apart below, because a child of
    // a hidden element can be visible again.
    if (isHidden || element.matches('[inert], script, style')) return
    const isVisible = style.visibility === 'visible'
    const isRow =
      !style.display.startsWith('inline') && element.matches('button, a, li, p, h1, h2, label, input, [role]')
    // Opened here and again after the children, so that text following a row does not run on in
    // its line.
    if (isRow) lines.push([])
    if (isVisible && isHere(element.getBoundingClientRect())) tellOfItself(element, style)
    let text = ''
    // The null at the end writes out text that comes after the last element, as text is said only
    // when something other than text follows.
    for (const child of [...element.childNodes, null]) {
      if (child instanceof Text) {
        // A text node has no box of its own, so a range around it is measured instead.
        const place = document.createRange()
        place.selectNode(child)
        if (isVisible && isHere(place.getBoundingClientRect())) text += child.data
        continue
      }
      if (text.trim()) say(`${hueOf(style.color)}${text.trim().replaceAll(/\s+/g, ' ')}`)
      text = ''
      if (child instanceof Element) tell(child)
    }
    if (isRow) lines.push([])
  }

  tell(document.body)
  const written = lines.filter(line => line.length > 0).map(line => line.join(' '))
  return `${written.join('\n')}\n`
}
