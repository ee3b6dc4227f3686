import { observer } from 'mobx-react-lite'
import { AgreementLink } from '../app/router/agreement_link'
import { carrierAgreementUrl, privacyUrl, serviceAgreementUrl } from '../app/router/agreements'
import { assetUrl } from '../platform/asset'
import styles from './agreement_line.module.css'
import type { LoginPageController } from './login_page_controller'

interface AgreementLineProps {
  controller: LoginPageController
  /** Each new number shakes the line, so that the eye finds it. */
  refusals: number
}

/** A tap on the line ticks it; a tap on an agreement opens that. */
export const AgreementLine = observer(function AgreementLine({ controller, refusals }: AgreementLineProps) {
  const { agreed, ownNumber } = controller
  const picture = agreed ? 'login_index_protocol_select' : 'login_index_protocol_un_select'
  return (
    <label key={refusals} className={styles.line} data-refused={refusals > 0 || undefined}>
      <input
        type="checkbox"
        className={styles.box}
        checked={agreed}
        onChange={event => {
          controller.agreed = event.target.checked
        }}
      />
      <img className={styles.tick} src={assetUrl(`/assets/images/${picture}.png`)} alt="" />
      <span className={styles.word}> 同意</span>
      <AgreementLink url={serviceAgreementUrl()}>《星澜直播服务》</AgreementLink>和
      <AgreementLink url={privacyUrl()}>《隐私服务》</AgreementLink>
      {ownNumber && (
        <>
          {'及 '}
          <AgreementLink url={carrierAgreementUrl(ownNumber.operator)} needAtom={false}>
            《{ownNumber.agreementTitle}》
          </AgreementLink>
        </>
      )}
    </label>
  )
})
