export const workshops = [
  { workshopCode: 'C01', workshopName: '装配车间' },
  { workshopCode: 'C02', workshopName: '机加工车间' },
]
export const prodLines = [
  { plCode: 'L11', plDesc: '装配一线', workshopCode: 'C01' },
  { plCode: 'L12', plDesc: '装配二线', workshopCode: 'C01' },
  { plCode: 'L21', plDesc: '精加工线', workshopCode: 'C02' },
]

/** Workshop and production line as inspections name them. Without a line code, the first line of the workshop. */
export function lineFields(workshopCode: string, lineCode?: string) {
  const { workshopName } = workshops.find(workshop => workshop.workshopCode === workshopCode)!
  const line = prodLines.find(prodLine => prodLine.workshopCode === workshopCode && (!lineCode || prodLine.plCode === lineCode))!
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
  /** Process that the machine is built for. */
  processCode: string
  isOffLine?: boolean
}

export const createMachines = (): Machine[] => [
  { deviceCode: 'SB-0301', deviceName: '数控车床', processCode: 'P30' },
  { deviceCode: 'SB-0302', deviceName: '数控车床', processCode: 'P30' },
  { deviceCode: 'SB-0311', deviceName: '车铣复合加工中心', processCode: 'P30' },
]

/** Machines that can do a process: its own, or all if it has none. */
export function machinesFor(machines: Machine[], processCode: string) {
  const ownMachines = machines.filter(machine => machine.processCode === processCode)
  return ownMachines.length ? ownMachines : machines
}
