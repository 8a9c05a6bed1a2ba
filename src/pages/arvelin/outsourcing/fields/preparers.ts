import type { UserTreeNode } from '@/api/account'
import { isSameUser } from '@/api/userInfo'
import { userOfNode } from '@/components/people/users'
import { treeToArray } from '@/utils/tool'

export interface Column {
  text: string
  value: string
  children?: Column[]
}

const peopleIn = ({ children }: UserTreeNode): Column[] =>
  (children ?? []).filter(({ type }) => type === 'user').map(node => ({ text: userOfNode(node).realName, value: node.id }))

/**
 * Columns to pick a user: company, department and person. Nested departments are listed side by side, and those without people
 * are left out.
 */
export const userColumns = (tree: readonly UserTreeNode[]): Column[] =>
  tree
    .map(company => ({
      text: company.fullName,
      value: company.id,
      children: treeToArray([company])
        .map(unit => ({ text: unit.fullName, value: unit.id, children: peopleIn(unit) }))
        .filter(({ children }) => children.length),
    }))
    .filter(({ children }) => children.length)

/** Values of a person in the three columns. Empty if the person is not listed. */
export function columnValuesOf(columns: readonly Column[], userId?: string): string[] {
  for (const company of columns)
    for (const unit of company.children ?? []) {
      const person = unit.children?.find(({ value }) => isSameUser(value, userId))
      if (person) return [company.value, unit.value, person.value]
    }
  return []
}
