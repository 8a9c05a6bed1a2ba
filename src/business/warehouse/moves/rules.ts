import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { StockMove, MoveLine } from './move'

const isSamePlace = ({ out, in: into }: StockMove) =>
  out.warehouseCode === into.warehouseCode && out.shelfAreaCode === into.shelfAreaCode && out.shelfCode === into.shelfCode
const isEmpty = ({ moveQuantity }: MoveLine) => decimal(moveQuantity).eq(0)
/** Whether the quantity exceeds the stock. An unknown stock sets no limit. */
const exceedsStock = ({ moveQuantity, availableQuantity }: MoveLine) =>
  !isNull(availableQuantity) && decimal(moveQuantity).gt(decimal(availableQuantity))

export const places: Rule<StockMove>[] = [
  [form => !form.out.factoryCode, '请选择移出厂别！'],
  [form => !form.out.warehouseCode, '请选择移出仓库/库区/库位！'],
  [form => !form.in.factoryCode, '请选择移入厂别！'],
  [form => !form.in.warehouseCode, '请选择移入仓库/库区/库位！'],
]
export const distinct: Rule<StockMove> = [isSamePlace, '移出/入仓库/库区/库位不能相同！']
export const dated: Rule<StockMove> = [form => !form.moveDate, '请选择单据日期！']
export const withLines: Rule<StockMove> = [form => !form.lines.length, '请选择物料信息！']

export const withQuantity: Rule<MoveLine>[] = [[isEmpty, '移动数量不能为空！']]
/**
 * Stock with an auxiliary quantity has to be moved in both units. A missing quantity is valid, as in drafts; only a cleared field
 * is not.
 */
export const inBothUnits = (name: '移动数量' | '出库数量'): Rule<MoveLine> => [
  line => decimal(line.auxiliaryStockQuantity).gt(0) && line.auxiliaryMoveQuantity === '',
  `${name}（辅）不能为空！`,
]

const lineRule = (fails: Rule<MoveLine>[0], fault: string): Rule<MoveLine> => [
  fails,
  line => `物料：${line.modelName ?? ''},${fault}！ `,
]
/** Rules for lines with their own places. */
export const withOwnPlace = [
  lineRule(line => !line.in?.factoryCode, '请选择拨入工厂'),
  lineRule(line => !line.in?.warehouseCode, '请选择拨入仓库'),
  lineRule(line => !decimal(line.moveQuantity).gt(0), '移动数量不能为空或小于0'),
  lineRule(exceedsStock, '移动数量不可超过可用数量'),
]

/** Rules for an entered quantity. `name`: its name in the error messages. */
export const quantityRules = (name: '移出数量' | '出库数量'): Rule<MoveLine>[] => [
  [line => !decimal(line.moveQuantity).gt(0), `${name}须大于0！`],
  [exceedsStock, `${name}不能大于库存数量！`],
]
export const enteredQuantityRules = quantityRules('移出数量')

/** quondel: adds the rule that a consignee is required, after the rule for the date. */
export const withConsignee = (rules: Rule<StockMove>[]): Rule<StockMove>[] =>
  rules.flatMap(rule => (rule === dated ? [rule, [form => !form.consigneeId, '请选择收货人！'] as Rule<StockMove>] : [rule]))
