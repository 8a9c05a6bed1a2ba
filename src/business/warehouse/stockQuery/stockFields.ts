import type { Fields } from '@/components/cards/fields'
import { placeText } from '@/components/places'
import type { ShelfStockQuery, ShelfStockRow } from '../service'

type Model = ShelfStockQuery['queryModel']

const joinValues = (...values: unknown[]) => values.map(value => value || '--').join('/')

/** Fields of a stock row, each with the query models in which it is shown. Without models, it is always shown. */
const fieldsByModel: [field: Fields<ShelfStockRow>[number], models?: Model[]][] = [
  [['规格型号：', 'modelSpec']],
  [['批次号：', 'batchNo'], [2]],
  [['属性组：', 'materialProperties'], [2]],
  [['物料分类：', 'modelCategoryName']],
  [
    ['工厂/仓库：', row => joinValues(row.factoryName, row.warehouseName)],
    [1, 2, 5],
  ],
  [['工厂/仓库/库区/库位：', row => `${row.factoryName || '--'}/${placeText(row)}`], [3]],
  [['供应商：', 'supplierName'], [5]],
  [
    ['库存总数/预留/可用：', row => joinValues(row.stockQuantity, row.reservedQuantity, row.availableQuantity)],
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
  [['主/辅单位：', row => joinValues(row.unitName, row.auxiliaryUnitName)]],
]

/** Fields to show for a stock row, depending on the model of its query. */
export const stockFields = (row: ShelfStockRow & { queryModel: Model }): Fields<ShelfStockRow> =>
  fieldsByModel
    .filter(
      ([[, value], models]) => (!models || models.includes(row.queryModel)) && (value !== 'auxiliaryStockQuantity' || row[value]),
    )
    .map(([field]) => field)
