/*
 * Shows a grid of pictures found by file name, three to a row, in a long list. The names are
 * worked out once when the module loads, and the component just draws them.
 */
import { usePageContext } from '../../src/platform/pages/page_views'
import { copyTextWithToast } from '../../src/ui/controls/copy_text'
import { LongList } from '../../src/ui/lists/long_list'
import { ScrollArea } from '../../src/ui/lists/scroll_area'
import { Icon } from '../../src/ui/pictures/icon'
import styles from './gallery.module.css'

/** Never loaded: only the names of the files are of use. */
const files = Object.keys(import.meta.glob('/public/assets/images/lvlive_*.png'))
/**
 * "/public/assets/images/lvlive_login_logo.png" becomes "login_logo". A path that does not match
 * yields an empty array, which flatMap drops.
 */
const names = files.flatMap(file => /lvlive_(.+)\.png/.exec(file)?.[1] ?? [])
/**
 * Rounding up keeps the remainder: 7 names make 3 rows, the last with a single name. No row is
 * empty, so the first name can serve as the row's key.
 */
const rows = Array.from({ length: Math.ceil(names.length / 3) }, (_, row) =>
  names.slice(row * 3, row * 3 + 3),
)

/** All pictures that `Icon` knows. A tap copies the name. */
export function Icons() {
  const context = usePageContext()
  return (
    <ScrollArea>
      <LongList rows={rows} rowKey={row => row[0] ?? ''} rowHeight={104}>
        {row => (
          <div style={{ display: 'flex' }}>
            {row.map(name => (
              <button
                key={name}
                type="button"
                className={styles.icon}
                onClick={() => copyTextWithToast(context, name, `${name} 已复制`)}
              >
                <span>
                  <Icon name={name} size={[88, 48]} />
                </span>
                {name}
              </button>
            ))}
          </div>
        )}
      </LongList>
    </ScrollArea>
  )
}
