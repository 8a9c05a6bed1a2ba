/*
 * Turns short tuples into check and upkeep templates with ids. Devices refer to these templates,
 * and the work book copies their items into each order.
 */
import type { TemplateItem } from '@/business/equipment/records'
import type { Ids } from '../ids'

/** Items of the checks or the upkeep of a kind of device. */
export interface Template {
  id: string
  name: string
  /**
   * Shared by all devices of a kind, so results belong in the copies that `plan` makes, not here.
   */
  items: TemplateItem[]
  /** Whether instructions are attached. */
  hasFiles?: boolean
}

/**
 * `isMeasured` marks an item whose result is a value: it gets `doneType` "2", others "1".
 */
type Entry = [project: string, content: string, standard: string, isMeasured?: true]

const machining: Entry[] = [
  ['主轴', '主轴运转有无异响', '空载运转 3 分钟，声音平稳'],
  ['导轨', '导轨表面有无划伤、铁屑堆积', '清洁，油膜均匀'],
  ['液压站', '记录液压站压力（MPa）', '3.5～4.5', true],
  ['防护门', '防护门联锁是否有效', '开门即停机'],
  ['冷却液', '记录冷却液浓度（%）', '6～9', true],
]
const machiningUpkeep: Entry[] = [
  ['润滑系统加油', '检查润滑油箱油位，加注导轨油', '油位在两刻线之间'],
  ['更换液压滤芯', '拆下旧滤芯，清洗滤座后安装新滤芯', '无渗漏'],
  ['主轴温升', '空载运转 10 分钟后测量主轴温升（℃）', '不超过 20', true],
]
const yearlyUpkeep: Entry[] = [
  ['几何精度校准', '用激光干涉仪测量各轴定位误差（mm）', '不超过 0.01', true],
  ['电气柜除尘', '断电后清理电气柜，紧固接线端子', '无积尘，端子无松动'],
]
const conveying: Entry[] = [
  ['输送带', '输送带有无跑偏、破损', '居中运行，表面完好'],
  ['急停按钮', '急停按钮是否有效', '按下即停机'],
]
const conveyingUpkeep: Entry[] = [
  ['链条', '清洁链条并加注润滑脂', '转动灵活'],
  ['张紧度', '测量输送带下垂量（mm）', '10～15', true],
]
const plant: Entry[] = [['外观', '检查外壳、管路和仪表有无破损、渗漏', '完好，无渗漏']]

export function createTemplates({ newId }: Ids) {
  // Items are numbered from 1 in the order of their entries, so moving an entry changes its
  // `indexNo`.
  const template = (kind: 'checkTemplate' | 'upkeepTemplate', name: string, entries: Entry[], hasFiles?: true): Template => ({
    id: newId(kind),
    name,
    hasFiles,
    items: entries.map(([project, content, standard, isMeasured], at) => ({
      id: newId('templateItem'),
      indexNo: at + 1,
      project,
      content,
      standard,
      doneType: isMeasured ? '2' : '1',
    })),
  })
  // `createDevices` picks templates by these keys, while `createEquipment` lists them in this
  // order.
  return {
    machining: template('checkTemplate', '机加工设备日点检', machining, true),
    conveying: template('checkTemplate', '输送设备日点检', conveying),
    plant: template('checkTemplate', '公用设备日点检', plant),
    machiningUpkeep: template('upkeepTemplate', '机加工设备月度保养', machiningUpkeep, true),
    yearlyUpkeep: template('upkeepTemplate', '机加工设备年度保养', yearlyUpkeep),
    conveyingUpkeep: template('upkeepTemplate', '输送设备月度保养', conveyingUpkeep),
  }
}
/**
 * Derived from the returned object, so a renamed key shows up as a type error in `createDevices`.
 */
export type Templates = ReturnType<typeof createTemplates>
