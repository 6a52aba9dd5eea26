/** One row of bars, one line or one area. */
export type Series = {
  name: string;
  colour: string;
  /** For each category or point; null where there is none. */
  values: readonly (number | null)[];
  /** Of its values where they are written out; whole numbers without it. */
  decimals?: number;
};

export const writtenValue = (series: Series | undefined, value: unknown): string =>
  typeof value === "number" ? value.toFixed(series?.decimals) : "-";
