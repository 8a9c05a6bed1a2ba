import { screen } from '@/kit/pages/screens'
import {
  confirmation,
  groupReceipts,
  orderProgress,
  productChoice,
  repairs,
  staffChoice,
  staffPick,
  stationStaff,
  wageCoefficients,
  wageGroup,
} from './links'

const staffList = screen(() => import('./people/StaffChoice.vue'), {}, staffChoice)

/**
 * Screens of the older work reports, shared by all editions. People report on a step at a station that they scan or are bound to
 * (`reports`). The group leader confirms quantities that match the reports (`confirmation`), and groups share their wages
 * (`wages`).
 */
export default {
  'stationReport/index': screen(() => import('./reports/StationReport.vue')),
  'stationReport/staffList': screen(() => import('./people/StaffChoice.vue'), { onlyOne: true }, staffPick),
  'userReport/index': screen(() => import('./reports/OwnReports.vue')),
  'orderProgress/orderProgress': screen(() => import('./progress/OrderProgress.vue'), {}, orderProgress),

  'todoEvent/index': screen(() => import('./confirmation/PendingList.vue')),
  'productionReport/productionReport': screen(() => import('./confirmation/Confirmation.vue'), {}, confirmation),
  'productionReport/addStaff': screen(() => import('./confirmation/StationStaff.vue'), {}, stationStaff),
  'productionReport/staffList': staffList,

  'userCubicle/index': screen(() => import('./repairs/ConfirmedReports.vue')),
  'userCubicle/unqualifiedInfo': screen(() => import('./repairs/Repairs.vue'), {}, repairs),

  'timeReport/index': screen(() => import('./wages/HoursForm.vue')),
  'timeReport/staffList': staffList,
  'aggregateReport/index': screen(() => import('./wages/WageGroups.vue')),
  'aggregateReport/detail': screen(() => import('./wages/WageGroupForm.vue'), {}, wageGroup),
  'aggregateReport/wages': screen(() => import('./wages/Coefficients.vue'), {}, wageCoefficients),
  'aggregateReport/staffList': staffList,

  'reportWarehouse/index': screen(() => import('./stockIn/GroupsOfToday.vue')),
  'reportWarehouse/detail': screen(() => import('./stockIn/GroupReceipts.vue'), {}, groupReceipts),
  'reportWarehouse/productList': screen(() => import('./stockIn/ProductChoice.vue'), {}, productChoice),

  'workAccount/index': screen(() => import('./account/WorkAccount.vue')),
}
