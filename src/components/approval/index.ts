/** Approval components under the names that the trades use. */
export { default as approvalInfo } from './ApprovalInfo.vue'
export { default as baseInfo } from './BaseInfo.vue'
export { default as process, default as ProcessDetail } from './ApprovalFlow.vue'
export { default as FlowWithRemark } from './FlowWithRemark.vue'
export { default as transfer } from './Transfer.vue'
