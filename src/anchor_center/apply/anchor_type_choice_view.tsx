/*
 * Draws a form with two ways to apply: at first a choice between going alone and joining a guild,
 * then, once `state.isGuild` is set, a field for the guild's ID. The view keeps nothing of its
 * own. What is typed or ticked is written straight into the page state, and the buttons call that
 * state's methods, so both ways share `isChoosing` as their busy sign.
 */
import { observer } from 'mobx-react-lite'
import { AgreementLink } from '../../app/router/agreement_link'
import { liveAgreementUrl } from '../../app/router/agreements'
import { digitsIn } from '../../base/utils/common_util'
import { assetUrl } from '../../platform/asset'
import { Button } from '../../ui/controls/button'
import { Form } from '../../ui/controls/form'
import { TextField } from '../../ui/controls/text_field'
import type { AnchorApplyPageState } from './anchor_apply_page_state'
import styles from './anchor_type_choice_view.module.css'

/** Alone, or with a guild. */
export const AnchorTypeChoiceView = observer(function AnchorTypeChoiceView(props: {
  state: AnchorApplyPageState
}) {
  const { state } = props
  // Submitting belongs to the guild way: of the buttons below only the one beside the ID field is
  // marked `submits`, while the two first choices act through `onTap`.
  return (
    <Form className={styles.view} onSubmit={state.applyToGuild}>
      <img className={styles.icon} src="assets/images/lv_anchorin_icon.png" alt="" />
      <h1 className={styles.title}>星澜主播开播认证</h1>
      {state.isGuild ? (
        <>
          <TextField
            className={styles.guild}
            inputMode="numeric"
            value={state.guildId}
            placeholder="请输入要入驻的公会ID"
            aria-label="公会ID"
            enterKeyHint="next"
            clean={digitsIn}
            onTyped={text => {
              state.guildId = text
            }}
          />
          <Button
            submits
            look="accent"
            className={styles.button}
            ready={state.guildId !== ''}
            busy={state.isChoosing}
          >
            下一步
          </Button>
        </>
      ) : (
        <>
          <Button look="accent" className={styles.button} busy={state.isChoosing} onTap={state.applyAlone}>
            成为个人主播
          </Button>
          <Button look="outline" className={`${styles.button} ${styles.outlined}`} onTap={state.askForGuild}>
            成为公会主播
          </Button>
        </>
      )}
      <label className={styles.agreement}>
        <input
          type="checkbox"
          checked={state.agreed}
          onChange={event => {
            // The tick holds back no button here, as `ready` looks at the guild ID alone. It picks
            // the picture beside it too: false gives `login_index_protocol_un_select.png`.
            state.agreed = event.target.checked
          }}
        />
        <img
          src={assetUrl(`/assets/images/login_index_protocol_${state.agreed ? '' : 'un_'}select.png`)}
          alt=""
          width={14}
          height={14}
        />
        我已阅读并同意
        <AgreementLink url={liveAgreementUrl()}>《星澜直播服务》</AgreementLink>
      </label>
    </Form>
  )
})
