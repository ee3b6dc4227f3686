import { observer } from 'mobx-react-lite'
import type { FormEvent } from 'react'
import { localAssetImage } from '../../ui/pictures/network_image'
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
      {localAssetImage('search_icon', { width: 16, height: 16 })}
      <input
        ref={field => {
          state.field = field
        }}
        type="text"
        enterKeyHint="search"
        autoComplete="off"
        aria-label={HINT}
        placeholder={HINT}
        value={state.text}
        onChange={event => {
          const { isComposing } = event.nativeEvent as InputEvent
          state.type(event.target.value, { isComposing })
        }}
        onCompositionEnd={event => state.type(event.currentTarget.value)}
      />
      {state.text && (
        <button type="button" className={styles.clear} aria-label="清除" onClick={state.clear}>
          {localAssetImage('del_phone_num', { width: 18, height: 18 })}
        </button>
      )}
    </form>
  )
})
