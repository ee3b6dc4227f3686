import { createElement, type ReactNode } from 'react'
import type { AlbumMediaItem } from '../models/album_media_item'
import type { UserInfoModel } from '../models/user_info_model'
import type { RechargeOptions } from '../money/recharge/recharge_state'
import { lazyView } from '../platform/pages/lazy_view'
import { bottomPopupRoute, pageRoute, risingRoute, slideRoute } from '../platform/pages/route'
import { shared } from '../platform/shared'
import type { RoomRootPageProps } from '../room/room_root_page'
import type { HomeTabKey } from './home/home_main_page_state'
import type { FirstPageName, Pages } from './router/pages'
import { CurrentRoom } from './session/current_room'
import type { Shared } from './session/share_service'

type NoValues = Record<never, never>

declare module './router/pages' {
  interface PageValues {
    '/login': NoValues
    '/main': { initialTab?: HomeTabKey }
    '/young': NoValues
    '/environment': NoValues
    '/roomPage': RoomRootPageProps
    search: NoValues
    /** Those who gave most on the whole platform. */
    ranking: NoValues
    /** Those who gave most to one broadcaster. `liveId`: of the room that it is opened from. */
    liveBoard: { anchorUid: number; liveId?: string }
    bindAnchor: { anchorId: number }
    userProfile: {
      uid: number
      /** Where it was opened from, for tracking; "liveroom_view" is inside a live room. */
      source?: string
      /** What the opener knows of the user, shown until the profile is there. */
      known?: UserInfoModel | null
      onFollowed?: (followed: boolean) => void
    }
    /** `enter`: where it was opened from, for tracking. */
    profileEdit: { uid: number; enter?: string; onSaved?: () => void }
    /** `onSave` gets the tags that were chosen. */
    tagSelection: { selected: readonly string[]; onSave: (tags: readonly string[]) => void }
    relations: { kind: 'fans' | 'followings'; chatMode?: boolean }
    /** Both lists as tabs, to choose whom to write to. */
    '/user/relation': NoValues
    '/user/data': NoValues
    blacklist: NoValues
    /** The own room's administrators. */
    roomManagement: NoValues
    mediaPreview: {
      items: readonly AlbumMediaItem[]
      index: number
      /**
       * For whoever may replace and delete them; null for an item that is deleted. It saves that, and tells why where it
       * failed: the page then keeps what it shows.
       */
      save?: (before: AlbumMediaItem, after: AlbumMediaItem | null) => Promise<boolean>
      /** Says that it is a preview. */
      titled?: boolean
    }
    albumPublish: { onPublished?: () => void }
    privateAlbum: {
      uid: number
      /** What the opener knows, shown until the album is there. */
      user?: UserInfoModel | null
    }
    /** The user goes live. */
    broadcast: NoValues
    /** What a live of the user has brought. */
    liveEnd: { liveId: string }
    /** `liveId`: the room that is shared, not its host. */
    share: Shared
    /** Buys diamonds over any page, also over a live room. */
    recharge: Omit<RechargeOptions, 'asSheet'>
    wallet: NoValues
    /** What became of the user's diamonds. */
    bill: NoValues
    noble: NoValues
    /** The way to the two lists below. */
    honeyFriends: NoValues
    /** Who has opened the user's tier. */
    honeyFriendFans: NoValues
    /** Whose tier the user has opened. */
    openedHoneyFriends: NoValues
    /** Over a live room: what its broadcaster's close friends get. */
    honeyFriendOffer: { anchorUid: number }
    /** Sells a broadcaster's tier for diamonds; `HoneyFriendBoughtEvent` tells of it. */
    honeyFriendPurchase: { anchorUid: number }
    /** `step`: where the application goes on, as the service counts; null for a new one. */
    anchorApply: { step: number | null }
    anchorCenter: NoValues
    incomeRecords: NoValues
    settings: NoValues
    accountSecurity: NoValues
    /** What the user can be told of outside the app, and two lists of it. */
    reminders: NoValues
    messageReminders: NoValues
    liveReminders: NoValues
    /** Explains youth mode and switches it on. While it is on, "/young" is the only page. */
    youthMode: NoValues
    /** Ends youth mode with `turnOff`, else begins it. `firstPassword`: what was entered before, when asked again. */
    youthPassword: { turnOff: boolean; firstPassword?: string }
    /** `changeToken` allows it to take the place of the bound one. `fromAuthPrompt`: something else waits for it. */
    bindPhone: { changeToken?: string; fromAuthPrompt?: boolean }
    /** `phone`: the bound one, here and below. */
    changePhone: { phone: string; mayChange: boolean }
    verifyPhone: { phone: string }
    /** The user's verified name, or the way to it. */
    realName: NoValues
    verifyRealName: NoValues
    accountDeletion: NoValues
    verifyDeletion: { phone: string }
    /** Over a live room that wants to know that somebody is at the phone. */
    securityCheck: NoValues
    /** `contactType`: the class of the conversation, where it is known. `fromLiveRoom`: as a sheet over the room. */
    privateChat: { peer: UserInfoModel; contactType?: number; fromLiveRoom?: boolean }
    /** The user's conversations, over a live room or another page that must stay. */
    messageSheet: NoValues
    greetings: { fromLiveRoom?: boolean }
    /** Of the official accounts. */
    notices: { fromLiveRoom?: boolean }
  }
}

/** A sheet of messages darkens the live room below it just so much. */
const ROOM_BARRIER = 'rgb(0 0 0 / 1%)'

/** From a live room, a sheet that comes over the one before it; a page anywhere else. */
const messageRoute = (
  options: { name: string; build: () => ReactNode },
  { fromLiveRoom }: { fromLiveRoom?: boolean },
  style: 0 | 2 = 2,
) => (fromLiveRoom ? bottomPopupRoute({ ...options, barrierColor: ROOM_BARRIER, style }) : pageRoute(options))

const sheetRoute = (options: { name: string; build: () => ReactNode; barrierDismissible?: boolean }) =>
  bottomPopupRoute({ barrierColor: 'rgb(0 0 0 / 50%)', ...options })

/**
 * Every page that is opened by its name, with how it loads and how it comes up. Those with which the app may begin are
 * in `start/first_pages.ts`.
 */
export const pages: Omit<Pages, FirstPageName> = {
  youthMode: {
    page: lazyView(async () => {
      const { YouthModeIntroPage } = await import('../login/youth_mode_intro_page')
      return () => createElement(YouthModeIntroPage, { youthModeOn: false })
    }),
  },
  youthPassword: {
    page: lazyView(async () => (await import('../login/youth_mode_password_page')).YouthModePasswordPage),
  },
  settings: { page: lazyView(async () => (await import('../settings/settings_page')).SettingsPage) },
  reminders: { page: lazyView(async () => (await import('../settings/push_remind_page')).PushRemindPage) },
  messageReminders: {
    page: lazyView(
      async () => (await import('../settings/message_remind_settings_page')).MessageRemindSettingsPage,
    ),
  },
  liveReminders: {
    page: lazyView(
      async () => (await import('../settings/live_remind_settings_page')).LiveRemindSettingsPage,
    ),
  },
  accountSecurity: {
    page: lazyView(
      async () => (await import('../settings/account/account_security_page')).AccountSecurityPage,
    ),
  },
  bindPhone: {
    page: lazyView(async () => (await import('../settings/account/phone/phone_bind_page')).PhoneBindPage),
  },
  changePhone: {
    page: lazyView(async () => (await import('../settings/account/phone/phone_change_page')).PhoneChangePage),
  },
  verifyPhone: {
    page: lazyView(async () => (await import('../settings/account/phone/phone_verify_page')).PhoneVerifyPage),
  },
  realName: {
    page: lazyView(async () => (await import('../settings/account/real_name/real_name_page')).RealNamePage),
  },
  verifyRealName: {
    page: lazyView(
      async () => (await import('../settings/account/real_name/real_name_verify_page')).RealNameVerifyPage,
    ),
  },
  accountDeletion: {
    page: lazyView(
      async () =>
        (await import('../settings/account/deletion/account_deletion_notice_page')).AccountDeletionNoticePage,
    ),
  },
  verifyDeletion: {
    page: lazyView(
      async () =>
        (await import('../settings/account/deletion/account_deletion_verify_page')).AccountDeletionVerifyPage,
    ),
  },
  securityCheck: {
    page: lazyView(
      async () => (await import('../settings/account/phone/security_verify_page')).SecurityVerifyPage,
    ),
    route: sheetRoute,
  },
  '/environment': {
    page: lazyView(async () => (await import('../settings/environment_switch_page')).EnvironmentSwitchPage),
  },
  '/roomPage': {
    page: lazyView(async () => (await import('../room/room_root_page')).RoomRootPage),
    route: slideRoute,
  },
  broadcast: {
    page: lazyView(async () => (await import('../anchor/broadcaster_live_page')).BroadcasterLivePage),
    route: risingRoute,
  },
  liveEnd: { page: lazyView(async () => (await import('../anchor/end/live_end_page')).LiveEndPage) },
  search: {
    page: lazyView(async () => (await import('../hall/search/search_result_page')).SearchResultPage),
    route: bottomPopupRoute,
  },
  ranking: { page: lazyView(async () => (await import('../hall/ranking/rich_list_page')).RichListPage) },
  bindAnchor: {
    page: lazyView(async () => (await import('../hall/guardian/bind_anchor_page')).BindAnchorPage),
    route: options => bottomPopupRoute({ ...options, barrierColor: 'rgb(0 0 0 / 50%)', duration: 400 }),
  },
  anchorApply: {
    page: lazyView(async () => (await import('../anchor_center/apply/anchor_apply_page')).AnchorApplyPage),
  },
  anchorCenter: {
    page: lazyView(async () => (await import('../anchor_center/anchor_center_page')).AnchorCenterPage),
  },
  incomeRecords: {
    page: lazyView(
      async () => (await import('../anchor_center/income/income_records_page')).IncomeRecordsPage,
    ),
  },
  liveBoard: { page: lazyView(async () => (await import('../live/boards/live_board_page')).LiveBoardPage) },
  userProfile: {
    page: lazyView(async () => (await import('../people/profile/user_profile_page')).UserProfilePage),
  },
  profileEdit: {
    page: lazyView(async () => (await import('../people/editing/profile_edit_page')).ProfileEditPage),
  },
  tagSelection: {
    page: lazyView(async () => (await import('../people/editing/tag_selection_page')).TagSelectionPage),
  },
  '/user/data': {
    page: lazyView(async () => (await import('../people/editing/user_data_page')).UserDataPage),
  },
  relations: {
    page: lazyView(async () => (await import('../people/relations/relation_page')).RelationPage),
  },
  '/user/relation': {
    page: lazyView(async () => (await import('../people/relations/relation_tabs_page')).RelationTabsPage),
  },
  blacklist: {
    page: lazyView(async () => (await import('../people/relations/blacklist_page')).BlacklistPage),
  },
  mediaPreview: {
    page: lazyView(async () => (await import('../people/album/media_preview_page')).MediaPreviewPage),
    route: options => bottomPopupRoute({ ...options, barrierColor: '#000' }),
  },
  albumPublish: {
    page: lazyView(async () => (await import('../people/album/upload_card_page')).UploadCardPage),
    // A stray tap beside it must not throw away what has been added.
    route: options => sheetRoute({ ...options, barrierDismissible: false }),
  },
  roomManagement: {
    page: lazyView(async () => (await import('../live/people/room_management_page')).RoomManagementPage),
  },
  privateChat: {
    page: lazyView(async () => (await import('../message/chat/private_chat_page')).PrivateChatPage),
    // Only from a list of conversations is there a sheet before it, and only that knows their classes.
    route: (options, chat) => messageRoute(options, chat, chat.contactType === undefined ? 0 : 2),
  },
  messageSheet: {
    page: lazyView(async () => (await import('../message/conversations/conversation_pages')).MessageSheet),
    route: options => {
      const { watchedRoom, broadcastRoom } = shared(CurrentRoom)
      // White on a white page, it needs a darker one behind it.
      const barrierColor = watchedRoom || broadcastRoom ? ROOM_BARRIER : 'rgb(0 0 0 / 20%)'
      return bottomPopupRoute({ ...options, barrierColor })
    },
  },
  greetings: {
    page: lazyView(async () => (await import('../message/conversations/conversation_pages')).GreetingList),
    route: messageRoute,
  },
  notices: {
    page: lazyView(
      async () => (await import('../message/conversations/conversation_pages')).SystemMessageList,
    ),
    route: messageRoute,
  },
  recharge: {
    page: lazyView(async () => (await import('../money/recharge/recharge_sheet')).RechargeSheet),
    route: sheetRoute,
  },
  honeyFriendPurchase: {
    page: lazyView(async () => (await import('../money/friends/pay_diamond_dialog')).PayDiamondDialog),
    route: sheetRoute,
  },
  honeyFriendOffer: {
    page: lazyView(
      async () => (await import('../money/friends/close_friend_open_sheet')).CloseFriendOpenSheet,
    ),
    route: sheetRoute,
  },
  privateAlbum: {
    page: lazyView(async () => (await import('../money/friends/private_album_page')).PrivateAlbumPage),
  },
  honeyFriends: {
    page: lazyView(
      async () => (await import('../money/friends/honey_friend_center_page')).HoneyFriendCenterPage,
    ),
  },
  honeyFriendFans: {
    page: lazyView(async () => (await import('../money/friends/honey_friend_fans_page')).HoneyFriendFansPage),
  },
  openedHoneyFriends: {
    page: lazyView(async () => (await import('../money/friends/my_honey_friends_page')).MyHoneyFriendsPage),
  },
  share: {
    page: lazyView(async () => (await import('../share/share_panel')).SharePanel),
    route: sheetRoute,
  },
  bill: { page: lazyView(async () => (await import('../money/bill/bill_page')).BillPage) },
  noble: { page: lazyView(async () => (await import('../money/noble/noble_page')).NoblePage) },
  wallet: { page: lazyView(async () => (await import('../money/wallet/wallet_page')).WalletPage) },
}
