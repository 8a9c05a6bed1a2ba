import { ref } from 'vue'
import { currentUser } from '@/api/userInfo'
import { emptyPlace, type Place } from '@/components/places'
import { usePlacePicker } from '@/components/places/placePicker'
import { scanCode } from '@/kit/device'
import { refuse } from '@/kit/notices/toast'
import { storage } from '@/kit/storage'
import { readScan, type PlaceLabel } from '@/utils/readScan'
import { placeOf } from '../places'
import type { LiveService, WorkPlace } from './service'

export const nowhere: WorkPlace = { factoryCode: '', factoryName: '', warehouseCode: '', warehouseName: '' }

/** The camera reads the label of a warehouse. Other codes change nothing. */
export async function scanWarehouse(): Promise<PlaceLabel | undefined> {
  const label = readScan((await scanCode()) ?? '')
  return label.kind === 'parts' && label.place?.level === '1' ? label.place : undefined
}

/** The warehouse in which the user works. The service keeps it, so that he finds it again on every device and document. */
export function useWorkPlace(service: LiveService) {
  const place = ref<WorkPlace>({ ...nowhere })
  const picking = usePlacePicker()
  let newest = 0

  function take(chosen: WorkPlace | null) {
    newest += 1
    const { factoryCode, factoryName, warehouseCode, warehouseName } = chosen ?? nowhere
    place.value = { factoryCode, factoryName, warehouseCode, warehouseName }
    storage.set('userWarehouse', chosen ?? '')
  }

  /** Asks the service where he works. False: nowhere yet. */
  async function load(): Promise<boolean> {
    const mine = ++newest
    const { data } = await service.getUserWarehouse({ userId: currentUser().userId })
    const known = data?.warehouseCode ? data : null
    if (mine === newest) take(known)
    return !!known
  }

  let asked: Promise<unknown> | undefined
  /** Whether he works anywhere. The service is asked again where that has failed before. False: nowhere yet, and he was told. */
  async function hasPlace(): Promise<boolean> {
    if (!place.value.warehouseCode) await (asked ??= load().finally(() => (asked = undefined)))
    if (!place.value.warehouseCode) refuse('请先维护仓库信息!')
    return !!place.value.warehouseCode
  }

  async function save({ factoryCode, factoryName, warehouseCode, warehouseName }: WorkPlace) {
    const chosen = { factoryCode, factoryName, warehouseCode, warehouseName }
    await service.saveUserWarehouse({ userId: currentUser().userId, ...chosen })
    take(chosen)
  }

  const pick = (start: WorkPlace, accept?: (chosen: Place) => Promise<unknown>, places = service.places) =>
    picking.pick({
      title: '选择工厂/仓库',
      from: 'factory',
      to: 'warehouse',
      lookups: places,
      place: { ...emptyPlace(), ...start },
      accept,
    })

  async function takeLabel({ code }: PlaceLabel): Promise<boolean> {
    const { data } = await service.inventory.checkWarehouseAuthor({ sgCode: code })
    if (!data?.sgCode) {
      refuse('暂无数据')
      return false
    }
    await save(placeOf(data))
    return true
  }
  /** The label before: the one scanned last holds, however fast the service answers each. */
  let earlier: Promise<unknown> = Promise.resolve()

  return {
    place,
    picking,
    load,
    /** Shows the one that was known last, on whichever page. */
    recall: () => void (place.value = storage.get<WorkPlace>('userWarehouse') || { ...nowhere }),
    /** The user picks another one. False: he did not. */
    choose: async () => !!(await pick(place.value, save)),
    /** Asks for one that stays the user's own affair, such as the processor's to whom goods are sent. */
    pick,
    hasPlace,
    /** False: there is none, and he did not choose one. He is only asked for it if it is still wanted by then. */
    ensure: async (isWanted = () => true) => (await load()) || (isWanted() && !!(await pick(place.value, save))),
    /** Takes the label of a warehouse. False: he may not work there, or it is none, and he was told. */
    scanned(label: PlaceLabel): Promise<boolean> {
      const taken = earlier.then(() => takeLabel(label))
      earlier = taken.catch(() => {})
      return taken
    },
  }
}

export type WorkPlaceInHand = ReturnType<typeof useWorkPlace>
