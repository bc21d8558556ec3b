/** One row of the speed table. A figure without a budget is only reported. */
export interface Figure {
  what: string;
  value: number;
  unit: string;
  budget?: number;
}

export const median = (values: number[]): number => values.toSorted((a, b) => a - b)[values.length >> 1] ?? Number.NaN;
