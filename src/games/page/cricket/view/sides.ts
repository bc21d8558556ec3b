/** The colours of the two players. */
export const SIDES = ['#ffd400', '#33b4ff'] as const;
