/*
 * Builds a new career's record from the player's choices and the current time. Names are cut and
 * the starting stage is settled first, then the record is filled in around a first run at that
 * stage. The opening story cards go on last, because they are added to a record that must already
 * be whole.
 */
import { cutName } from '../../common/names';
import { clamp, rounded } from '../../common/numbers';
import type { CareerState, NewCareerOptions, Stage, Time } from '../state';
import { weekOf } from './calendar';
import type { CareerData } from './data';
import { newRun } from './run';
import { TIER_NAMES } from './stages';
import { introduceStage } from './story';

export const SCHEMA = 1;
const MOST_NAME_LETTERS = 24;

/** Where a player of this average should start. */
export function suggestTier(average?: number | null): Stage {
  // A missing or zero average starts at the lowest stage. Each lower bound belongs to the higher
  // stage, so 45 gives 1, but 75 still gives 2.
  if (!average || average < 45) return 0;
  if (average < 60) return 1;
  return average <= 75 ? 2 : 3;
}

export function create(data: CareerData, options: NewCareerOptions, now: Time): CareerState {
  const { mode, assist, nickOptions = [], player_id = null } = options;
  const name = cutName(options.name || 'Player', MOST_NAME_LETTERS);
  const nick = cutName(options.nick ?? '', MOST_NAME_LETTERS);
  const realAvg = options.realAvg && options.realAvg > 0 ? rounded(options.realAvg, 1) : null;
  // A chosen tier beats the suggested one and is forced into range: -1 becomes 0.
  const startTier = clamp(options.startTier ?? suggestTier(options.realAvg), 0, TIER_NAMES.length - 1);
  const real = mode === 'real' ? { startWeek: weekOf(now), nextWeek: weekOf(now) } : null;
  const state: CareerState = {
    v: SCHEMA,
    id: `c${now.toString(36)}`,
    createdAt: now,
    mode: real ? 'real' : 'quick',
    startTier,
    stage: startTier,
    assist: assist !== false,
    realAvg,
    me: { name, nick, player_id, frame: 'plain', flair: 'none', walkon: 'spotlight' },
    coins: 0,
    earned: 0,
    sponsor: null,
    trophies: {},
    nickOptions: [...nickOptions],
    owned: { frame: ['plain'], walkon: ['singalong', 'spotlight'], flair: ['none'] },
    matches: [],
    history: [],
    story: [],
    champion: false,
    pending: null,
    seq: 0,
    real,
    run: newRun(data.world, { startTier, real }, startTier, 1, now),
  };
  introduceStage(data, state);
  return state;
}
