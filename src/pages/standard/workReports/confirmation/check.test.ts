/*
 * Runs confirmationCheck and proposedInput on two tables of cases, without a page or a backend.
 * The first table covers how the leader's quantities are cut to what is open, which stations they
 * match and which message appears; the second covers the quantities offered before the leader has
 * typed any. Open and reported quantities occur as numbers and as texts such as '100.000000',
 * because both forms have to give the same result.
 */
import { expect, test } from 'vitest'
import type { Quantity, StationReports } from '../records'
import { confirmationCheck, proposedInput, type LeaderInput } from './check'

/**
 * One pair stands for one worker. Each argument of stationsWith is a station, so [[50, 1]], [[48,
 * 2]] gives stations A and B with one worker each. There are codes for three stations at most.
 */
type Quantities = [good: Quantity, bad: Quantity]

/** Creates stations "A", "B" … with the quantities of their workers. */
const stationsWith = (...stations: Quantities[][]): StationReports[] =>
  stations.map((people, at) => ({
    stationCode: 'ABC'[at],
    operateRecords: people.map(([operateNumber, unqualifiedNumber], place) => ({
      operatorAccount: `worker${place}`,
      operateNumber,
      unqualifiedNumber,
    })),
  }))

test('the quantities of the leader are limited to what is open, and compared with the reports', () => {
  const tooMuchPattern = /合计不能超过可报工数量/
  // Good pieces are 50 at A and 48 at B, bad ones 1 + 2 = 3 in total. An input of 50 and 3
  // therefore matches A in both, but B only in the bad pieces.
  const twoStations = stationsWith([[50, 1]], [[48, 2]])
  // No good pieces at either station, and 2 + 1 = 3 bad ones; the empty text counts as zero.
  const scrap = stationsWith([[0, 2]], [['', '1.000000']])
  // With 100 open, 95 good and 10 bad are 5 too many, so the good ones drop to 100 - 10 = 90. Bad
  // pieces that exceed the limit on their own, 12 of 10, become 0 and leave the good ones alone. A
  // negative open quantity limits both to 0, whereas null means no limit.
  const cases: [
    situation: string,
    stations: StationReports[],
    open: Quantity,
    input: [good: Quantity, bad: Quantity, typed?: keyof LeaderInput],
    result: [good: number, bad: number],
    /** Whether the good and the bad pieces match, for each station with workers. */
    marks: [good: boolean | undefined, bad: boolean][],
    fault?: RegExp,
  ][] = [
    [
      'good pieces of each station, bad ones of all',
      twoStations,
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
      twoStations,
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
      twoStations,
      100,
      [95, 10],
      [90, 10],
      [
        [false, false],
        [false, false],
      ],
      tooMuchPattern,
    ],
    ['good typed beside the bad', stationsWith([[7, 3]]), 10, [9, 3, 'good'], [7, 3], [[true, true]], tooMuchPattern],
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
      tooMuchPattern,
    ],
    ['all that is open is bad', stationsWith([[0, 10]]), 10, [5, 10], [0, 10], [[true, true]], tooMuchPattern],
    ['just what is open', stationsWith([[7, 3]]), 10, [7, 3], [7, 3], [[true, true]]],
    ['nothing is open any more', stationsWith([[7, 3]]), -2, [7, 3], [0, 0], [[false, false]], tooMuchPattern],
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
      twoStations,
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
      twoStations,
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
  // A row without a pattern gets /^$/, which matches only the empty text, so it demands that there
  // is no message.
  for (const [situation, stations, open, [good, bad, typed], result, marks, fault = /^$/] of cases) {
    const check = confirmationCheck({ good, bad }, stations, open, typed)
    expect([check.good, check.bad], situation).toEqual(result)
    // Marks come in the order of the stations because the codes are letters; keys that look like
    // integers would be sorted first.
    const actualMarks = Object.values(check.stations).map(({ agreesInGood, agreesInBad }) => [agreesInGood, agreesInBad])
    expect(actualMarks, situation).toEqual(marks)
    expect(check.fault ?? '', situation).toMatch(fault)
  }
})

test('the leader is offered the quantity that has passed through all stations', () => {
  // In the first row the stations have 10 and 5 + 3 = 8 good pieces. The smaller number, 8,
  // exceeds the 9 open together with 2 bad ones, so 9 - 2 = 7 are offered. Stations without good
  // pieces don't lower the minimum, and the open quantity is offered only if there are no reported
  // pieces at all.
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
  for (const [stations, open, good, bad] of cases) expect(proposedInput(stations, open)).toEqual({ good, bad })
})
