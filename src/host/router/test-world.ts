import type { World } from './rules';

/** For tests: people play in front of a board. */
export const IN_PLAY: World = {
  now: 1_000_000,
  inGame: true,
  practice: false,
  connected: true,
  calibrating: false,
  onBreak: false,
  fixing: false,
  upNow: 'person',
  throwerOf: () => 'person',
};
