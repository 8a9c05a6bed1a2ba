import { afterEach, beforeEach } from 'vitest'
import { isWebAddress } from './host'
import { host, type Credentials, type Host } from './index'
import { takeScan } from './scans'

/** Gives each test of a file a device of its own: it is told what the user does with it, and remembers what it was asked. */
export function useFakeHost() {
  const real: Host = { ...host }
  const device = {
    model: 'S60A',
    /** What the camera sees, one code a scan; an empty camera is closed by the user. */
    codes: [] as string[],
    formats: [] as string[],
    printed: [] as Blob[],
    opened: [] as string[],
    kept: undefined as Credentials | undefined,
    hasQuit: false,
    /** A press on the scan key in front of a code. */
    scan: takeScan,
  }
  const fake: Host = {
    ...real,
    scanCode: async formats => {
      device.formats = formats
      return device.codes.shift()
    },
    printPdf: async file => void device.printed.push(file),
    deviceInfo: async () => ({ model: device.model, userAgent: '' }),
    quit: () => void (device.hasQuit = true),
    openUrl: url => isWebAddress(url) && device.opened.push(url) > 0,
    credentials: {
      load: async () => device.kept,
      save: async credentials => void (device.kept = credentials),
      clear: async () => void (device.kept = undefined),
    },
  }
  beforeEach(() => {
    Object.assign(device, { model: 'S60A', codes: [], formats: [], printed: [], opened: [], kept: undefined, hasQuit: false })
    Object.assign(host, fake)
  })
  afterEach(() => {
    for (const name of Object.keys(host) as (keyof Host)[]) if (!(name in real)) delete host[name]
    Object.assign(host, real)
  })
  return device
}
