/*
 * Answers the requests of the form for reports that belong to a product instead of a work order. A
 * product is identified by type, item code and line index, which productOf turns into text, so
 * that reports booked by insertReport are found again by queryRouting and queryProcessRecordList.
 * Reports go into the same book as those of work orders, with `product` set in place of `order`.
 * The handlers are collected under short names and get their common prefix at the end.
 */
import type { NoOrderReport, NoOrderReportQuery } from '@/pages/arvelin/workOrders/records'
import type { RelatedStepQuery } from '@/pages/arvelin/workOrders/service'
import { refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { prodLines, workshops } from '../../production/machines'
import { categoryName, materialOf } from '../../warehouse/materials'
import { sumOf } from '../../warehouse/quantities'
import type { ReportedProduct } from '../../workOrders/reports'
import { basicInfo, workersIn } from './basics'
import { reportViews } from './reports'
import { reportFields } from './reportFields'

const unknownProduct = refuse(400, '物料不存在')

/** Properties that are recorded for each batch of finished goods. */
const properties = [
  { projectCode: 'SX01', projectName: '颜色', projectType: '1', emptyMark: 0, enumMark: 1, enumStr: '本色,黑色,灰色' },
  { projectCode: 'SX02', projectName: '炉号', projectType: '1', emptyMark: 1, enumMark: 0, enumStr: null },
  { projectCode: 'SX03', projectName: '涂层厚度', projectType: '2', emptyMark: 1, enumMark: 0, enumStr: null },
]
/**
 * Unknown materials and those outside finished goods have no properties, so insertReport demands
 * none for them.
 */
const propertiesOf = (itemCode: string) => (materialOf(itemCode)?.category === 'GOODS' ? properties : [])

/**
 * Converts the type and index to text, because isSameProduct compares strictly: index 1 and index
 * '1' must mean the same product. A missing index becomes an empty text.
 */
const productOf = ({ workOrderType, itemCode, omProductindex }: Omit<NoOrderReportQuery, 'processCode'>): ReportedProduct => ({
  workOrderType: String(workOrderType),
  itemCode,
  omProductindex: String(omProductindex ?? ''),
})
/**
 * Reports of work orders have no product. The first comparison then sets a text against undefined
 * and fails, so they never match.
 */
const isSameProduct = (one: ReportedProduct, other?: ReportedProduct) =>
  one.workOrderType === other?.workOrderType && one.itemCode === other.itemCode && one.omProductindex === other.omProductindex

/** Reports without a work order, in arvelin: on a product, or on the line of a sales order. */
export const noOrderReports: Trade = ({ people, production, salesLines, workOrders }) => {
  const { findOrder, reports: book, stepsOf } = workOrders
  const reportView = reportViews(workOrders)

  // Finds the step by its process code and not by identity, since stepsOf is called again for each
  // request.
  const reportsOn = (reportedProduct: ReportedProduct, processCode: string) =>
    book.reports.filter(({ product, step }) => isSameProduct(reportedProduct, product) && step.processCode === processCode)

  const replies = {
    queryMaterialInfo: ({ materialCode }: { materialCode: string }) => {
      const material = materialOf(materialCode)
      return material && { itemCode: material.materialNo, itemName: material.modelName, itemSpec: material.modelSpec }
    },
    queryRouting: (query: Omit<NoOrderReportQuery, 'processCode'>) => {
      const material = materialOf(query.itemCode)
      if (!material) return unknownProduct
      const product = productOf(query)
      const line = salesLines.find(
        ({ omProductmodel, omProductindex }) => omProductmodel === product.itemCode && omProductindex === product.omProductindex,
      )
      // Products with serial numbers are made on one line only.
      const [workshop, prodLine] = material.hasSerials ? [workshops[0], prodLines[0]] : []
      return {
        routingCode: `GY-${material.materialNo}`,
        basicInfo: basicInfo(material.materialNo),
        itemCategorysCode: material.category,
        itemCategorysName: categoryName(material.category),
        workShopCode: workshop?.workshopCode,
        workShopName: workshop?.workshopName,
        productLineCode: prodLine?.plCode,
        productLineName: prodLine?.plDesc,
        processList: stepsOf(material.materialNo).map(({ processCode, processName, stations }) => {
          // With 5 packages of 10 pieces ordered and 12 good pieces reported, 50 - 12 = 38 remain.
          // Bad pieces do not reduce the rest, and surplus pieces give 0 instead of a negative
          // number.
          const good = sumOf(reportsOn(product, processCode), report => report.good)
          return {
            processCode,
            processName,
            productCode: material.materialNo,
            stationList: stations,
            confirmNumber: good,
            toDoNumber: line ? Math.max(0, line.omQuantity * line.packageAmount - good) : 0,
          }
        }),
      }
    },

    queryListWorkShops: () => workshops.map(({ workshopCode, workshopName }) => ({ workshopCode, workshopDesc: workshopName })),
    queryProductLineList: ({ workshopCode }: { workshopCode: string }) =>
      prodLines
        .filter(line => line.workshopCode === workshopCode)
        .map(({ plCode, plDesc }) => ({ productLineCode: plCode, productLineName: plDesc })),
    queryStationList: ({ processCode, productLineCode }: { processCode: string; productLineCode: string }) => {
      // The route of this product contains all steps.
      const stations = stepsOf('M-3002').find(step => step.processCode === processCode)?.stations ?? []
      // With two stations, the lines at 0 and 2 share the first station and the line at 1 gets the
      // second. An unknown line has index -1, which matches no station, so the list is empty
      // unless the step has a single station.
      const at = prodLines.findIndex(({ plCode }) => plCode === productLineCode)
      // Each line has a station of its own, if there are enough.
      return stations.length > 1 ? stations.filter((_, index) => index === at % stations.length) : stations
    },
    queryDeviceSelect: () =>
      production.machines.map(({ deviceCode, deviceName }) => ({ label: `${deviceName} ${deviceCode}`, value: deviceCode })),
    queryMdItemList: ({ itemCode }: { itemCode: string }) => [{ itemCode, productPropertyList: propertiesOf(itemCode) }],

    // Offers the other steps of the same route. The material is checked before stepsOf is called,
    // so an unknown item gives an empty list.
    queryListByItemInfo: ({ itemCode, opCode }: RelatedStepQuery) =>
      (materialOf(itemCode) ? stepsOf(itemCode) : [])
        .filter(({ processCode }) => processCode !== opCode)
        .map(({ processCode, processName }) => ({ opCode: processCode, opDesc: processName })),
    queryAccountList: ({ workshopCode }: { workshopCode: string }) =>
      workersIn(people, workshopCode).map(({ realName, account, id }) => ({ realName, account, id })),
    queryProcessRecordByOrderCode: ({ orderCode, nameAndProcessName = '' }: { orderCode: string; nameAndProcessName?: string }) =>
      (findOrder(orderCode)?.steps ?? []).flatMap(({ id, processCode, processName }) => {
        // The account is the key, so somebody with several reports on this step is listed once,
        // with the name from the last of them.
        const workers = new Map(
          book
            .reportsOf({ id })
            .flatMap(({ shares }) => shares)
            .map(({ account, name }) => [account, name]),
        )
        const users = [...workers].map(([repWorkAccount, repWorkName]) => ({ repWorkAccount, repWorkName }))
        // Without a search text this is true for each step, as every text includes the empty one.
        // Steps without reports are then listed too, with no users.
        const isNamed = processName.includes(nameAndProcessName)
        // A match on the process name keeps all its users. Otherwise only users with a matching
        // name remain, and a step without any is left out.
        const matchingUsers = users.filter(({ repWorkName }) => isNamed || repWorkName.includes(nameAndProcessName))
        return isNamed || matchingUsers.length ? [{ processId: id, processCode, processName, userListToShow: matchingUsers }] : []
      }),

    insertReport: (body: NoOrderReport, { user }: UserCall) => {
      // An unknown material and a process that is not in its route both leave `step` falsy and get
      // the same refusal.
      const step = materialOf(body.itemCode) && stepsOf(body.itemCode).find(({ processCode }) => processCode === body.processCode)
      if (!step) return unknownProduct
      // emptyMark 0 makes a property mandatory. For finished goods this concerns SX01 alone: a
      // missing entry and an empty value are both refused.
      const missingProperty = propertiesOf(body.itemCode).find(
        ({ projectCode, emptyMark }) =>
          emptyMark === 0 && !body.productPropertyList.find(entry => entry.projectCode === projectCode)?.projectValue,
      )
      if (missingProperty) return refuse(400, `${missingProperty.projectName}不能为空`)
      // Turns the allocation, which is nested by process, into one flat list with an entry for
      // each worker and process. Quantities can arrive as text, so they are converted.
      const creditedWorkers = body.allocationData
        .flatMap(({ workOderProcessList }) => workOderProcessList)
        .map(({ processName, repWorkName, allocationQuantity }) => ({
          processName,
          name: repWorkName,
          quantity: Number(allocationQuantity),
        }))
      // The step comes from the route and not from the request. The book returns a text if it
      // rejects the report, which becomes the refusal; otherwise the falsy result is passed on.
      const fault = book.book([{ ...reportFields(body, user), product: productOf(body), step, creditedWorkers }])
      return fault && refuse(400, fault)
    },
    queryProcessRecordList: (query: NoOrderReportQuery, { user }: UserCall) => {
      const matchingReports = reportsOn(productOf(query), query.processCode)
      return { list: matchingReports.map(report => reportView(report, user)), total: matchingReports.length }
    },
  }
  // Each key becomes a full path, such as kzrWmNoOrderReport/insertReport. A new handler only has
  // to be added to `replies` under its ending.
  return Object.fromEntries(Object.entries(replies).map(([ending, reply]) => [`kzrWmNoOrderReport/${ending}`, reply]))
}
