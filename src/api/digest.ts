import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** The form in which a password is sent. */
export const passwordDigest = (password: string) => bytesToHex(md5(utf8ToBytes(password)))
