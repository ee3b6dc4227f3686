/*
 * Holds the size of the picture and the furnishing of each room by its scene name. Three small
 * makers fill in what similar rooms share, and the other rooms are written out in full. A scene
 * looks its set up once while loading and takes light, desk, floats, beams and glow from it.
 */
import type { FloatKind } from './floats'

/** How a room is furnished. */
export interface StageSet {
  /** The colour of its light. */
  light: string
  desk: DeskKind
  /** What drifts through the air. */
  floats: FloatKind[]
  /** Moving spotlights. */
  beams?: string[]
  /** A light that breathes, as [x, y, radius] in the picture. */
  glow?: [number, number, number]
  /** How much of the backdrop is cut off at its top. */
  cut?: number
}

export type DeskKind = 'booth' | 'wood' | 'walnut' | 'cloth' | 'counter'

/**
 * Positions elsewhere are in these pixels, and some, such as x 400 for the beams, are plain
 * numbers that do not follow a change here.
 */
export const width = 540
export const height = 960

/**
 * The first colour is the room's light, the others make one beam each.
 */
const stage = (light: string, ...beams: string[]): StageSet => ({
  light,
  desk: 'booth',
  floats: ['spark', 'note'],
  beams,
  cut: 150,
})
const neon = (light: string): StageSet => ({
  light,
  desk: 'booth',
  floats: ['spark', 'bokeh'],
  glow: [270, 215, 230],
  cut: 60,
})
const cozy = (light: string): StageSet => ({
  light,
  desk: 'wood',
  floats: ['bokeh'],
  glow: [80, 480, 180],
  cut: 60,
})

/**
 * A kind named twice gives twice as many floats: space has 32 sparks.
 */
const sets: Record<string, StageSet> = {
  stage_rose: stage('#ff7ab8', '#ff9ad0', '#b79bff'),
  stage_azure: stage('#62c6ff', '#9adfff', '#8f9bff'),
  stage_gold: stage('#ffc66b', '#ffd79a', '#ff9a8a'),
  stage_violet: stage('#b08bff', '#c9adff', '#7fc4ff'),
  neon_pink: neon('#ff6fb0'),
  neon_green: neon('#6dffb0'),
  neon_amber: neon('#ffc65c'),
  cozy_peach: cozy('#ffc9a0'),
  cozy_mint: cozy('#ffe2a0'),
  cozy_lilac: cozy('#ffd0e6'),
  beach: { light: '#ffd9a0', desk: 'wood', floats: ['bokeh'], glow: [330, 420, 260], cut: 120 },
  camp: { light: '#ffb15c', desk: 'walnut', floats: ['firefly', 'ember'], glow: [60, 640, 260], cut: 60 },
  kitchen: { light: '#fff0d0', desk: 'counter', floats: ['steam'], cut: 60 },
  atelier: { light: '#fff2ff', desk: 'wood', floats: ['bokeh'], cut: 40 },
  space: { light: '#b9a4ff', desk: 'booth', floats: ['spark', 'spark'], glow: [420, 160, 180], cut: 60 },
  garden: { light: '#ffe0ea', desk: 'cloth', floats: ['petal', 'petal'], cut: 40 },
  game: { light: '#8f8bff', desk: 'booth', floats: ['spark'], glow: [270, 230, 260], cut: 90 },
  library: { light: '#ffd79a', desk: 'walnut', floats: ['bokeh'], glow: [270, 120, 300], cut: 60 },
}

/**
 * An unknown name gets the rose stage instead of an error, so a misspelt scene still loads.
 */
export function setOf(scene: string): StageSet {
  return sets[scene] ?? (sets.stage_rose as StageSet)
}
