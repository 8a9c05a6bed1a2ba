import { define } from '@/api/define'
import type { AppMenuChild } from '@/api/permissions'

/** Where a tap on a menu entry leads. Nothing at all: the entry is of a kind that does not open. */
interface Target {
  page?: string
  query?: object
  /** An address outside the app. */
  link?: string
  missing?: true
}

/** Other entries name the folder of their screen. */
const wholePaths = ['vqlwr/orderProgress/orderProgress', 'vqlwr/productionReport/productionReport']
const isWhole = (path: string) => path.endsWith('/index') || path.includes('industry') || wholePaths.includes(path)

/** Reporting goes straight to the only way that the tenant allows. */
const reportPages: Record<string, string> = {
  2: '/pages/_arvelin/kzrcwm/wmReport/productChoose',
  3: '/pages/_arvelin/kzrcwm/wmReport/orderChoose',
}

function screenPage(id: string, urlAddress: string, reportWorkControl: string[]) {
  if (id === define.workReportEntry)
    return (reportWorkControl.length === 1 && reportPages[reportWorkControl[0]]) || `/pages/${urlAddress}`
  return `/pages/${urlAddress}${isWhole(urlAddress) ? '' : '/index'}`
}

export function menuTarget(entry: AppMenuChild, reportWorkControl: string[]): Target {
  const { id, type, moduleId, fullName } = entry
  const urlAddress = entry.urlAddress ?? ''
  if (Number(type) === 2) return { page: screenPage(id, urlAddress, reportWorkControl) }
  if (Number(type) === 3)
    return moduleId ? { page: '/pages/apply/dynamicModel/index', query: { id: moduleId, fullName } } : { missing: true }
  if (Number(type) === 7) return { link: urlAddress }
  return {}
}
