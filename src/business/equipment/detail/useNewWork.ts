import { duringLoading } from '@/kit/notices/loading'
import { beginChoice, pickEntry } from '@/kit/notices/pickOne'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import type { EquipmentEdition } from '../edition'
import { deviceWork } from '../links'
import type { DeviceQuery, Id, UpkeepPlan } from '../records'
import type { OrderKind } from './orderKinds'
import { upkeepPlan } from './upkeepPlan'

/** What the form is told of a device. */
type WorkedOn = DeviceQuery & { infoUpkeepId?: Id }

const pickPlan = (plans: UpkeepPlan[]) =>
  pickEntry('选择保养计划', plans, ({ id, upkeepTemplateName }) => ({
    value: String(id),
    label: upkeepTemplateName || `保养计划${plans.findIndex(plan => plan.id === id) + 1}`,
  }))

/**
 * Begins a new check, upkeep or repair of a device. An upkeep follows a plan: `getPlans` gives those of the device, or nothing where
 * they could not be learnt. The plan is written into the record of the device, and so goes along with whatever is begun with it later.
 */
export function useNewWork({ workPage }: EquipmentEdition) {
  const { openPage, shown } = usePage()
  return useSubmit(async (type: OrderKind, device: WorkedOn, getPlans: () => Promise<UpkeepPlan[] | null | undefined>) => {
    if (type === '2') {
      const isAwaited = beginChoice()
      const plans = await duringLoading(getPlans())
      if (!plans || !shown.value || !isAwaited()) return
      const plan = upkeepPlan(plans)
      const taken = plan === 'ask' ? await pickPlan(plans) : plan
      if (plan && !taken) return
      if (taken) device.infoUpkeepId = taken.id
    }
    await openPage(deviceWork, { qurey: { ...device, type } }, workPage)
  })
}
