/*
 * Joins the game's parts into the one object that the lab kit runs: rules, event player, scene,
 * flat view, texts and results. It also holds the computer's aim, the scene's sounds, the opening
 * and a short demo. The scene reports its moments through callbacks and the sounds are played
 * here, so it needn't know the sound table.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { sleep } from '../../../common/time';
import { counted, dotted } from '../../../common/wording';
import type { TurnHint } from '../../../contract/launch';
import { nameOf, playerColor } from '../kit/players';
import { pairedSides } from '../kit/sides';
import type { LabGame } from '../kit/types';
import { deduce } from './deduce';
import { callScene, placeScene, play } from './events';
import { FlatView } from './flat/flat-view';
import { hud } from './hud';
import { RudorozorLogic } from './logic';
import meta from './meta.json';
import { results } from './results';
import { RUNES, type RuneKey, runeOf } from './runes';
import type { RuneScene } from './scene';
import { castSound, crackle, SOUNDS } from './sounds';
import type { RuneState } from './state';
import { GOLD, newestCast, type RuneView, restingView, sideColor } from './view';

const OPENING_MS = 1500;
const DEMO_DART_MS = 2600;
const DEMO = ['S13', 'S8', 'S4', 'T20', '25'];

/** An apprentice tries the runes in turn, and none again that hasn't glowed at its position. The others think. */
function cpu(state: RuneState): TurnHint {
  const { cur: seat, phase, chests, chest, visit, level } = state;
  const aim = (segment: number, multiplier = 1) => ({ seat, aim: { segment, multiplier } });
  // Outside normal play no rune matters, so the aim is simply the treble 20.
  if (phase !== 'play') return aim(20, 3);
  const pos = visit.length;
  const { solved, history } = at(chests, chest);
  if (solved[pos]) return aim(20);
  if (level !== 'apprentice') return aim(at(deduce(state), pos));
  // A glow gives null, which matches no rune, so only runes that failed at this position are
  // struck out.
  const tried = history.map(({ nums, marks }) => (marks?.[pos] === 'glow' ? null : runeOf(nums[pos] ?? null)));
  const left = RUNES.filter(({ key }) => !tried.includes(key));
  const turn = history.length + pos;
  // With no rune left the remainder is NaN and the lookup undefined, so the fallback takes over.
  // Otherwise `turn` walks through the runes and their numbers from visit to visit.
  const { nums } = left[turn % left.length] ?? at(RUNES, pos);
  return aim(at(nums, turn % nums.length));
}

export default {
  meta,
  logic: RudorozorLogic,
  dartsPerVisit: ({ phase }) => (phase === 'shootoff' ? 1 : VISIT_DARTS),
  // After a full visit the count of darts is back at 0, which is how its end is seen. In a
  // shoot-off each dart is a visit.
  visitEnded: (_, { over, phase, visitDart }) => over || phase === 'shootoff' || visitDart === 0,
  heavy: ({ players, opts }) => opts.mode === 'versus' && players.length > 6,
  cpu,
  results,

  async engine(mount, options, ctx) {
    // Imported only when an engine is asked for, so flat play doesn't have to load the scene's
    // code.
    const { createRudorozor } = await import('./scene');
    const plays = (sound: keyof typeof SOUNDS) => () => ctx.sfx(...SOUNDS[sound]);
    return createRudorozor(mount, {
      ...options,
      onCast: (_: number, rune: RuneKey | null) => ctx.sfx(...castSound(rune)),
      onGlow: plays('glow'),
      onFlicker: () => ctx.sfx(crackle()),
      onNothing: plays('nothing'),
      onSolve: (_: number, star: boolean) => ctx.sfx(...SOUNDS[star ? 'star' : 'solve']),
      onOpen: (part: 'bolts' | 'lid') => ctx.sfx(...SOUNDS[part]),
      onFocus: () => ctx.sfx('whoosh'),
      onGutter: plays('gutter'),
      // Called with a candle's index; only candle 0 makes a sound, so that a row going out isn't
      // heard once for each.
      onSnuff: (candle: number) => candle === 0 && ctx.sfx(...SOUNDS.broken),
    });
  },
  lobby({ scene }) {
    scene?.setLayout({ count: 3 });
    scene?.lobby();
  },
  start(ctx, state) {
    const { mode, level, sides, pool, limit } = state;
    const versus = mode === 'versus';
    const names = sides.map(({ members }) => members.map((seat) => nameOf(state, seat)).join('+'));
    const owners = names.map((name, side) => ({ name, color: sideColor(state, side) }));
    // A duel gets one chest for each side, with its owner's name and colour; a team gets the three
    // locks.
    ctx.scene?.setLayout(versus ? { count: sides.length, owners } : { count: 3 });
    ctx.scene?.play();
    const word = `${level[0]?.toUpperCase()}${level.slice(1)}`;
    const visits = counted(versus ? limit : pool, 'visit');
    ctx.banner(versus ? 'DUEL OF KEYS' : 'THREE LOCKS', dotted(word, versus ? `${visits} each` : visits), GOLD, 1900);
    ctx.say(versus ? 'Duel of keys!' : 'Three locks. Crack the code together.');
    return OPENING_MS;
  },
  play,
  question: ({ chest }) => chest,
  restore: placeScene,
  call: callScene,

  view: restingView,
  hud,
  flat: (state, view, ctx) => <FlatView state={state} view={view} thrown={newestCast(state, ctx)} />,
  seatColor(seat, { n, opts }) {
    // In a duel both partners take the colour of the first of them, so seats 2 and 3 both get seat
    // 2's. In co-op each seat keeps its own.
    const side = opts.mode === 'versus' && pairedSides(n).find((members) => members.includes(seat));
    return playerColor(side ? at(side, 0) : seat);
  },

  shotPlayers: 2,
  async demo(debug) {
    for (const dart of DEMO) {
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<RuneState, RuneScene, RuneView>;
