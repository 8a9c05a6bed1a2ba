import { endpoints } from '@/api/request'

const { post } = endpoints('/me/kzrMeWorkOrderOperateRecord', 'gatewayApi')

// unconfirmed
/** Reports what came of a trial run. */
export const trialCommit = post<object>('/trialCommit', { options: { failure: '试产报工提交失败！' } })
