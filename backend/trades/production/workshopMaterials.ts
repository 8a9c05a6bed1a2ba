/*
 * Shows which materials a task needs and how much of them is already covered, and turns a pick
 * from the task page into a material request. Both handlers get their task through the same
 * wrapper. The request added by a pick is counted by the next material list through the shared
 * request records.
 */
import { accountOf } from '../../accounts'
import { succeed } from '../../answers'
import type { Trade } from '../../factory'
import type { RequestBody } from '../../production/requests'
import type { ProductionTask } from '../../production/tasks'
import { itemUnits, materialOf } from '../../warehouse/materials'
import { placeFields } from '../../warehouse/places'
import { round } from '../../warehouse/quantities'
import { auxiliary } from '../../warehouse/stock'
import { hasAllQuantities, missingQuantity } from './requests'
import { taskHandler } from './tasks'

/** Material needs of a task, and requests for them from its page. */
export const workshopMaterials: Trade = ({ stock, production }) => {
  const { requests, feeding } = production
  const withTask = taskHandler({ production })
  /** Materials of a task. Steel is included if the task was fed with it. */
  function materialsOf(task: ProductionTask) {
    // The first process input line is taken as the steel line and must exist, since its fed
    // quantity is read without a check.
    const [steel] = feeding.linesOf(task, 'processInputMaterial')
    return [...feeding.linesOf(task, 'bomInputMaterial'), ...(steel.fedQuantity ? [steel] : [])]
  }

  return {
    'ime/web/kzrMeWorkOrderOperateRecord/getRouteOpMaterial': withTask(task =>
      materialsOf(task).map(({ materialNo, neededQuantity, fedQuantity }) => {
        // Each listed material needs a master record and at least one stock record. The first
        // stock record found supplies the factory and warehouse.
        const material = materialOf(materialNo)!
        const { factoryCode, factoryName, warehouseCode, warehouseName } = placeFields(
          stock.records.find(record => record.materialNo === materialNo)!,
        )
        // What was fed and what was requested count together: 40 fed and 10 requested show as 50
        // committed.
        const requestedQuantity = round(fedQuantity + requests.requestedFor(task.code, materialNo))
        return {
          matCode: materialNo,
          matName: material.modelName,
          matSpec: material.modelSpec,
          itemCategorysName: material.category,
          ...itemUnits(material),
          fixedUnit: material.fixedUnit,
          unitUsage: round(neededQuantity / task.neededQuantity),
          demandQty: neededQuantity,
          commitQty: requestedQuantity,
          subDemandQty: auxiliary(material, neededQuantity),
          subCommitQty: auxiliary(material, requestedQuantity),
          factoryCode,
          factoryName,
          sgCode: warehouseCode,
          sgName: warehouseName,
        }
      }),
    ),
    /** Requests of vantrel are submitted at once. In lumbrisk the workshops submit them later. */
    'ime/web/kzrMeWorkOrderOperateRecord/oneKeyPick': withTask((_, body: RequestBody, { user }) => {
      // Checked before anything is added, so a pick with a missing quantity leaves no request
      // behind.
      if (!hasAllQuantities(body)) return missingQuantity
      const request = requests.add(body)
      if (accountOf(user).account === 'vantrel') requests.submit(request)
      return succeed('领料成功')
    }),
  }
}
