type Properties<T> = Partial<Omit<T, 'style'>> & { style?: string }

/** Makes an element with its properties and what it holds. */
export function element<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  { style, ...properties }: Properties<HTMLElementTagNameMap[K]> = {},
  ...inside: (Node | string)[]
): HTMLElementTagNameMap[K] {
  const made = Object.assign(document.createElement(tag), properties)
  if (style) made.style.cssText = style
  made.append(...inside)
  return made
}
