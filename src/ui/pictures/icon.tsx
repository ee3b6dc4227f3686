import { localImageUrl } from './image_url'

/** One number for a square, or width and height. */
export type IconSize = number | readonly [width: number, height: number]

interface IconProps {
  /** Of the file: "back_icon" for lvlive_back_icon.png. */
  name: string
  /** The picture's own without one. */
  size?: IconSize
  fit?: 'contain' | 'cover' | 'fill'
  /** For a screen reader; a picture without a name is decoration. */
  label?: string
  className?: string
}

/** A picture of the app's own. */
export function Icon({ name, size, fit = 'contain', label = '', className }: IconProps) {
  const [width, height] = typeof size === 'number' ? [size, size] : (size ?? [])
  return (
    <img
      className={className}
      src={localImageUrl(name)}
      alt={label}
      style={{ flex: 'none', width, height, objectFit: fit }}
    />
  )
}
