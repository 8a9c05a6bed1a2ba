/*
 * Issues a scanned material against a document. A search result sets off two lookups, one for the
 * available stock and one for the documents of the material; a chosen document then loads its line
 * and batches. The form is shared by all helpers, and its quantity field holds either what the
 * user typed or the total of the batches, so both are tracked separately. To save, running lookups
 * finish first, then the request is built, checked and sent.
 */
import { reactive, toRef } from 'vue'
import { usePlaceChoice, type PlaceLookups } from '@/components/places'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { decimal } from '@/utils/decimal'
import { emptyMaterial, type MaterialForm } from '../documents/materialForm'
import { useMaterialKey } from '../documents/useMaterialKey'
import { useMaterialSearch } from '../documents/useMaterialSearch'
import { options } from '../places'
import type { InventoryService, OperationType } from '../service'
import { scanOutLineFault } from './checks'
import type { ScanOutEdition } from './scanOut'
import { useIssueBatches } from './useIssueBatches'
import { useIssueDocument } from './useIssueDocument'
import { useStockOutSubmit } from './useStockOutSubmit'

/** Lookups for the places where the material of a form is in stock. */
const placesOfMaterial = (service: InventoryService, form: MaterialForm, find: PlaceLookups['find']): PlaceLookups => ({
  // The material number is read from the form at each call, so the same lookups serve whichever
  // material is scanned next.
  async factories() {
    const { materialNo } = form
    return options((await service.getStockByMaterialNo({ materialNo })).data, 'factoryCode', 'factoryName')
  },
  async warehouses({ factoryCode }) {
    const { data } = await service.getWarehouseByFactoryMaterialCode({ factoryCode, materialNo: form.materialNo })
    return options(data, 'warehouseCode', 'warehouseName')
  },
  async shelfAreas({ factoryCode, warehouseCode }) {
    const query = { factoryCode, materialNo: form.materialNo, warehouseCode }
    return options((await service.getShelfAreaByWarehouseMaterialCode(query)).data, 'shelfAreaCode', 'shelfAreaName')
  },
  async shelves({ factoryCode, warehouseCode, shelfAreaCode }) {
    const query = { factoryCode, materialNo: form.materialNo, warehouseCode, shelfAreaCode }
    return options((await service.getShelfByShelfAreaMaterialCode(query)).data, 'shelfCode', 'shelfName')
  },
  find,
})

/** State of the page that issues a scanned material. */
export function useScanOut(edition: ScanOutEdition) {
  const { service } = edition
  const { toastAndReplacePage } = usePage()
  const form = reactive({ ...emptyMaterial(), temporaryStorageStockOutQuantity: '' as number | string })
  const quantity = toRef(form, 'temporaryStorageStockOutQuantity')
  /** Total of the document batches, and the quantity that the user had typed before. */
  let [batchTotal, typedQuantity]: (number | string)[] = ['', '']
  /** Quantity typed by the user: the current one, unless it is the batch total. */
  const userQuantity = () => (decimal(quantity.value).eq(decimal(batchTotal)) ? typedQuantity : quantity.value)
  // Keeps the typed quantity behind the total. If the user typed 5 and the batches add up to 8,
  // then 10, the field shows 8, then 10, while typedQuantity stays 5, and resetBatchTotal brings
  // the 5 back. A 9 typed over the 10 counts as typed and survives the reset instead.
  function setBatchTotal(total: number) {
    // Has to run before batchTotal changes, because userQuantity recognises a total by comparing
    // the field with the old one.
    typedQuantity = userQuantity()
    quantity.value = batchTotal = total
  }
  function resetBatchTotal() {
    quantity.value = userQuantity()
    batchTotal = typedQuantity = ''
  }
  const document = useIssueDocument({
    service,
    form,
    setBatchTotal,
    resetBatchTotal,
    // With batches the quantity follows from them and does not count as typed. Without batches it
    // is compared with the saved one: a field of 6 on a line saved with 4 is typed, a field of 4
    // is not.
    isTyped: (line, hasBatches) =>
      !hasBatches && !decimal(form.temporaryStorageStockOutQuantity).eq(decimal(line?.temporaryStorageStockOutQuantity)),
  })
  const batches = useIssueBatches(edition, form, document)

  /** Available quantity of the material, in total or in the selected warehouse. */
  const availableStock = useReply<number | string | null, string>(
    async warehouseCode => (await service.getNum({ warehouseCode, materialNo: form.materialNo })).data?.availableQuantity,
    null,
  )
  // Only a new factory or warehouse affects the available stock. If the change leaves no warehouse
  // selected, the figure is reset rather than kept from the old one.
  const place = usePlaceChoice(() => form, placesOfMaterial(service, form, edition.findPlace), {
    onChange: from =>
      (from === 'factoryCode' || from === 'warehouseCode') &&
      (form.warehouseCode ? availableStock.ask(form.warehouseCode) : availableStock.reset()),
  })
  // The lookups of factories, warehouses and shelves all query by material, so a choice without
  // one is refused.
  const choosePlace: typeof place.choose = async from =>
    form.materialNo ? place.choose(from) : showError('请先扫码获取物料编码')

  const search = useMaterialSearch({
    service,
    form,
    quantity,
    onResult({ itemCode, availableQuantity }, isOther) {
      availableStock.reset()
      if (!itemCode) return
      // The document and the batches belong to the previous material. They stay after a failed search, since the same material
      // may be scanned again.
      if (isOther) {
        // Must come before resetDocument, which ends in resetBatchTotal. With 5 typed and a batch
        // total of 8 in the field, the 5 would otherwise return as the quantity of the new
        // material.
        typedQuantity = ''
        document.resetDocument()
      }
      // The place of the previous material may still be selected.
      if (form.warehouseCode) void availableStock.ask(form.warehouseCode)
      else availableStock.data = availableQuantity ?? edition.unknownStock ?? null
      void document.documents.ask(itemCode)
    },
    clearPlace: () => edition.clearPlace(place),
  })

  const submit = useStockOutSubmit(service)
  const { run: saveWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // The results of running lookups belong to the request.
      if (!(await waitForLookups(() => [form, document.batches.value]))) return
      // Built before the checks, because the line check examines the very command that would be
      // sent.
      const request = document.request(batches.formLine(), operationType)
      const [command] = request.stockOutWorkDetailCommandList
      const faults = {
        document: document.missingText(),
        batches: batches.fault(),
        line: operationType === 'confirmed' ? scanOutLineFault(command, edition.placeRules) : undefined,
      }
      // The edition decides which of the three faults count and in what order; the first one found
      // is shown.
      const fault = edition.checks.map(check => faults[check]).find(Boolean)
      if (fault) return showError(fault, { duration: 2500 })
      if (!(await submit(request))) return
      // Marked before the page is replaced, since until then the entries still count as unsaved. A
      // declined repeat returns earlier and leaves them so.
      document.markSaved()
      await toastAndReplacePage(operationType === 'draft' ? '保存成功' : '出库成功', edition.nextPage)
    },
    [document.line],
  )

  useMaterialKey({ form, place, onBatch: batches.scan, onCode: search.scanEvent, isBusy: () => busy.value })

  return { search, form, document, batches, availableStock, place: { ...place, choose: choosePlace }, saveWork, busy }
}
