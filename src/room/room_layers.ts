import { audienceLayer } from './audience/audience_layer'
import { barrageLayer } from './barrage/barrage_layer'
import { bottomIconsLayer } from './bottom_icons/room_bottom_icon_row'
import { chatEntryLayer, chatLayer } from './chat/chat_layers'
import { lightUpLayer } from './hearts/light_up_layer'
import { hostBarLayer } from './host_bar/host_bar_layer'
import type { RoomLayer } from './room_layer'
import { titleBannerLayer } from './title_banner/room_title_banner'

/** What stands over the video of a room that is watched, from the back to the front. */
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
