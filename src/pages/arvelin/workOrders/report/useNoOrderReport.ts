/*
 * Joins the separate parts of a report without a work order into one form and sends it. The page
 * query supplies the product, its routing and the step; basics, report form, places and related
 * worker are built from these in an order that matters, since later parts receive earlier ones. On
 * submit, the parts are asked for faults, their bodies are merged into one request, and a
 * successful booking leads back to the previous page.
 */
import { computed, reactive, watch } from 'vue'
import type { Quantity } from '@/business/workOrders/records'
import { useReportBasics } from '@/business/workOrders/report/useReportBasics'
import { useReportForm } from '@/business/workOrders/report/useReportForm'
import { useSharing } from '@/business/workOrders/report/useSharing'
import { isOn } from '@/business/workOrders/settings'
import { usePresentTime } from '@/components/dates/usePresentTime'
import { useBooking } from '@/kit/booking'
import { showError } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { trackChanges } from '@/kit/trackChanges'
import { formatTime } from '@/utils/dates'
import { noOrderReport } from '../links'
import type { AllocatedProcess, AllocatedQuantity, Device, NoOrderReport } from '../records'
import { arvelinWorkOrders } from '../service'
import { useExtras } from './useExtras'
import { usePlaces } from './usePlaces'
import { useRelated } from './useRelated'
import { useWorkshopPeople } from './useWorkshopPeople'

/** Allocated quantities: the worker chosen for a step is credited with all good pieces. */
const quantitiesOf = (allocatedSteps: AllocatedProcess[], good: Quantity): AllocatedQuantity[] =>
  allocatedSteps.flatMap(({ processCode = '', processName, userList }) =>
    userList.map(({ repWorkAccount = '', repWorkName }) => ({
      processCode,
      processName,
      repWorkAccount,
      repWorkName,
      allocatedQty: good,
      allocationQuantity: good,
    })),
  )

/** State of the page for a report without a work order. */
export function useNoOrderReport() {
  const { query, toastAndGoBack, onShow } = usePage(noOrderReport)
  const { routing, list: process, itemCategorysCode, itemCategorysName } = query
  const { selected: item, routingCode, opCode } = routing
  const { itemCode, omOrder, omProductindex } = item
  // The link also allows text here, but the request needs a number.
  const workOrderType = Number(query.workOrderType)

  const subject = { workOrderType, itemCode, omOrder, omProductindex, routingCode, itemCategorysCode, itemCategorysName }

  // The workshop is passed as a function because it depends on `basics` and `places`, which do not
  // exist yet. Calling it before `basics` is assigned would throw.
  const basics = useReportBasics(process.productCode ?? itemCode, () => restrictingWorkshop())
  void basics.ask()
  // Without a work order, prices are looked up by the product.
  const report = useReportForm({ ...process, orderCode: itemCode }, basics, { alwaysCounts: true })
  onShow(report.renewTimes)
  const sharing = useSharing(report)
  const extras = useExtras(report, routing.basicInfo, process.productCode ?? itemCode)
  const places = usePlaces(report, workOrderType, query)
  // Read at each call, so a workshop chosen later is used.
  const workshopCode = () => places.places.workshop.workshopCode

  /** Workshop whose people can report. Undefined if the tenant does not limit them to their workshop. */
  function restrictingWorkshop() {
    // Both settings must be on. Otherwise the result is undefined, and a change of workshop does
    // not reload the users.
    const { replaceWorkRepControl, userControl } = basics.settings.data
    return isOn(replaceWorkRepControl) && isOn(userControl) ? workshopCode() : undefined
  }
  watch(restrictingWorkshop, () => void basics.users.ask())

  // This uses the scanned code, whereas `subject` uses the code of the selected item, so the two
  // must not be exchanged.
  const product = { itemCode: query.itemCodeRR, routeCode: routingCode, opCode, workOrderType, omProductindex }
  const related = useRelated(product, report, workshopCode)

  const otherFields = reactive({
    waste: '',
    devices: [] as Device[],
    createTime: formatTime(),
    allocatedSteps: [] as AllocatedProcess[],
  })
  const touch = trackChanges(() => otherFields)
  // Needs `touch` from the line above, through which the time is filled in.
  const renewTime = usePresentTime(otherFields, 'createTime', touch.fillSilently)
  const people = useWorkshopPeople({ places, report, sharing, related, otherFields })
  const parts = [report, sharing, extras, related, touch]
  // Set before going back, so that the values just sent no longer count as unsaved.
  let isSent = false
  useUnsaved(() => !isSent && parts.some(part => part.isTouched()))

  function body(): NoOrderReport {
    const sharedBody = sharing.body()
    // Steps do not share the good quantity: with 20 good pieces and two allocated steps, each
    // entry gets 20. A step without a worker adds no entry.
    const workOderProcessList = quantitiesOf(otherFields.allocatedSteps, sharedBody.repNum)
    // Later entries win. `orderCode` must follow the spreads, because the form was given the
    // product code under that name for its price lookup. Device names and codes are joined in the
    // same order, so they match by position.
    return {
      ...sharedBody,
      ...extras.body(),
      ...places.body(),
      ...related.body(),
      ...subject,
      orderCode: process.orderCode,
      waste: otherFields.waste,
      productDevice: otherFields.devices.map(({ label }) => label).join(),
      productDeviceCode: otherFields.devices.map(({ value }) => value).join(),
      createTime: otherFields.createTime,
      allocationData: workOderProcessList.length ? [{ workOderProcessList }] : [],
    }
  }

  /** Subject of the booking. It includes the order line, since several orders can have the same product. */
  const bookingSubject = [itemCode, omOrder, omProductindex, process.processCode].join(' ')
  const book = useBooking()
  const { run: submit, busy } = useSubmit(async () => {
    // Must come before `body` is built, which copies `createTime`.
    renewTime()
    // All four parts are asked, but only the first message in this order is shown, so a fault of
    // the related worker hides one of the report.
    const fault = [related, report, sharing, extras].map(part => part.fault()).find(Boolean)
    if (fault) return showError(fault)
    // A falsy result leaves `isSent` false, so the user stays on the page and the input still
    // counts as unsaved.
    isSent = !!(await book(() => arvelinWorkOrders.reportWithoutOrder(body()), `${bookingSubject} 报工`))
    if (isSent) await toastAndGoBack('报工成功')
  }, [...report.needs, ...related.needs, ...places.needs, ...people, extras.properties])

  // `isLastProcess` may be a boolean or a text, so it is compared as text; if it is missing, the
  // step is not the last. `allocationSubject` is computed so that it follows the chosen workshop.
  return {
    item,
    isLast: String(query.isLastProcess) === 'true',
    allocationSubject: computed(() => ({ product: { ...product, workshopCode: workshopCode() } })),
    report,
    sharing,
    extras,
    places,
    related,
    otherFields,
    submit,
    busy,
  }
}
