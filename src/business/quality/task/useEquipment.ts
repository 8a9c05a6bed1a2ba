import { computed, ref, watch } from 'vue'
import { usePickList } from '@/components/form/usePickList'
import { pickOne } from '@/kit/notices/pickOne'
import { toast } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import type { InspectionTask } from '../records'
import { quality } from '../service'

type Equipment = { productionEquip: string; productionEquipName: string }

/**
 * Equipment that produced the goods of a task. A choice is saved at once, and sent again whenever the task is saved. `onChange`
 * is called once it is saved.
 */
export function useEquipment(task: () => InspectionTask, onChange: () => Promise<unknown>) {
  const equipment = useReply(async () => {
    const { processCode, checkoutUserArr } = task()
    return processCode && checkoutUserArr ? (await quality.getEquipment({ processCode })).data?.list : []
  }, [])
  const pickList = usePickList(equipment)

  let pendingChoice: Equipment | undefined
  const isRefused = ref(false)
  // A task that was requested before the choice still has the previous equipment.
  watch(task, loadedTask => {
    if (pendingChoice && (loadedTask.productionEquip ?? '') !== pendingChoice.productionEquip)
      return Object.assign(loadedTask, pendingChoice)
    pendingChoice = undefined
    isRefused.value = false
  })

  const { run: saveChoice, busy } = useSubmit(async (productionEquip: string, productionEquipName: string) => {
    pendingChoice = { productionEquip, productionEquipName }
    Object.assign(task(), pendingChoice)
    isRefused.value = true
    const { msg } = await quality.saveEquipment({ id: task().id, ...pendingChoice })
    isRefused.value = false
    toast(msg || '生产设备更新成功')
    await onChange()
  })

  return {
    name: computed(() => {
      const { productionEquipName, productionEquip } = task()
      return [productionEquipName, productionEquip].filter(Boolean).join(' ')
    }),
    isRefused: computed(() => isRefused.value && !busy.value),
    async pick() {
      const options = (await pickList()).map(({ deviceCode, deviceName }) => ({
        value: deviceCode,
        // Machines of the same kind share a name, so the code is shown too.
        label: `${deviceName} ${deviceCode}`,
        name: deviceName,
      }))
      const device = await pickOne('生产设备', options, task().productionEquip)
      if (device) await saveChoice(device.value, device.name ?? device.label)
    },
    clear: () => saveChoice('', ''),
    busy,
  }
}
