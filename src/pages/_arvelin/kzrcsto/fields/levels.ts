import type { StorageTreeNode } from '../records'

/** How far a tree is opened: the ticked node of each level from the top, and the level that is shown. */
export interface Levels {
  path: StorageTreeNode[]
  at: number
}

/** One node a level: a second tap takes the tick away, and what was ticked below another node no longer counts. */
export function tick({ path, at }: Levels, node: StorageTreeNode): Levels {
  const above = path.slice(0, at)
  return { path: path[at]?.value === node.value ? above : [...above, node], at }
}

/** Opening a node ticks it. One with nothing below leaves the level as it is. */
export function open({ path, at }: Levels, node: StorageTreeNode): Levels {
  return { path: [...path.slice(0, at), node], at: node.children?.length ? at + 1 : at }
}

/** The nodes with these values from the top down, as far as there are any. */
export function pathOf(nodes: readonly StorageTreeNode[], [value, ...below]: readonly string[]): StorageTreeNode[] {
  const node = nodes.find(entry => entry.value === value)
  return node ? [node, ...pathOf(node.children ?? [], below)] : []
}
