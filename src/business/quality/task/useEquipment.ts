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
 * The equipment that made the goods of a task. A choice is sent at once, and goes along whenever the task is saved. `changed`: the task
 * is no longer as it was.
 */
export function useEquipment(task: () => InspectionTask, changed: () => Promise<unknown>) {
  const found = useReply(async () => {
    const { processCode, checkoutUserArr } = task()
    return processCode && checkoutUserArr ? (await quality.getEquipment({ processCode })).data?.list : []
  }, [])
  const pickList = usePickList(found)

  let chosen: Equipment | undefined
  const isRefused = ref(false)
  // A task that was asked for before the choice comes without it.
  watch(task, now => {
    if (chosen && (now.productionEquip ?? '') !== chosen.productionEquip) return Object.assign(now, chosen)
    chosen = undefined
    isRefused.value = false
  })

  const { run: keep, busy } = useSubmit(async (productionEquip: string, productionEquipName: string) => {
    chosen = { productionEquip, productionEquipName }
    Object.assign(task(), chosen)
    isRefused.value = true
    const { msg } = await quality.keepEquipment({ id: task().id, ...chosen })
    isRefused.value = false
    toast(msg || '生产设备更新成功')
    await changed()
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
        // Several of a kind have one name.
        label: `${deviceName} ${deviceCode}`,
        name: deviceName,
      }))
      const picked = await pickOne('生产设备', options, task().productionEquip)
      if (picked) await keep(picked.value, picked.name ?? picked.label)
    },
    clear: () => keep('', ''),
    busy,
  }
}
