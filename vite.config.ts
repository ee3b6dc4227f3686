import { resolve } from 'node:path'
import react from '@vitejs/plugin-react'
import { normalizePath } from 'vite'
import { defineConfig } from 'vitest/config'
import { standInServer } from './host/server_plugin.ts'
import { contentPolicy } from './scripts/content_policy.ts'
import { olderWebViews } from './scripts/older_web_views.ts'

const port = Number(process.env.PORT ?? 5173)

type ModuleInfo = (id: string) => { importedIds: readonly string[] } | null

const homeModules = new Set<string>()

/** Whether the home page cannot be drawn without this module. */
function isOfHome(id: string, infoOf: ModuleInfo): boolean {
  if (homeModules.size === 0) {
    homeModules.add(normalizePath(resolve('src/app/home/home_tab_scope.tsx')))
    // A set also gives what is added while it is read.
    for (const found of homeModules)
      for (const imported of infoOf(found)?.importedIds ?? []) homeModules.add(imported)
  }
  return homeModules.has(id)
}

export default defineConfig({
  // Relative, so that a native host can load the built client from a folder.
  base: './',
  plugins: [react(), standInServer(), olderWebViews(), contentPolicy()],
  server: { host: '127.0.0.1', port },
  preview: { host: '127.0.0.1', port },
  build: {
    // `assets` holds the pictures of public/.
    assetsDir: 'app',
    // The pages behind the router load their styles with their code.
    cssCodeSplit: true,
    rolldownOptions: {
      input: { index: 'index.html', client: 'client.html' },
      output: {
        codeSplitting: {
          groups: [
            { name: 'filled_in', test: /core-js|filled_in/, priority: 3 },
            // All that the host page and the client share.
            { name: 'port', test: 'port_text', priority: 2 },
            // What the first page needs and no other page changes.
            {
              name: 'core',
              test: /node_modules|src\/(?!main|app\/start)/,
              tags: ['$initial'],
              priority: 1,
            },
            // One file in place of many small ones for what the home page shares with others.
            {
              name: (id, context) => (isOfHome(id, other => context.getModuleInfo(other)) ? 'kit' : null),
              debugName: 'kit',
              minShareCount: 2,
            },
          ],
        },
      },
    },
  },
  // The file cache's database finds its own parts beside it.
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
  worker: { format: 'es' },
  test: {
    // A test that needs a page asks for it with "@vitest-environment jsdom" at its top.
    environment: 'node',
    include: ['{src,host,scripts}/**/*.test.{ts,tsx}'],
    // A busy machine is no fault of the code.
    testTimeout: 60_000,
  },
})
