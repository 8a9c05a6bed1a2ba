import { accountOf } from '../../accounts'
import { done } from '../../answers'
import type { Trade } from '../../factory'
import type { SentRequest } from '../../production/requests'
import type { ProductionTask } from '../../production/tasks'
import { itemUnits, materialOf } from '../../warehouse/materials'
import { placeFields } from '../../warehouse/places'
import { round } from '../../warehouse/quantities'
import { auxiliary } from '../../warehouse/stock'
import { asksForAll, nothingAsked } from './requests'
import { answersOfTask } from './tasks'

/** The material of a task, as it is asked for on its page. */
export const workshopMaterials: Trade = ({ stock, production }) => {
  const { requests, feeding } = production
  const ofTask = answersOfTask({ production })
  /** Where steel is worked on, more of it is asked for here too. */
  function materialsOf(task: ProductionTask) {
    const [steel] = feeding.linesOf(task, 'processInputMaterial')
    return [...feeding.linesOf(task, 'bomInputMaterial'), ...(steel.fed ? [steel] : [])]
  }

  return {
    'ime/web/kzrMeWorkOrderOperateRecord/getRouteOpMaterial': ofTask(task =>
      materialsOf(task).map(({ materialNo, needed, fed }) => {
        const material = materialOf(materialNo)!
        const { factoryCode, factoryName, warehouseCode, warehouseName } = placeFields(
          stock.records.find(record => record.materialNo === materialNo)!,
        )
        const asked = round(fed + requests.writtenFor(task.code, materialNo))
        return {
          matCode: materialNo,
          matName: material.modelName,
          matSpec: material.modelSpec,
          itemCategorysName: material.category,
          ...itemUnits(material),
          fixedUnit: material.fixedUnit,
          unitUsage: round(needed / task.needed),
          demandQty: needed,
          commitQty: asked,
          subDemandQty: auxiliary(material, needed),
          subCommitQty: auxiliary(material, asked),
          factoryCode,
          factoryName,
          sgCode: warehouseCode,
          sgName: warehouseName,
        }
      }),
    ),
    /** The warehouse gets vantrel's requests at once. Lumbrisk's workshops hand theirs in themselves. */
    'ime/web/kzrMeWorkOrderOperateRecord/oneKeyPick': ofTask((_, sent: SentRequest, { user }) => {
      if (!asksForAll(sent)) return nothingAsked
      const request = requests.add(sent)
      if (accountOf(user).account === 'vantrel') requests.handIn(request)
      return done('领料成功')
    }),
  }
}
