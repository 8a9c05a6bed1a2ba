import type { ProductionSettings } from '@/business/production/workshop/records'
import { codeList } from '@/business/warehouse/places'
import { storedLine, type DocumentFormKind } from '@/business/warehouse/documents/documentForm'
import { callOnce } from '@/kit/callOnce'
import { useReply } from '@/kit/reply'
import { formatDate } from '@/utils/dates'
import { decimal, storedNumber } from '@/utils/decimal'
import { basics } from '../basics'
import { fillWorkshop, useWorkplaces } from '../documents/workplaces'
import { lineOfMaterial } from './lines'
import { requestForm } from './links'
import { derivedQuantities } from './quantities'
import type { PickType, RequestHead, RequestLine, StockedItem } from './records'
import { requests } from './service'

export type GetSettings = () => Promise<{ data: ProductionSettings | null }>

/** Lists and settings that the form of a request needs. */
const useLookups = (getSettings: GetSettings) => ({
  ...useWorkplaces(),
  types: useReply(() => codeList(basics, 'proPickType'), []),
  /** Line-side warehouses. */
  lineSide: useReply(
    async () => (await basics.getStorageCategoryList()).data?.filter(({ sgType }) => sgType === 'templibrary'),
    [],
  ),
  /** Whether a request by quota has to name a task. */
  needsTask: useReply(async () => String((await getSettings()).data?.quotaPickNeedTask) === '1', false),
})

const newRequest = (): RequestHead => ({
  pickType: 'quotaPick',
  documentDate: '',
  factoryCode: '',
  factoryName: '',
  workshopCode: '',
  workshopName: '',
})

/** Converts a line for the service: all its fields, with the quantities that are calculated. */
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
    ...derivedQuantities(line),
  }
}

/** Definition of the request document, with the lists to select from. */
export function requestDocument(getSettings: GetSettings) {
  const lookups = useLookups(getSettings)
  /** Loaded once, together with the request. Lists that fail are only requested again when the user opens them. */
  const loadLookups = callOnce(() => Promise.all(Object.values(lookups).map(reply => reply.ask())))

  const kind: DocumentFormKind<RequestHead, RequestLine, StockedItem> = {
    title: '生产领料申请',
    key: 'id',
    lineKeyField: 'itemCode',
    link: requestForm,
    async open(id) {
      const [stored] = await Promise.all([id ? requests.pickDetail({ id }) : undefined, loadLookups()])
      if (stored && !stored.data) return null
      const { detailList, ...head } = { detailList: [], ...newRequest(), ...stored?.data }
      // The service may send the number 5, or no type at all.
      head.pickType = String(head.pickType ?? '') as PickType
      head.documentDate ||= formatDate()
      fillWorkshop(head, lookups)
      return { head, lines: (detailList ?? []).map(storedLine), removedLines: [] }
    },
    lineFrom: lineOfMaterial,
    save({ head, lines }, isDraft, id) {
      const send = isDraft ? requests.pickSave : requests.pickCommit
      return send({ ...head, id, detailList: lines.map(line => lineToSend(line, head, !id)) })
    },
  }
  return { kind, lookups }
}
