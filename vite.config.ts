import react from '@vitejs/plugin-react'
import { defineConfig } from 'vitest/config'
import { standInServer } from './host/server_plugin.ts'

const port = Number(process.env.PORT ?? 5173)

export default defineConfig({
  // Relative, so that a native host can load the built client from a folder.
  base: './',
  plugins: [react(), standInServer()],
  server: { host: '127.0.0.1', port },
  preview: { host: '127.0.0.1', port },
  build: {
    target: 'es2022',
    // `assets` holds the pictures of public/.
    assetsDir: 'app',
    // The pages behind the router load their styles with their code.
    cssCodeSplit: true,
    rolldownOptions: {
      input: { index: 'index.html', client: 'client.html' },
      output: {
        codeSplitting: {
          groups: [
            // All that the host page and the client share.
            { name: 'port', test: 'port_text', priority: 2 },
            // What the first page needs and no other page changes.
            {
              name: 'core',
              test: /node_modules|src\/(?!main|app\/start)/,
              tags: ['$initial'],
              priority: 1,
            },
            // One file in place of many small ones for what most pages share.
            { name: 'kit', minShareCount: 8 },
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
  },
})
