/** Where a file of the app's own lies, such as "assets/svga/svga_home_mine_button.svga". */
export function assetUrl(path: string): string {
  return import.meta.env.BASE_URL + path
}

/** The app's own picture of this name. */
export function localImageUrl(name: string): string {
  return assetUrl(`assets/images/lvlive_${name}.png`)
}
