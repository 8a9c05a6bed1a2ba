import { useReply } from '@/kit/reply'
import type { Rule } from '@/utils/rules'
import { basics, type Factory, type Workshop } from '../basics'

/** Which workshop of which factory asks for material, or gives it back. */
export interface WorkshopHead {
  factoryCode: string
  factoryName: string
  workshopCode: string
  workshopName: string
}

/** What each of their documents has to say first. */
export const workshopRules: Rule<WorkshopHead>[] = [
  [({ factoryCode }) => !factoryCode, '请选择工厂'],
  [({ workshopCode }) => !workshopCode, '请选择车间'],
]

/** For whom the user may write documents. */
export const useWorkplaces = () => ({
  factories: useReply(async () => (await basics.getWorkshopFacList({ facCode: 'all' })).data?.facList, [] as Factory[]),
  workshops: useReply(async () => (await basics.getCompatibleWorkshops({ status: 'Y' })).data, [] as Workshop[]),
})
export type Workplaces = ReturnType<typeof useWorkplaces>

export const workshopsOf = ({ workshops }: Workplaces, { factoryCode }: WorkshopHead) =>
  workshops.data.filter(({ facCode }) => facCode === factoryCode)

/** Another factory has other workshops. The first one is proposed. */
export function takeFactory(head: WorkshopHead, places: Workplaces, { facCode = '', facDesc = '' }: Partial<Factory> = {}) {
  Object.assign(head, { factoryCode: facCode, factoryName: facDesc })
  const [first] = workshopsOf(places, head)
  takeWorkshop(head, first)
}

export const takeWorkshop = (head: WorkshopHead, { workshopCode = '', workshopDesc = '' }: Partial<Workshop> = {}) =>
  void Object.assign(head, { workshopCode, workshopName: workshopDesc })

/** What a new document begins with: what it leaves open becomes the first there is. */
export function proposeWorkshop(head: WorkshopHead, places: Workplaces) {
  if (!head.factoryCode) takeFactory(head, places, places.factories.data[0])
  else if (!head.workshopCode) takeWorkshop(head, workshopsOf(places, head)[0])
}
