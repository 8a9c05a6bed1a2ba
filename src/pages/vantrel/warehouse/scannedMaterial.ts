import { endpoints } from '@/api/request'
import { pickOne } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'

const { post } = endpoints('/iwms/iim/web/', 'gatewayApi')
// unconfirmed: the path
export const queryMaterialExist = post<{ code: string }, boolean>('basic/queryMaterialExist')
// unconfirmed: the path
export const queryItemInfoList = post<{ batchNo: string }, { itemCode: string; itemName: string }[] | null>(
  'basic/queryItemInfoList',
)

/** Material of a scanned code, which is that of a material or of a batch. If several match, the user picks one. */
export async function keyWordOf(code: string, isCurrent: () => boolean): Promise<string | undefined> {
  if ((await queryMaterialExist({ code })).data) return code
  const materials = (await queryItemInfoList({ batchNo: code })).data ?? []
  if (!isCurrent()) return undefined
  if (!materials.length) return void showError('暂无物料信息')
  if (materials.length === 1) return materials[0].itemCode
  const options = materials.map(({ itemCode, itemName }) => ({ value: itemCode, label: `${itemName}(${itemCode})` }))
  return (await pickOne('选择物料', options))?.value
}
