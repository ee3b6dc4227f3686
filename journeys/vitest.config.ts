import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    dir: 'journeys',
    include: ['**/*.journey.ts'],
    globalSetup: 'journeys/kit/serve.ts',
    // The longest takes one minute where nothing else runs.
    testTimeout: 180_000 * Number(process.env.SLOWDOWN ?? 1),
    hookTimeout: 60_000,
    expect: { poll: { timeout: 30_000 } },
    // Vitest tells which ones it tried twice: each of them has a fault, or waits for too little.
    retry: 1,
    maxWorkers: 4,
  },
})
