export const workbench = '/pages/kzrhome/workbench/index'
export const person = '/pages/kzrhome/person/index'

/** The tab bar, left to right; the raised scan button stands before the last. */
export const tabs = [
  { address: workbench, label: '工作台', icon: 'wap-home-o' },
  { address: '/pages/kzrhome/application/index', label: '应用', icon: 'apps-o' },
  { address: person, label: '我的', icon: 'user-o' },
]
