/** An entry of a tree that is picked level by level. */
export interface LevelNode {
  label: string
  value: string
  children?: LevelNode[] | null
}

/** How far a tree is opened: the ticked node of each level from the top, and the level that is shown. */
export interface Levels {
  path: LevelNode[]
  at: number
}

/** One node a level: a second tap takes the tick away, and what was ticked below another node no longer counts. */
export function tick({ path, at }: Levels, node: LevelNode): Levels {
  const above = path.slice(0, at)
  return { path: path[at]?.value === node.value ? above : [...above, node], at }
}

/** Opening a node ticks it. One with nothing below leaves the level as it is. */
export function open({ path, at }: Levels, node: LevelNode): Levels {
  return { path: [...path.slice(0, at), node], at: node.children?.length ? at + 1 : at }
}

/** The nodes with these values from the top down, as far as there are any. */
export function pathOf(nodes: readonly LevelNode[], [value, ...below]: readonly string[]): LevelNode[] {
  const node = nodes.find(entry => entry.value === value)
  return node ? [node, ...pathOf(node.children ?? [], below)] : []
}
