import { getUserTree, type UserTreeNode } from '@/api/account'
import { currentUser } from '@/api/userInfo'
import type { PickedUser } from '@/api/workflow'
import { pageLink } from '@/kit/pages/link'
import { treeToArray } from '@/utils/tool'

/** The page that picks one user, for a place in a list; `currUser`: who is there already. */
export const userPicker = pageLink<
  { currType?: string; currIndex?: string; currUser?: { id: string }[] },
  { type: string; index: number; user: PickedUser }
>('/pages/users/index', 'addUserEmit')

/** A user's node names the person and the account; one that does not is known by its id alone. */
export function userOfNode({ id, fullName }: UserTreeNode): PickedUser {
  const [realName, account] = fullName.split('/')
  return account ? { id, account, realName } : { id, account: id, realName: id }
}

/** The people of an organisation who have an account, each once. A company or a department is none, even without anybody in it. */
export function usersOfTree(tree: readonly UserTreeNode[]) {
  const users = treeToArray(tree)
    .filter(({ type }) => type === 'user')
    .map(({ id, fullName }) => {
      const [name, account] = fullName.split('/')
      return { id, fullName, name, account }
    })
    .filter(({ account }) => account)
  // Some belong to several departments.
  return [...new Map(users.map(user => [user.id, user])).values()]
}

/** All people of the tenant. */
export const tenantUsers = async () => usersOfTree((await getUserTree({ ecid: currentUser().ecid })).data ?? [])

/** The tree without companies and departments in which there is nobody: whatever has nothing below it can be ticked. */
export const withPeople = (tree: readonly UserTreeNode[]): UserTreeNode[] =>
  tree
    .map(node => ({ ...node, children: withPeople(node.children ?? []) }))
    .filter(({ type, children }) => children.length || (type !== 'company' && type !== 'department'))
