/*
 * Checks in two tables how a leader's figures are limited and compared with the reports of his
 * people, and with which figures he starts. `stationsWith` builds the stations from pairs of good
 * and bad pieces, so a case shows only numbers. Quantities come as numbers, as texts or empty,
 * since all of these have to be understood.
 */
import { expect, test } from 'vitest'
import type { Quantity, StationReports } from '../records'
import { confirmationCheck, leaderStart, type Leader } from './check'

type Made = [good: Quantity, bad: Quantity]

/** Stations "A", "B" … with what each of their people has made. */
const stationsWith = (...stations: Made[][]): StationReports[] =>
  stations.map((people, at) => ({
    stationCode: 'ABC'[at],
    operateRecords: people.map(([operateNumber, unqualifiedNumber], place) => ({
      operatorAccount: `worker${place}`,
      operateNumber,
      unqualifiedNumber,
    })),
  }))

// Each case gives the reports, the open quantity and the leader's figures, then what is left of
// them and the marks per station. The figure typed last gives way: with 10 open and 9 good beside
// 3 bad, typing the good leaves 7. Where none is named, the bad pieces stand and the good ones are
// cut: 95 and 10 of 100 become 90 and 10.
test('what a leader confirms keeps to what is open, and is compared with what his people have reported', () => {
  const tooMuch = /合计不能超过可报工数量/
  // Good pieces are compared station by station, bad ones as the sum of all. Against 50 good and 3
  // bad, the first station agrees with its 50 and the second does not with 48, while 1 + 2 bad
  // agree for both.
  const two = stationsWith([[50, 1]], [[48, 2]])
  // Only bad pieces, 2 + 1 = 3, with one good quantity left empty and one bad quantity as a text.
  const scrap = stationsWith([[0, 2]], [['', '1.000000']])
  const cases: [
    situation: string,
    stations: StationReports[],
    open: Quantity,
    given: [good: Quantity, bad: Quantity, typed?: keyof Leader],
    taken: [good: number, bad: number],
    /** For each station with people whether it agrees in good and in bad pieces. */
    marks: [good: boolean | undefined, bad: boolean][],
    fault?: RegExp,
  ][] = [
    [
      'good pieces of each station, bad ones of all',
      two,
      100,
      [50, 3],
      [50, 3],
      [
        [true, true],
        [false, true],
      ],
    ],
    [
      'texts of the service',
      two,
      '100.000000',
      ['50.00', '3.00'],
      [50, 3],
      [
        [true, true],
        [false, true],
      ],
    ],
    [
      'exact sums',
      stationsWith([
        [0.1, 0.2],
        [0.2, 0.1],
      ]),
      10,
      [0.3, 0.3],
      [0.3, 0.3],
      [[true, true]],
    ],
    [
      'more than is open',
      two,
      100,
      [95, 10],
      [90, 10],
      [
        [false, false],
        [false, false],
      ],
      tooMuch,
    ],
    ['good typed beside the bad', stationsWith([[7, 3]]), 10, [9, 3, 'good'], [7, 3], [[true, true]], tooMuch],
    [
      'more bad than is open',
      stationsWith([[5, 0]], [[5, 0]]),
      10,
      [5, 12, 'bad'],
      [5, 0],
      [
        [true, true],
        [true, true],
      ],
      tooMuch,
    ],
    ['all that is open is bad', stationsWith([[0, 10]]), 10, [5, 10], [0, 10], [[true, true]], tooMuch],
    ['just what is open', stationsWith([[7, 3]]), 10, [7, 3], [7, 3], [[true, true]]],
    ['nothing is open any more', stationsWith([[7, 3]]), -2, [7, 3], [0, 0], [[false, false]], tooMuch],
    ['no limit', stationsWith([[7, 3]]), null, [7, 3], [7, 3], [[true, true]]],
    [
      'only scrap',
      scrap,
      10,
      [0, 3, 'good'],
      [0, 3],
      [
        [true, true],
        [true, true],
      ],
    ],
    [
      'good pieces that nobody has reported',
      scrap,
      10,
      [4, 3],
      [4, 3],
      [
        [false, true],
        [false, true],
      ],
    ],
    [
      'only scrap at one station',
      stationsWith([[8, 0]], [[0, 2]]),
      10,
      [8, 2],
      [8, 2],
      [
        [true, true],
        [undefined, true],
      ],
    ],
    [
      'somebody was added without quantities',
      stationsWith([[8, 0]], [['', '']]),
      10,
      [8, 0],
      [8, 0],
      [
        [true, true],
        [false, true],
      ],
    ],
    [
      'nothing typed',
      two,
      100,
      ['', 3, 'good'],
      [0, 3],
      [
        [false, true],
        [false, true],
      ],
      /报工数量不能小于等于0/,
    ],
    [
      'below zero',
      two,
      100,
      [50, -1, 'bad'],
      [50, 0],
      [
        [true, false],
        [false, false],
      ],
      /不合格数量不能小于0/,
    ],
    ['three places', stationsWith([[1.26, 0]]), 100, [1.255, 0, 'good'], [1.26, 0], [[true, true]]],
    ['nobody', stationsWith([]), 10, [8, 0], [8, 0], []],
  ]
  // A case without a fault pattern expects none: `/^$/` matches just the empty text that a missing
  // fault is turned into below.
  for (const [situation, stations, open, [good, bad, typed], taken, marks, fault = /^$/] of cases) {
    const check = confirmationCheck({ good, bad }, stations, open, typed)
    expect([check.good, check.bad], situation).toEqual(taken)
    const found = Object.values(check.stations).map(({ agreesInGood, agreesInBad }) => [agreesInGood, agreesInBad])
    // Marks are compared in the order of the stations. The undefined one, for a station with only
    // scrap, must stay distinct from false.
    expect(found, situation).toEqual(marks)
    expect(check.fault ?? '', situation).toMatch(fault)
  }
})

test('the leader begins with what has passed through all stations', () => {
  // The start is the smallest good sum of the stations, at most what is open less all bad pieces.
  // In the first case the stations made 10 and 8 good and 2 bad; with 9 open, 9 - 2 = 7 is below
  // 8, so 7 is expected. Stations with only scrap or without people do not lower the good figure.
  // Without any reports it is the open quantity itself, or 0 where that is negative.
  const cases: [stations: StationReports[], open: Quantity, good: number, bad: number][] = [
    [
      stationsWith(
        [[10, 0]],
        [
          [5, 1],
          [3, 1],
        ],
      ),
      9,
      7,
      2,
    ],
    [stationsWith([[10, 0]], [[8, 0]]), 9, 8, 0],
    [stationsWith([[12, 0]]), 10, 10, 0],
    [stationsWith([[8, 0]], [[0, 2]], []), 20, 8, 2],
    [stationsWith([[0, 3]]), 10, 0, 3],
    [stationsWith([]), '10.000000', 10, 0],
    [[{ stationCode: 'A', operateRecords: null }], -1, 0, 0],
  ]
  for (const [stations, open, good, bad] of cases) expect(leaderStart(stations, open)).toEqual({ good, bad })
})
