import type { ProductionSettings } from '@/business/production/workshop/records'
import { codeList } from '@/business/warehouse/places'
import { storedLine, type WrittenKind } from '@/business/warehouse/documents/written'
import { begunOnce } from '@/kit/begunOnce'
import { useReply } from '@/kit/reply'
import { formatDate } from '@/utils/dates'
import { decimal, storedNumber } from '@/utils/decimal'
import { basics } from '../basics'
import { proposeWorkshop, useWorkplaces } from '../documents/workplaces'
import { lineOfMaterial } from './lines'
import { requestForm } from './links'
import { followingFrom } from './quantities'
import type { PickType, RequestHead, RequestLine, StockedItem } from './records'
import { requests } from './service'

export type GetSettings = () => Promise<{ data: ProductionSettings | null }>

/** What a request is written with. */
const useKnown = (getSettings: GetSettings) => ({
  ...useWorkplaces(),
  types: useReply(() => codeList(basics, 'proPickType'), []),
  /** The warehouses beside the production lines. */
  lineSide: useReply(
    async () => (await basics.getStorageCategoryList()).data?.filter(({ sgType }) => sgType === 'templibrary'),
    [],
  ),
  /** Whether material that is asked for by quota belongs to a task. */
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
  const known = useKnown(getSettings)
  /** With the first look at the request, which does without what did not come until the user needs it. */
  const askKnown = begunOnce(() => Promise.all(Object.values(known).map(reply => reply.ask())))

  const kind: WrittenKind<RequestHead, RequestLine, StockedItem> = {
    title: '生产领料申请',
    key: 'id',
    by: 'itemCode',
    link: requestForm,
    async open(id) {
      const [stored] = await Promise.all([id ? requests.pickDetail({ id }) : undefined, askKnown()])
      if (stored && !stored.data) return null
      const { detailList, ...head } = { detailList: [], ...newRequest(), ...stored?.data }
      // It may come as the number 5, or not at all.
      head.pickType = String(head.pickType ?? '') as PickType
      head.documentDate ||= formatDate()
      proposeWorkshop(head, known)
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
