import { observer } from 'mobx-react-lite'
import { usePageContext } from '../../platform/pages/page_views'
import { Slider } from '../../ui/controls/slider'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { Icon } from '../../ui/pictures/icon'
import { isTwoSided, selfNames } from './beauty_controller'
import styles from './beauty_sheet.module.css'
import type { BeautyPanelProps } from './filter_panel'

/** Where the host cannot reshape a face, only its skin is offered. */
const SKIN_ITEMS = 3

/** What is done to the user's face, one thing at a time. */
export const BeautyPanel = observer(function BeautyPanel({ beauty, sender }: BeautyPanelProps) {
  const context = usePageContext()
  const { selfIndex: selected, selfLevels } = beauty
  const items = beauty.supportSelfFace ? selfNames : selfNames.slice(0, SKIN_ITEMS)
  const choose = (item: number) => {
    if (item > 0) beauty.setSelfLevel(item, selfLevels[item] ?? 0, sender)
    else showConfirmDialog(context, '是否重置所有美颜选项', { onConfirm: () => beauty.resetAll(sender) })
  }
  return (
    <div className={styles.panel}>
      <div className={styles.slider}>
        {selected > 0 && (
          <Slider
            key={selected}
            label={selfNames[selected] ?? ''}
            min={isTwoSided(selected) ? -50 : 0}
            max={isTwoSided(selected) ? 50 : 100}
            value={selfLevels[selected] ?? 0}
            onChange={value => beauty.setSelfLevel(selected, value, sender)}
          />
        )}
      </div>
      <div className={styles.row} data-own-drag>
        {items.map((name, item) => {
          const isSelected = item === selected
          return (
            <button
              key={name}
              type="button"
              className={styles.item}
              aria-pressed={isSelected}
              onClick={() => (isSelected ? undefined : choose(item))}
            >
              {isSelected ? (
                <span className={`${styles.thumb} ${styles.chosen}`}>
                  {item === 0 ? <Icon name="live_beauty_check" size={24} /> : selfLevels[item]}
                </span>
              ) : (
                <span className={styles.thumb}>
                  <Icon name={`live_beauty_self_${item}`} size={50} />
                </span>
              )}
              {isSelected || item === 0 ? name : `${name}·${selfLevels[item]}`}
            </button>
          )
        })}
      </div>
    </div>
  )
})
