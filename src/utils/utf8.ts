const sequences = [
  { from: 252, length: 6 },
  { from: 248, length: 5 },
  { from: 240, length: 4 },
  { from: 224, length: 3 },
  { from: 192, length: 2 },
]

/**
 * The text of a code as a scan engine gives it. It forgives what a strict decoder refuses: a stray byte stands for itself, and
 * a character cut off at the end counts its missing bytes as zero. Only a value that is no character at all gives `undefined`.
 */
export function textOfScan(bytes: ArrayLike<number>): string | undefined {
  let text = ''
  for (let at = 0; at < bytes.length;) {
    // Bytes of the Android side are signed.
    const lead = bytes[at] & 255
    const length = sequences.find(({ from }) => lead >= from)?.length ?? 1
    let value = length === 1 ? lead : lead & (255 >> length)
    for (let next = 1; next < length; next++) value = value * 64 + ((bytes[at + next] ?? 0) & 63)
    if (value > 0x10ffff) return undefined
    text += String.fromCodePoint(value)
    at += length
  }
  return text
}

/** The text whose UTF-8 bytes came as one character each; `undefined` when they are none. */
export function textFromBytes(text: string): string | undefined {
  const bytes = Array.from(text, character => character.codePointAt(0)!)
  if (bytes.some(byte => byte > 255)) return undefined
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(Uint8Array.from(bytes))
  } catch {
    return undefined
  }
}
