import { getUserTree, type UserTreeNode } from '@/api/account'
import { currentUser } from '@/api/userInfo'
import type { PickedUser } from '@/api/workflow'
import { pageLink } from '@/kit/pages/link'
import { treeToArray } from '@/utils/tool'

/** Page to pick a user for a list. `currUser`: users who are already in the list. */
export const userPicker = pageLink<
  { currType?: string; currIndex?: string; currUser?: { id: string }[] },
  { type: string; index: number; user: PickedUser }
>('/pages/users/index', 'addUserEmit')

/** User of a tree node, whose text is "name/account". Without an account, the id stands for both. */
export function userOfNode({ id, fullName }: UserTreeNode): PickedUser {
  const [realName, account] = fullName.split('/')
  return account ? { id, account, realName } : { id, account: id, realName: id }
}

/** People in an organisation tree who have an account, each of them once. */
export function usersOfTree(tree: readonly UserTreeNode[]) {
  const users = treeToArray(tree)
    .filter(({ type }) => type === 'user')
    .map(({ id, fullName }) => {
      const [name, account] = fullName.split('/')
      return { id, fullName, name, account }
    })
    .filter(({ account }) => account)
  // A user may belong to several departments.
  return [...new Map(users.map(user => [user.id, user])).values()]
}

/** All people of the tenant. */
export const tenantUsers = async () => usersOfTree((await getUserTree({ ecid: currentUser().ecid })).data ?? [])

/** Tree without the companies and departments that have no people, so that every leaf can be ticked. */
export const withPeople = (tree: readonly UserTreeNode[]): UserTreeNode[] =>
  tree
    .map(node => ({ ...node, children: withPeople(node.children ?? []) }))
    .filter(({ type, children }) => children.length || (type !== 'company' && type !== 'department'))
