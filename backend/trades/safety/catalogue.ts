/*
 * Holds the fixed tables of places, check items and problems, and turns them into records with
 * ids. The tables refer to each other by key or by position, and createCatalogue resolves these
 * references. Each call asks for new ids, so code that compares ids must share one catalogue.
 */
import type { Ids } from '../../ids'

/** How the places of a safety check are selected: "SCAN" by the code on site, "SELECT" from a list. */
export const recordAddressType = globalThis.process?.env?.SAFETY_PLACES === 'SCAN' ? 'SCAN' : 'SELECT'

const riskLevels: Record<string, string> = { 1: '重大风险', 2: '较大风险', 3: '一般风险', 4: '低风险' }

/**
 * The problems below refer to these levels by position, so a new level belongs at the end.
 */
export const problemLevels = [
  { enCode: 'NORMAL', fullName: '一般' },
  { enCode: 'BIGGER', fullName: '较大' },
  { enCode: 'BIGEST', fullName: '重大' },
]

const checks = {
  fire: ['灭火器压力正常、在有效期内', '消防通道畅通，无堆物'],
  machine: ['防护罩、安全门完好', '急停按钮灵敏有效'],
  chemicals: ['危化品分类存放，标识清晰', '通风装置运行正常'],
  driving: ['叉车限速行驶，驾驶员持证上岗'],
}

/**
 * The names after the risk level are keys of checks, and the place gets their items in this order.
 * The position in the whole list, not within the factory, gives the number in the address code:
 * 铸造车间 is thirteenth and becomes AQ-F2-13. A row inserted in between renumbers all later places.
 */
const places: [name: string, facCode: string, riskLevel: string, ...checks: (keyof typeof checks)[]][] = [
  ['冲压车间A区', 'F1', '1', 'machine', 'fire'],
  ['危化品仓库', 'F1', '1', 'chemicals', 'fire'],
  ['喷涂车间', 'F1', '2', 'chemicals', 'fire'],
  ['空压机房', 'F1', '2', 'machine'],
  ['机加工车间', 'F1', '2', 'machine', 'fire'],
  ['装卸货平台', 'F1', '3', 'driving', 'fire'],
  ['成品仓通道', 'F1', '3', 'driving', 'fire'],
  ['装配一线', 'F1', '3', 'machine'],
  ['包装区', 'F1', '4', 'fire'],
  ['办公楼一层', 'F1', '4', 'fire'],
  ['员工食堂', 'F1', '4', 'fire'],
  ['配电室', 'F1', '1', 'fire'],
  ['铸造车间', 'F2', '1', 'machine', 'fire'],
  ['原料堆场', 'F2', '3', 'driving'],
]

/**
 * The two numbers are positions in the categories of createCatalogue and in problemLevels: 1 and 2
 * for 防护罩缺失 mean 设备防护 and BIGEST.
 */
const problems: [problemDesc: string, category: number, level: number, handleMeasure: string][] = [
  ['消防通道堆放物料', 0, 1, '立即清理通道，划线标识'],
  ['灭火器压力不足', 0, 0, '当日更换灭火器'],
  ['安全门联锁被短接', 1, 2, '停机，恢复联锁后方可生产'],
  ['未佩戴护目镜', 2, 0, '现场纠正，班前会通报'],
  ['未戴安全帽进入作业区', 2, 0, '现场纠正，重新培训'],
  ['配电箱门未关闭', 3, 1, '关闭并上锁'],
  ['临时用电线路破损', 3, 2, '切断电源，更换线路'],
  ['油污未及时清理', 4, 0, '清理地面，放置防滑标识'],
  ['危化品未贴标签', 4, 1, '补贴标签，清点数量'],
  ['叉车超速行驶', 2, 1, '暂停驾驶资格一天'],
  ['防护罩缺失', 1, 2, '停机并补装防护罩'],
  ['应急照明不亮', 0, 0, '更换灯具'],
]

/** Places, check items and typical problems of the safety checks. */
export const createCatalogue = ({ newId }: Ids) => {
  // Created first because the problems below copy these ids. The order must fit the category
  // numbers in the problems table.
  const categories = ['消防安全', '设备防护', '人员行为', '用电安全', '现场环境'].map(problemCategoryName => ({
    id: newId('problemCategory'),
    problemCategoryName,
  }))
  return {
    categories,
    places: places.map(([addressName, facCode, riskLevel, ...kinds], at) => ({
      id: newId('address'),
      addressName,
      addressCode: `AQ-${facCode}-${String(at + 1).padStart(2, '0')}`,
      facCode,
      riskLevel,
      riskLevelName: riskLevels[riskLevel],
      items: kinds.flatMap(kind => checks[kind]).map(projectName => ({ projectId: newId('project'), projectName })),
    })),
    problems: problems.map(([problemDesc, category, level, handleMeasure]) => ({
      problemDesc,
      problemCategoryId: categories[category].id,
      problemLevelCode: problemLevels[level].enCode,
      handleMeasure,
      status: 'Y',
    })),
  }
}

export type Catalogue = ReturnType<typeof createCatalogue>
