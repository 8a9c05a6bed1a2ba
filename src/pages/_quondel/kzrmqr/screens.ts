import { productionInspections } from '@/business/quality/production/screens'
import { launchFiles } from './files'
import { scans } from './scans'

export default productionInspections({
  statusTypes: { 1: 'warning', 4: 'success' },
  scans,
  picksOneDefect: true,
  launchFiles,
  // An inspector may hand in any result by himself.
  waysToHandIn: () => [
    { label: '提交审批', asksForApproval: true },
    { label: '提交', asksForApproval: false },
  ],
})
