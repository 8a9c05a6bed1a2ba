import type { UpkeepPlan } from '../records'

/** By which of its plans a device is kept up now. "ask": the user has to say it. Nothing: it has none. */
export const upkeepPlan = (plans: UpkeepPlan[] | null | undefined): UpkeepPlan | 'ask' | undefined =>
  plans && plans.length > 1 ? 'ask' : plans?.[0]
