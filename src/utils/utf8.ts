const sequences = [
  { from: 252, length: 6 },
  { from: 248, length: 5 },
  { from: 240, length: 4 },
  { from: 224, length: 3 },
  { from: 192, length: 2 },
]

/**
 * Decodes the bytes of a scanned code. Unlike a strict decoder it accepts a stray byte, which stands for itself, and a character
 * that is cut off at the end, whose missing bytes count as zero. Undefined only if a value is no character at all.
 */
export function textOfScan(bytes: ArrayLike<number>): string | undefined {
  let text = ''
  for (let at = 0; at < bytes.length;) {
    // Android sends signed bytes.
    const firstByte = bytes[at] & 255
    const length = sequences.find(({ from }) => firstByte >= from)?.length ?? 1
    let value = length === 1 ? firstByte : firstByte & (255 >> length)
    for (let next = 1; next < length; next++) value = value * 64 + ((bytes[at + next] ?? 0) & 63)
    if (value > 0x10ffff) return undefined
    text += String.fromCodePoint(value)
    at += length
  }
  return text
}

/** Decodes a text in which each character stands for one UTF-8 byte. Undefined if it is none. */
export function textFromBytes(text: string): string | undefined {
  const bytes = Array.from(text, character => character.codePointAt(0)!)
  if (bytes.some(byte => byte > 255)) return undefined
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(Uint8Array.from(bytes))
  } catch {
    return undefined
  }
}
