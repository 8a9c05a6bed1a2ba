import type { Handler } from '../service'
import type { PurchaseGroup } from './records'
import { orderService } from './service'

/** What somebody may buy for. `own`: the group of one who has only that. */
export interface Standing {
  isBuyer: boolean
  groups: PurchaseGroup[]
  own?: PurchaseGroup
}

export const groupsOf = async (userCode: string) => (await orderService.queryGroupList({ userCode })).data ?? []

export async function standingOf(userCode: string): Promise<Standing> {
  const { data: user } = await orderService.queryGroupUser({ userCode })
  if (!user?.isPurchaser) return { isBuyer: false, groups: [] }
  const { data } = user.isMultiGroup ? { data: null } : await orderService.getDefaultGroup({ userCode })
  const own = data?.defaultGroup ? { groupCode: data.defaultGroup, groupName: data.defaultGroupName } : undefined
  return { isBuyer: true, own, groups: await groupsOf(userCode) }
}

const all = { currentPage: 1, pageSize: 10000, enabledmark: '1' } as const
/** Those who buy for a group, or without one for any. */
export async function buyersOf(groupCode: string): Promise<Handler[]> {
  const { getGroupPurchugUserList, getPurchugUserList } = orderService
  const { data } = await (groupCode ? getGroupPurchugUserList({ ...all, groupCode }) : getPurchugUserList(all))
  return data?.list ?? []
}
