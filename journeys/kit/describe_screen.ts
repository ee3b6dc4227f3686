/**
 * In the page: tells what a person sees on the page in front, a line for each row, button and paragraph: texts, {pictures} by
 * their names, and which tab, switch or answer is chosen.
 */
export function describeScreen(): string {
  const lines: string[] = []
  let line: string[] = []
  const endLine = () => {
    if (line.length > 0) lines.push(line.join(' '))
    line = []
  }
  const nameOf = (address: string) => {
    const path = new URL(address, location.href).searchParams.get('url') ?? address
    if (/^(data|blob):|\/upload\//.test(path)) return '{own}'
    return `{${path.replaceAll(/^.*\/(lvlive_)?|\.\w+$|[?#].*$/g, '')}}`
  }
  /** Not on another tab, nor beside the screen. What is further down is only a flick away. */
  const isThere = ({ x, width }: DOMRect) => width > 1 && x + width / 2 > 0 && x + width / 2 < innerWidth
  const stateOf = (element: Element) => {
    const isOn = (name: string) => element.getAttribute(`aria-${name}`) === 'true'
    const isChecked = element instanceof HTMLInputElement && element.checked
    const isChosen = isChecked || isOn('selected') || isOn('checked') || isOn('pressed')
    return [...(isChosen ? ['✓'] : []), ...(element.matches(':disabled') ? ['✗'] : [])]
  }
  const describe = (element: Element) => {
    const style = getComputedStyle(element)
    const isHidden = style.display === 'none' || style.opacity === '0' || style.clipPath === 'inset(50%)'
    if (isHidden || element.matches('[inert], script, style')) return
    const box = element.getBoundingClientRect()
    const isRow =
      !style.display.startsWith('inline') && element.matches('button, a, li, p, h1, h2, label, input, [role]')
    if (isRow) endLine()
    if (isThere(box) && style.visibility === 'visible') {
      line.push(...stateOf(element))
      const [, background] = /^url\("(.*)"\)/.exec(style.backgroundImage) ?? []
      if (background) line.push(nameOf(background))
      if (element instanceof HTMLImageElement) line.push(nameOf(element.src))
      else if (element.matches('canvas, video'))
        line.push(`{${element.ariaLabel ?? element.tagName.toLowerCase()}}`)
      else if (element instanceof HTMLInputElement && !element.matches('[type=checkbox], [type=radio]'))
        line.push(element.value || element.placeholder)
      else if (element.matches('button, a') && !element.textContent && element.ariaLabel)
        line.push(`(${element.ariaLabel})`)
    }
    for (const child of element.childNodes) {
      if (child instanceof Element) describe(child)
      else if (child instanceof Text && child.data.trim() && style.visibility === 'visible') {
        const range = document.createRange()
        range.selectNode(child)
        if (isThere(range.getBoundingClientRect())) line.push(child.data.trim().replaceAll(/\s+/g, ' '))
      }
    }
    if (isRow) endLine()
  }
  describe(document.body)
  endLine()
  return `${lines.join('\n')}\n`
}
