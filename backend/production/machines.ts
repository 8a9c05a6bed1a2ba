export const workshops = [
  { workshopCode: 'C01', workshopName: '装配车间' },
  { workshopCode: 'C02', workshopName: '机加工车间' },
]
export const prodLines = [
  { plCode: 'L11', plDesc: '装配一线', workshopCode: 'C01' },
  { plCode: 'L12', plDesc: '装配二线', workshopCode: 'C01' },
  { plCode: 'L21', plDesc: '精加工线', workshopCode: 'C02' },
]

/** Where something is made, as its inspection says it: on this line, or on the first one of the workshop. */
export function lineFields(workshopCode: string, lineCode?: string) {
  const { workshopName } = workshops.find(workshop => workshop.workshopCode === workshopCode)!
  const line = prodLines.find(each => each.workshopCode === workshopCode && (!lineCode || each.plCode === lineCode))!
  return {
    workshopCode,
    workshopCodeStr: workshopName,
    productionLineCode: line.plCode,
    productionLineCodeStr: line.plDesc,
  }
}

export interface Machine {
  deviceCode: string
  deviceName: string
  /** The step for which it is made. */
  processCode: string
  isOffLine?: boolean
}

/** The machines of the factory. */
export const createMachines = (): Machine[] => [
  { deviceCode: 'SB-0301', deviceName: '数控车床', processCode: 'P30' },
  { deviceCode: 'SB-0302', deviceName: '数控车床', processCode: 'P30' },
  { deviceCode: 'SB-0311', deviceName: '车铣复合加工中心', processCode: 'P30' },
]

/** A step without machines of its own is done on any of them. */
export function machinesFor(machines: Machine[], processCode: string) {
  const own = machines.filter(machine => machine.processCode === processCode)
  return own.length ? own : machines
}
