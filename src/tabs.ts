export const workbench = '/pages/kzrhome/workbench/index'
export const person = '/pages/kzrhome/person/index'

/** The tabs from left to right. The raised scan button is before the last one. */
export const tabs = [
  { address: workbench, label: '工作台', icon: 'wap-home-o' },
  { address: '/pages/kzrhome/application/index', label: '应用', icon: 'apps-o' },
  { address: person, label: '我的', icon: 'user-o' },
]
