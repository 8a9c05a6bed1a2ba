import type { Quantity, Worker } from '@/business/production/records'
import { workshopEndpoints, quiet } from '@/business/production/workshop/calls'
import type { Group } from '@/business/production/workshop/report/service'
import type { PageRequest } from '@/kit/pagedList'

export interface Product {
  id: string
  itemCode: string
  itemName?: string
  itemSpec?: string
  itemType?: string
  workshopCode?: string
  workshopName?: string
}

/** Production route of a product. */
export interface Route {
  primaryCode: string
  routeCode: string
  routeName: string
  /** "Y": the default route. */
  defaultRoute?: string
}

/** Units of a product, with their decimal places and the number of auxiliary units in a main one. */
export interface ProductUnits {
  unitCode?: string
  unitName?: string
  meteringUnitMeasure?: Quantity
  auxiliaryCode?: string
  auxiliaryName?: string
  unitMeasure?: Quantity
  coefficient?: Quantity
  fixedUnit?: string
}

export type User = Worker & Partial<Group>

type ProductQuery = Pick<Product, 'itemCode' | 'itemName' | 'itemSpec' | 'itemType'>
interface Rows<Row> {
  list?: Row[] | null
  total?: number
}

const { tasks, reports } = workshopEndpoints('/ipem/ime/web')

/** Calls for reports without a task. unconfirmed: all paths */
export const unplannedService = {
  getProducts: tasks.post<PageRequest & { currentPage: number; keyword: string }, Rows<Product> | null>('/getItemInfo', quiet),
  /** The key is written `pagesize` here. -1 returns all users. */
  getUsers: reports.post<{ currentPage: 1; pagesize: -1 }, Rows<User> | null>('/queryUserList', quiet),
  getRoutes: reports.post<{ productCode: string }, Rows<Route> | null>('/getProductLineInfo', quiet),
  getUnits: reports.post<ProductQuery & PageRequest & { pickType: 'quotaPick'; currentPage: 1 }, Rows<ProductUnits> | null>(
    '/queryListItem',
    quiet,
  ),
  report: reports.post<object>('/insertNoSourceOrder'),
}
