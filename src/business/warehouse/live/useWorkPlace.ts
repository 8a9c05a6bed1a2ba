import { ref } from 'vue'
import { currentUser } from '@/api/userInfo'
import { emptyPlace, type Place } from '@/components/places'
import { usePlacePicker } from '@/components/places/placePicker'
import { scanCode } from '@/kit/device'
import { showError } from '@/kit/notices/toast'
import { storage } from '@/kit/storage'
import { readScan, type PlaceLabel } from '@/utils/readScan'
import { placeOf } from '../places'
import type { LiveService, WorkPlace } from './service'

export const emptyWorkPlace: WorkPlace = { factoryCode: '', factoryName: '', warehouseCode: '', warehouseName: '' }

/** Scans the label of a warehouse with the camera. Undefined for any other code. */
export async function scanWarehouse(): Promise<PlaceLabel | undefined> {
  const label = readScan((await scanCode()) ?? '')
  return label.kind === 'parts' && label.place?.level === '1' ? label.place : undefined
}

/** Warehouse in which the user works. The service stores it, so it applies to all devices and documents. */
export function useWorkPlace(service: LiveService) {
  const place = ref<WorkPlace>({ ...emptyWorkPlace })
  const picking = usePlacePicker()
  let newestRequest = 0

  function setPlace(newPlace: WorkPlace | null) {
    newestRequest += 1
    const { factoryCode, factoryName, warehouseCode, warehouseName } = newPlace ?? emptyWorkPlace
    place.value = { factoryCode, factoryName, warehouseCode, warehouseName }
    storage.set('userWarehouse', newPlace ?? '')
  }

  /** Loads the user's warehouse. Returns false if none has been chosen yet. */
  async function load(): Promise<boolean> {
    const request = ++newestRequest
    const { data } = await service.getUserWarehouse({ userId: currentUser().userId })
    const storedPlace = data?.warehouseCode ? data : null
    if (request === newestRequest) setPlace(storedPlace)
    return !!storedPlace
  }

  let pendingLoad: Promise<unknown> | undefined
  /**
   * Whether the user has chosen a warehouse. If a former request has failed, it is repeated. If there is none, an error message
   * is shown.
   */
  async function hasPlace(): Promise<boolean> {
    if (!place.value.warehouseCode) await (pendingLoad ??= load().finally(() => (pendingLoad = undefined)))
    if (!place.value.warehouseCode) showError('请先维护仓库信息!')
    return !!place.value.warehouseCode
  }

  async function save({ factoryCode, factoryName, warehouseCode, warehouseName }: WorkPlace) {
    const newPlace = { factoryCode, factoryName, warehouseCode, warehouseName }
    await service.saveUserWarehouse({ userId: currentUser().userId, ...newPlace })
    setPlace(newPlace)
  }

  const pick = (start: WorkPlace, accept?: (newPlace: Place) => Promise<unknown>, places = service.places) =>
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
      showError('暂无数据')
      return false
    }
    await save(placeOf(data))
    return true
  }
  /** Previous label. Labels are processed in order, so that the last one scanned applies. */
  let previousLabel: Promise<unknown> = Promise.resolve()

  return {
    place,
    picking,
    load,
    /** Shows the last known warehouse, which another page may have changed. */
    recall: () => void (place.value = storage.get<WorkPlace>('userWarehouse') || { ...emptyWorkPlace }),
    /** Lets the user pick another warehouse. Returns false if the picker is cancelled. */
    choose: async () => !!(await pick(place.value, save)),
    /** Lets the user pick a warehouse without storing it as their own, such as the destination at a processor. */
    pick,
    hasPlace,
    /**
     * Loads the user's warehouse and, if there is none, lets the user pick one. Returns false if there is still none. `isWanted`:
     * whether to open the picker after loading.
     */
    ensure: async (isWanted = () => true) => (await load()) || (isWanted() && !!(await pick(place.value, save))),
    /**
     * Changes to the warehouse on a label. Returns false if it does not exist or the user may not work there; the user has been
     * told then.
     */
    switchWarehouse(label: PlaceLabel): Promise<boolean> {
      const change = previousLabel.then(() => takeLabel(label))
      previousLabel = change.catch(() => {})
      return change
    },
  }
}

export type WorkPlaceState = ReturnType<typeof useWorkPlace>
