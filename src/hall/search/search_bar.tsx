/*
 * Draws the search field as a controlled input over the page state: what is entered goes to
 * state.type, which stores it and sets the search timer, and the stored text comes back as the
 * value. Submitting the form searches without waiting for the longer typing delay.
 */
import { observer } from 'mobx-react-lite'
import type { FormEvent } from 'react'
import { IconButton } from '../../ui/controls/icon_button'
import { Icon } from '../../ui/pictures/icon'
import styles from './search_bar.module.css'
import type { SearchResultPageState } from './search_result_page_state'

const HINT = '请输入昵称/LorVan号'

/** The field for a name or a number. */
export const SearchBar = observer(function SearchBar({ state }: { state: SearchResultPageState }) {
  const submit = (event: FormEvent) => {
    event.preventDefault()
    state.submit()
  }
  return (
    <form className={styles.box} onSubmit={submit}>
      <Icon name="search_icon" size={16} />
      <input
        ref={field => {
          // The state focuses and blurs the element through this; React hands in null when the
          // field goes, which clears the reference.
          state.field = field
        }}
        type="text"
        enterKeyHint="search"
        autoComplete="off"
        aria-label={HINT}
        placeholder={HINT}
        value={state.text}
        onChange={event => {
          // Half-composed text is stored but starts no search; onCompositionEnd hands the finished
          // text in again without the flag, and that sets the timer.
          const { isComposing } = event.nativeEvent as InputEvent
          state.type(event.target.value, { isComposing })
        }}
        onCompositionEnd={event => state.type(event.currentTarget.value)}
      />
      {state.text && (
        <IconButton
          className={styles.clear}
          icon="del_phone_num"
          size={18}
          label="清除"
          onTap={state.clear}
        />
      )}
    </form>
  )
})
