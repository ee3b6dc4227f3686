import { audienceLayer } from '../live/audience/audience_layer'
import { barrageLayer } from '../live/barrage/barrage_layer'
import { chatEntryLayer, chatLayer } from '../live/chat/chat_layers'
import { lightUpLayer } from '../live/hearts/light_up_layer'
import { hostBarLayer } from '../live/host_bar/host_bar_layer'
import type { RoomLayer } from '../live/room_layer'
import { titleBannerLayer } from '../live/title/title_banner'
import { bottomIconsLayer } from './bottom_icons/bottom_icon_row'

/** What lies over the video of a room that is watched, from the back to the front. */
export const audienceLayers: readonly RoomLayer[] = [
  lightUpLayer,
  hostBarLayer,
  chatLayer,
  titleBannerLayer,
  audienceLayer,
  barrageLayer,
  bottomIconsLayer,
  chatEntryLayer,
]
