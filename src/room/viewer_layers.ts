import { audienceLayer } from '../live/audience/audience_layer'
import { chatEntryLayer, chatLayer } from '../live/chat/chat_layers'
import { lightUpLayer } from '../live/hearts/light_up_layer'
import { hostBarLayer } from '../live/host_bar/host_bar_layer'
import { LaterLayers } from '../live/later_layers'
import type { Shelf } from '../live/live_room'
import { noticesLayer } from '../live/notices'
import { peopleLayer } from '../live/people/people_layer'
import { titleBannerLayer } from '../live/title/title_banner'
import { videoLayer } from '../live/video/video_layer'
import { linkPkLayer } from '../pk/link_pk_layer'
import { bottomIconsLayer } from './bottom_icons/bottom_icon_row'
import { stayTimeLayer } from './stay_time_layer'

/** What a watched room is made of. Those with a view lie from the back to the front. */
export const viewerLayers: Shelf = [
  noticesLayer,
  peopleLayer,
  stayTimeLayer,
  videoLayer,
  lightUpLayer,
  hostBarLayer,
  linkPkLayer,
  new LaterLayers(
    ['gift', 'popup', 'prize_pop', 'noble_levelup', 'pub_spe_effects'],
    async () => (await import('./later_layers')).behindChat,
  ),
  chatLayer,
  titleBannerLayer,
  audienceLayer,
  new LaterLayers(
    ['bcst', 'barrage', 'room_boardcast', 'gift'],
    async () => (await import('./later_layers')).overChat,
  ),
  bottomIconsLayer,
  chatEntryLayer,
]
