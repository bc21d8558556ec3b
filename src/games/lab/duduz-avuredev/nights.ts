import { recordOf } from '../../../common/fields';
import { Campaign } from '../kit/campaign/campaign';
import type { DeviceFacts, GameConfig } from '../kit/types';
import { NIGHTS } from './logic';
import { rematch } from './session';
import type { LampState } from './state';

const NOBODY = 'town';

/** The Seven Nights in Duduvovaz. */
export const nights = new Campaign<LampState>({
  key: 'duduz-avuredev-nights',
  option: 'night',
  steps: NIGHTS.map((_, place) => place + 1),
  flags: 'won',
  nobody: NOBODY,
  outcome: ({ group, night, winner }) => ({ group, step: night, won: winner === 'heroes' }),
});

/** Each group's last game, so that a new one from the menus goes on with its session. */
export const tonight = {
  key: 'duduz-avuredev-session',
  after: (before: unknown, state: LampState) => ({ ...recordOf(before), [state.group ?? NOBODY]: rematch(state) }),
};

export function prepare(config: GameConfig, device: DeviceFacts): GameConfig {
  const prepared = nights.prepare(config, device);
  const sessions = new Map(Object.entries(recordOf(device.tonight)));
  return { ...prepared, rematch: config.rematch ?? sessions.get(String(prepared.opts.group)) ?? null };
}
