/** Where the batches of a row lie in the storage while the user chooses others. */
export const SELECTED_BATCH_NO_STORE_KEY = 'CIM_SELECTED_BATCH_NO'
