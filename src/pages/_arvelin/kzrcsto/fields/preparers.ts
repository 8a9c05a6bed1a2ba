/*
 * Flattens a tree of any depth into three columns and finds the way back to a person in them. Each
 * department becomes an entry of its own directly under the company, which itself is listed for
 * people without a department.
 */
import type { UserTreeNode } from '@/api/account'
import { isSameUser } from '@/api/userInfo'
import { userOfNode } from '@/components/people/users'
import { treeToArray } from '@/utils/tool'

export interface Column {
  text: string
  value: string
  children?: Column[]
}

/**
 * Takes direct children only; people further down appear under their own department and not a
 * second time here.
 */
const peopleIn = ({ children }: UserTreeNode): Column[] =>
  (children ?? []).filter(({ type }) => type === 'user').map(node => ({ text: userOfNode(node).realName, value: node.id }))

/** Company, department, person: however deep a department lies, and only where there is somebody. */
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

/** The way to a person through the three columns. */
export function wayTo(columns: readonly Column[], userId?: string): string[] {
  for (const company of columns)
    for (const unit of company.children ?? []) {
      const person = unit.children?.find(({ value }) => isSameUser(value, userId))
      if (person) return [company.value, unit.value, person.value]
    }
  // An empty way means that nobody in the columns matches.
  return []
}
