/*
 * Checks the pure functions behind the home pages: which applications the menu holds, which links
 * a tab lists, and where a menu entry leads. Small builders create the entries, so each case names
 * only the fields that matter to it.
 */
import { expect, test } from 'vitest'
import { define } from '@/api/define'
import type { AppHyperlink, AppMenuChild, AppMenuEntry } from '@/api/permissions'
import { menuTarget } from './application/menuTarget'
import { appMenu, tabLinks } from './workbench/menu'

/**
 * The type also serves as the name. The flag for the phone is the text 'true', not a boolean.
 */
const entry = (appType: string, version: string, sortCode: number, appMobile = 'true'): AppMenuEntry => {
  return { appType, version, sortCode, appMobile, fullName: appType }
}
const link = (appProp: string, type = '1', appMobile = 'true'): AppHyperlink => {
  return { appProp, type, appMobile, fullName: `${appProp} ${type}`, appUrl: '' }
}

test('the menu holds the newest version of each application on the phone, in order', () => {
  const entries = [
    entry('A1', '1', 1),
    entry('C1', '1', 3),
    entry('B12', '2', 2),
    entry('A12', '2', 3),
    entry('D1', '1', 0, 'false'),
    entry(undefined!, '2', 0),
  ]
  // A12 and B12 have version 2, so their base types without the last character are A1 and B1, and
  // A12 replaces A1. D1 is not on the phone, and the entry without a type is dropped although it
  // would sort first. A12 and C1 share sort code 3; newer versions stand first before the stable
  // sort, so A12 precedes C1.
  expect(appMenu(entries).map(({ appType }) => appType)).toEqual(['B12', 'A12', 'C1'])
})

test('a tab lists its links on the phone by application, once for each entry of that type', () => {
  const menu = [entry('B1', '1', 1), entry('A1', '1', 2), entry('A1', '1', 3)]
  const links = [link('A1'), link('X1'), link('B1', '1', 'false'), link('B1'), link('B1', '2')]
  const linkNames = (tab: number) => tabLinks(menu, links, tab).map(({ fullName }) => fullName)
  // The order comes from the menu, not from the links, so B1 leads. A1 is in the menu twice and
  // repeats its link. X1 has no application, and one B1 link is not on the phone.
  expect(linkNames(0)).toEqual(['B1 1', 'A1 1', 'A1 1'])
  // Tab 2 selects type 2. Any other tab number selects type 1.
  expect(linkNames(2)).toEqual(['B1 2'])
})

const menuChild = (urlAddress: string | null, overrides: Partial<AppMenuChild> = {}) =>
  ({ id: '1', fullName: '报工 & 入库', enCode: '', type: 2, urlAddress, ...overrides }) as AppMenuChild
/**
 * The id alone makes this the report entry. Its address gets no /index ending, unlike that of an
 * ordinary screen.
 */
const reportEntry = menuChild('x/report', { id: define.workReportEntry })

test.each<[entry: AppMenuChild, reportWorkControl: string[], target: object]>([
  [menuChild('x/stock/index'), [], { page: '/pages/x/stock/index' }],
  [menuChild('x/stock/list'), ['2'], { page: '/pages/x/stock/list/index' }],
  [menuChild('vqlwr/orderProgress/orderProgress'), [], { page: '/pages/vqlwr/orderProgress/orderProgress' }],
  [menuChild('x/industry/list'), [], { page: '/pages/x/industry/list' }],
  [reportEntry, ['2'], { page: '/pages/_arvelin/kzrcwm/wmReport/productChoose' }],
  [reportEntry, ['3'], { page: '/pages/_arvelin/kzrcwm/wmReport/orderChoose' }],
  [reportEntry, ['2', '3'], { page: '/pages/x/report' }],
  [reportEntry, [], { page: '/pages/x/report' }],
  [
    menuChild(null, { type: 3, moduleId: 'm1' }),
    [],
    { page: '/pages/apply/dynamicModel/index', query: { id: 'm1', fullName: '报工 & 入库' } },
  ],
  [menuChild(null, { type: 3 }), [], { missing: true }],
  [menuChild('https://example.com', { type: 7 }), [], { link: 'https://example.com' }],
  [menuChild(null, { type: 7 }), [], { link: '' }],
  [menuChild('x/index', { type: 1 }), [], {}],
])('%o leads to its target with the ways %o to report', (menuEntry, reportWorkControl, target) => {
  // A strict comparison of fields: a link keeps even an empty address, a form without a module is
  // reported as missing, and an unhandled type gives an empty target.
  expect(menuTarget(menuEntry, reportWorkControl)).toEqual(target)
})
