import { observableRef } from 'mobx'
import { UserNetManager } from '../../net/people/user_net_manager'
import { UsersOwn } from '../../platform/shared'
import { type Banner, bannersOf } from './banner'

/** The place of the carousel on 我的, among those that invite the user to something. */
const MINE = 100

/** What invites the user to something on 我的: asked for with the home page, so that it is there when 我的 is opened. */
export class InviteBanners extends UsersOwn {
  @observableRef accessor banners: Banner[] = []

  /** What it does not bring stays as it was. */
  readonly load = this.latest(async wait => {
    const carousel = await wait(UserNetManager.loadInviteBanner())
    const banners = carousel?.pos === MINE ? bannersOf(carousel) : []
    if (banners.length > 0) this.banners = banners
  })
}
