/*
 * Turns what a leader has entered for a step into a fault text or into the body that is sent. The
 * fault text relies on a check worked out beforehand, whereas the body reads the form itself, so
 * the check has to belong to the same entries.
 */
import type { StoredFile } from '@/api/transfer'
import { storedNumber } from '@/utils/decimal'
import { failures, firstFailure, type Rule } from '@/utils/rules'
import type { NextStation, OrderProcess, StationReports } from '../records'
import type { Confirmation } from '../service'
import { peopleAt, type ConfirmationCheck, type Leader } from './check'

/** What the leader enters for a step. */
export interface ConfirmationForm extends Leader {
  stations: StationReports[]
  pictures: StoredFile[]
  /** Where he wants the next step to be done. */
  next?: NextStation
}

interface Given {
  orderCode?: string
  step?: OrderProcess
  check: ConfirmationCheck
}

/**
 * `agreesInGood` can be undefined, as for a station with only scrap, so just an explicit false
 * counts as a difference.
 */
const differences: Rule<ConfirmationCheck>[] = [
  [
    ({ stations }) => Object.values(stations).some(({ agreesInGood }) => agreesInGood === false),
    '班组长报工数量和员工报工数量不一致',
  ],
  [({ stations }) => Object.values(stations).some(({ agreesInBad }) => !agreesInBad), '班组长不合格数量和员工不合格总数不一致'],
]
const needs: Rule<Given>[] = [
  [({ orderCode }) => !orderCode, '订单编号不能为空'],
  [({ step }) => !step, '请选择工序'],
  // Where everything went wrong, the bad pieces are confirmed alone.
  [({ check: { good, bad } }) => !good && !bad, '报工数量需大于0'],
]

/** All that is wrong with a confirmation, a line each. */
export function confirmationFault(given: Given): string {
  // Differences are all told, but of the needs only the first, so their order matters: without an
  // order code, a missing step is not mentioned yet.
  const faults = [...failures(differences, given.check), firstFailure(needs, given)].filter(Boolean)
  // People are asked for last. With 8 good pieces and no stations nothing else fails, and this
  // text is the result.
  return faults.join('\n') || (Object.keys(given.check.stations).length ? '' : '请添加员工')
}

/**
 * Empty quantities are sent as 0. The people of all stations become one flat list, each taking the
 * station's code, id and name where the report has none.
 */
export const confirmationBody = (orderCode: string, { id }: OrderProcess, form: ConfirmationForm): Confirmation => ({
  orderCode,
  id,
  confirmNumber: storedNumber(form.good) ?? 0,
  unqualifiedNumber: storedNumber(form.bad) ?? 0,
  operateRecordPics: form.pictures.map(({ filePath = '' }) => ({ filePath })),
  assignForm: form.next ?? null,
  operateRecords: form.stations.flatMap(station =>
    peopleAt(station).map(report => ({
      id: report.id ?? null,
      operateNumberConfirm: storedNumber(report.operateNumber) ?? 0,
      operateUnqualifiedNumber: storedNumber(report.unqualifiedNumber) ?? 0,
      stationCode: report.stationCode ?? station.stationCode,
      stationId: report.stationId ?? station.stationId,
      stationName: report.stationName ?? station.stationName,
      operatorAccount: report.operatorAccount,
      remark: report.remark,
    })),
  ),
})
