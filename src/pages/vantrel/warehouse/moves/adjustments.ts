/*
 * Configures the shared stock move form and card for adjusting stock, where a line can change its
 * place, its quantity or both. Stock that the user picks becomes a line through `lineFrom`, a
 * stored document is read through `toLine`, and `toDetail` turns a line back into the body that is
 * sent. Start values, general rules and texts are taken from `movesByPlace`, while the rules per
 * line are defined here. Old places are kept as `out` and new ones as `in` all the way through.
 */
import { bothQuantities } from '@/business/warehouse/live/quantities'
import type { LiveService, StockBatch } from '@/business/warehouse/live/service'
import {
  movesByPlace,
  startAtFirstFactory,
  startToday,
  type MoveCardEdition,
  type MoveFormEdition,
} from '@/business/warehouse/moves/edition'
import { permittedPlaces, placeCodes, placeOfSide, placeOfStock, placesToFill, sideCodes } from '@/business/warehouse/places'
import type { StockMoveDetail } from '@/business/warehouse/service'
import type { PlaceLookups } from '@/components/places'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull, randomLenNum } from '@/utils/tool'
import { stockKey } from '../stockChoice'
import { isNegative, applyQuantity, type AdjustedLine } from './adjustedLine'

/**
 * Builds a line rule from a condition that is true on failure. The message names the material,
 * since a form can have many lines: "物料：冷轧钢板（M-1001）,请选择调后仓库！".
 */
const materialRule = (fails: Rule<AdjustedLine>[0], fault: string): Rule<AdjustedLine> => [
  fails,
  ({ modelName = '', materialNo }) => `物料：${modelName}（${materialNo}）,${fault}！ `,
]
/** Places that the user has access to. Names of shelves include the quantity in stock. */
const placesOf = ({ inventory, queryShelfInfo }: LiveService): PlaceLookups => ({
  ...permittedPlaces(inventory, { type: 'N' }),
  shelves: placesToFill(inventory).shelves,
  // Looks up a scanned place in two steps: first the place itself, then whether the user may use
  // its warehouse. An unknown code and a warehouse without access both give undefined, so the form
  // treats them alike.
  async find({ code, level }) {
    const { data } = await queryShelfInfo({ code, codeType: level })
    if (!data?.warehouseCode) return undefined
    const hasAccess = (await inventory.checkWarehouseAuthor({ sgCode: data.warehouseCode })).data
    return hasAccess ? placeOfStock(data) : undefined
  },
})

/**
 * `toLine` spreads the whole detail into the line, so the type also admits line fields that a
 * detail may carry.
 */
type StoredDetail = StockMoveDetail & Partial<AdjustedLine>
const { create, rules, submittedRules, clearingChanges, choiceRules, successText } = movesByPlace

/** Edition of the stock move form that adjusts place and quantity of stock. */
export function adjustments(service: LiveService): MoveFormEdition<AdjustedLine> & MoveCardEdition<AdjustedLine> {
  const places = placesOf(service)
  return {
    service: service.inventory,
    places,
    placeNames: { out: '调前', in: '调后', factory: '工厂', unreadable: '请扫描正确的二维码信息！' },
    create,
    start: startAtFirstFactory(places, startToday) as MoveFormEdition<AdjustedLine>['start'],
    rules,
    submittedRules,
    lineRules: [
      materialRule(line => !line.in?.factoryCode, '请选择调后工厂'),
      materialRule(line => !line.in?.warehouseCode, '请选择调后仓库'),
      materialRule(({ moveQuantity }) => isNull(moveQuantity) || isNegative(moveQuantity), '调整数量不能为空或小于0'),
      // An empty auxiliary quantity would be sent as 0. Without an auxiliary unit, the field is not shown.
      materialRule(
        line => !!line.auxiliaryUnitCode && decimal(line.outAuxiliaryMoveQuantity).gt(0) && line.auxiliaryMoveQuantity === '',
        '调整辅数量不能为空',
      ),
    ],
    clearingChanges,
    stockKey,
    // Creates a line from selected stock. Empty place fields of the stock are dropped first,
    // because they would otherwise overwrite what is chosen in the head of the form. Old and new
    // quantity both start at the available quantity, so a line with 175.5 in stock changes nothing
    // but its place until the user types another number. `in` is copied so that a line's new place
    // can be edited without changing the head.
    lineFrom(stock: StockBatch, form) {
      const stockPlace = Object.fromEntries(Object.entries(placeOfStock(stock)).filter(([, value]) => value))
      return {
        ...stock,
        unitName: stock.itemUnitName,
        out: { ...form.out, ...stockPlace },
        in: { ...form.in },
        outMoveQuantity: stock.availableQuantity ?? '',
        outAuxiliaryMoveQuantity: stock.auxiliaryStockQuantity ?? '',
        moveQuantity: stock.availableQuantity ?? '',
        auxiliaryMoveQuantity: stock.auxiliaryStockQuantity ?? '',
      }
    },
    // The service names the material `itemCode`, `itemName` and `itemSpec`, the form `materialNo`,
    // `modelName` and `modelSpec`; `toDetail` maps the code back. Quantities are compared as
    // numbers because they may be text: an old quantity of 60 and a new one of 50 mark the line as
    // adjusted, "50" and 50 do not.
    toLine: ({ itemCode, itemName, itemSpec, ...detail }: StoredDetail): AdjustedLine => ({
      ...detail,
      row_id: randomLenNum(5, true),
      materialNo: itemCode,
      modelName: itemName,
      modelSpec: itemSpec,
      out: placeOfSide(detail, 'out'),
      in: placeOfSide(detail, 'in'),
      isAdjusted: Number(detail.moveQuantity) !== Number(detail.outMoveQuantity),
    }),
    // Inputs deliver text, so the new quantities are converted to numbers. A missing auxiliary
    // quantity stays null or undefined, but empty text becomes 0, which is why the line rules have
    // to run first. Both places must be set on the line.
    toDetail(line) {
      const { auxiliaryMoveQuantity: auxiliary, outMoveQuantity, outAuxiliaryMoveQuantity } = line
      const { batchNo, inventoryTypeCode, inventoryTypeName, batchPropertyList } = line
      const detail = {
        itemCode: line.materialNo,
        modelName: line.modelName,
        modelSpec: line.modelSpec,
        availableQuantity: line.availableQuantity,
        moveQuantity: Number(line.moveQuantity),
        auxiliaryMoveQuantity: auxiliary == null ? auxiliary : Number(auxiliary),
        outMoveQuantity,
        outAuxiliaryMoveQuantity,
        batchNo,
        inventoryTypeCode,
        inventoryTypeName,
        batchPropertyList,
        ...sideCodes(line.out!, 'out'),
        ...sideCodes(line.in!, 'in'),
      }
      return detail
    },
    // Adds the id of a loaded document to the request, so that saving updates that document.
    moreFields: ({ id }) => ({ id }),
    choiceRules,
    // Limits the selection page to the old place and, after a scan, to one batch. The lines
    // already in the form are passed with their own old place, not that of the head, because the
    // same batch at another place is different stock.
    choiceQuery: ({ out, lines }, batchNoEq) => ({
      item: { ...sideCodes(out, 'out'), batchNoEq },
      selected: lines.map(({ materialNo, batchNo, inventoryTypeCode, out: place }) => ({
        materialNo,
        batchNo,
        inventoryTypeCode,
        ...placeCodes(place!),
      })),
    }),
    successText,

    fields: [
      ['物料名称', 'modelName'],
      ['规格型号', 'modelSpec'],
      ['批次号', 'batchNo'],
      ['品质类型', 'inventoryTypeName'],
      ['可用库存数量', line => bothQuantities(line, line.availableQuantity, line.auxiliaryStockQuantity)],
    ],
    quantities: [
      ['调前数量', 'outMoveQuantity'],
      ['调前辅数量', 'outAuxiliaryMoveQuantity', line => line.auxiliaryUnitCode],
      ['调整数量', 'moveQuantity'],
      ['调整辅数量', 'auxiliaryMoveQuantity', line => line.auxiliaryUnitCode],
    ],
    applyQuantity,
  }
}
