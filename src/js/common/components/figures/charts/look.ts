/** What the charts' parts have in common. */
export const GRID = { vertical: false, stroke: "var(--line)" } as const;

export const AXIS = { fontSize: 11, tick: { fill: "var(--text-muted)" }, allowDecimals: false } as const;

/** In the order of the series. */
export const LEGEND = { itemSorter: null, labelStyle: { color: "var(--text)", fontSize: 12 } } as const;

/** Nothing moves when new figures come: they are read, not watched. */
export const STILL = { isAnimationActive: false } as const;
