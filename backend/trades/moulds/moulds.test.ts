/*
 * Checks the mould handlers by sending requests through `ask`, which takes an endpoint, a body
 * and, optionally, the account to act as. The steps within a test depend on their order, because a
 * call changes the state that the next ones read. Successes and refusals are both compared by
 * their message text, so a change of wording in a handler breaks a test here.
 */
import type { Mould, RepairOrder, SpotCheck, SpotCheckItem, StockDocument } from '@/business/moulds/records'
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

type Ask = ReturnType<typeof asUser>['ask']
/**
 * The search goes by keyword, so the exact mould number is picked from the rows that come back.
 */
const mouldWith = (ask: Ask, moldNo?: string) =>
  ask<{ list: Mould[] }>('moldInfo/queryPageMo', { outKeyword: moldNo }).list.find(mould => mould.moldNo === moldNo)!

test('a failed spot check leads to a repair, which only its requester can accept', () => {
  const { ask } = asUser()
  const [check] = ask<{ list: SpotCheck[] }>('routineImplementHead/queryPageIn', { status: '1' }).list
  const items = ask<SpotCheckItem[]>('routineImplementItem/queryItemList', { headId: check.id })
  // Gives all items of the check the same verdict: '' leaves them unfilled, and '2' fails them,
  // which produces the handling record queried below.
  const sheet = (verdict: string) => ({
    id: check.id,
    routineItemList: items.map(item => ({ ...item, routineVal: verdict, routineResult: verdict })),
  })
  expect(ask('routineImplementItem/saveSubItem', sheet(''))).toBe('请完善点检值')
  expect(ask('routineImplementItem/saveSubItem', sheet('2'))).toBe('提交成功')
  // The values are complete this time, so it is the state of the check that refuses them: a check
  // is submitted once.
  expect(ask('routineImplementItem/saveSubItem', sheet('1'))).toBe('点检单已点检或已作废')

  const [handling] = ask<{ list: { id: string; routineId: string }[] }>('routineHandleHead/queryPageIn').list
  expect(handling.routineId).toBe(check.id)
  const [fault] = ask<{ id: string }[]>('moldFault/queryList')
  const repair = { id: handling.id, handleMethod: '2', repairUser: 'user-vantrel', faultType: fault.id }
  expect(ask('routineHandleHead/saveSubHead', repair)).toBe('请选择紧急程度')
  expect(ask('routineHandleHead/saveSubHead', { ...repair, urgency: '2' })).toBe('提交成功')
  expect(mouldWith(ask, check.moldNo)).toMatchObject({ statusStr: '维修中' })

  // A function and not a value, because the order is read again after later steps. Orders with
  // status '1' are skipped, as those are not submitted yet.
  const order = () =>
    ask<{ records: RepairOrder[] }>('moldRepair/queryPage').records.find(
      ({ moldNo, repairStatus }) => moldNo === check.moldNo && repairStatus !== '1',
    )!
  const { id } = order()
  const work = { id, repairTime: '2026-12-01 10:00:00', repairFaultId: fault.id, repairMeasure: '更换导柱' }
  // The handling named another user as repairer, so the default account is refused until the third
  // argument switches to the repairer.
  expect(ask('moldRepair/submitRepair', work)).toBe('维修单已由他人接取')
  expect(ask('moldRepair/submitRepair', work, 'vantrel')).toBe('提交成功')
  expect(ask('moldRepair/check', { id, repairStatus: '6' }, 'vantrel')).toBe('只能验收自己的报修')
  // Result '3' sends the order back with its repair data kept. The repairer must then submit
  // again, since acceptance requires status '5'; result '6' finally releases the mould.
  ask('moldRepair/check', { id, repairStatus: '3' })
  expect(order()).toMatchObject({ repairStatus: '3', repairMeasure: '更换导柱' })
  ask('moldRepair/submitRepair', work, 'vantrel')
  ask('moldRepair/check', { id, repairStatus: '6' })
  expect(mouldWith(ask, check.moldNo)).toMatchObject({ statusStr: '在库' })
})

test('a mould is put away, issued for a work order, and returned to its place', () => {
  const { ask } = asUser()
  const place = { factoryCode: 'F2', warehouseCode: 'W201', warehouseArea: 'W201-A' }
  const line = { moldCode: 'MC1', putawayApplyNum: '1' }
  expect(ask('moldPutawayDetail/submit', { detailList: [line] })).toBe('请选择存放位置')
  expect(ask('moldPutawayDetail/submit', { detailList: [{ ...line, ...place }] })).toBe('提交成功')
  // Searches by place, so an empty list proves that the mould has left it, and the last
  // expectation that it came back without the place being sent again.
  const storedMoulds = () => ask<{ list: Mould[] }>('moldInfo/queryPageMo', place).list
  const [mould] = storedMoulds()
  expect(mould).toMatchObject({ moldCode: 'MC1', warehouseStr: '原料仓/A区' })

  ask('stockOutHead/saveHeadData', { productionWorkNo: 'SC2601', applyUser: 'user-hanxue' })
  // Creating the document returns no id, so it is read from the first row of the list.
  const [{ id }] = ask<{ list: StockDocument[] }>('stockOutHead/queryPage').list
  expect(ask('stockOutHead/submitItemData', { id, moldList: [] })).toBe('请选择模具')
  expect(ask('stockOutHead/submitItemData', { id, moldList: [mould] })).toBe('提交成功')
  expect(ask('stockOutHead/submitItemData', { id, moldList: [mould] })).toBe('单据已提交，不能修改')
  expect(storedMoulds()).toEqual([])

  const [issuedMould] = ask<{ list: Mould[] }>('moldInfo/queryPageMo', { inKeyword: 'SC2601', status: '2' }).list.slice(-1)
  expect(issuedMould.id).toBe(mould.id)
  // Creating the stock-in returns just its id, which is spread into the body that books it.
  const stockIn = ask<{ id: string }>('stockInHead/insertIn', { moldList: [issuedMould] })
  expect(ask('stockInHead/saveSubItem', { ...stockIn, moldList: [issuedMould] })).toBe('提交成功')
  expect(storedMoulds()).toMatchObject([{ id: mould.id, statusStr: '在库' }])
})

test('a mould in repair cannot be mounted', () => {
  const { ask } = asUser('bremoth')
  const availableMoulds = () =>
    ask<{ list: Mould[] }>('me/kzrMeWorkOrderProduction/queryMould', { statusArr: '1', pageSize: 50 }).list
  const [{ id: moldId }] = availableMoulds()
  const [{ id: faultId }] = ask<{ id: string }[]>('moldFault/queryList')
  ask('moldRepair/submit', { moldId, faultId, emergencyLevel: '1' })
  expect(availableMoulds().map(({ id }) => id)).not.toContain(moldId)
  const { id } = ask<{ id: string }>('me/kzrMeWorkOrderProduction/getUpperMoldInfo', { productionOrderCode: 'SC2601#10' })
  // Sends the mould id read before the repair, as an outdated page would: mounting has to check
  // the state itself and not rely on the list.
  expect(ask('me/kzrMeWorkOrderProduction/upperMold', { id, moldId })).toBe('模具正在维修或已报废')
})

test('upkeep is reserved to the people in charge of moulds, except in the newer editions', () => {
  const { ask } = asUser()
  const upkeeps = ask<{ records: { id: string }[] }>('maintainExecuteHead/queryPage', { maintainStatus: '2' }).records
  // `map` passes the index as `at`, so 'standard' submits upkeep 0, 'arvelin' 1 and 'lumbrisk' 2.
  // Upkeep 0 is still open then, because the refused attempt changed nothing. At least three open
  // upkeeps are needed.
  const by = (account: string, at: number) =>
    ask('maintainExecuteHead/submit', { id: upkeeps[at].id, maintainExecuteItemList: [] }, account)
  expect(by('bremoth', 0)).toBe('非模具负责人，不能保养')
  expect(['standard', 'arvelin', 'lumbrisk'].map(by)).toEqual(['提交成功', '提交成功', '提交成功'])
})
