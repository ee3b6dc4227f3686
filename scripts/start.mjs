import { installPackages } from './install.mjs'

installPackages()
const { createServer } = await import('vite')
const server = await createServer()
await server.listen()
console.log(`\n  星澜直播  http://localhost:${server.config.server.port}/\n`)
