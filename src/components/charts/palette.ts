export const palette = ['#1890FF', '#91CB74', '#FAC858', '#EE6666', '#73C0DE', '#3CA272', '#FC8452', '#9A60B4', '#ea7ccc']

/** The colour of a series or slice by its place. Legends beside a chart take it too, so that both agree. */
export const colourAt = (place: number) => palette[place % palette.length]

/** For shares: the first ones are calm and far apart, and many still differ. */
export const shareColours = ['#194BFB', '#4A83F5', '#E6EDF3', '#1A202C', ...palette.slice(4)]
