import { showError } from '../notices/toast'
import { resetTaps } from '../taps'
import { host } from './current'

/** Code formats of most labels, named as in the web's `BarcodeDetector`. */
export const labelFormats = ['qr_code', 'code_128', 'code_39', 'code_93', 'ean_13', 'ean_8', 'upc_a', 'itf']

/** Opens the camera to scan a code. Undefined if the user cancels, or if it fails, which the user is told. */
export async function scanCode(formats = labelFormats): Promise<string | undefined> {
  try {
    const code = await host.scanCode(formats)
    if (code) resetTaps()
    return code || undefined
  } catch (error) {
    console.error(error)
    showError('扫码失败，请重新扫描！')
    return undefined
  }
}
