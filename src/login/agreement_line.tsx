import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { openWebPage } from '../app/router/web_page'
import { assetUrl } from '../platform/asset'
import { usePageContext } from '../platform/page_views'
import styles from './agreement_line.module.css'
import { carrierAgreementUrl, privacyUrl, serviceAgreementUrl } from './agreement_links'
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
      {' 同意'}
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

function AgreementLink(props: { url: string; needAtom?: boolean; children: ReactNode }) {
  const { url, needAtom = true, children } = props
  const context = usePageContext()
  return (
    <a
      className={styles.link}
      href={url}
      onClick={event => {
        event.preventDefault()
        void openWebPage(context, url, { needAtom })
      }}
    >
      {children}
    </a>
  )
}
