import type { Handler } from '../service'
import type { PurchaseGroup } from './records'
import { orderService } from './service'

/** Purchasing rights of a user. `ownGroup`: default group of a user who has only one. */
export interface BuyerRights {
  isBuyer: boolean
  groups: PurchaseGroup[]
  ownGroup?: PurchaseGroup
}

export const groupsOf = async (userCode: string) => (await orderService.queryGroupList({ userCode })).data ?? []

export async function loadBuyerRights(userCode: string): Promise<BuyerRights> {
  const { data: user } = await orderService.queryGroupUser({ userCode })
  if (!user?.isPurchaser) return { isBuyer: false, groups: [] }
  const { data } = user.isMultiGroup ? { data: null } : await orderService.getDefaultGroup({ userCode })
  const ownGroup = data?.defaultGroup ? { groupCode: data.defaultGroup, groupName: data.defaultGroupName } : undefined
  return { isBuyer: true, ownGroup, groups: await groupsOf(userCode) }
}

const allEntries = { currentPage: 1, pageSize: 10000, enabledmark: '1' } as const
/** Loads the buyers of a group, or all buyers without one. */
export async function buyersOf(groupCode: string): Promise<Handler[]> {
  const { getGroupPurchugUserList, getPurchugUserList } = orderService
  const { data } = await (groupCode ? getGroupPurchugUserList({ ...allEntries, groupCode }) : getPurchugUserList(allEntries))
  return data?.list ?? []
}
