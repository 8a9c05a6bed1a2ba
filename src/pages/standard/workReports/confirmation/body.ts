/*
 * Checks what a leader has entered for a step and converts it into the request that confirms it.
 * Agreement between leader and workers is already worked out per station in the check; the rules
 * here only turn it into messages. The body flattens the stations into one record per person.
 */
import type { StoredFile } from '@/api/transfer'
import { storedNumber } from '@/utils/decimal'
import { failures, firstFailure, type Rule } from '@/utils/rules'
import type { NextStation, OrderProcess, StationReports } from '../records'
import type { Confirmation } from '../service'
import { peopleAt, type ConfirmationCheck, type LeaderInput } from './check'

/** Input of the leader for a step. */
export interface ConfirmationForm extends LeaderInput {
  stations: StationReports[]
  pictures: StoredFile[]
  /** Station to which the leader assigns the next step. */
  next?: NextStation
}

interface ConfirmationState {
  orderCode?: string
  step?: OrderProcess
  check: ConfirmationCheck
}

/**
 * For good pieces only an explicit false is a fault, so an undefined result passes. For bad pieces
 * undefined is a fault too.
 */
const mismatchRules: Rule<ConfirmationCheck>[] = [
  [
    ({ stations }) => Object.values(stations).some(({ agreesInGood }) => agreesInGood === false),
    '班组长报工数量和员工报工数量不一致',
  ],
  [({ stations }) => Object.values(stations).some(({ agreesInBad }) => !agreesInBad), '班组长不合格数量和员工不合格总数不一致'],
]
/**
 * The order matters, as only the first failure is reported: without an order code, the missing
 * step is not mentioned yet.
 */
const requiredInput: Rule<ConfirmationState>[] = [
  [({ orderCode }) => !orderCode, '订单编号不能为空'],
  [({ step }) => !step, '请选择工序'],
  // If all pieces are bad, they are confirmed alone.
  [({ check: { good, bad } }) => !good && !bad, '报工数量需大于0'],
]

/** Returns all faults of a confirmation, one per line. Empty if there are none. */
export function confirmationFault(state: ConfirmationState): string {
  const faults = [...failures(mismatchRules, state.check), firstFailure(requiredInput, state)].filter(Boolean)
  // Missing workers are reported only when there is no other fault.
  return faults.join('\n') || (Object.keys(state.check.stations).length ? '' : '请添加员工')
}

/**
 * Numbers that are missing are sent as 0. Station details of a person's own report win over those
 * of the station, which only fill in for null or undefined.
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
