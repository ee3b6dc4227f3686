const ITERATIONS = 100_000
const LENGTH = 32
const STORED = /^pbkdf2\$([1-9]\d{0,6})\$([0-9a-f]{32})\$([0-9a-f]{64})$/

/** The text that a store keeps in place of a password: salted, and different each time. */
export async function digestPassword(password: string): Promise<string> {
  const salt = crypto.getRandomValues(new Uint8Array(16))
  return `pbkdf2$${ITERATIONS}$${toHex(salt)}$${toHex(await derive(password, salt, ITERATIONS))}`
}

export function isPasswordDigest(stored: string): boolean {
  return STORED.test(stored)
}

/** Whether the password is the one that was stored. */
export async function matchesDigest(password: string, stored: string): Promise<boolean> {
  const [, iterations, salt, digest] = STORED.exec(stored) ?? []
  if (!iterations || !salt || !digest) return false
  return toHex(await derive(password, fromHex(salt), Number(iterations))) === digest
}

async function derive(
  password: string,
  salt: Uint8Array<ArrayBuffer>,
  iterations: number,
): Promise<Uint8Array> {
  // Browsers keep this from pages of plain http addresses other than localhost.
  if (!crypto.subtle) {
    const [{ pbkdf2Async }, { sha256 }] = await Promise.all([
      import('@noble/hashes/pbkdf2.js'),
      import('@noble/hashes/sha2.js'),
    ])
    return pbkdf2Async(sha256, password, salt, { c: iterations, dkLen: LENGTH })
  }
  const key = await crypto.subtle.importKey('raw', new TextEncoder().encode(password), 'PBKDF2', false, [
    'deriveBits',
  ])
  const algorithm = { name: 'PBKDF2', hash: 'SHA-256', salt, iterations }
  return new Uint8Array(await crypto.subtle.deriveBits(algorithm, key, LENGTH * 8))
}

function toHex(bytes: Uint8Array): string {
  return [...bytes].map(byte => byte.toString(16).padStart(2, '0')).join('')
}

function fromHex(hex: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(hex.match(/../g) ?? [], byte => Number.parseInt(byte, 16))
}
