import { giftBubbleLayer } from '../gift/bubbles/gift_bubble_layer'
import { giftComboLayer } from '../gift/combo_layer'
import { entryEffectLayer } from '../gift/effects/entry_effect_layer'
import { giftEffectsLayer } from '../gift/effects/gift_effects_layer'
import { nobleLevelUpLayer } from '../gift/noble/noble_level_up'
import { giftPanelLayer } from '../gift/panel/gift_panel_layer'
import { prizesLayer } from '../gift/prizes/prizes_layer'
import { audienceLayer } from '../live/audience/audience_layer'
import { broadcastBannerLayer } from '../live/banner/broadcast_banner_layer'
import { barrageLayer } from '../live/barrage/barrage_layer'
import { boardLayer } from '../live/boards/board_layer'
import { chatEntryLayer, chatLayer } from '../live/chat/chat_layers'
import { streamDebugLayer } from '../live/debug/stream_debug_layer'
import { lightUpLayer } from '../live/hearts/light_up_layer'
import { hostBarLayer } from '../live/host_bar/host_bar_layer'
import { noticesLayer } from '../live/notices'
import { peopleLayer } from '../live/people/people_layer'
import { titleBannerLayer } from '../live/title/title_banner'
import { videoLayer } from '../live/video/video_layer'
import { bottomIconsLayer } from './bottom_icons/bottom_icon_row'
import { stayTimeLayer } from './stay_time_layer'

/** What a watched room is made of. Those with a view lie from the back to the front. */
export const viewerLayers = [
  noticesLayer,
  peopleLayer,
  stayTimeLayer,
  giftComboLayer,
  nobleLevelUpLayer,
  prizesLayer,
  videoLayer,
  lightUpLayer,
  hostBarLayer,
  boardLayer,
  giftEffectsLayer,
  giftBubbleLayer,
  entryEffectLayer,
  streamDebugLayer,
  chatLayer,
  titleBannerLayer,
  audienceLayer,
  broadcastBannerLayer,
  barrageLayer,
  giftPanelLayer,
  bottomIconsLayer,
  chatEntryLayer,
]
