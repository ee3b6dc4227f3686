import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    dir: 'journeys',
    include: ['**/*.journey.ts'],
    globalSetup: 'journeys/kit/serve.ts',
    // The longest takes one minute where nothing else runs.
    testTimeout: 180_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 30_000 } },
    // A busy machine draws so slowly at times that a tap comes too early. Vitest tells which ones it tried twice.
    retry: 1,
    maxWorkers: 4,
  },
})
