/** The second from which on videos of products are shown. */
const usual = 120

/** Where a video begins: at its start, if it ends before that second, or if nobody knows how long it is. */
export const beginningOf = (duration: number) => (Number.isFinite(duration) && duration > usual ? usual : 0)
