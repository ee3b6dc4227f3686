import { giftBubbleLayer } from '../gift/bubbles/gift_bubble_layer'
import { giftComboLayer } from '../gift/combo_layer'
import { entryEffectLayer } from '../gift/effects/entry_effect_layer'
import { giftEffectsLayer } from '../gift/effects/gift_effects_layer'
import { greatNumbersLayer } from '../gift/effects/great_numbers_layer'
import { nobleLevelUpLayer } from '../gift/noble/noble_level_up'
import { giftPanelLayer } from '../gift/panel/gift_panel_layer'
import { prizesLayer } from '../gift/prizes/prizes_layer'
import { activitiesLayer } from '../live/activities/activities_layer'
import { broadcastBannerLayer } from '../live/banner/broadcast_banner_layer'
import { barrageLayer } from '../live/barrage/barrage_layer'
import { boardLayer } from '../live/boards/board_layer'
import { crossingsLayer } from '../live/crossings'
import { streamDebugLayer } from '../live/debug/stream_debug_layer'

export const behindChat = [
  boardLayer,
  giftComboLayer,
  nobleLevelUpLayer,
  prizesLayer,
  giftEffectsLayer,
  greatNumbersLayer,
  giftBubbleLayer,
  entryEffectLayer,
  streamDebugLayer,
  activitiesLayer,
]

export const overChat = [crossingsLayer, broadcastBannerLayer, barrageLayer, giftPanelLayer]
