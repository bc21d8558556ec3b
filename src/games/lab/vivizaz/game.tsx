/*
 * Ties the rules, the show, the HUD and the two renderings together as one game object for the
 * lab's kit. The kit's hooks here mostly translate: a side of the duel into a seat, a change of
 * state into the end of a visit, a scene's signal into a sound. The rules stay in the logic, and
 * the show runs through play. Stored records enter through prepare and leave through kept.
 */
import { BULLSEYE, VISIT_DARTS } from '../../../common/dart';
import { sleep } from '../../../common/time';
import { dotted } from '../../../common/wording';
import type { LabGame } from '../kit/types';
import { needs, visitInfo } from './duel';
import { play } from './events';
import { FlatView } from './flat/flat-view';
import { hud, layer, WARNING_S } from './hud';
import { canStart, canUndo, seatNames, VivizazLogic } from './logic';
import meta from './meta.json';
import { same } from './names';
import { kept, openingRecords, venueChampion } from './records';
import { results } from './results';
import type { VivizazScene } from './scene';
import type { Duel, Reign, VivizazState } from './state';
import { ACCENT, inWins, restingView, type VivizazView } from './view';

/**
 * A bullseye scores 50, so up to this figure a single dart at it can be enough.
 */
const WITHIN_REACH = 50;
const HURRY_S = 5;
const DEMO = ['T20', 'S5', 'S20', 'T19', 'S20', 'S1', 'BULL'];
const DEMO_DART_MS = 1300;

const duelling = ({ phase }: VivizazState): boolean => phase === 'duel' || phase === 'tb';

/** -1 between duels. */
function seat(state: VivizazState): number {
  // cur is a side of the duel, not a seat, so the way leads through the name. With Ann and Bob in
  // the line-up and Eve as a carried Champion, side 0 is Eve and her seat is 2, after the players.
  const thrower = state.cur === -1 ? undefined : state.duel?.names[state.cur];
  return thrower === undefined ? -1 : seatNames(state).findIndex((name) => same(name, thrower));
}

/**
 * The clock's limit is tied to this key, which has to differ for each turn of throwing. Duel 1,
 * turn 0 gives "1,0,,"; in sudden death the round and the dart within it fill the last two places.
 */
const visitKey = ({ no, turn, tb }: Duel): string => [no, turn, tb?.round, tb?.i].join();

/** The clock took both darts of the last sudden-death round: it waits until somebody throws again. */
const deserted = ({ tb }: Duel): boolean =>
  !!tb && tb.i === 0 && tb.round > 1 && tb.darts.slice(-2).every(({ timeout }) => timeout);

const VenueBadge = ({ name, reign }: Reign) => (
  <div class="al-venue">
    <small>VENUE CHAMPION</small>
    <b>{dotted(name, inWins(reign))}</b>
  </div>
);

export default {
  meta,
  logic: VivizazLogic,
  // Builds the config that the logic's init expects: today's date and the stored records join what
  // the kit passes in.
  prepare: (config, { today, kept: stored }) => ({ ...config, today, saved: openingRecords(stored) }),
  kept,
  seat,
  joined: ({ guests }) => guests,
  accepts: duelling,
  // Between duels there is one offer: the next challenge if enough people wait, otherwise the
  // close.
  offers: (state) => (duelling(state) ? [] : [{ type: canStart(state) ? 'challenge' : 'close' }]),
  undoRefusal: (state) =>
    canUndo(state) ? null : ['NOTHING TO UNDO', 'Undo works inside the current duel', ACCENT, 1200],
  movesOn: ['join', 'remove'],
  // The queue is no part of the duel.
  undone: (previous, { queue, guests }) => ({ ...previous, queue, guests }),
  dartsPerVisit: ({ phase }) => (phase === 'tb' ? 1 : VISIT_DARTS),
  // Any one of these differences means that somebody else is up. In sudden death the turn alone
  // can't tell, so the round and the dart's place in it are compared as well.
  visitEnded: ({ phase, duel: before }, { phase: now, duel }) =>
    phase !== now ||
    before?.turn !== duel?.turn ||
    before?.tb?.i !== duel?.tb?.i ||
    before?.tb?.round !== duel?.tb?.round,
  clock: {
    // null stops the clock, between duels and when sudden death has been deserted. The next dart
    // moves tb.i on to 1, so the limit applies again.
    limit: ({ duel, opts }) => (duel && !deserted(duel) ? { key: visitKey(duel), seconds: opts.clock } : null),
    tick(ctx, left) {
      const late = left !== null && left > 0 && left <= WARNING_S;
      // Hands the scene either the seconds left or false, and false has to get through as well,
      // since it ends the warning when a new visit begins.
      ctx.scene?.clockWarning(late && left);
      if (!late) return;
      ctx.sfx('tick');
      if (left <= HURRY_S) ctx.later(250, () => ctx.sfx('tick'));
    },
    timeOut: () => ({ type: 'timeout' }),
  },
  // Just side 0 in its last visit has a figure to reach. With 50 or less missing it goes for the
  // bullseye, with 51 for treble 20, like side 1 at any time. BULLSEYE is spread so that the
  // shared constant itself is not given away.
  cpu(state) {
    if (!duelling(state)) return null;
    const missing = visitInfo(state)?.side === 0 ? needs(state) : null;
    const aim = missing && missing.need <= WITHIN_REACH ? { ...BULLSEYE } : { segment: 20, multiplier: 3 };
    return { seat: seat(state), aim };
  },
  results,

  async engine(mount, options, { sfx, later }) {
    // The scene is loaded when an engine is asked for. The import at the top is of a type and
    // leaves nothing behind at run time, so a session that never asks doesn't load the scene from
    // here.
    const { createVivizaz } = await import('./scene');
    return createVivizaz(mount, {
      ...options,
      onApproach() {
        sfx('whoosh');
        later(350, () => sfx('horn'));
      },
      onHeadStart: (pip) => sfx(pip % 2 ? 'coin' : 'ping'),
      onBlast: () => sfx('boom'),
      onDecompression: () => sfx('horn'),
      onStillChamp: () => sfx('victory'),
      onNewChampion: () => sfx('whoosh', 'chime'),
      onCrown: () => sfx('sparkle'),
      onVivizaz: (door) => sfx(door === 'open' ? 'whoosh' : 'thud'),
      onYell: () => sfx('dive'),
      onHallOfFame: () => sfx('fanfare'),
    });
  },
  lobby: ({ scene }) => void scene?.lobby({ vacant: !venueChampion() }),
  // Gives the view its totals before the first events are played, as the HUD and the panels read
  // them from there.
  start(ctx) {
    ctx.setView({ scores: [0, 0] });
  },
  play,
  // Sets the scene straight to a state, without the show that led to it. The thrower falls back to
  // side 1, who opens each duel.
  restore({ scene }, state) {
    const { duel } = state;
    if (!duel) {
      scene?.lobby({ vacant: !state.champ });
      return;
    }
    const { mode, scores, head } = duel;
    const visit = visitInfo(state);
    scene?.setDuel({ mode, scores, headStart: head, thrower: visit?.side ?? 1, decompression: !!visit?.x2 });
  },

  badge() {
    const champ = venueChampion();
    // Without a venue Champion the empty value itself is returned, and no badge is drawn.
    return champ && <VenueBadge {...champ} />;
  },
  view: restingView,
  hud,
  layer,
  flat: (state, view) => <FlatView state={state} view={view} />,

  shotPlayers: 3,
  shotOpts: { carry: 'on' },
  // Throws one dart at a time with a pause after each, so that every throw has 1.3 seconds on
  // screen before the next.
  async demo(debug) {
    for (const dart of DEMO) {
      debug.dart(dart);
      await sleep(DEMO_DART_MS);
    }
  },
} satisfies LabGame<VivizazState, VivizazScene, VivizazView>;
