/** By seat: the colours of a jockey's silks, and the coat of the horse. */
const SILKS = [
  { colour: '#c8102e', trim: '#ffffff', coat: '#6b3b1f' },
  { colour: '#1f5fbf', trim: '#ffd400', coat: '#8a4a1c' },
  { colour: '#00a35a', trim: '#ffffff', coat: '#3a2418' },
  { colour: '#ffd400', trim: '#111111', coat: '#a8a29a' },
  { colour: '#7a2bbf', trim: '#ffffff', coat: '#5a2e14' },
  { colour: '#ff7a00', trim: '#1f2f6a', coat: '#1c1612' },
  { colour: '#111111', trim: '#e8e8e8', coat: '#7d4a2a' },
  { colour: '#e84aa0', trim: '#ffffff', coat: '#b07a48' },
] as const;

export const silksOf = (seat: number) => SILKS[seat % SILKS.length] ?? SILKS[0];
