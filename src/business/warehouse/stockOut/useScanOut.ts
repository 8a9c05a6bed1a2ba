import { reactive, toRef } from 'vue'
import { usePlaceChoice, type PlaceLookups } from '@/components/places'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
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

/** The places where the material of a form lies. */
const placesOfMaterial = (service: InventoryService, form: MaterialForm, find: PlaceLookups['find']): PlaceLookups => ({
  async factories() {
    const { materialNo } = form
    return options((await service.getStockByMaterialNo({ materialNo })).data, 'factoryCode', 'factoryName')
  },
  async warehouses({ factoryCode }) {
    const { data } = await service.getWarehouseByFactoryMaterialCode({ factoryCode, materialNo: form.materialNo })
    return options(data, 'warehouseCode', 'warehouseName')
  },
  async shelfAreas({ factoryCode, warehouseCode }) {
    const asked = { factoryCode, materialNo: form.materialNo, warehouseCode }
    return options((await service.getShelfAreaByWarehouseMaterialCode(asked)).data, 'shelfAreaCode', 'shelfAreaName')
  },
  async shelves({ factoryCode, warehouseCode, shelfAreaCode }) {
    const asked = { factoryCode, materialNo: form.materialNo, warehouseCode, shelfAreaCode }
    return options((await service.getShelfByShelfAreaMaterialCode(asked)).data, 'shelfCode', 'shelfName')
  },
  find,
})

/** Issues one material: its document, its place and its batches. */
export function useScanOut(edition: ScanOutEdition) {
  const { service } = edition
  const { renewWith } = usePage()
  const form = reactive({ ...emptyMaterial(), temporaryStorageStockOutQuantity: '' as number | string })
  const quantity = toRef(form, 'temporaryStorageStockOutQuantity')
  /** What the batches of a document come to, and what the user had typed before they were counted. */
  let [counted, own]: (number | string)[] = ['', '']
  /** What he has typed: what stands there, unless that is their sum. */
  const typed = () => (decimal(quantity.value).eq(decimal(counted)) ? own : quantity.value)
  function count(sum: number) {
    own = typed()
    quantity.value = counted = sum
  }
  function uncount() {
    quantity.value = typed()
    counted = own = ''
  }
  const document = useIssueDocument({
    service,
    form,
    count,
    uncount,
    isTyped: (line, hasBatches) =>
      !hasBatches && !decimal(form.temporaryStorageStockOutQuantity).eq(decimal(line?.temporaryStorageStockOutQuantity)),
  })
  const batches = useIssueBatches(edition, form, document)

  /** What lies of the material: everywhere, or in the chosen warehouse. */
  const available = useReply<number | string | null, string>(
    async warehouseCode => (await service.getNum({ warehouseCode, materialNo: form.materialNo })).data?.availableQuantity,
    null,
  )
  const place = usePlaceChoice(() => form, placesOfMaterial(service, form, edition.findPlace), {
    changed: from =>
      (from === 'factoryCode' || from === 'warehouseCode') &&
      (form.warehouseCode ? available.ask(form.warehouseCode) : available.reset()),
  })
  const choosePlace: typeof place.choose = async from => (form.materialNo ? place.choose(from) : refuse('请先扫码获取物料编码'))

  const search = useMaterialSearch({
    service,
    form,
    quantity,
    taken({ itemCode, availableQuantity }, isOther) {
      available.reset()
      if (!itemCode) return
      // The document and the batches of another material must not leave with this one. After a code that is none, the right
      // one finds them again.
      if (isOther) {
        own = ''
        document.forgetDocument()
      }
      // It may leave from the place of the one before.
      if (form.warehouseCode) void available.ask(form.warehouseCode)
      else available.data = availableQuantity ?? edition.unknownStock ?? null
      void document.documents.ask(itemCode)
    },
    clearPlace: () => edition.clearPlace(place),
  })

  const submit = useStockOutSubmit(service)
  const { run: stockOutWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // What is still looked up belongs to the work.
      if (!(await settled(() => [form, document.batches.value]))) return
      const request = document.request(batches.issued(), operationType)
      const [command] = request.stockOutWorkDetailCommandList
      const faults = {
        document: document.missing(),
        batches: batches.fault(),
        line: operationType === 'confirmed' ? scanOutLineFault(command, edition.placeRules) : undefined,
      }
      const fault = edition.checks.map(check => faults[check]).find(Boolean)
      if (fault) return refuse(fault, { duration: 2500 })
      if (!(await submit(request))) return
      document.wasKept()
      await renewWith(operationType === 'draft' ? '保存成功' : '出库成功', edition.next)
    },
    [document.line],
  )

  useMaterialKey({ form, place, batch: batches.scan, code: search.scanEvent, isBusy: () => busy.value })

  return { search, form, document, batches, available, place: { ...place, choose: choosePlace }, stockOutWork, busy }
}
