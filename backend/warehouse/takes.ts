import { refuse } from '../answers'
import type { Ids } from '../ids'
import { timeText } from '../records'
import { materialOf, unitFields } from './materials'
import { placeCodes, placeFields, type PlaceCodes } from './places'
import { round, sumOf, type Quantity } from './quantities'
import { auxiliary, isSame, type Stock, type StockRecord } from './stock'

interface Count extends PlaceCodes {
  quantity: Quantity
  auxiliaryQuantity?: Quantity
  inventoryTypeCode?: string
}

/** What lies of a batch at a place, with what was counted of it. */
interface TakeRow extends PlaceCodes {
  id: string
  shelfId: string
  /** Without one the goods are counted by their quantity alone. */
  batchNo: string
  /** None: it was only found while counting. */
  recordId?: string
  count?: Count
}

export interface TakeLine {
  id: string
  itemCode: string
  availableQuantity: number
  rows: TakeRow[]
  checkQuantity?: Quantity
  batchNoList?: { id?: string; batchNo?: string; quantity: number; serialList: string[] }[]
}

export interface Take extends PlaceCodes {
  id: string
  taskNo: string
  /** "check": waits; "counted": under way, or submitted; "confirmed": the stock is what was counted. */
  inventoryState: string
  inventoryCategory: string
  materialProperties: string
  documentTime: string
  remark: string
  detailList: TakeLine[]
}

/** A count as it is sent. */
export interface CountEntry extends Count {
  stockDetailId: string
  stockShelfId: string
  batchNo?: string
}

/** A new take with the stock that was chosen for it. */
export interface NewTake extends Omit<PlaceCodes, 'factoryCode'> {
  faccode: string
  inventoryCategory: string
  materialProperties: string
  documentDate: string
  remark: string
  detailList: {
    materialNo: string
    batchVoList: (PlaceCodes & { batchNo: string; checkQuantity?: Quantity; auxiliaryCheckQuantity?: Quantity })[]
  }[]
}

export const takeCategories: Record<string, string> = { month: '月度盘点', year: '年度盘点', random: '抽盘' }
export const qualities: Record<string, string> = { QUALIFIED: '合格品', PENDING: '待检品', DEFECTIVE: '不良品' }
const states: Record<string, string> = { check: '待盘点', counted: '盘点中', confirmed: '已盘点' }
/** How a count compares with the books. */
const resultOf = (difference: number) => (difference < 0 ? '盘亏' : difference > 0 ? '盘盈' : '盘平')

/** The stock takes of the factory, and what is booked with them. */
export function createTakes(stock: Stock, { newId, newNumber }: Ids) {
  const takes: Take[] = []
  const ids = () => ({ id: newId('batchNoStock'), shelfId: newId('stockInShelf') })
  const rowOf = (record: StockRecord): TakeRow => ({
    ...ids(),
    ...placeCodes(record),
    batchNo: record.batchNo,
    recordId: record.id,
  })

  /** What the books say of a material at the place of a take. */
  const bookedOf = (take: Take, itemCode: string) =>
    sumOf(
      stock.at(take).filter(({ materialNo }) => materialNo === itemCode),
      ({ quantity }) => quantity,
    )

  /** One line for each material, with what the books say today. */
  function add(place: Partial<PlaceCodes>, records: StockRecord[], more: Partial<Take> = {}) {
    const detailList = [...new Set(records.map(({ materialNo }) => materialNo))].map((itemCode): TakeLine => {
      const lying = records.filter(({ materialNo }) => materialNo === itemCode)
      const availableQuantity = sumOf(lying, ({ quantity }) => quantity)
      return { id: newId('inventoryDetail'), itemCode, availableQuantity, rows: lying.map(rowOf), batchNoList: [] }
    })
    const take: Take = {
      ...placeCodes(placeFields(place)),
      id: newId('inventoryTask'),
      taskNo: newNumber('PD'),
      inventoryState: 'check',
      inventoryCategory: 'month',
      materialProperties: 'OWN',
      documentTime: timeText(0).slice(0, 10),
      remark: '',
      detailList,
      ...more,
    }
    takes.unshift(take)
    return take
  }

  const planned = (place: Partial<PlaceCodes>, days: number, more: Partial<Take> = {}) =>
    add(place, stock.at(place), { documentTime: timeText(days * 24).slice(0, 10), ...more })
  planned({ factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: 'W101-A' }, 0, { remark: '月末盘点' })
  planned({ factoryCode: 'F1', warehouseCode: 'W102' }, 1)
  const besideMachines = planned({ factoryCode: 'F1', warehouseCode: 'W103' }, 6, { inventoryState: 'counted' })
  // Nobody keeps the batches apart there.
  for (const { rows } of besideMachines.detailList) for (const row of rows) row.batchNo = ''
  // These are the first ones. What is added from now on stands above them.
  takes.reverse()

  const recordOf = ({ recordId }: TakeRow) => stock.records.find(({ id }) => id === recordId)

  function shownRow(row: TakeRow, itemCode: string) {
    const { count } = row
    const { quantity = 0, supplierName: vendorName = '' } = recordOf(row) ?? {}
    const material = materialOf(itemCode)!
    const difference = count && Number(count.quantity) - quantity
    // Goods may be counted on another shelf than the one where they were thought to lie.
    const { shelfAreaName, shelfAreaCode, shelfName, shelfCode } = placeFields(count ?? row)
    return {
      id: row.id,
      shelfAreaName,
      shelfName,
      batchNo: row.batchNo,
      quantity,
      auxiliaryQuantity: auxiliary(material, quantity),
      unitName: material.unitName,
      auxiliaryUnitName: material.auxiliaryUnitName,
      inventoryTypeCode: count?.inventoryTypeCode ?? 'NORMAL',
      inventoryTypeName: qualities[count?.inventoryTypeCode ?? ''] ?? '正常库存',
      vendorName,
      checkQuantity: count?.quantity,
      auxiliaryCheckQuantity: count?.auxiliaryQuantity,
      inventoryStatus: difference === undefined ? '' : resultOf(difference),
      // Only a count knows its shelf by more than its names.
      ...(count && {
        stockShelfId: row.shelfId,
        stockInShelfVO: { id: row.shelfId, shelfAreaName, shelfAreaCode, shelfName, shelfCode },
      }),
    }
  }

  /** With the fields of both generations: one counts materials, the other each batch at its place. */
  function shownLine({ rows, ...line }: TakeLine, take: Take) {
    const { materialNo, modelName, modelSpec, hasSerials } = materialOf(line.itemCode)!
    // Until it is submitted, goods go on coming and leaving.
    const availableQuantity = take.inventoryState === 'check' ? bookedOf(take, line.itemCode) : line.availableQuantity
    const isCounted = line.checkQuantity != null && line.checkQuantity !== ''
    return {
      ...line,
      availableQuantity,
      ...(isCounted && { inventoryResults: resultOf(Number(line.checkQuantity) - availableQuantity) }),
      itemName: modelName,
      itemSpecifiation: modelSpec,
      batchNoFlag: !!hasSerials,
      ...unitFields(materialNo),
      materialNo,
      modelCode: materialNo,
      modelName,
      modelSpec,
      materialProperties: take.materialProperties,
      type: 'TAKE_TOCK',
      stockInNo: take.taskNo,
      stockId: take.id,
      stockDetailId: line.id,
      batchNoStockVOList: rows.map(row => shownRow(row, line.itemCode)),
    }
  }

  const shown = (take: Take) => ({
    ...take,
    ...placeFields(take),
    inventoryStateName: states[take.inventoryState],
    inventoryCategoryName: takeCategories[take.inventoryCategory],
    materialPropertiesName: take.materialProperties === 'CUSTOMER' ? '客供' : '自有',
    detailList: take.detailList.map(line => shownLine(line, take)),
  })

  const find = (isWanted: (row: TakeRow) => boolean) => {
    for (const take of takes)
      for (const line of take.detailList) {
        const row = line.rows.find(isWanted)
        if (row) return { take, line, row }
      }
    return undefined
  }

  return {
    takes,
    shown,
    find: (id: string) => takes.find(take => take.id === id),

    /** Keeps what somebody counted, until the take is confirmed. Without the id of a row it is that of the same batch and place. */
    count({ stockDetailId, stockShelfId, batchNo = '', ...counted }: CountEntry) {
      const take = takes.find(({ detailList }) => detailList.some(({ id }) => id === stockDetailId))
      const line = take?.detailList.find(({ id }) => id === stockDetailId)
      if (!take || !line) return refuse(404, '盘点明细不存在')
      if (take.inventoryState === 'confirmed') return refuse(400, '盘点任务已完成，不能修改')
      const place = placeCodes(placeFields(counted))
      if (!place.warehouseCode) return refuse(400, '仓库不存在')
      let row = line.rows.find(({ shelfId }) => shelfId === stockShelfId)
      const isAlike = ({ count }: TakeRow) => !count || count.inventoryTypeCode === counted.inventoryTypeCode
      row ??= line.rows.find(entry => entry.batchNo === batchNo && isSame(entry.count ?? entry, place) && isAlike(entry))
      if (!row) line.rows.push((row = { ...ids(), ...place, batchNo }))
      const { quantity, auxiliaryQuantity, inventoryTypeCode } = counted
      row.count = { ...place, quantity, auxiliaryQuantity, inventoryTypeCode }
      take.inventoryState = 'counted'
      return undefined
    },

    /** What is known of a batch that is counted with a take. */
    batch(batchNo: string, materialNo?: string) {
      const known = stock.records.filter(record => record.batchNo === batchNo)
      if (known.length && materialNo && known.every(record => record.materialNo !== materialNo))
        return refuse(400, `批次${batchNo}不属于该物料`)
      return { batchNo, materialNo }
    },

    /** Takes back what was counted. False: it is no count. */
    forget(rowId: string): boolean {
      const found = find(({ id }) => id === rowId)
      if (!found) return false
      const { line, row } = found
      row.count = undefined
      if (!row.recordId) line.rows = line.rows.filter(other => other !== row)
      return true
    },

    /** What was counted lies there from now on. What nobody counted stays as it is. */
    confirm(take: Take) {
      const counted = take.detailList
        .flatMap(({ itemCode, rows }) => rows.map(row => ({ ...row, itemCode })))
        .filter(row => row.count)
      if (!counted.length) return refuse(400, '没有盘点数据')
      for (const { recordId } of counted) {
        const record = stock.records.find(({ id }) => id === recordId)
        if (record) record.quantity = 0
      }
      for (const { count, itemCode, batchNo, recordId } of counted) {
        const number = batchNo || stock.records.find(({ id }) => id === recordId)?.batchNo || take.taskNo
        stock.put(count!, itemCode, number, Number(count!.quantity))
      }
      take.inventoryState = 'confirmed'
      return undefined
    },

    /** What the older pages count by material: the difference goes to the batch that has most of it. */
    bookMaterials(take: Take) {
      for (const { itemCode, checkQuantity } of take.detailList) {
        const records = stock.at(take).filter(({ materialNo }) => materialNo === itemCode)
        const largest = records.sort((one, other) => other.quantity - one.quantity)[0]
        if (largest)
          largest.quantity = round(Math.max(0, largest.quantity + Number(checkQuantity || 0) - bookedOf(take, itemCode)))
      }
    },

    create({ faccode, detailList, documentDate, ...head }: NewTake) {
      const chosen = detailList.flatMap(({ materialNo, batchVoList }) => batchVoList.map(row => ({ ...row, materialNo })))
      const records = chosen.map(row =>
        stock.at(row).find(({ materialNo, batchNo }) => materialNo === row.materialNo && batchNo === row.batchNo),
      )
      if (!records.length || records.includes(undefined)) return refuse(400, '库存不存在')
      const { inventoryCategory, materialProperties, remark } = head
      const place = { ...placeCodes({ ...head, factoryCode: faccode }) }
      const take = add(place, records as StockRecord[], {
        inventoryCategory,
        materialProperties,
        remark,
        ...(documentDate && { documentTime: documentDate }),
      })
      const rows = take.detailList.flatMap(line => line.rows)
      chosen.forEach(({ checkQuantity, auxiliaryCheckQuantity }, at) => {
        const row = rows.find(({ recordId }) => recordId === records[at]!.id)!
        if (checkQuantity !== '' && checkQuantity != null)
          row.count = { ...placeCodes(row), quantity: checkQuantity, auxiliaryQuantity: auxiliaryCheckQuantity }
      })
      return { id: take.id, taskNo: take.taskNo }
    },
  }
}
