import { observable, observableRef } from 'mobx'
import type { PageValues } from '../../app/router/pages'
import { UserManager } from '../../app/session/user_manager'
import { present } from '../../models/record'
import type { TagGroup } from '../../net/people/tag_group_list_response'
import { UserNetManager } from '../../net/people/user_net_manager'
import { REQUEST_FAILED, textWithCode } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import { MOST_TAGS } from './profile_fields'

/** Chooses the words that the user gives themselves. Nothing counts until 保存. */
export class TagSelectionPageState extends PageState {
  /** In the order of their choice. */
  @observableRef accessor workingTags: readonly string[]
  /** Null until they are there. */
  @observableRef accessor groups: TagGroup[] | null = null
  @observable accessor unanswered = false

  constructor(
    parent: PageState | PageContext,
    readonly options: PageValues['tagSelection'],
  ) {
    super(parent)
    this.workingTags = options.selected
  }

  protected override start(): void {
    this.stayWhile(() => this.workingTags !== this.options.selected)
    void this.loadTagGroups()
    this.own(onNetworkBack(() => this.unanswered && void this.loadTagGroups()))
  }

  readonly loadTagGroups = this.latest(async wait => {
    const uid = shared(UserManager).currentUser?.id ?? 0
    const reply = await wait(UserNetManager.loadLikeTags(uid, this.context))
    this.unanswered = !reply.accepted && !reply.answered
    if (this.unanswered) return
    if (reply.accepted && reply.record.data) {
      this.groups = present(reply.record.data).filter(group => group.data)
      return
    }
    showToast(reply.accepted ? REQUEST_FAILED : textWithCode(reply), this.context)
    this.context.route.close()
  })

  addTag(name: string): void {
    if (this.workingTags.includes(name)) return
    if (this.workingTags.length >= MOST_TAGS) showToast('超过可选数量限制', this.context)
    else this.workingTags = [...this.workingTags, name]
  }

  removeTag(name: string): void {
    this.workingTags = this.workingTags.filter(one => one !== name)
  }

  readonly saveSelection = (): void => {
    if (!this.context.mounted) return
    this.options.onSave(this.workingTags)
    this.context.route.close()
  }
}
