import { vi } from 'vitest'
import { LiveRoom } from '../live/live_room'
import type { UserInfoModel } from '../models/user_info_model'
import { fakeUser } from './fake_user'

/** A live room without a page: what layers know of it. Give it a page's place and the layers to begin. */
export class FakeLiveRoom extends LiveRoom {
  override isOwn = false
  liveId = 'live7'
  host: UserInfoModel | null = fakeUser({ id: 7 })
  title = ''
  stream = ''
  leavePage = vi.fn()
  onLiveEnded = vi.fn()

  protected override start(): void {
    this.beginLayers('all')
  }
}
