/*
 * Keeps the workshop, production line and station of a report in step. Choosing a workshop clears
 * what lies below it and leads to a line, and choosing a line asks for its stations, so each
 * request follows from the choice above it. Fixed codes of the product take the place of the
 * requests for workshops or lines. The station is written to the form of the report, while
 * workshop and line are kept here and go out through `body`.
 */
import { reactive } from 'vue'
import type { ProcessStation, Workshop } from '@/business/workOrders/records'
import type { WorkOrderForm } from '@/business/workOrders/report/useReportForm'
import { useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'
import type { ProductLine } from '../records'
import { arvelinWorkOrders } from '../service'

/** Workshop and production line of a product, if they are fixed. */
interface FixedPlace {
  workShopCode?: string | null
  workShopName?: string | null
  productLineCode?: string | null
  productLineName?: string | null
}
const noWorkshop: Workshop = { workshopCode: '', workshopDesc: '' }
const noLine: ProductLine = { productLineCode: '', productLineName: '' }

/**
 * State of the workshop, the production line and the station of a report without a work order. Each is the first one that belongs
 * to the level above, until the user chooses another.
 */
export function usePlaces(report: WorkOrderForm, workOrderType: number, fixedPlace: FixedPlace) {
  const { workShopCode, workShopName, productLineCode, productLineName } = fixedPlace
  const places = reactive({ workshop: noWorkshop, line: noLine })
  const { processCode } = report.form.process

  const workshops = useReply<Workshop[]>(
    async () => (await arvelinWorkOrders.getListWorkShops()).data ?? [],
    [],
    ([first]) => chooseWorkshop(first),
  )
  const lines = useReply<ProductLine[]>(
    async () => {
      // Without a workshop code, the list is empty and no request is sent.
      const { workshopCode } = places.workshop
      return workshopCode ? ((await arvelinWorkOrders.getProductLine({ workshopCode })).data ?? []) : []
    },
    [],
    ([first]) => chooseLine(first),
  )
  const stations = useReply<ProcessStation[]>(
    async () => {
      const stationQuery = { processCode, workOrderType, productLineCode: places.line.productLineCode }
      return (await arvelinWorkOrders.getStations(stationQuery)).data ?? []
    },
    [],
    applyStations,
  )

  function applyStations(stationList: ProcessStation[]) {
    report.fillSilently(() => {
      report.form.process.stationList = stationList
      // Undefined for an empty list, so clearing the stations also clears the chosen one.
      report.form.station = stationList[0]
    })
  }
  function chooseLine(line = noLine) {
    // Choosing the current line again keeps its stations. An empty code does not count as the same
    // line, so a call without a line still clears them.
    if (line.productLineCode && isSameId(line.productLineCode, places.line.productLineCode)) return
    places.line = line
    applyStations([])
    void stations.ask()
  }
  function chooseWorkshop(workshop = noWorkshop) {
    if (workshop.workshopCode && isSameId(workshop.workshopCode, places.workshop.workshopCode)) return
    // The line is set back together with the workshop. Otherwise `chooseLine` would take a fixed
    // line for unchanged and return early, after its stations have been cleared.
    Object.assign(places, { workshop, line: noLine })
    applyStations([])
    lines.reset()
    if (productLineCode) chooseLine({ productLineCode, productLineName: productLineName || productLineCode })
    else void lines.ask()
  }

  // Has to come after the replies above, since a fixed workshop uses `lines` or `stations` at
  // once.
  if (workShopCode) chooseWorkshop({ workshopCode: workShopCode, workshopDesc: workShopName || workShopCode })
  else void workshops.ask()

  return {
    places,
    workshops,
    lines,
    isFixed: { workshop: !!workShopCode, line: !!productLineCode },
    chooseWorkshop,
    chooseLine,
    /** Lists that have to be loaded before the report is sent. */
    needs: [workshops, lines, stations],
    body: () => ({
      workShopCode: places.workshop.workshopCode,
      workShopName: places.workshop.workshopDesc,
      productLineCode: places.line.productLineCode,
      productLineName: places.line.productLineName,
    }),
  }
}
export type Places = ReturnType<typeof usePlaces>
