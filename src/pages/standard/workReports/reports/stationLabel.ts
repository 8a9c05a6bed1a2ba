import { readScan } from '@/utils/readScan'
import type { StationLabel } from '../service'

/**
 * Reads a station label such as "GW01&总装一号位&C01&装配车间&L11": code and name of the station, and its line at the end.
 * Undefined for any other label.
 */
export function stationLabel(code: string): StationLabel | undefined {
  const [resCode, resDesc, , , plCode] = readScan(code).text.split('&')
  return resCode && resDesc && plCode ? { resCode, resDesc, plCode } : undefined
}
