import type { CSSProperties } from 'react'
import { ScreenMetrics } from '../ui/screen_metrics'
import type { LiveRoom } from './live_room'

/**
 * How far the parts of a live room lie from the edges of the safe area. The broadcaster's page has a higher row of
 * buttons and its videos lower.
 */
export function distancesOf(isOwn: boolean) {
  return {
    /** The lower edge of the bars with the host and the audience. */
    belowBars: isOwn ? 56 : 54,
    /** The upper edge of two videos that lie side by side. */
    videoTop: isOwn ? 100 : 90,
    /** Where lines and banners cross the picture. */
    crossings: 100,
    /** The lower edge of the chat, above the row of buttons. */
    aboveButtons: isOwn ? 80 : 60,
    /** The lower edge of the row of buttons. */
    buttons: isOwn ? 20 : 14,
  }
}

/** How high the chat is where nothing else needs its place. */
export const CHAT_HEIGHT = 211
/** A panel in its place. */
const PANEL_HEIGHT = 250
/** Below that its content makes do with less room. */
const LOW_PANEL = 180
/** A row and the half of the next one, which says that it scrolls. */
const LEAST_PANEL = 92
/** A title and two rows. */
const LEAST_SHEET = 172
/** Two gifts, one above the other, and some air. */
const PASSING_HEIGHT = 96
/** From an entrance's lower edge up to that of the line that tells who has come. */
const ENTRANCE_LINE = 25
/** Five lines: so much stays of the chat beside them. */
const LEAST_CHAT = 135
/** From the end of two linked videos up to their scores' upper edge. */
const SCORES = 99

/** How far two linked videos, with those who give under them, keep from the screen's lower edge. */
export function belowVideos(isOwn: boolean): number {
  const { windowWidth, windowHeight, topInset } = ScreenMetrics
  return windowHeight - (distancesOf(isOwn).videoTop + topInset + windowWidth / 2 / 0.62 + 50)
}

/** What two linked videos leave free above the row of buttons. */
export function freeBelowVideos(isOwn: boolean): number {
  return belowVideos(isOwn) - distancesOf(isOwn).aboveButtons - ScreenMetrics.bottomInset
}

/** Beside the chat there is room for gifts. */
function hasRoomForPassing(isOwn: boolean): boolean {
  return freeBelowVideos(isOwn) >= PASSING_HEIGHT + LEAST_CHAT
}

/** How high the chat is below two linked videos. */
export function chatHeightBelowVideos(isOwn: boolean): number {
  const others = hasRoomForPassing(isOwn) ? PASSING_HEIGHT : 10
  return Math.min(CHAT_HEIGHT, Math.trunc(freeBelowVideos(isOwn) - others))
}

/** How high a panel in the chat's place is. Below two linked videos it leaves their scores and givers free. */
export function panelHeight(isLinked: boolean): number {
  const free = isLinked ? freeBelowVideos(true) - 4 : PANEL_HEIGHT
  return Math.max(LEAST_PANEL, Math.min(PANEL_HEIGHT, free))
}

export function isLowPanel(height: number): boolean {
  return height < LOW_PANEL
}

/** The same on short screens for a sheet that is so high elsewhere, above what the home line covers. */
export function sheetHeight({ isOwn, sharesScreen }: LiveRoom, height: number): number {
  const free = belowVideos(isOwn) - ScreenMetrics.bottomInset
  return isLowPanel(panelHeight(sharesScreen)) ? Math.min(height, Math.max(LEAST_SHEET, free)) : height
}

/** The upper edge of what the broadcaster has above the buttons, from the screen's lower edge. */
export function topOfOwnPanels({ isLinked, coversChat }: { isLinked: boolean; coversChat: boolean }): number {
  const height = coversChat ? panelHeight(isLinked) : CHAT_HEIGHT
  return distancesOf(true).aboveButtons + ScreenMetrics.bottomInset + height
}

/**
 * While two videos are linked, what passes leaves the faces, the scores and the givers free: it lies between them and
 * the chat or, where it finds no room there, over the lower part of the videos, above who has won. How far from the
 * screen's lower edge.
 */
export function passingPlace({ isOwn, resultHeight }: LiveRoom, mustRise = false): number {
  const below = belowVideos(isOwn)
  if (hasRoomForPassing(isOwn) && !mustRise) return below - PASSING_HEIGHT
  return below + SCORES + resultHeight + 4
}

/**
 * The same for somebody's entrance. Where gifts lie over the videos, it crosses those who give in a PK: they are there again
 * a moment later.
 */
export function entrancePlace(room: LiveRoom): number {
  const { isOwn } = room
  return hasRoomForPassing(isOwn) ? passingPlace(room, true) : belowVideos(isOwn) - ENTRANCE_LINE
}

/** The same for style sheets: "--below-bars", "--video-top" and so on, with what the phone covers. */
export function distanceVariables(isOwn: boolean): CSSProperties {
  const { belowBars, videoTop, crossings, aboveButtons, buttons } = distancesOf(isOwn)
  const { topInset, bottomInset } = ScreenMetrics
  return {
    '--below-bars': `${belowBars + topInset}px`,
    '--video-top': `${videoTop + topInset}px`,
    // Of two pictures side by side.
    '--half-height': `${50 / 0.62}vw`,
    '--crossings': `${crossings + topInset}px`,
    '--above-buttons': `${aboveButtons + bottomInset}px`,
    '--buttons': `${buttons + bottomInset}px`,
    // Whole faces beside the host's bar, and the button after them.
    '--audience': `${(ScreenMetrics.windowWidth < 350 ? 2 : 3) * 40 + 34}px`,
    '--list-end': '0px',
  } as CSSProperties
}
