/** One row of bars, one line or one area, with a value for each category or point. */
export type Series = {
  name: string;
  colour: string;
  values: readonly number[];
  /** Of its values where they are written out; whole numbers without it. */
  decimals?: number;
};

export const writtenValue = (series: Series | undefined, value: number): string => value.toFixed(series?.decimals ?? 0);
