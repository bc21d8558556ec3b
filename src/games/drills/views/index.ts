/*
 * Maps each drill key to the view that fills its screens, so that callers can look a view up by
 * key.
 */
import type { DrillKey, DrillState } from '../rules';
import { assessment } from './assessment';
import { bigdoubles } from './bigdoubles';
import { bobs27 } from './bobs27';
import { bullrun } from './bullrun';
import { climb } from './climb';
import { highscore } from './highscore';
import { leveltest } from './leveltest';
import { lockdown } from './lockdown';
import { pairs } from './pairs';
import { powerplay } from './powerplay';
import { randomco } from './randomco';
import { switchblade } from './switchblade';
import { target99 } from './target99';
import { trebles } from './trebles';
import type { DrillView } from './view';

/**
 * The mapped type ties each entry to its own drill's state, and a key without a view does not
 * compile.
 */
const VIEWS: { [Key in DrillKey]: DrillView<DrillState<Key>> } = {
  lockdown,
  climb,
  bullrun,
  powerplay,
  pairs,
  leveltest,
  bobs27,
  bigdoubles,
  switchblade,
  highscore,
  target99,
  trebles,
  randomco,
  assessment,
};

/**
 * The general state type hides which drill the view belongs to, so pass it only states of the same
 * game.
 */
export const viewOf = (game: DrillKey): DrillView<DrillState> => VIEWS[game];
