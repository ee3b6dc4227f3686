import type { PageContext } from '../../platform/pages/page_state'
import { showToast } from '../dialogs/toast'

/** Puts a text on the clipboard and says so. */
export async function copyTextWithToast(context: PageContext, text: string, toast: string): Promise<void> {
  showToast((await copyText(text)) ? toast : '复制失败', context)
}

/** False where the phone does not let it, as some do when no finger has asked for it. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copyFromField(text)
  }
}

/** For web views that keep the clipboard from their pages. */
function copyFromField(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  field.style.cssText = 'position: fixed; opacity: 0'
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  return copied
}
