// Guards the borders between the folders of src/: imports point down, and features stay apart.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, sep } from 'node:path'

const LAYERS = [
  ['platform'],
  ['base'],
  ['models'],
  ['channels'],
  ['net'],
  ['ui'],
  ['app/session'],
  ['app/router'],
  ['room', 'gift', 'anchor', 'pk', 'login', 'hall', 'user', 'message', 'pay', 'anchor_center', 'settings'],
  ['app/home'],
  ['app/start'],
  ['main.tsx'],
]
const IMPORT = /^(?:import|export)\b[^'"]*?from '(\.[^']+)'|^import '(\.[^']+)'/gms

const areaOf = file => (file.startsWith('app/') ? file.split('/').slice(0, 2).join('/') : file.split('/')[0])
const rankOf = area => LAYERS.findIndex(layer => layer.includes(area))

const files = readdirSync('src', { recursive: true })
  .map(file => file.split(sep).join('/'))
  .filter(file => /\.tsx?$/.test(file) && !/\.test\.|^testing\//.test(file))
const faults = files.flatMap(file => {
  const from = areaOf(file)
  if (rankOf(from) < 0) return [`src/${file}: no folder of the plan; see ARCHITECTURE.md`]
  const text = readFileSync(join('src', file), 'utf8')
  return [...text.matchAll(IMPORT)].flatMap(match => {
    const target = join(dirname(file), match[1] ?? match[2])
      .split(sep)
      .join('/')
    const to = areaOf(target)
    if (to === from) return []
    if (target.startsWith('..'))
      return [`src/${file} imports ${target}: src/ shares nothing with other folders`]
    if (rankOf(to) < rankOf(from)) return []
    const advice =
      rankOf(to) === rankOf(from)
        ? 'move what both need down, to ui, models or app/session'
        : 'let the upper side fill a hook, or open its page through app/router'
    return [`src/${file} imports src/${target}: ${advice}`]
  })
})

for (const fault of faults) console.error(fault)
console.log(`${files.length} files, ${faults.length} imports against the borders`)
process.exit(faults.length === 0 && files.length > 0 ? 0 : 1)
