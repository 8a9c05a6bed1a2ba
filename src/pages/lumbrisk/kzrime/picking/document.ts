import { reactive } from 'vue'
import type { ProductionSettings } from '@/business/production/workshop/records'
import { codeList } from '@/business/warehouse/places'
import { storedLine, type WrittenKind } from '@/business/warehouse/documents/written'
import type { Option } from '@/kit/notices/pickOne'
import { formatDate } from '@/utils/dates'
import { decimal, storedNumber } from '@/utils/decimal'
import { basics, type StorageCategory } from '../basics'
import { askWorkplaces, proposeWorkshop, type Workplaces } from '../documents/workplaces'
import { lineOfMaterial } from './lines'
import { requestForm } from './links'
import { followingFrom } from './quantities'
import type { PickType, RequestHead, RequestLine, StockedItem } from './records'
import { requests } from './service'

export type GetSettings = () => Promise<{ data: ProductionSettings | null }>

/** What a request is written with. */
interface Known {
  workplaces: Workplaces
  types: Option[]
  /** The warehouses beside the production lines. */
  lineSide: StorageCategory[]
  /** Material that is asked for by quota belongs to a task. */
  needsTask: boolean
}

async function askKnown(getSettings: GetSettings): Promise<Known> {
  const [workplaces, types, storages, settings] = await Promise.all([
    askWorkplaces(),
    codeList(basics, 'proPickType'),
    basics.getStorageCategoryList(),
    getSettings(),
  ])
  const lineSide = (storages.data ?? []).filter(({ sgType }) => sgType === 'templibrary')
  return { workplaces, types, lineSide, needsTask: String(settings.data?.quotaPickNeedTask) === '1' }
}

const newRequest = (): RequestHead => ({
  pickType: 'quotaPick',
  documentDate: '',
  factoryCode: '',
  factoryName: '',
  workshopCode: '',
  workshopName: '',
})

/** What is sent of a line: all that came with it, and what follows from its quantity. */
function lineToSend(line: RequestLine, head: RequestHead, isNew: boolean) {
  const { factoryCode, factoryName, workshopCode, workshopName } = head
  return {
    ...line,
    row_id: undefined,
    labels: undefined,
    id: isNew ? null : line.id,
    factoryCode,
    factoryName,
    workshopCode,
    workshopName,
    applyPickQty: decimal(line.applyPickQty).toNumber(),
    unitMeasure: storedNumber(line.unitMeasure) ?? 0,
    meteringUnitMeasure: storedNumber(line.meteringUnitMeasure) ?? 0,
    ...followingFrom(line),
  }
}

/** The request that is written, with what there is to choose from. */
export function writtenRequest(getSettings: GetSettings) {
  const known = reactive<Known>({ workplaces: { factories: [], workshops: [] }, types: [], lineSide: [], needsTask: true })

  const kind: WrittenKind<RequestHead, RequestLine, StockedItem> = {
    title: '生产领料申请',
    key: 'id',
    by: 'itemCode',
    link: requestForm,
    async open(id) {
      const [stored, now] = await Promise.all([id ? requests.pickDetail({ id }) : undefined, askKnown(getSettings)])
      if (stored && !stored.data) return null
      Object.assign(known, now)
      const { detailList, ...head } = { detailList: [], ...newRequest(), ...stored?.data }
      // It may come as the number 5, or not at all.
      head.pickType = String(head.pickType ?? '') as PickType
      head.documentDate ||= formatDate()
      proposeWorkshop(head, known.workplaces)
      return { head, lines: (detailList ?? []).map(storedLine), removed: [] }
    },
    lineFrom: lineOfMaterial,
    save({ head, lines }, isDraft, id) {
      const send = isDraft ? requests.pickSave : requests.pickCommit
      return send({ ...head, id, detailList: lines.map(line => lineToSend(line, head, !id)) })
    },
  }
  return { kind, known }
}
