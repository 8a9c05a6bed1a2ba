/** Names of the fields in which a record of a tree has its text, id, icon and children. */
export interface TreeFields {
  label: string
  value: string
  icon: string
  children: string
}

export interface TreeNode<Entry extends object = object> {
  record: Entry
  /** Id as text: some services send numbers, others digits. */
  key: string
  label: string
  icon: string
  depth: number
  isLeaf: boolean
  parent?: TreeNode<Entry>
}

const fullFields: TreeFields = { label: 'fullName', value: 'id', icon: 'icon', children: 'children' }
const textOf = (value: unknown) => (value === undefined || value === null ? '' : String(value))

/** Flattens a tree to a list, with each node before its children. */
export function listNodes<Entry extends object>(
  options: readonly Entry[],
  customFields: Partial<TreeFields> = {},
): TreeNode<Entry>[] {
  const fields = { ...fullFields, ...customFields }
  const nodes: TreeNode<Entry>[] = []
  const add = (records: readonly Entry[], parent?: TreeNode<Entry>) => {
    for (const record of records) {
      const field = record as Record<string, unknown>
      const children = (field[fields.children] ?? []) as Entry[]
      const [key, label, icon] = [fields.value, fields.label, fields.icon].map(name => textOf(field[name]))
      const node = { record, key, label, icon, depth: parent ? parent.depth + 1 : 0, isLeaf: !children.length, parent }
      nodes.push(node)
      add(children, node)
    }
  }
  add(options)
  return nodes
}

/** Path from the root down to the node. */
export function pathTo<Node extends TreeNode>(node?: Node): Node[] {
  return node ? [...pathTo(node.parent as Node | undefined), node] : []
}

/** Nodes whose label contains the keyword, with their descendants and their ancestors. */
export function matchingNodes<Node extends TreeNode>(nodes: readonly Node[], keyword: string): Node[] {
  const hits = new Set<TreeNode>()
  const keptNodes = new Set<TreeNode>()
  for (const node of nodes) {
    if (!node.label.includes(keyword) && !(node.parent && hits.has(node.parent))) continue
    hits.add(node)
    for (let ancestor: TreeNode | undefined = node; ancestor && !keptNodes.has(ancestor); ancestor = ancestor.parent)
      keptNodes.add(ancestor)
  }
  return nodes.filter(node => keptNodes.has(node))
}

/** Nodes that are visible because all their ancestors are open. */
export function visibleNodes<Node extends TreeNode>(nodes: readonly Node[], isOpen: (node: TreeNode) => boolean): Node[] {
  const shownNodes = new Set<TreeNode>()
  return nodes.filter(node => {
    const isShown = !node.parent || (shownNodes.has(node.parent) && isOpen(node.parent))
    if (isShown) shownNodes.add(node)
    return isShown
  })
}

/**
 * Selection after a tap on a node. The node is ticked with all its descendants, except those that a search hides. An ancestor
 * stays ticked only while all its descendants are. If there is nothing more to tick, the tap unticks them instead. If more leaves
 * are ticked than `limit` allows, the last ones just added are unticked again.
 */
export function toggleTick(
  nodes: readonly TreeNode[],
  ticked: ReadonlySet<string>,
  tapped: TreeNode,
  limit = 0,
  searchResult: readonly TreeNode[] = nodes,
) {
  const newKeys = new Set(ticked)
  const untick = (node: TreeNode) => pathTo(node).forEach(({ key }) => newKeys.delete(key))
  const isInside = (node: TreeNode) => pathTo(node).includes(tapped)
  const subtree = searchResult.filter(isInside)
  for (const { key } of subtree) newKeys.add(key)
  for (const node of nodes) if (isInside(node) && !newKeys.has(node.key)) untick(node)
  if (ticked.has(tapped.key) || subtree.every(({ key }) => ticked.has(key) || !newKeys.has(key))) {
    subtree.forEach(untick)
    return { ticked: newKeys, isOverLimit: false }
  }
  const leaves = new Set(nodes.filter(node => node.isLeaf && newKeys.has(node.key)).map(({ key }) => key))
  const excess = limit > 0 ? Math.max(0, leaves.size - limit) : 0
  const subtreeLeaves = subtree.filter(node => node.isLeaf).reverse()
  subtreeLeaves.slice(0, excess).forEach(untick)
  return { ticked: newKeys, isOverLimit: excess > 0 }
}
