import { afterEach, beforeEach } from 'vitest'
import { isWebAddress } from './host'
import { host, type Credentials, type Host } from './index'
import { dispatchScan } from './scans'

/** Gives each test of a file its own fake device, which takes the input of the test and records what the app has asked for. */
export function useFakeHost() {
  const realHost: Host = { ...host }
  const device = {
    model: 'S60A',
    /** The codes in front of the camera, one for each scan. Without any left, the user closes the camera. */
    codes: [] as string[],
    formats: [] as string[],
    printed: [] as Blob[],
    opened: [] as string[],
    credentials: undefined as Credentials | undefined,
    hasQuit: false,
    /** Scans a code with the scan key. */
    scan: dispatchScan,
  }
  const fakeHost: Host = {
    ...realHost,
    scanCode: async formats => {
      device.formats = formats
      return device.codes.shift()
    },
    printPdf: async file => void device.printed.push(file),
    deviceInfo: async () => ({ model: device.model, userAgent: '' }),
    quit: () => void (device.hasQuit = true),
    openUrl: url => isWebAddress(url) && device.opened.push(url) > 0,
    credentials: {
      load: async () => device.credentials,
      save: async credentials => void (device.credentials = credentials),
      clear: async () => void (device.credentials = undefined),
    },
  }
  beforeEach(() => {
    Object.assign(device, {
      model: 'S60A',
      codes: [],
      formats: [],
      printed: [],
      opened: [],
      credentials: undefined,
      hasQuit: false,
    })
    Object.assign(host, fakeHost)
  })
  afterEach(() => {
    for (const name of Object.keys(host) as (keyof Host)[]) if (!(name in realHost)) delete host[name]
    Object.assign(host, realHost)
  })
  return device
}
