/** Second at which product videos start. */
const defaultStart = 120

/** Start time of a video. 0 if the video is too short or its length is unknown. */
export const startTimeOf = (duration: number) => (Number.isFinite(duration) && duration > defaultStart ? defaultStart : 0)
