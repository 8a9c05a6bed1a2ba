import type { Quantity, Worker } from '@/business/production/records'
import { callsOf, quiet } from '@/business/production/workshop/calls'
import type { Group } from '@/business/production/workshop/report/service'
import type { PageAsked } from '@/kit/pagedList'

export interface Product {
  id: string
  itemCode: string
  itemName?: string
  itemSpec?: string
  itemType?: string
  workshopCode?: string
  workshopName?: string
}

/** A way on which a product goes through the factory. */
export interface Route {
  primaryCode: string
  routeCode: string
  routeName: string
  /** "Y": the usual one. */
  defaultRoute?: string
}

/** The units of a product, with their decimal places and how many auxiliary ones are in a main one. */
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

type ProductAsked = Pick<Product, 'itemCode' | 'itemName' | 'itemSpec' | 'itemType'>
interface Rows<Row> {
  list?: Row[] | null
  total?: number
}

const { tasks, reports } = callsOf('/ipem/ime/web')

/** What a report without a task asks for. All paths are unconfirmed. */
export const unplanned = {
  getProducts: tasks.post<PageAsked & { currentPage: number; keyword: string }, Rows<Product> | null>('/getItemInfo', quiet),
  /** In spite of its name, the key has a small "s". -1: all of them. */
  getUsers: reports.post<{ currentPage: 1; pagesize: -1 }, Rows<User> | null>('/queryUserList', quiet),
  getRoutes: reports.post<{ productCode: string }, Rows<Route> | null>('/getProductLineInfo', quiet),
  getUnits: reports.post<ProductAsked & PageAsked & { pickType: 'quotaPick'; currentPage: 1 }, Rows<ProductUnits> | null>(
    '/queryListItem',
    quiet,
  ),
  report: reports.post<object>('/insertNoSourceOrder'),
}
