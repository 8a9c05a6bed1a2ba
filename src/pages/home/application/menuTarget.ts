import { define } from '@/api/define'
import type { AppMenuChild } from '@/api/permissions'

/** Target of a menu entry. Empty for types of entries that do not open anything. */
interface Target {
  page?: string
  query?: object
  /** An address outside the app. */
  link?: string
  missing?: true
}

/** Complete addresses without the usual ending. Any other entry names the folder of its screen. */
const completePaths = ['vqlwr/orderProgress/orderProgress', 'vqlwr/productionReport/productionReport']
const isCompletePath = (path: string) => path.endsWith('/index') || path.includes('industry') || completePaths.includes(path)

/** Report pages by their code in `reportWorkControl`. If the tenant allows only one of them, it opens directly. */
const reportPages: Record<string, string> = {
  2: '/pages/_arvelin/kzrcwm/wmReport/productChoose',
  3: '/pages/_arvelin/kzrcwm/wmReport/orderChoose',
}

function screenPage(id: string, urlAddress: string, reportWorkControl: string[]) {
  if (id === define.workReportEntry)
    return (reportWorkControl.length === 1 && reportPages[reportWorkControl[0]]) || `/pages/${urlAddress}`
  return `/pages/${urlAddress}${isCompletePath(urlAddress) ? '' : '/index'}`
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
