import { textOfScan } from '@/utils/utf8'
import { isWebAddress, type BluetoothDevice, type Credentials, type Host } from './host'

/**
 * Interface that a native shell provides as `window.factoryHost` before the app starts. It uses only texts, numbers and records
 * of them, which every web view can pass; files are passed as base64. A promise is rejected when the device refuses.
 */
export interface FactoryHost {
  /** Opens the camera for the given formats, named as in the web's `BarcodeDetector`. Null if the user closes it. */
  scanCode(formats: string[]): Promise<string | null>
  /**
   * Opens the scan engine ("android.device.ScanDevice") with output mode 0 and passes on the extras of each broadcast
   * "scan.rcv.message". Called once.
   */
  onScanEngine(receive: (extras: ScanExtras) => void): void
  startScan(): void
  stopScan(): void
  /** Only where the device has a printer. */
  managerPrint?: (pdf: string) => Promise<void>
  deviceInfo(): Promise<{ model: string; userAgent: string }>
  version(): Promise<string>
  quit(): void
  openUrl(url: string): void
  openDocument(file: string, name: string): Promise<void>
  loadCredentials(): Promise<Credentials | null>
  saveCredentials(credentials: Credentials): Promise<void>
  clearCredentials(): Promise<void>
  networkType(): Promise<string>
  openBluetooth(): Promise<void>
  discoverBluetooth(): Promise<BluetoothDevice[]>
}

/** The code: some scan engines send it as text, others as bytes. */
export interface ScanExtras {
  barcodeData?: string
  barocode?: number[]
}

function base64(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.addEventListener('load', () => resolve(String(reader.result).replace(/^[^,]*,/, '')))
    reader.addEventListener('error', () => reject(reader.error))
    reader.readAsDataURL(file)
  })
}

export const phoneHost = (shell: FactoryHost): Host => ({
  scanCode: async formats => (await shell.scanCode(formats)) ?? undefined,
  onScanEngine: receive =>
    shell.onScanEngine(({ barcodeData, barocode }) => {
      const code = barcodeData || textOfScan(barocode ?? [])
      if (code) receive(code)
    }),
  triggerScan: () => shell.startScan(),
  stopScan: () => shell.stopScan(),
  printPdf: shell.managerPrint && (async file => shell.managerPrint!(await base64(file))),
  deviceInfo: () => shell.deviceInfo(),
  version: () => shell.version(),
  quit: () => shell.quit(),
  openUrl(url) {
    if (!isWebAddress(url)) return false
    shell.openUrl(url)
    return true
  },
  openDocument: async (file, name) => shell.openDocument(await base64(file), name),
  credentials: {
    load: async () => (await shell.loadCredentials()) ?? undefined,
    save: credentials => shell.saveCredentials(credentials),
    clear: () => shell.clearCredentials(),
  },
  networkType: () => shell.networkType(),
  bluetooth: { open: () => shell.openBluetooth(), discover: () => shell.discoverBluetooth() },
})
