/**
 * Declares the protobuf field writers, whose returned bytes can be joined into larger records.
 */
export function int(field: number, value: number): Uint8Array
export function float(field: number, value: number): Uint8Array
export function bytes(field: number, value: string | Uint8Array): Uint8Array
export function record(field: number, ...parts: Uint8Array[]): Uint8Array
