/*
 * Checks which scanned texts are read as a station label, and that a leading byte order mark or a
 * `|` in the name does no harm.
 */
import { expect, test } from 'vitest'
import { stationLabel } from './stationLabel'

test('a label is read if it names the station and its line', () => {
  const first = { resCode: 'GW01', resDesc: '总装一号位', plCode: 'L11' }
  // Cases without `label` expect undefined.
  const cases: [scanned: string, label?: object][] = [
    ['GW01&总装一号位&C01&装配车间&L11', first],
    ['\uFEFFGW01&总装一号位&&&L11', first],
    ['GW01&总装|一号位&&&L11', { ...first, resDesc: '总装|一号位' }],
    ['GW01&总装一号位&C01&装配车间'],
    ['GW01&&C01&装配车间&L11'],
    ['&总装一号位&C01&装配车间&L11'],
    ['BG2612001'],
  ]
  for (const [scanned, label] of cases) expect(stationLabel(scanned), scanned).toEqual(label)
})
