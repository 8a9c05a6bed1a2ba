import { reactive, ref } from 'vue'
import { emptyPlace, usePlaceChoice, type PlaceLookups } from '@/components/places'
import { scanCode } from '@/kit/device'
import { settled } from '@/kit/notices/settled'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { options, placeOfStock } from '../places'
import type { InventoryService, OperationType } from '../service'
import { scanOutLineFault } from './checks'
import type { ScanOutEdition } from './scanOut'
import { useIssueBatches } from './useIssueBatches'
import { useIssueKey } from './useIssueKey'
import { emptyIssue, useIssueDocument, type IssueForm } from './useIssueDocument'

/** The places where the material of a form lies. */
const placesOfMaterial = (service: InventoryService, form: IssueForm, find: PlaceLookups['find']): PlaceLookups => ({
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
  const searchVal = ref('')
  const form = reactive({ ...emptyIssue(), temporaryStorageStockOutQuantity: '' as number | string })
  const document = useIssueDocument(service, form, sum => (form.temporaryStorageStockOutQuantity = sum))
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
  const choosePlace: typeof place.choose = async from => (form.materialNo ? place.choose(from) : toast('请先扫码获取物料编码'))

  const material = useReply(
    async (materialNo: string) => (await service.getItemInfoByCode({ materialNo })).data ?? {},
    null,
    ({ itemCode = '', itemName = '', itemSpec = '', availableQuantity }) => {
      available.reset()
      Object.assign(form, { materialNo: itemCode, modelName: itemName, modelSpec: itemSpec })
      // The document and the batches of another material must not leave with this one. After a code that is none, the right
      // one finds them again.
      if (itemCode && itemCode !== document.line.value.value?.materialNo) {
        document.forgetDocument()
        form.temporaryStorageStockOutQuantity = ''
      }
      if (!itemCode) return toast('物料编码不存在，请重新输入或扫码', { duration: 2500 })
      available.value.value = availableQuantity ?? edition.unknownStock ?? null
      void document.documents.ask(itemCode)
      return undefined
    },
  )
  async function searchEvent() {
    if (!searchVal.value.trim()) return
    const before = placeOfStock(form)
    // A place that is scanned while the material is looked up is that of the new one.
    if (!edition.keepsPlace) Object.assign(form, emptyPlace())
    await material.ask(searchVal.value.trim())
    if (material.state.value !== 'failed') return
    // What stands in the field is what leaves.
    searchVal.value = form.materialNo
    if (!form.factoryCode) Object.assign(form, before)
  }
  async function scanEvent(scanned?: string) {
    const code = scanned ?? (await scanCode())
    if (!code) return
    searchVal.value = code
    await searchEvent()
  }

  const { run: stockOutWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // What is still looked up belongs to the work.
      if (!(await settled(() => [form, document.batches.value]))) return
      const request = document.request(batches.issued(), operationType)
      const [command] = request.stockOutWorkDetailCommandList
      const fault =
        (edition.documentFirst && document.missing()) ||
        batches.fault() ||
        (operationType === 'confirmed' && scanOutLineFault(command, edition.placeRules)) ||
        document.missing()
      if (fault) return toast(fault, { duration: 2500 })
      await service.stockOutWork(request)
      await renewWith('出库成功', edition.next)
    },
    [document.line],
  )

  useIssueKey(form, place, batches.scan, scanEvent, () => !busy.value)

  return {
    searchVal,
    form,
    document,
    batches,
    available,
    place: { ...place, choose: choosePlace },
    searchEvent,
    scanEvent,
    stockOutWork,
    busy,
  }
}
