/*
 * Maps the addresses of the approval pages to components that are loaded on demand, and hands the
 * edition's file store to the launch.
 */
import { applicationPage } from '@/components/approval/flow'
import { screen } from '@/kit/pages/screens'
import type { QualityEdition } from '../edition'
import { approvalLaunch } from '../links'

export const approvalScreens = ({ launchFiles }: QualityEdition) => ({
  'approval/index': screen(() => import('./ApprovalLaunch.vue'), { store: launchFiles }, approvalLaunch),
  'approval/details/index': screen(() => import('./ApprovalDetails.vue'), {}, applicationPage),
})
