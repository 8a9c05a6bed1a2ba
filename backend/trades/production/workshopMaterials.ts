import { accountOf } from '../../accounts'
import { done, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { SentRequest } from '../../production/requests'
import { materialOf } from '../../warehouse/materials'
import { placeFields } from '../../warehouse/places'
import { round, sumOf } from '../../warehouse/quantities'
import { auxiliary } from '../../warehouse/stock'
import { unknownTask } from './tasks'

/** The material of a task, as it is asked for on its page. */
export const workshopMaterials: Trade = ({ stock, production: { requests, tasks, feeding } }) => {
  /** How much of a material was asked for, drafts included. */
  const askedFor = (taskCode: string, materialNo: string) =>
    sumOf(
      requests.all.flatMap(({ lines }) => lines).filter(line => line.taskCode === taskCode && line.materialNo === materialNo),
      ({ quantity }) => quantity,
    )

  return {
    'ime/web/kzrMeWorkOrderOperateRecord/getRouteOpMaterial': ({ taskId }: { taskId: string }) => {
      const task = tasks.byCode(taskId)
      if (!task) return unknownTask
      return feeding.linesOf(task, 'bomInputMaterial').map(({ materialNo, needed }) => {
        const material = materialOf(materialNo)!
        const { factoryCode, factoryName, warehouseCode, warehouseName } = placeFields(
          stock.records.find(record => record.materialNo === materialNo)!,
        )
        const asked = askedFor(taskId, materialNo)
        return {
          matCode: materialNo,
          matName: material.modelName,
          matSpec: material.modelSpec,
          itemCategorysName: material.category,
          unitCode: material.unitName,
          unitName: material.unitName,
          meteringUnitMeasure: material.unitMeasure,
          auxiliaryCode: material.auxiliaryUnitName,
          auxiliaryName: material.auxiliaryUnitName,
          unitMeasure: material.auxiliaryUnitMeasure,
          coefficient: material.coefficient,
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
      })
    },
    /** The warehouse gets vantrel's requests at once. Lumbrisk's workshops hand theirs in themselves. */
    'ime/web/kzrMeWorkOrderOperateRecord/oneKeyPick': (sent: SentRequest, { user }) => {
      if (!tasks.byCode(sent.taskId ?? '')) return unknownTask
      if (!sent.detailList?.length || sent.detailList.some(({ applyPickQty }) => !(Number(applyPickQty) > 0)))
        return refuse(400, '申请领料数量必须大于0')
      const request = requests.add(sent)
      if (accountOf(user).account === 'vantrel') requests.handIn(request)
      return done('领料成功')
    },
  }
}
