/*
 * Plugs the sea battle into the game kit as a single object. The imported reducer decides every
 * rule; the entries here read its state to tell the kit whose seat throws, whether a dart is
 * welcome, when a visit is over and where a computer player aims. The scene answers through
 * callbacks that become sounds, and for a hit or a miss it also passes the cell and the sea on to
 * land.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { LabCommon } from '../../show/common';
import type { LabGame } from '../kit/types';
import { askForFleet, land, play } from './events';
import { FlatView } from './flat-view';
import { ALL_CELLS, parseCell } from './fleet';
import { hud } from './hud';
import { admiralThrows, other, VididavadLogic } from './logic';
import meta from './meta.json';
import { Placement } from './placement';
import { results } from './results';
import type { SeaScene } from './scene';
import { likelyNext } from './sea';
import type { Cell, SeaState } from './state';
import { COLOR, restingView, type SeaView } from './view';

const DEMO_DART_MS = 2600;

/** Beside a burning ship, else down a spotted lane, else wherever nobody has fired. */
function target({ side, seas, fleets, seed }: SeaState): Cell {
  const sea = seas[other(side)];
  const beside = likelyNext(sea, fleets[other(side)] ?? []);
  const unfired = ALL_CELLS.filter((cell) => !sea.fired[cell]);
  const spotted = unfired.filter((cell) => sea.spotted.includes(parseCell(cell).number));
  // The literal is reached only when no cell is left to pick, so the aim is never undefined.
  return beside[0] ?? spotted[0] ?? LabCommon.rng(seed).pick(unfired) ?? 'I20';
}

export default {
  meta,
  logic: VididavadLogic,
  // Nobody can look away from two devices, nor can the Admiral keep a guest company.
  onlineOpts: { place: 'random', mode: '1v1' },
  // The Admiral's seat is -1, which is no index into the players, so it is shown as seat 0.
  seat: ({ cur }) => Math.max(0, cur),
  accepts: (state) => state.phase !== 'place' && !admiralThrows(state),
  offers: ({ placing }) => (placing ? [{ type: 'randomFleet', side: placing }] : []),
  dartsPerVisit: ({ phase }) => (phase === 'sudden' ? 1 : VISIT_DARTS),
  // The reducer sets visitDart back to 0 whenever a visit closes, also early through a sunk fleet.
  // In Sudden Death it stays 0, so each single dart ends a visit.
  visitEnded: (_, next) => next.over || next.visitDart === 0,
  cpu(state) {
    if (state.phase === 'place') return null;
    // The highest dart wins a duel, and treble 20 is worth 60.
    if (state.phase === 'sudden') return { seat: state.cur, aim: { segment: 20, multiplier: 3 } };
    // Inner cells are reached with a treble and outer ones with a double: I20 becomes T20, O20
    // becomes D20.
    const { zone, number: segment } = parseCell(target(state));
    return { seat: Math.max(0, state.cur), aim: { segment, multiplier: zone === 'I' ? 3 : 2 } };
  },
  // The loser begins. Without a winner this stays null, which init reads as red.
  rematch: ({ winner }) => ({ first: winner && other(winner) }),
  results,

  async engine(mount, options, ctx) {
    const { createVididavad } = await import('./scene');
    const { sfx } = ctx;
    return createVididavad(mount, {
      ...options,
      onFire: () => sfx('boom'),
      onHit: (cell, sea) => {
        sfx('hit');
        land(ctx, sea, [{ cell, result: 'hit' }]);
      },
      onMiss: (cell, sea) => {
        sfx('splash');
        land(ctx, sea, [{ cell, result: 'miss' }]);
      },
      onAlready: () => sfx('already'),
      onShort: () => sfx('short'),
      onVididavad: () => sfx('fanfare'),
      onTorpedo: () => sfx('whoosh'),
      onSpotter: () => sfx('drone'),
      onSpotted: () => sfx('ping'),
      onAirStrike: () => sfx('dive'),
      onSunk: () => sfx('sunk'),
      onLastStand: () => sfx('drum'),
      onSuddenDeath: () => sfx('drum'),
      onDuel: () => sfx('pop'),
      onVictory: () => sfx('victory'),
      onFirework: () => sfx('pop'),
    });
  },
  lobby: ({ scene }) => scene?.lobby(),
  play,
  call: ({ scene }, { phase, side }) => phase !== 'place' && scene?.turn(side),
  restore(ctx, state) {
    // While a side is still placing, the sheet has to come back instead of the battle.
    if (state.placing) askForFleet(ctx, state, state.placing);
    else ctx.scene?.setState(state);
  },

  view: restingView,
  hud,
  // The key makes a new sheet for the second side, so the first side's draft is not carried over
  // to it.
  layer: (_, { placer, why }, ctx) => placer && <Placement key={placer} side={placer} why={why} ctx={ctx} />,
  flat: (state, view, { thrower }) => <FlatView state={state} view={view} byUs={thrower === 'person'} />,
  seatColor: (seat) => COLOR[seat % 2 ? 'blue' : 'red'],

  shotOpts: { mode: '1v1' },
  async demo(debug) {
    // Without the ring, a single 11 would count as the outer cell.
    const inner = { segment: 11, multiplier: 1, ring: 'inner' };
    for (const dart of ['T20', 'D6', '25', inner, 'MISS', 'T3']) {
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<SeaState, SeaScene, SeaView>;
