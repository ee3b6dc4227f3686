import { Refusal } from './refusal'

/** Words that the platform does not let through. */
export const forbidden = /微信|加v|vx|代充|刷单|兼职|转账|银行卡/i

/** In characters as people see them. */
export const lengthOf = (text: string): number => [...new Intl.Segmenter('zh').segment(text)].length

export function checkWords(words: string): void {
  if (forbidden.test(words)) throw new Refusal('内容包含敏感信息，请修改后重试')
}
