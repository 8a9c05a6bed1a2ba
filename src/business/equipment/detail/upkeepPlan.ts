import type { UpkeepPlan } from '../records'

/** Returns the plan for a new upkeep, "ask" if the user has to select one of several, or undefined if the device has none. */
export const upkeepPlan = (plans: UpkeepPlan[] | null | undefined): UpkeepPlan | 'ask' | undefined =>
  plans && plans.length > 1 ? 'ask' : plans?.[0]
