import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    dir: 'journeys',
    include: ['**/*.journey.ts'],
    globalSetup: 'journeys/kit/serve.ts',
    testTimeout: 30_000,
    hookTimeout: 30_000,
    maxWorkers: 4,
  },
})
