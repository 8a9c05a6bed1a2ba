/** Node of a tree that is picked level by level. */
export interface LevelNode {
  label: string
  value: string
  children?: LevelNode[] | null
}

/** State of the picker. `path`: selected node of each level, from the top down. `at`: visible level. */
export interface Levels {
  path: LevelNode[]
  at: number
}

/** Selects a node of the visible level, or deselects it if it is selected. The levels below are cleared. */
export function toggleNode({ path, at }: Levels, node: LevelNode): Levels {
  const parentPath = path.slice(0, at)
  return { path: path[at]?.value === node.value ? parentPath : [...parentPath, node], at }
}

/** Selects a node and shows the nodes below it. If there are none, the visible level stays. */
export function openNode({ path, at }: Levels, node: LevelNode): Levels {
  return { path: [...path.slice(0, at), node], at: node.children?.length ? at + 1 : at }
}

/** Nodes with the given values from the top level down, as far as they exist. */
export function pathOf(nodes: readonly LevelNode[], [value, ...below]: readonly string[]): LevelNode[] {
  const node = nodes.find(entry => entry.value === value)
  return node ? [node, ...pathOf(node.children ?? [], below)] : []
}
