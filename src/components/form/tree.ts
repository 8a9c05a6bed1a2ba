/** The fields of a tree's records that hold what is shown, the identity, the picture and the records below. */
export interface TreeFields {
  label: string
  value: string
  icon: string
  children: string
}

export interface TreeNode<Entry extends object = object> {
  record: Entry
  /** Identities are compared as text: one service sends numbers, the next one digits. */
  key: string
  label: string
  icon: string
  depth: number
  isLeaf: boolean
  parent?: TreeNode<Entry>
}

const fullFields: TreeFields = { label: 'fullName', value: 'id', icon: 'icon', children: 'children' }
const textOf = (value: unknown) => (value === undefined || value === null ? '' : String(value))

/** The whole tree as one list, each node before those below it. */
export function listNodes<Entry extends object>(options: readonly Entry[], given: Partial<TreeFields> = {}): TreeNode<Entry>[] {
  const fields = { ...fullFields, ...given }
  const nodes: TreeNode<Entry>[] = []
  const add = (records: readonly Entry[], parent?: TreeNode<Entry>) => {
    for (const record of records) {
      const field = record as Record<string, unknown>
      const below = (field[fields.children] ?? []) as Entry[]
      const [key, label, icon] = [fields.value, fields.label, fields.icon].map(name => textOf(field[name]))
      const node = { record, key, label, icon, depth: parent ? parent.depth + 1 : 0, isLeaf: !below.length, parent }
      nodes.push(node)
      add(below, node)
    }
  }
  add(options)
  return nodes
}

/** The way from the root down to the node. */
export function pathTo<Node extends TreeNode>(node?: Node): Node[] {
  return node ? [...pathTo(node.parent as Node | undefined), node] : []
}

/** The nodes with the keyword in their label, all that lies below them, and the way down to them. */
export function matching<Node extends TreeNode>(nodes: readonly Node[], keyword: string): Node[] {
  const hits = new Set<TreeNode>()
  const kept = new Set<TreeNode>()
  for (const node of nodes) {
    if (!node.label.includes(keyword) && !(node.parent && hits.has(node.parent))) continue
    hits.add(node)
    for (let up: TreeNode | undefined = node; up && !kept.has(up); up = up.parent) kept.add(up)
  }
  return nodes.filter(node => kept.has(node))
}

/** The nodes that no closed one hides. */
export function unfolded<Node extends TreeNode>(nodes: readonly Node[], isOpen: (node: TreeNode) => boolean): Node[] {
  const shown = new Set<TreeNode>()
  return nodes.filter(node => {
    const isShown = !node.parent || (shown.has(node.parent) && isOpen(node.parent))
    if (isShown) shown.add(node)
    return isShown
  })
}

/**
 * What is ticked after a tap on a node: it takes all below it along, but for what a keyword hides. A node above stays ticked only
 * while all below it are. Where there is nothing more to tick, the tap takes the ticks back. Of more leaves than the limit allows,
 * the last ones just ticked are given back.
 */
export function tickedAfter(
  nodes: readonly TreeNode[],
  ticked: ReadonlySet<string>,
  tapped: TreeNode,
  limit = 0,
  found: readonly TreeNode[] = nodes,
) {
  const after = new Set(ticked)
  const untick = (node: TreeNode) => pathTo(node).forEach(({ key }) => after.delete(key))
  const isInside = (node: TreeNode) => pathTo(node).includes(tapped)
  const family = found.filter(isInside)
  for (const { key } of family) after.add(key)
  for (const node of nodes) if (isInside(node) && !after.has(node.key)) untick(node)
  if (ticked.has(tapped.key) || family.every(({ key }) => ticked.has(key) || !after.has(key))) {
    family.forEach(untick)
    return { ticked: after, tooMany: false }
  }
  const leaves = new Set(nodes.filter(node => node.isLeaf && after.has(node.key)).map(({ key }) => key))
  const excess = limit > 0 ? Math.max(0, leaves.size - limit) : 0
  const given = family.filter(node => node.isLeaf).reverse()
  given.slice(0, excess).forEach(untick)
  return { ticked: after, tooMany: excess > 0 }
}
