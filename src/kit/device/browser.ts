/*
 * Serves as the device where no native shell is present: scans come from the camera or from
 * keystrokes, and documents are saved as downloads.
 */
import { version } from '../../../package.json'
import { isWebAddress, type Host } from './host'
import { listenToKeystrokes } from './keystrokes'

/** "Mozilla/5.0 (Linux; Android 9; S60A Build/PKQ1) …" names the model. */
const modelIn = (userAgent: string) => /Android[^;)]*; ([^;)]+?)(?: Build\/[^;)]*)?[;)]/.exec(userAgent)?.[1] ?? ''

export const browserHost: Host = {
  async scanCode(formats) {
    // Loaded on demand, so the app can start without the camera view and its code reader.
    const { openCamera } = await import('./camera/openCamera')
    return openCamera(formats)
  },
  onScanEngine: listenToKeystrokes,
  deviceInfo: async () => ({ model: modelIn(navigator.userAgent), userAgent: navigator.userAgent }),
  version: async () => version,
  quit: () => {},
  openUrl(url) {
    if (isWebAddress(url)) window.open(url, '_blank', 'noopener')
    return isWebAddress(url)
  },
  async openDocument(file, name) {
    const link = document.createElement('a')
    link.href = URL.createObjectURL(file)
    link.download = name
    link.click()
    // The download may still be reading the blob after `click` returns, so its address stays valid
    // for a minute.
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
  },
  networkType: async () => (navigator as { connection?: { type?: string } }).connection?.type ?? 'unknown',
}
