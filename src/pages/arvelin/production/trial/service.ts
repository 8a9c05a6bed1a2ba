import { endpoints } from '@/api/request'

const { post } = endpoints('/me/kzrMeWorkOrderOperateRecord', 'gatewayApi')

// unconfirmed: the path
/** Reports the result of a trial run. */
export const trialCommit = post<object>('/trialCommit', { options: { failure: '试产报工提交失败！' } })
