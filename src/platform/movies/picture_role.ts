/** What a screen reader is told of a picture: its name, or that it is decoration. */
export function pictureRole(label: string | undefined) {
  return label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true }
}
