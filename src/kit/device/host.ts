export interface Credentials {
  account: string
  password: string
}

export interface BluetoothDevice {
  deviceId: string
  name: string
  /** What the device says about itself while it waits for a connection, as bytes. */
  advertisData: number[]
}

/**
 * Says whether a screen took the code. `at` is when it was scanned, where that is known; `staysAsText`: a field has it if nobody
 * takes it.
 */
export type ReceiveScan = (code: string, at?: number, staysAsText?: boolean) => boolean

/**
 * What the device gives beyond a web page. A native shell, a plain browser and the tests each have one, so that no screen asks
 * where it runs. A member that is missing cannot be had there.
 */
export interface Host {
  /** Lets the user show a code to the camera. Nothing: cancelled. */
  scanCode(formats: string[]): Promise<string | undefined>
  /** Gives every code of the built-in scan engine to the receiver. */
  onScanEngine(receive: ReceiveScan): void
  /** Starts the scan engine as its key does. */
  triggerScan?: () => void
  stopScan?: () => void
  /** Prints on the printer of the device itself. */
  printPdf?: (file: Blob) => Promise<void>
  deviceInfo(): Promise<{ model: string; userAgent: string }>
  version(): Promise<string>
  /** Ends the app; a browser does not let it. */
  quit(): void
  /** Opens a web address outside the app. False: it is none. */
  openUrl(url: string): boolean
  /** Shows a file with whatever the device has for its kind. */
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
    /** Starts to search and gives the devices found so far. */
    discover(): Promise<BluetoothDevice[]>
  }
}

/** Anything else, such as a "javascript:" address, could run in the app. */
export const isWebAddress = (url: string) => /^https?:\/\/[^/]/i.test(url)
