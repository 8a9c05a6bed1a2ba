/*
 * Answers what a user must know to pick goods for a delivery: the warehouses, the stock of a
 * product, its units and its batches, and the material behind a scanned label. Warehouses come
 * from the fixed list of factories, while quantities and batches are read from the stock at each
 * request, so an answer reflects the moment it was asked. Nothing is reserved or changed here. The
 * check of delivery lines uses warehousesOf too, so the choices and the check agree.
 */
import type { DeliverableBatchQuery } from '@/pages/arvelin/sales/deliveries/service'
import { refuse } from '../../../answers'
import type { Trade, UserCall } from '../../../factory'
import { factorOf, productOf, salesUnits } from '../../../sales/products'
import { auxiliaryUnitOf } from '../../../sales/lines'
import { factories } from '../../../warehouse/places'
import { sumOf } from '../../../warehouse/quantities'
import { packing } from '../../warehouse/stockOuts'

/** Warehouses of some factories, or of all. */
export const warehousesOf = (factoryCodes?: string[]) =>
  factories
    .filter(({ code }) => !factoryCodes || factoryCodes.includes(code))
    .flatMap(({ code, name, below }) =>
      below.map(warehouse => ({ facCode: code, facDesc: name, sgCode: warehouse.code, sgName: warehouse.name })),
    )

/** Warehouses, units and batches for a delivery. */
export const places: Trade = ({ deliveries, stock, keyOf }) => ({
  'DeliverOrder/getFacStorModelList': ({ facCode }: { facCode?: string }) => ({
    sgList: warehousesOf(facCode ? [facCode] : undefined),
  }),
  'DeliverOrder/queryDeliverOrderStockNumByStorage': ({
    omProductmodels,
    omDeliverstock,
  }: Record<'omProductmodels' | 'omDeliverstock', string>) => {
    // All factories are searched, since the request names only a warehouse.
    if (!warehousesOf().some(({ sgCode }) => sgCode === omDeliverstock)) return refuse(400, '发货仓库不存在')
    // The list is empty if the warehouse has never held the product.
    const isKnown = stock.at({ warehouseCode: omDeliverstock }).some(({ materialNo }) => materialNo === omProductmodels)
    return { StockNum: isKnown ? [{ value: deliveries.inStock(omProductmodels, omDeliverstock) }] : [] }
  },

  'DeliverOrder/queryFzUnitList/{code}': ({ code }: { code: string }) => {
    const product = productOf(code)
    if (!product) return refuse(400, '产品不存在')
    // The usual unit may be missing, in which case fzUnitCode is empty and only the other units
    // are returned.
    const { fzUnitCode, fzUnitName, fzUnitMeasure, fzCoefficient } = auxiliaryUnitOf(product)
    const usualUnit = { unitCode: fzUnitCode, unitName: fzUnitName, coefficient: fzCoefficient, unitMeasure: fzUnitMeasure }
    const others = salesUnits.flatMap(({ unitCode, unitName, unitMeasure }) => {
      // The usual unit is left out here because it is put in front below, and would otherwise
      // appear twice.
      const factor = unitCode === fzUnitCode ? undefined : factorOf(product, unitCode)
      // The coefficient is the inverse of the factor: 12 gives 0.083333. Units without a factor,
      // or with a factor of 1, are dropped.
      return factor && factor !== 1 ? [{ unitCode, unitName, coefficient: Number((1 / factor).toFixed(6)), unitMeasure }] : []
    })
    return fzUnitCode ? [usualUnit, ...others] : others
  },
  /** Batches of a material in a warehouse, or a single one by its number. */
  'DeliverProductInfo/queryBatchNoStorage': (query: Partial<DeliverableBatchQuery>, { user }: UserCall) => {
    const { batchNo, materialNo = '', warehouseCode } = query
    if (!productOf(materialNo)) return refuse(400, `物料${materialNo}不存在`)
    if (!warehouseCode) return refuse(400, '请选择发货仓库')
    // Records with nothing left to deliver are dropped, so an exhausted batch isn't offered even
    // when asked for by number.
    const availableRecords = stock
      .at({ warehouseCode })
      .filter(record => record.materialNo === materialNo && stock.available(record) > 0)
    const packingOf = (quantity: number) => packing({ materialNo, quantity }, true)
    return availableRecords
      .filter(record => !batchNo || record.batchNo === batchNo)
      .map(record => {
        const availableQuantity = stock.available(record)
        // shelfModelId holds the id of the stock record, by which the line check finds the batch
        // again.
        const row = { id: keyOf('deliverBatch', record.id), batchNo: record.batchNo, shelfModelId: record.id, availableQuantity }
        if (user.tenantVO.subIndustryItem !== 'B') return row
        // The batch can be on several shelves.
        const batchRecords = availableRecords.filter(other => other.batchNo === record.batchNo)
        // With 30 on one shelf and 20 on another, both rows get the packet count for 50 here,
        // while their other packing fields are worked out from their own 30 or 20.
        const { unitNum: batchNoUnitNum } = packingOf(sumOf(batchRecords, stock.available))
        return { ...row, ...packingOf(availableQuantity), batchNoUnitNum }
      })
  },

  /** A label contains the code of a material, or the number of a batch. */
  'DeliverOrder/getMaterialInfo': ({ materialCode }: { materialCode: string }) => {
    // A material code takes precedence over an equal batch number. For a batch number, the first
    // stock record that has it decides.
    const itemCode =
      productOf(materialCode)?.materialNo ?? stock.records.find(({ batchNo }) => batchNo === materialCode)?.materialNo
    return itemCode ? { itemCode } : refuse(400, '未找到物料')
  },
})
