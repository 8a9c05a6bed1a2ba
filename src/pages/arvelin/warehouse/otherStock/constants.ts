/** Storage key of the batches of a line, which the page for choosing batches reads. */
export const SELECTED_BATCH_NO_STORE_KEY = 'CIM_SELECTED_BATCH_NO'
