import { vi } from 'vitest'

/** Lives in no time through the five seconds after which the platform is asked once more. */
export async function waitOut<T>(work: () => Promise<T>): Promise<T> {
  vi.useFakeTimers()
  try {
    const done = work()
    await vi.advanceTimersByTimeAsync(5000)
    return await done
  } finally {
    vi.useRealTimers()
  }
}
