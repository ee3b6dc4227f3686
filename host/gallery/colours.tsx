/*
 * Draws a labelled swatch for each listed CSS variable, the surface colours twice: once plain and
 * once in a dark group.
 */
import styles from './gallery.module.css'
import { Samples } from './samples'

const SURFACES = 'text text-secondary text-hint line page page-grey quiet picture-ground'.split(' ')
const BRAND = 'accent-gradient pink-gradient accent pink fill on-fill danger focus room male female'.split(
  ' ',
)

/** The colours that have a name in theme.css. */
export function Colours() {
  // The name is both label and variable: "pink" is painted with `var(--pink)`. The names must
  // therefore match the style sheet's.
  const swatches = (names: string[]) =>
    names.map(name => (
      <div key={name} className={styles.swatch}>
        <span style={{ background: `var(--${name})` }} />
        {name}
      </div>
    ))
  return (
    <>
      <Samples title="品牌">{swatches(BRAND)}</Samples>
      <Samples title="浅色">{swatches(SURFACES)}</Samples>
      <Samples title="深色" dark>
        {swatches(SURFACES)}
      </Samples>
    </>
  )
}
