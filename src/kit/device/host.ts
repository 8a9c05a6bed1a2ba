export interface Credentials {
  account: string
  password: string
}

export interface BluetoothDevice {
  deviceId: string
  name: string
  /** Advertising data of the device, as bytes. */
  advertisData: number[]
}

/**
 * Handles a scanned code, and returns whether a screen took it. `at`: when it was scanned, if that is known. `staysAsText`: if no
 * screen takes it, it stays in the input field as text.
 */
export type ReceiveScan = (code: string, at?: number, staysAsText?: boolean) => boolean

/**
 * What the device offers beyond a web page. There is one implementation each for a native shell, a plain browser and the tests,
 * so that no screen has to ask where it runs. Optional members are missing where the device does not support them.
 */
export interface Host {
  /** Opens the camera to scan a code. Undefined if the user cancels. */
  scanCode(formats: string[]): Promise<string | undefined>
  /** Passes each code of the built-in scan engine to the receiver. */
  onScanEngine(receive: ReceiveScan): void
  /** Starts the scan engine, as its key does. */
  triggerScan?: () => void
  stopScan?: () => void
  /** Prints on the printer of the device itself. */
  printPdf?: (file: Blob) => Promise<void>
  deviceInfo(): Promise<{ model: string; userAgent: string }>
  version(): Promise<string>
  /** Closes the app. Does nothing in a browser. */
  quit(): void
  /** Opens a web address outside the app. Returns false for any other address. */
  openUrl(url: string): boolean
  /** Opens a file with the app that the device has for its type. */
  openDocument(file: Blob, name: string): Promise<void>
  /** The device's protected store for a sign-in. */
  credentials?: {
    load(): Promise<Credentials | undefined>
    save(credentials: Credentials): Promise<void>
    clear(): Promise<void>
  }
  /** "wifi", "ethernet", "cellular", "none" or "unknown". */
  networkType(): Promise<string>
  bluetooth?: {
    open(): Promise<void>
    /** Starts the search, and returns the devices found so far. */
    discover(): Promise<BluetoothDevice[]>
  }
}

/** Whether an address is on the web. Others, such as "javascript:", could run code in the app. */
export const isWebAddress = (url: string) => /^https?:\/\/[^/]/i.test(url)
