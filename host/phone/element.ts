type Properties<T> = Partial<Omit<T, 'style'>> & { style?: string; role?: string }

/** Makes an element with its properties and what it holds. */
export function element<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  { style, role, ...properties }: Properties<HTMLElementTagNameMap[K]> = {},
  ...inside: (Node | string)[]
): HTMLElementTagNameMap[K] {
  const made = Object.assign(document.createElement(tag), properties)
  if (style) made.style.cssText = style
  if (role) made.setAttribute('role', role)
  made.append(...inside)
  return made
}
