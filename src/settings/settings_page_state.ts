/*
 * Reads the app's version from the host, opens the web pages and logs out. Its start also begins a
 * LogUpload as part of this page.
 */
import { observable } from 'mobx'
import { aboutUsUrl, feedbackUrl } from '../app/router/agreements'
import { AppRouter } from '../app/router/app_router'
import { openWebPage } from '../app/router/web_page'
import { getAtom, makeToast } from '../channels/base_channel'
import { textOf } from '../models/record'
import { PageState } from '../platform/pages/page_state'
import { mayUseFiles } from '../ui/media/phone_files'
import { LogUpload } from './log_upload'

export class SettingsPageState extends PageState {
  /**
   * Stays on screen when the host gives no version.
   */
  @observable accessor version = '1.0.00'

  protected override start(): void {
    new LogUpload(this).begin()
    void this.#loadVersion()
  }

  #loadVersion = this.once(async wait => {
    // A failed call counts as no answer. From a made-up 'ab1.2.30_x' the letters and underscores
    // go, which leaves '1.2.30'.
    const atom = await wait(getAtom().catch(() => null))
    // The rest of it names the app and the phone.
    if (atom?.cv) this.version = textOf(atom.cv).replaceAll(/[a-z_]/gi, '')
  })

  /** The web page takes screenshots; whoever keeps them back can still write. */
  readonly openFeedback = this.once(async wait => {
    // Marked before the question for permission, so the web page opens only if the user is still
    // here after it.
    const isStillHere = this.context.markPlace()
    if (!(await wait(mayUseFiles('获取问题截屏')))) makeToast('未开启文件访问权限，无法上传本地图片')
    if (await wait(isStillHere())) await wait(openWebPage(this.context, feedbackUrl()))
  })

  readonly openAboutUs = this.once(wait => wait(openWebPage(this.context, aboutUsUrl())))

  readonly logOut = (): void => AppRouter.logOut(this.context)
}
