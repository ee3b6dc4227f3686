import { type LogUploadEvent, onLogUpload, registerShake, unregisterShake } from '../channels/uploader'
import { type Deferred, deferred } from '../platform/deferred'
import { PageState } from '../platform/pages/page_state'
import { shared } from '../platform/shared'
import { copyText, copyTextWithToast } from '../ui/controls/copy_text'
import { showConfirmDialog } from '../ui/dialogs/confirm_dialog'
import { LoadingOverlay } from '../ui/dialogs/loading_overlay'
import { showToast } from '../ui/dialogs/toast'

/** A host that says nothing for so long may have forgotten the upload: a button then leads back. */
const PATIENCE = 10_000
const COPIED = '已经复制到剪贴板'

/** While its page is open, a shake of the phone uploads the app's logs, for whoever looks for a fault. */
export class LogUpload extends PageState {
  #ended: Deferred<void> | null = null

  protected override start(): void {
    registerShake()
    this.own(unregisterShake)
    this.own(onLogUpload(event => this.#take(event)))
  }

  #take(upload: LogUploadEvent): void {
    if (this.#showAddress.busy) return
    if (upload.event === 'start') return void this.#wait()
    this.#ended?.resolve()
    if (upload.event === 'failed') showToast(upload.why, this.context)
    else if (upload.url) void this.#showAddress(upload.url)
  }

  #wait = this.once(async wait => {
    const ended = deferred<void>()
    this.#ended = ended
    const text = '正在上传日志，请耐心等待'
    await wait(shared(LoadingOverlay).during(this.context, text, ended.promise, { after: PATIENCE }))
  })

  #showAddress = this.once(async (wait, url: string) => {
    unregisterShake()
    // Some phones let a page copy only what a finger asks for. The button does it there.
    const isCopied = await wait(copyText(url))
    const text = `下载地址：\n${url}${isCopied ? `\n${COPIED}` : ''}`
    const dialog = showConfirmDialog(this.context, text, {
      title: '上传完成',
      buttonTexts: [isCopied ? '确定' : '复制'],
      onConfirm: () => isCopied || copyTextWithToast(this.context, url, COPIED),
    })
    await wait(dialog?.closed)
    registerShake()
  })
}
