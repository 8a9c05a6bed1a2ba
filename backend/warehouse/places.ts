/** Codes of a storage place. Levels that are not specified are empty. */
export interface PlaceCodes {
  factoryCode: string
  warehouseCode: string
  shelfAreaCode: string
  shelfCode: string
}

/** Picks the place codes out of a larger record. */
export const placeCodes = ({ factoryCode, warehouseCode, shelfAreaCode, shelfCode }: PlaceCodes): PlaceCodes => ({
  factoryCode,
  warehouseCode,
  shelfAreaCode,
  shelfCode,
})

interface Node {
  code: string
  name: string
  below: Node[]
}

const node = (code: string, name: string, below: Node[] = []): Node => ({ code, name, below })
const shelves = (area: string) => ['01', '02', '03'].map(row => node(`${area}-${row}`, `${area.slice(-1)}-${row}`))
const areas = (warehouse: string) =>
  ['A', 'B'].map(letter => node(`${warehouse}-${letter}`, `${letter}区`, shelves(`${warehouse}-${letter}`)))

/** Tree of the factories, warehouses, shelf areas and shelves. */
export const factories = [
  node('F1', '第一工厂', [
    node('W101', '原料仓', areas('W101')),
    node('W102', '成品仓', areas('W102')),
    node('W103', '线边仓'),
    node('W104', '外协仓'),
    node('W105', '不良品仓'),
    node('W106', '样品仓'),
  ]),
  node('F2', '第二工厂', [node('W201', '原料仓', areas('W201')), node('W202', '成品仓', areas('W202'))]),
]

const findNode = (nodes: Node[], code?: string) => nodes.find(entry => entry.code === code)

/** Nodes of a place from the factory down, up to the first unknown code. */
export function pathOf({ factoryCode, warehouseCode, shelfAreaCode, shelfCode }: Partial<PlaceCodes>): Node[] {
  const path: Node[] = []
  let nodes = factories
  for (const code of [factoryCode, warehouseCode, shelfAreaCode, shelfCode]) {
    const next = findNode(nodes, code)
    if (!next) break
    path.push(next)
    nodes = next.below
  }
  return path
}

/** Codes and names of all levels of a place. Unknown levels are empty. */
export function placeFields(place: Partial<PlaceCodes>) {
  const [factory, warehouse, area, shelf] = pathOf(place)
  return {
    factoryCode: factory?.code ?? '',
    factoryName: factory?.name ?? '',
    warehouseCode: warehouse?.code ?? '',
    warehouseName: warehouse?.name ?? '',
    shelfAreaCode: area?.code ?? '',
    shelfAreaName: area?.name ?? '',
    shelfCode: shelf?.code ?? '',
    shelfName: shelf?.name ?? '',
  }
}

/** Codes and names of a place, with the field names of the label lookups. */
export const labelFields = (place: ReturnType<typeof placeFields>) => ({
  facCode: place.factoryCode,
  facDesc: place.factoryName,
  sgCode: place.warehouseCode,
  sgName: place.warehouseName,
  ...(place.shelfAreaCode && { subCode: place.shelfAreaCode, subName: place.shelfAreaName }),
  ...(place.shelfCode && { locationCode: place.shelfCode, locationName: place.shelfName }),
})

interface Branch {
  label: string
  value: string
  children: Branch[]
}
/** Places as a tree to choose from. */
export const treeOf = (nodes: Node[]): Branch[] =>
  nodes.map(({ code, name, below }) => ({ label: name, value: code, children: treeOf(below) }))

/** All warehouses, shelf areas and shelves, each with the codes of the levels above. */
const allPlaces: Partial<PlaceCodes>[] = factories.flatMap(({ code: factoryCode, below }) =>
  below.flatMap(({ code: warehouseCode, below: shelfAreas }) => [
    { factoryCode, warehouseCode },
    ...shelfAreas.flatMap(({ code: shelfAreaCode, below: rows }) => [
      { factoryCode, warehouseCode, shelfAreaCode },
      ...rows.map(({ code: shelfCode }) => ({ factoryCode, warehouseCode, shelfAreaCode, shelfCode })),
    ]),
  ]),
)

/** Finds a place by the code on its label. */
export function placeWithCode(code: string) {
  const place = allPlaces.find(entry => (entry.shelfCode ?? entry.shelfAreaCode ?? entry.warehouseCode) === code)
  return place && placeFields(place)
}
