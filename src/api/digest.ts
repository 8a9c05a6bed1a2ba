import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** How a typed password goes over the wire. */
export const passwordDigest = (password: string) => bytesToHex(md5(utf8ToBytes(password)))
