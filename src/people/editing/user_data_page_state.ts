import { observable } from 'mobx'
import type { MediaSource } from '../../channels/media_library'
import { PageState } from '../../platform/pages/page_state'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { type PictureUse, pickPicture, pictureSources } from '../../ui/media/pick_picture'

const PICTURE: PictureUse = {
  reason: '设置头像',
  refused: '未开启文件访问权限，无法设置头像',
  failed: '图片无法打开，请换一张',
  width: 500,
  height: 500,
  keepsAnimation: true,
}

/** Shows a picture that the user picks, as long as the page is open. */
export class UserDataPageState extends PageState {
  /** Its address; empty for none. */
  @observable accessor pickedImage = ''

  readonly showSourceChooser = (): void =>
    showActionSheet(this.context, pictureSources(this.pickProfilePicture), { title: '请选择来源' })

  /** Whoever turns back has no picture again. */
  readonly pickProfilePicture = this.once(async (wait, source: MediaSource) => {
    const picture = await wait(pickPicture(this.context, source, PICTURE))
    if (picture !== 'failed') this.pickedImage = picture === 'cancelled' ? '' : picture.url
  })
}
