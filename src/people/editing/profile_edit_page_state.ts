/*
 * Runs the profile editing page: it loads the profile, collects changes in a ProfileEditModel and
 * sends them. Edits go to the model first, whichever sheet or picker they come from, and stay
 * there when a save fails. Written fields and chosen tags are sent as soon as they are confirmed;
 * picked values and a new picture's address wait for saveProfile. That save needs a loaded profile
 * and no upload under way, and it closes the page only when fields and tags have both gone
 * through.
 */
import { observable } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import type { PageValues } from '../../app/router/pages'
import { holds, OwnProfile } from '../../app/session/own_profile'
import { UserManager } from '../../app/session/user_manager'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { formatDay } from '../../base/utils/common_util'
import type { MediaSource } from '../../channels/media_library'
import { dateOfBirth } from '../../models/birth_date'
import type { UserInfoModel } from '../../models/user_info_model'
import { textWithCode } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared, usersOwn } from '../../platform/shared'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { showToast } from '../../ui/dialogs/toast'
import { type PictureUse, pickPicture, pictureSources, uploadPicture } from '../../ui/media/pick_picture'
import { pickDate } from '../../ui/pickers/date_picker'
import { pickRegion, preloadRegions } from '../../ui/pickers/pick_region'
import { showWheelSheet } from '../../ui/pickers/wheel_sheet'
import { ProfileEditModel, type ProfileEdits } from './profile_edit_model'
import type { ProfileField } from './profile_fields'
import { showTextInputSheet } from './text_input_sheet'

const AVATAR: PictureUse = {
  reason: '设置头像',
  refused: '未开启文件访问权限，无法选择设置头像',
  failed: '上传头像错误，请重试',
  width: 500,
  height: 500,
  keepsAnimation: true,
}

/**
 * Months count from 0 here, so both dates are the first of January.
 */
const FIRST_BIRTHDAY = new Date(1949, 0, 1)
const USUAL_BIRTHDAY = new Date(1996, 0, 1)

/** Changes the own profile. What is written, and tags, are saved at once, all else by 保存. */
export class ProfileEditPageState extends PageState {
  readonly #profile = usersOwn(OwnProfile)
  /**
   * Starts from the current user as known so far, so the page has something to show before the
   * load ends.
   */
  readonly model = new ProfileEditModel(shared(UserManager).currentUser)
  /** The profile has come: from now on a save takes nothing away. */
  @observable accessor isLoaded = false
  /**
   * True only when the last load got no answer; a refusal is an answer and closes the page
   * instead.
   */
  @observable accessor unanswered = false
  /** The address on the phone of a new picture; it is seen before others can see it. */
  @observable accessor newPortrait = ''
  @observable accessor isUploading = false

  constructor(
    parent: PageState | PageContext,
    readonly options: PageValues['profileEdit'],
  ) {
    super(parent)
  }

  protected override start(): void {
    AnalyticsTracker.trackVisit({ eid: 'profile_edit', enter: this.options.enter })
    // A stray swipe must not throw away what has been changed.
    this.context.route.onBack = () => false
    // Checked through a function, since whether something is unsaved changes while the page is
    // open.
    this.stayWhile(() => this.#hasUnsaved)
    void this.loadProfile()
    this.own(onNetworkBack(() => this.unanswered && void this.loadProfile()))
    preloadRegions()
  }

  /**
   * Edits count as unsaved while the current user's record does not hold them. New tags count only
   * after loading: until then savedTags is null, and hasNewTags is true without any choice by the
   * user.
   */
  get #hasUnsaved(): boolean {
    const { edits, hasNewTags } = this.model
    const held = shared(UserManager).currentUser
    return this.changeAvatar.busy || (this.isLoaded && hasNewTags) || (!!held && !holds(held, edits))
  }

  readonly loadProfile = this.latest(async wait => {
    const reply = await wait(this.#profile.load(this.context))
    this.unanswered = !reply.accepted && !reply.answered
    if (reply.accepted) {
      // The model is filled before the flag is set, so whoever reacts to isLoaded finds the loaded
      // tags to compare with.
      this.model.load(reply.record)
      this.isLoaded = true
    } else if (reply.answered) {
      showToast(textWithCode(reply), this.context)
      this.context.route.close()
    }
  })

  /** What is refused stays on the page, to be put right. */
  async saveFields(edits: ProfileEdits): Promise<void> {
    // Kept in the model before sending, so a refused text is still there for the next try. The
    // request itself carries only these edits, not others that wait for 保存.
    this.model.edit(edits)
    const reply = await this.#profile.save(edits, this.context)
    if (reply.accepted) this.options.onSaved?.()
    else showToast(reply.text, this.context)
  }

  readonly editField = (field: ProfileField): void => {
    const { name, label, hint = '' } = field
    const value = this.model.user[name]
    // The text's own hint is spread later and wins over the field's. The name has only the former,
    // the signature only the latter.
    if (field.text) {
      showTextInputSheet(this.context, {
        hint,
        ...field.text,
        initialText: String(value ?? ''),
        onConfirm: text => this.saveFields({ [name]: text }),
      })
    } else if (field.choices === 'day') void this.#pickBirthday(label)
    else if (field.choices === 'region') void this.#pickLocation(label)
    else {
      const { choices, start = 0 } = field
      // A value that matches no row gives -1, and the wheel then begins at the field's start row,
      // or at the first.
      const place = choices.findIndex(choice => choice.value === value)
      showWheelSheet(this.context, {
        label,
        rows: choices.map(({ text }) => text),
        index: place < 0 ? start : place,
        onChanged: row => this.model.edit({ [name]: choices[row]?.value }),
      })
    }
  }

  async #pickBirthday(title: string): Promise<void> {
    const start = dateOfBirth(this.model.user.birth) ?? USUAL_BIRTHDAY
    const day = await pickDate(this.context, { title, from: FIRST_BIRTHDAY, to: new Date(), start })
    if (day) this.model.edit({ birth: formatDay(day) })
  }

  async #pickLocation(title: string): Promise<void> {
    const start = this.model.user.location ?? ''
    // Without a result the three names are undefined, and the location stays as it was.
    const { province, city, area } = (await pickRegion(this.context, { title, start })) ?? {}
    if (province && city && area) this.model.edit({ location: province + city + area })
  }

  readonly showAvatarSheet = (): void => {
    if (!this.changeAvatar.busy) showActionSheet(this.context, pictureSources(this.changeAvatar))
  }

  /**
   * Shows the picked picture from its local address at once and records the portrait only after
   * the upload has given one. A string instead of a picture ends it with nothing changed. When an
   * upload fails, the picture shown before comes back, which may be an earlier one already
   * uploaded.
   */
  readonly changeAvatar = this.once(async (wait, source: MediaSource) => {
    const picture = await wait(pickPicture(this.context, source, AVATAR))
    if (typeof picture === 'string') return
    const before = this.newPortrait
    this.newPortrait = picture.url
    this.isUploading = true
    const portrait = await wait(uploadPicture(this.context, picture, AVATAR))
    this.isUploading = false
    if (portrait) this.model.edit({ portrait })
    else this.newPortrait = before
  })

  readonly openTagSelection = (): void => {
    if (!this.isLoaded) return
    const onSave = async (tags: readonly string[]) => {
      // Set before saving, so the choice stays on the page even if the service refuses it; the
      // next save then sends it again.
      this.model.tags = tags
      showToast(await this.#saveTagsIfChanged(), this.context)
    }
    AppRouter.openPage(this.context, 'tagSelection', { selected: this.model.tags, onSave })
  }

  /** Gives why it failed; null when the service has them. */
  async #saveTagsIfChanged(): Promise<string | null> {
    // Read before the request, so that what is later noted as saved is what was sent, even if the
    // user has chosen anew meanwhile.
    const { tags, tagsToSave, hasNewTags } = this.model
    if (!hasNewTags) return null
    // Until the service accepts, nobody knows which tags it holds. With null, hasNewTags stays
    // true after a failure or a missing answer, and the next save tries again.
    this.model.savedTags = null
    const reply = await this.#profile.saveTags(tagsToSave, this.context)
    if (reply.accepted) this.model.savedTags = tags
    return reply.accepted ? null : reply.text
  }

  /** Everything that 保存 would lose by its haste has come. */
  get canSave(): boolean {
    return this.isLoaded && !this.isUploading
  }

  /**
   * Choosing a picture does not count as busy, only its upload does.
   */
  get isBusy(): boolean {
    return this.loadProfile.busy || this.isUploading || this.saveProfile.busy
  }

  /** Runs to its end also when the user has left the page meanwhile. What is refused keeps nothing else from it. */
  readonly saveProfile = this.once(async () => {
    if (!this.canSave) return
    // Passed as a function so that the changes are worked out against the profile held at the time
    // of saving, not only the one loaded when the page opened.
    const edit = (held: UserInfoModel) => this.model.buildUpdateParams(held)
    const [fields, tagsFailure] = await Promise.all([
      this.#profile.save(edit, this.context),
      this.#saveTagsIfChanged(),
    ])
    // The caller hears of accepted fields even if the tags failed. If both failed, only the reason
    // for the fields is shown; the page closes when neither gives one.
    if (fields.accepted) this.options.onSaved?.()
    const failure = fields.accepted ? tagsFailure : fields.text
    if (failure === null) this.context.route.close()
    else showToast(failure, this.context)
  })
}
