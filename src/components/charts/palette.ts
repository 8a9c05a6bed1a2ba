export const palette = ['#1890FF', '#91CB74', '#FAC858', '#EE6666', '#73C0DE', '#3CA272', '#FC8452', '#9A60B4', '#ea7ccc']

/** Colour of the series or slice at an index. Legends beside a chart use it too, so that the colours match. */
export const colourAt = (index: number) => palette[index % palette.length]

/** Palette for shares: the first colours are calm and easy to distinguish. */
export const shareColours = ['#194BFB', '#4A83F5', '#E6EDF3', '#1A202C', ...palette.slice(4)]
