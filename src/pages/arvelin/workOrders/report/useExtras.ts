/*
 * Holds the additional report fields and turns them into their part of the request. The properties
 * are loaded once for the product and become editable rows, whose values are checked by `fault`
 * and sent by `body`. The second unit may be absent, so each use of it is optional.
 */
import { ref, watch } from 'vue'
import type { WorkOrderForm } from '@/business/workOrders/report/useReportForm'
import { emptyFault, type BatchProperty } from '@/components/batches/properties'
import { showError } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { decimal } from '@/utils/decimal'
import type { ProductProperty, ProductUnits, ReportExtras } from '../records'
import { arvelinWorkOrders } from '../service'
import { maxPrice } from './limits'
import { useSecondUnit } from './useSecondUnit'

/**
 * Turns null into undefined for the row type. "A,B" gives two options; a missing or empty
 * `enumStr` gives none, because `filter` drops the empty text that `split` returns.
 */
const asRow = ({ enumStr, projectType, emptyMark, enumMark, ...property }: ProductProperty): BatchProperty => ({
  ...property,
  projectType: projectType ?? undefined,
  emptyMark: emptyMark ?? undefined,
  enumMark: enumMark ?? undefined,
  projectValue: '',
  labels: (enumStr ?? '')
    .split(',')
    .filter(Boolean)
    .map(value => ({ label: value, value })),
})

/**
 * State of the fields that only reports of this edition have: the second unit, the weight of a piece, and the properties of the
 * batch.
 */
export function useExtras(report: WorkOrderForm, units: ProductUnits, itemCode = '') {
  const second = useSecondUnit(report, units)
  const grammage = ref('')
  const properties = useReply<BatchProperty[]>(async () => {
    const { data } = await arvelinWorkOrders.queryMdItemList({ itemCode, groupType: '2' })
    return data?.[0]?.productPropertyList?.map(asRow)
  }, [])
  void properties.ask()

  // The mode is part of the source, so switching to piece mode checks the price again.
  watch(
    () => report.mode.value === 'piece' && report.currentPrices.value.piece,
    price => {
      // The limit itself is allowed: 9999.9999 stays, 10000 is reset to 0.
      if (decimal(price).lte(maxPrice)) return
      report.typedPrices.piece = 0
      showError('计件单价不能超过9999.9999')
    },
  )

  return {
    second,
    grammage,
    properties,
    // Rows start with an empty `projectValue`, so loading them does not count as a change.
    isTouched: () => !!second?.isTouched() || !!grammage.value || properties.data.some(({ projectValue }) => projectValue),
    fault: () => emptyFault(properties.data),
    // Only code, name and value of a property are sent; an empty weight is left out altogether.
    body: (): ReportExtras => ({
      ...second?.body(),
      ...(grammage.value && { grammage: grammage.value }),
      productPropertyList: properties.data.map(({ projectCode = '', projectName = '', projectValue = '' }) => ({
        projectCode,
        projectName,
        projectValue,
      })),
    }),
  }
}
export type Extras = ReturnType<typeof useExtras>
