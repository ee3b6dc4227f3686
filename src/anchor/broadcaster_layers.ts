import { giftBubbleLayer } from '../gift/bubbles/gift_bubble_layer'
import { giftComboLayer } from '../gift/combo_layer'
import { entryEffectLayer } from '../gift/effects/entry_effect_layer'
import { giftEffectsLayer } from '../gift/effects/gift_effects_layer'
import { greatNumbersLayer } from '../gift/effects/great_numbers_layer'
import { giftPanelLayer } from '../gift/panel/gift_panel_layer'
import { prizesLayer } from '../gift/prizes/prizes_layer'
import { activitiesLayer } from '../live/activities/activities_layer'
import { audienceLayer } from '../live/audience/audience_layer'
import { broadcastBannerLayer } from '../live/banner/broadcast_banner_layer'
import { barrageLayer } from '../live/barrage/barrage_layer'
import { boardLayer } from '../live/boards/board_layer'
import { ChatEntryState } from '../live/chat/chat_layers'
import { crossingsLayer } from '../live/crossings'
import { lightUpLayer } from '../live/hearts/light_up_layer'
import { hostBarLayer } from '../live/host_bar/host_bar_layer'
import { layer } from '../live/layer'
import { noticesLayer } from '../live/notices'
import { peopleLayer } from '../live/people/people_layer'
import { linkInviteLayer } from '../pk/invite/link_invite_layer'
import { linkPkLayer } from '../pk/link_pk_layer'
import { anchorBarLayer } from './overlay/anchor_bar'
import { networkBadgeLayer } from './overlay/network_badge'
import { anchorChatLayer, anchorPanelsLayer, freeAreaLayer } from './panels/anchor_panels_layer'

/** What the own room is made of. Those with a view lie from the back to the front. */
export const broadcasterLayers = [
  freeAreaLayer,
  noticesLayer,
  peopleLayer,
  giftComboLayer,
  prizesLayer,
  lightUpLayer,
  linkPkLayer,
  linkInviteLayer,
  hostBarLayer,
  boardLayer,
  giftEffectsLayer,
  greatNumbersLayer,
  activitiesLayer,
  anchorChatLayer,
  anchorPanelsLayer,
  giftBubbleLayer,
  entryEffectLayer,
  audienceLayer,
  networkBadgeLayer,
  crossingsLayer,
  broadcastBannerLayer,
  barrageLayer,
  giftPanelLayer,
  anchorBarLayer,
  // Its button is in the row.
  layer(ChatEntryState),
]
