import { trackCall } from '@/kit/notices/loading'
import { beginChoice, pickEntry } from '@/kit/notices/pickOne'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import type { EquipmentEdition } from '../edition'
import { deviceWork } from '../links'
import type { DeviceQuery, Id, UpkeepPlan } from '../records'
import type { OrderKind } from './orderKinds'
import { upkeepPlan } from './upkeepPlan'

/** Query for the form, except for the kind of work. */
type NewWorkQuery = DeviceQuery & { infoUpkeepId?: Id }

const pickPlan = (plans: UpkeepPlan[]) =>
  pickEntry('选择保养计划', plans, ({ id, upkeepTemplateName }) => ({
    value: String(id),
    label: upkeepTemplateName || `保养计划${plans.findIndex(plan => plan.id === id) + 1}`,
  }))

/**
 * Opens the form for a new check, upkeep or repair of a device. An upkeep follows a plan: `getPlans` returns the plans of the
 * device, or undefined if they could not be loaded. The selected plan is written to `device`, and so is part of the next query too.
 */
export function useNewWork({ workPage }: EquipmentEdition) {
  const { openPage, isShown } = usePage()
  return useSubmit(async (type: OrderKind, device: NewWorkQuery, getPlans: () => Promise<UpkeepPlan[] | null | undefined>) => {
    if (type === '2') {
      const isAwaited = beginChoice()
      const plans = await trackCall(getPlans())
      if (!plans || !isShown.value || !isAwaited()) return
      const plan = upkeepPlan(plans)
      const selectedPlan = plan === 'ask' ? await pickPlan(plans) : plan
      if (plan && !selectedPlan) return
      if (selectedPlan) device.infoUpkeepId = selectedPlan.id
    }
    await openPage(deviceWork, { qurey: { ...device, type } }, workPage)
  })
}
