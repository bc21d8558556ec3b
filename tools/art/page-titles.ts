/** The page games' lettering: its colour, and the shade under it. */
export const PAGE_TITLES = new Map(
  Object.entries({
    derby: { tint: '#ffc85a', depth: '#2a0a24' },
    duck: { tint: '#ffd23f', depth: '#04231f' },
    golf: { tint: '#b4f57a', depth: '#052414' },
    shanghai: { tint: '#ffc05a', depth: '#16062e' },
    balloon: { tint: '#ff9ad6', depth: '#1e0648' },
    captain: { tint: '#f2c14e', depth: '#031028' },
    lava: { tint: '#ffb02e', depth: '#1c030e' },
    cricket: { tint: '#8fd0ff', depth: '#04102e' },
    connect: { tint: '#ffd23f', depth: '#030c34' },
    steal: { tint: '#f7bd35', depth: '#12021a' },
  }),
);
