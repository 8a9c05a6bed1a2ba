import { useReply } from '@/kit/reply'
import type { Rule } from '@/utils/rules'
import { basics, type Factory, type Workshop } from '../basics'

/** Factory and workshop of a document. */
export interface WorkshopHead {
  factoryCode: string
  factoryName: string
  workshopCode: string
  workshopName: string
}

/** Rules for the head of each workshop document. */
export const workshopRules: Rule<WorkshopHead>[] = [
  [({ factoryCode }) => !factoryCode, '请选择工厂'],
  [({ workshopCode }) => !workshopCode, '请选择车间'],
]

/** Factories and workshops that the user can select for a document. */
export const useWorkplaces = () => ({
  factories: useReply(async () => (await basics.getWorkshopFacList({ facCode: 'all' })).data?.facList, [] as Factory[]),
  workshops: useReply(async () => (await basics.getCompatibleWorkshops({ status: 'Y' })).data, [] as Workshop[]),
})
export type Workplaces = ReturnType<typeof useWorkplaces>

export const workshopsOf = ({ workshops }: Workplaces, { factoryCode }: WorkshopHead) =>
  workshops.data.filter(({ facCode }) => facCode === factoryCode)

/** Changes the factory and selects its first workshop. */
export function setFactory(head: WorkshopHead, places: Workplaces, { facCode = '', facDesc = '' }: Partial<Factory> = {}) {
  Object.assign(head, { factoryCode: facCode, factoryName: facDesc })
  const [first] = workshopsOf(places, head)
  setWorkshop(head, first)
}

export const setWorkshop = (head: WorkshopHead, { workshopCode = '', workshopDesc = '' }: Partial<Workshop> = {}) =>
  void Object.assign(head, { workshopCode, workshopName: workshopDesc })

/** Fills in a missing factory or workshop with the first one available. */
export function fillWorkshop(head: WorkshopHead, places: Workplaces) {
  if (!head.factoryCode) setFactory(head, places, places.factories.data[0])
  else if (!head.workshopCode) setWorkshop(head, workshopsOf(places, head)[0])
}
