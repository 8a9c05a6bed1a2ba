/*
 * Keeps the state of the form that reports a product without a task. The choices are loaded first;
 * once they are there, the signed-in worker and the product from the link are filled in, and
 * takeProduct requests the units and routes of that product. Values set by the program go through
 * fillSilently, so that they do not count as changes of the user. Submitting waits for open
 * lookups, checks the rules, books the report and leaves the page.
 */
import { reactive } from 'vue'
import { currentUser } from '@/api/userInfo'
import type { Worker } from '@/business/production/records'
import type { WorkshopEdition } from '@/business/production/workshop/edition'
import type { Group } from '@/business/production/workshop/report/service'
import { placesOf } from '@/business/production/common/formulas'
import { loadChoices, lacksShift, type SharedFieldLists } from '@/business/production/workshop/report/sharedFields'
import { uniqueWorkers, numberOf, signedInWorkers } from '@/business/production/common/workers'
import { useBooking } from '@/kit/booking'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { updateUntilEdited } from '@/kit/proposals'
import { loadOptionalList, useReply, type OptionalList } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { trackChanges } from '@/kit/trackChanges'
import { formatDate } from '@/utils/dates'
import { reserveDecimal } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import { reportWithoutTask } from './links'
import { reportBody, rules, applyQuantity, type Process, type UnplannedReport, type Workshop } from './report'
import { unplannedService, type Product, type ProductUnits, type Route, type User } from './service'

/** Lists to choose from. The form also opens if some of them fail to load. */
interface Choices extends SharedFieldLists {
  workshops: OptionalList<Workshop>
  processes: OptionalList<Process>
  workers: OptionalList<User>
}

/**
 * Looks the group up in the loaded users. An unknown reporter, or one without a group code, has
 * none.
 */
function groupIn(users: User[], reporter: Worker): Group | undefined {
  const { groupCode, groupName } = users.find(user => numberOf(user) === numberOf(reporter)) ?? {}
  return groupCode ? { groupCode, groupName: groupName ?? '' } : undefined
}

/** Form state of a report without a task. */
export function useReportWithoutTask({ service }: WorkshopEdition) {
  const { query, goBack, onShow } = usePage(reportWithoutTask)
  const report: UnplannedReport = reactive({
    product: query.row,
    quantity: '',
    secondQuantity: '',
    workshop: undefined,
    route: undefined,
    head: { date: '', shift: '', reporters: [], group: undefined },
    processes: [],
  })
  const { isTouched, fillSilently } = trackChanges(() => report)
  const propose = updateUntilEdited(() => report.head)
  // Runs whenever the page is shown, and silently, since a proposed date is no reason to ask about
  // unsaved content.
  onShow(() => fillSilently(() => propose({ date: formatDate(), shift: '' })))

  const units = useReply<ProductUnits>(
    async () => {
      // The product is read when the request starts, not when the form is created, so asking again
      // after a change loads the units of the new product.
      const { itemCode, itemName, itemSpec, itemType } = report.product
      const product = { itemCode, itemName, itemSpec, itemType }
      const page = { pageSize: 1, pageNo: 1, currentPage: 1 } as const
      return (await unplannedService.getUnits({ ...product, ...page, pickType: 'quotaPick' })).data?.list?.[0]
    },
    {},
    // The user may have entered a quantity already.
    productUnits => report.quantity && applyQuantity(report, productUnits),
  )
  // Routes without a default leave the route undefined, and the rules then ask the user to select
  // one.
  const routes = useReply<Route[]>(
    async () => (await unplannedService.getRoutes({ productCode: report.product.itemCode })).data?.list ?? [],
    [],
    productRoutes => fillSilently(() => (report.route = productRoutes.find(({ defaultRoute }) => defaultRoute === 'Y'))),
  )

  /** Sets the product. Quantities and route are cleared, since they depend on its units and routes. */
  function takeProduct(product: Product) {
    // The new product has to be in place before the loop, because both requests read it from the
    // report.
    Object.assign(report, { product, quantity: '', secondQuantity: '', route: undefined })
    for (const reply of [units, routes]) {
      // Resetting drops the units and routes of the previous product, so they are not applied
      // while the new ones load.
      reply.reset()
      void reply.ask()
    }
    // A product without a workshop keeps the one already selected.
    if (!product.workshopCode) return
    // Requires loaded choices, as data is null before that.
    const workshops = choices.data!.workshops.data
    const workshop = workshops.find(({ workshopCode }) => isSameId(workshopCode, product.workshopCode))
    // If the workshop of the product is not in the user's list, the previous selection stays and a
    // message appears. An empty list shows no message, since it may merely have failed to load.
    if (workshop) report.workshop = workshop
    else if (workshops.length) showError('当前登录人员无此物料车间权限', { duration: 2500 })
  }

  const choices = useReply<Choices | null>(
    async () => {
      const [processes, shifts, workshops, groups, workers] = await Promise.all([
        loadChoices(service.getProcesses),
        loadChoices(service.getShifts),
        loadChoices(service.getWorkshops),
        loadChoices(service.getGroups),
        loadOptionalList(async () =>
          uniqueWorkers((await unplannedService.getUsers({ currentPage: 1, pagesize: -1 })).data?.list ?? []),
        ),
      ])
      // The users already carry their groups, so another reporter's group is found without a
      // further request.
      return { processes, shifts, workshops, groups, workers, groupOf: async reporter => groupIn(workers.data, reporter) }
    },
    null,
    ({ workers }) =>
      fillSilently(() => {
        // If the signed-in worker is missing from the list, reporter and group stay empty and the
        // user has to select them.
        const [signedInWorker] = signedInWorkers(workers.data)
        if (signedInWorker) {
          report.head.reporters = [{ employeeNo: numberOf(signedInWorker), name: currentUser().userName || signedInWorker.name }]
          report.head.group = groupIn(workers.data, signedInWorker)
        }
        // Done here and not at creation, because the workshop of the product is looked up in the
        // loaded choices.
        takeProduct(report.product)
      }),
  )
  void choices.ask()

  const book = useBooking()
  let isSent = false
  const { run: submit, busy } = useSubmit(async () => {
    // A lookup can still change the report, for example its group, so this has to come before the
    // rules and the body.
    if (!(await waitForLookups(() => report))) return
    const fault = firstFailure(rules, { ...report, lacksShift: lacksShift(report.head, choices.data!) })
    if (fault) return showError(fault)
    // If the report was not booked, the form stays open with its content.
    if (!(await book(() => unplannedService.report(reportBody(report, units.data)), `${report.product.itemCode} 无任务报工`)))
      return
    // Must be set before goBack, or leaving the page would ask about unsaved content.
    isSent = true
    await goBack()
  }, [choices, units, routes])
  useUnsaved(() => !isSent && isTouched())

  return {
    report,
    choices,
    units,
    routes,
    takeProduct,
    // If the units are still loading, they are empty here, and the callback of units applies the
    // quantity again when they arrive.
    takeQuantity: () => applyQuantity(report, units.data),
    takeAuxiliary() {
      report.secondQuantity = reserveDecimal(report.secondQuantity, placesOf(units.data.unitMeasure)) || ''
    },
    submit,
    busy,
  }
}
