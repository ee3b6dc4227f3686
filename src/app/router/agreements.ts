/** Without a setting, the server that gives out the client has the agreements. */
const site = (setting: string) => setting || new URL('host/web', document.baseURI).href

const { VITE_SERVICE_SITE, VITE_MOBILE_SITE, VITE_UNICOM_SITE, VITE_TELECOM_SITE } = import.meta.env

export const aboutUsUrl = () => `${site(VITE_SERVICE_SITE)}/about-us/index.html?appid=10032`
const aboutUs = (id: number) => `${aboutUsUrl()}#answer?appId=10032&id=${id}`

export const feedbackUrl = () => `${site(VITE_SERVICE_SITE)}/help-feedback/index.html?appid=10032`

export const serviceAgreementUrl = () => aboutUs(1)
export const privacyUrl = () => aboutUs(2)
export const rechargeAgreementUrl = () => aboutUs(3)
// The page of this one is known by another form of its address.
export const liveAgreementUrl = () => `${aboutUsUrl()}#/answer?appId=10032&id=5`

/** The agreement of the carrier whose number logs in; of China Mobile where the carrier is unknown. */
export function carrierAgreementUrl(operator: string): string {
  if (operator === 'CU') return `${site(VITE_UNICOM_SITE)}/authz/resource/html/disclaimer.html`
  if (operator === 'CT') return `${site(VITE_TELECOM_SITE)}/agreementList.html`
  return `${site(VITE_MOBILE_SITE)}/resources/html/contract.html`
}
