import type { Fields } from '@/components/cards/fields'
import { placeText } from '@/components/places'
import type { ShelfStockQuery, ShelfStockRow } from '../service'

type Model = ShelfStockQuery['queryModel']

const joined = (...values: unknown[]) => values.map(value => value || '--').join('/')

/** The lines of a stock row, each with the groupings that it belongs to; without any it belongs to all. */
const lines: [field: Fields<ShelfStockRow>[number], models?: Model[]][] = [
  [['规格型号：', 'modelSpec']],
  [['批次号：', 'batchNo'], [2]],
  [['属性组：', 'materialProperties'], [2]],
  [['物料分类：', 'modelCategoryName']],
  [
    ['工厂/仓库：', row => joined(row.factoryName, row.warehouseName)],
    [1, 2, 5],
  ],
  [['工厂/仓库/库区/库位：', row => `${row.factoryName || '--'}/${placeText(row)}`], [3]],
  [['供应商：', 'supplierName'], [5]],
  [
    ['库存总数/预留/可用：', row => joined(row.stockQuantity, row.reservedQuantity, row.availableQuantity)],
    [1, 2],
  ],
  [
    ['库存总数：', row => row.stockQuantity || '--'],
    [3, 5],
  ],
  [
    ['辅库存总数：', 'auxiliaryStockQuantity'],
    [2, 3, 5],
  ],
  [['主/辅单位：', row => joined(row.unitName, row.auxiliaryUnitName)]],
]

/** What a row shows of stock that the service has put together in that way. */
export const stockFields = (row: ShelfStockRow & { queryModel: Model }): Fields<ShelfStockRow> =>
  lines
    .filter(
      ([[, value], models]) => (!models || models.includes(row.queryModel)) && (value !== 'auxiliaryStockQuantity' || row[value]),
    )
    .map(([field]) => field)
