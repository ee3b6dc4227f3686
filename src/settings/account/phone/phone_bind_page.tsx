/*
 * Puts the shared phone form around a state that binds the typed number to the account. The page
 * values go to that state whole; fromAuthPrompt also decides here whether the security icons
 * appear below the form.
 */
import type { PageValues } from '../../../app/router/pages'
import { usePageState } from '../../../platform/pages/page_views'
import { PhoneBindPageState } from './phone_bind_page_state'
import { PhoneFormPage } from './phone_form'
import { SecurityFeatureIcons } from './security_feature_icons'

/** Asks for a phone number that will belong to the account. */
export function PhoneBindPage(options: PageValues['bindPhone']) {
  const state = usePageState(parent => new PhoneBindPageState(parent, options))
  return (
    <PhoneFormPage title="手机绑定" state={state} submitText="立即绑定">
      {!options.fromAuthPrompt && <SecurityFeatureIcons />}
    </PhoneFormPage>
  )
}
