export const workbench = '/pages/kzrhome/workbench/index'

/** The tab bar, left to right; the raised scan button stands before the last. */
export const tabs = [
  { address: workbench, label: '工作台', icon: 'wap-home-o' },
  { address: '/pages/kzrhome/application/index', label: '应用', icon: 'apps-o' },
  { address: '/pages/kzrhome/person/index', label: '我的', icon: 'user-o' },
]
