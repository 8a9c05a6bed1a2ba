import type { ChartData } from '@/components/charts/chart'

// No service provides the production of a day yet: this sample data shows what the board will look like.
export const workshops = ['车间一', '车间二', '车间三']

export const passRate = { name: '生产合格率', part: 0.94, value: '94%' }
export const production = [
  { caption: '生产总量', value: '189,612' },
  { caption: '生产计划完成率', value: '92%' },
]
export const capacity = [{ caption: '当前车间总产能', value: '10,520' }]

const categories = ['产线一', '产线二', '产线三', '产线四', '产线五', '产线六']
export const output: ChartData = {
  categories,
  series: [
    { name: '产能', color: '#FFA556', type: 'line', data: [120, 140, 105, 170, 95, 160] },
    { name: '实际产量', index: 1, color: '#2597FC', type: 'column', data: [40, 55, 110, 24, 58] },
    { name: '计划产量', index: 1, color: '#56BADA', type: 'column', data: [50, 20, 75, 60, 34, 38] },
  ],
}
export const staffCost: ChartData = { categories, series: [{ name: '人员成本', data: [120, 140, 105, 170, 95, 160] }] }
