/** The units of a track, as its menu names them. */
export const GRID_UNIT_LABELS = { fr: "fraction", px: "pixels", "%": "%" } as const;

export type GridUnit = keyof typeof GRID_UNIT_LABELS;

export function readTrack(track: string): { size: number; unit: GridUnit } {
  const unit = (Object.keys(GRID_UNIT_LABELS) as GridUnit[]).find((one) => track.endsWith(one)) ?? "fr";
  return { size: Number.parseFloat(track) || 0, unit };
}

/** Whole sizes only. */
export function writeTrack(size: number, unit: GridUnit): string {
  return `${Math.max(0, Math.round(size))}${unit}`;
}
