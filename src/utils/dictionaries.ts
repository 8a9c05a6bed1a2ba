/** Colours by the type of a tag: for text, border and dot. */
export const EAM_COLOR = { primary: '#2597FC', success: '#2dd4bf', info: '#989eaa', warning: '#ffa44b', error: '#ff7676' }

/** States that a machine reports. */
export const DEVICE_STATUS: Record<string, string> = { 1: '运行', 2: '待机', 3: '故障', 4: '关机' }

const dictionaries = {
  EAM_COLOR,
  /** The background of a filled tag. */
  EAM_COLOR_LINGHT: { primary: '#ecf5ff', success: '#dbf1e1', info: '#f4f4f5', warning: '#fdf6ec', error: '#fef0f0' },
  EAM_MONITOR_STATUS: { 1: '离线', 2: '运行', 3: '停机', 4: '报警', 5: '故障' },
  EAM_MONITOR_STYLE: { 1: 'info', 2: 'success', 3: 'error', 4: 'warning', 5: 'error' },
  EAM_ITEM_STATUS: { 1: '在用', 2: '在库', 3: '维修', 4: '处置', 5: '可编辑' },
  EAM_ITEM_STYLE: { 1: 'primary', 2: 'primary', 3: 'warning', 4: 'error', 5: 'primary' },
  EAM_DONETYPE: { 1: '定性', 2: '定量' },
  EAM_DONESTATUS: { 1: '正常', 2: '异常' },
  EAM_CHECK_STATUS: { 1: '正常', 2: '异常', 3: '待点检' },
  EAM_CHECK_STYLE: { 1: 'success', 2: 'error', 3: 'warning' },
  /** Tag types of the states of an outsourcing order. The services send the names of the states. */
  STO_ORDER_STYLE: {
    1: 'info',
    2: 'error',
    3: 'warning',
    4: 'warning',
    5: 'success',
    6: 'success',
    7: 'success',
    8: 'success',
    999: 'primary',
  },
}

/** The text of a dictionary for a code, which may be a number or a text. Empty if the code is unknown. */
export function formatMapType(dictionary: keyof typeof dictionaries, code: unknown): string {
  const entry = Object.entries<string>(dictionaries[dictionary] ?? {}).find(([key]) => key === String(code))
  return entry ? entry[1] : ''
}

/** The name of the list entry with the given id. Undefined unless exactly one entry has it. */
export function getOptNameById<Row, Name extends keyof Row>(
  idField: keyof Row,
  nameField: Name,
  id: unknown,
  list: readonly Row[] | null | undefined,
): Row[Name] | '未找到匹配项' | undefined {
  if (!list?.length) return '未找到匹配项'
  const matches = list.filter(entry => String(entry[idField]) === String(id))
  return matches.length === 1 ? matches[0][nameField] : undefined
}
