export { host } from './current'
export { labelFormats, scanCode } from './scanCode'
export { usePdaScan } from './scans'
export type { BluetoothDevice, Credentials, Host } from './host'
