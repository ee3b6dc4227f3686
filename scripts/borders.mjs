// Guards the borders between the folders of src/: imports point down, features stay apart, and only wrappers call the host.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, sep } from 'node:path'

/** From the bottom up. What shares a line stays apart. */
const LAYERS = [
  ['platform'],
  ['base'],
  ['models'],
  ['channels'],
  ['net'],
  ['ui'],
  ['app/session'],
  ['app/router'],
  ['live'],
  ['gift', 'pk'],
  [
    ...['room', 'anchor', 'login', 'hall', 'discovery', 'people', 'message', 'money', 'settings'],
    'anchor_center',
    'share',
  ],
  ['app/home'],
  ['app/pages.ts'],
  ['app/start'],
  ['main.tsx'],
]
/** The inside of a live room, for its pages only. */
const ROOM_PARTS = ['live', 'gift', 'pk']
const ROOMS = [...ROOM_PARTS, 'room', 'anchor', 'app/pages.ts']

const IMPORT = /^(?:import|export)\b[^'"]*?from '(\.[^']+)'|^import '(\.[^']+)'/gms

/** What calls methods of the host, or hears its calls: for `channels/` and what lies below it. */
const HOST_CALL = /\b(?:MethodChannel|baseChannel|hostPort\.(?:call|handle))\b/

const areaOf = file => (file.startsWith('app/') ? file.split('/').slice(0, 2).join('/') : file.split('/')[0])
const rankOf = area => LAYERS.findIndex(layer => layer.includes(area))

/** What to do instead of an import; empty for one that is fine. */
function advice(from, to) {
  if (ROOM_PARTS.includes(to) && !ROOMS.includes(from))
    return 'only live rooms use their parts: move what others need to ui/, models/ or net/'
  if (rankOf(to) < rankOf(from)) return ''
  if (to === 'app/pages.ts') return 'open the page by its name, with AppRouter.openPage'
  if (rankOf(to) > rankOf(from)) return 'let the upper folder hand it in: as an argument, a hook or a layer'
  return ROOM_PARTS.includes(to)
    ? 'ask the room for the other layer, or move what both need to live/'
    : 'open the other page by its name, with AppRouter.openPage, or move what both need to ui/, models/ or app/session/'
}

const files = readdirSync('src', { recursive: true })
  .map(file => file.split(sep).join('/'))
  .filter(file => /\.tsx?$/.test(file) && !/\.test\.|^testing\//.test(file))
const faults = files.flatMap(file => {
  const from = areaOf(file)
  if (rankOf(from) < 0) return [`src/${file}: no folder of the plan; see ARCHITECTURE.md`]
  const text = readFileSync(join('src', file), 'utf8')
  const hostCall = rankOf(from) > rankOf('channels') ? HOST_CALL.exec(text) : null
  const calls = hostCall
    ? [
        `src/${file} uses ${hostCall[0]}: give the method a function in channels/; see docs/add_a_host_method.md`,
      ]
    : []
  const imports = [...text.matchAll(IMPORT)].flatMap(match => {
    const target = join(dirname(file), match[1] ?? match[2])
      .split(sep)
      .join('/')
    const to = target === 'app/pages' ? 'app/pages.ts' : areaOf(target)
    if (to === from) return []
    if (target.startsWith('..'))
      return [`src/${file} imports ${target}: src/ shares nothing with other folders`]
    const instead = advice(from, to)
    return instead ? [`src/${file} imports src/${target}: ${instead}`] : []
  })
  return [...calls, ...imports]
})

for (const fault of faults) console.error(fault)
console.log(`${files.length} files, ${faults.length} faults at the borders`)
process.exit(faults.length === 0 && files.length > 0 ? 0 : 1)
