import { readScan } from '@/utils/readScan'
import type { StationLabel } from '../service'

/** A label reads "GW01&总装一号位&C01&装配车间&L11": the station and, at last, its line. Nothing: it is none of a station. */
export function stationLabel(scanned: string): StationLabel | undefined {
  const [resCode, resDesc, , , plCode] = readScan(scanned).text.split('&')
  return resCode && resDesc && plCode ? { resCode, resDesc, plCode } : undefined
}
