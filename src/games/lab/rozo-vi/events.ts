/*
 * Plays the game's events as pictures, sounds and words. Handlers change the view, put up banners
 * and set off the scene; the plain ones return a time in milliseconds, while the async ones wait
 * step by step. The view carries results from event to event: round fills charges and locks, dart
 * writes the new Charge, and lock reads it from there. Where there is no scene, fixed times stand
 * in for the lengths of its animations.
 */
import { counted, signed } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { nameOf } from '../kit/players';
import { playSounds } from '../kit/sounds';
import type { KitContext } from '../kit/types';
import type { RozoViScene } from './scene';
import { SOUNDS, ZAP } from './sounds';
import type { ChargeKind, RoundResult, RozoViEvent, RozoViState } from './state';
import {
  AMBER,
  bestShot,
  colorOf,
  exactly,
  isPair,
  KIND_COLOR,
  LIME,
  type Moment,
  ORANGE,
  RED,
  type RozoViView,
  sideName,
  YELLOW,
} from './view';

export type Context = KitContext<RozoViState, RozoViScene, RozoViView>;
type DartEvent = Extract<RozoViEvent, { t: 'dart' }>;
/** Who did something, whoever shares the robot. */
type Doer = { side: number; seat: number };

/** Time to read four sides' points. */
const POINTS_MS = 2600;
const TITLES: Readonly<Record<Exclude<ChargeKind, 'miss'>, string>> = {
  up: 'CHARGE UP',
  drain: 'DRAIN',
  double: 'DOUBLED',
  treble: 'TREBLED',
  magnet: 'PULLED',
};
const FLAT_SOUNDS: Readonly<Record<ChargeKind, keyof typeof SOUNDS>> = {
  up: 'up',
  drain: 'drain',
  double: 'clunk',
  treble: 'clunk',
  magnet: 'pull',
  miss: 'miss',
};
/**
 * How long a dart takes when there is no scene to time it.
 */
const FLAT_DART_MS = 450;
/** By then a dart's outcome can be seen, though sparks may still fly. */
const TOLD_MS = 900;
const READING_MS = 700;

/**
 * Counts on across rounds, so that the same moment twice in a row still gets a new id.
 */
let moments = 0;

/** Without a scene, which makes its sounds itself. */
function soundFlat(ctx: Context, moment: keyof typeof SOUNDS, afterMs?: number): void {
  playSounds({ sfx: ctx.flatSfx, later: ctx.later }, SOUNDS[moment], afterMs);
}

/**
 * In a pair the side's name alone would not tell who threw, so the player is named too.
 */
const doer = (state: RozoViState, { side, seat }: Doer): string =>
  isPair(state, side) ? `${nameOf(state, seat)} for ${sideName(state, side)}` : sideName(state, side);

const happens = (ctx: Context, side: number, what: Moment, gain = ''): void =>
  ctx.setView({ moment: { id: ++moments, side, what, gain } });

/**
 * Sums show the change that took effect, after the limits: a 19 that drains a Charge of 3 reads
 * −3. Doubles and trebles show their factor, even when the result was capped.
 */
function gainText({ kind, before, after }: DartEvent): string {
  if (kind === 'miss') return '';
  if (kind === 'double') return '×2';
  if (kind === 'treble') return '×3';
  return signed(after - before).replace('-', '−');
}

async function overload(ctx: Context, event: DartEvent, state: RozoViState): Promise<void> {
  happens(ctx, event.side, 'overload');
  soundFlat(ctx, 'alarm');
  soundFlat(ctx, 'steam', 300);
  ctx.banner('OVERLOAD', `${doer(state, event)} · capped at 999`, RED, 1700);
  // The scene says how long it needs, but the wait ends after 2400 ms at most; without a scene it
  // is 1300.
  await ctx.wait(Math.min(ctx.scene?.overload(event.side) ?? 1300, 2400));
}

async function flatBattery(ctx: Context, event: DartEvent, state: RozoViState): Promise<void> {
  happens(ctx, event.side, 'flat');
  soundFlat(ctx, 'flat');
  ctx.banner('FLAT BATTERY', `${doer(state, event)} · Charge 0`, ORANGE, 1600);
  await ctx.wait(Math.min(ctx.scene?.flatBattery(event.side) ?? 1200, 2000));
}

/**
 * One result makes a full line of its own; several are joined, each with its side's name. A gap of
 * 0 reads as bang on.
 */
function pointsLine(state: RozoViState, res: readonly RoundResult[]): string {
  const [only] = res;
  const gap = (result: RoundResult) => (result.gap ? `gap ${result.gap}` : 'bang on');
  if (only && res.length === 1) return `${only.gap ? `Gap ${only.gap}` : 'Bang on'} · +${only.total} points`;
  return res.map((result) => `${sideName(state, result.side)} ${gap(result)} +${result.total}`).join(' · ');
}

export const play = playEvents<RozoViState, Context>(
  {
    round({ round, start, target }, ctx, state) {
      const { sides } = state;
      // All sides start level again with open locks, while pts and rozoVis run on from round to
      // round.
      ctx.setView({
        open: false,
        darts: [],
        moment: null,
        charges: sides.map(() => start),
        locked: sides.map(() => false),
      });
      ctx.say(`Target ${target}`);
      ctx.banner('TARGET SET', `Round ${round} · Start ${start} · Target ${target}`, AMBER, 1900);
      soundFlat(ctx, 'neon');
      soundFlat(ctx, 'dials', 250);
      // Comes to at least 1900 ms, as long as the banner stays; a scene that takes 2000 makes it
      // 2300.
      return Math.max(ctx.scene?.targetSet(start, target) ?? 0, 1600) + 300;
    },

    visit(event, ctx, state) {
      const { side, seat, charge, shoot } = event;
      ctx.setView({ open: true, darts: [], moment: null });
      // A lone side needs no telling whose turn it is, so it gets no banner and a shorter pause.
      const alone = state.sides.length === 1;
      if (!alone) {
        const pair = isPair(state, side) ? `for ${sideName(state, side)} · ` : '';
        const line = shoot ? 'Shoot-off · one dart' : `${pair}Charge ${charge} · Target ${state.target}`;
        ctx.banner(`${nameOf(state, seat)} to throw`, line, colorOf(side), 1100);
      }
      return alone ? 200 : 700;
    },

    async dart(event, ctx, state) {
      const { side, kind, after, op, locked } = event;
      happens(ctx, side, kind, gainText(event));
      soundFlat(ctx, FLAT_SOUNDS[kind]);
      if (kind === 'up' || kind === 'double' || kind === 'treble') ctx.sfx(ZAP);
      const ms = ctx.scene?.charge(side, kind, after, gainText(event)) ?? FLAT_DART_MS;
      // Holds back the new Charge and its banner until the animation has shown them. Of a scene's
      // 1500 ms, 900 are waited for here and the other 600 are handed to ctx.beside.
      const told = Math.min(ms, TOLD_MS);
      await ctx.wait(told);
      // Read after the wait, so that the update builds on the view as it is by now. The copy made
      // by with leaves the old array untouched.
      const { charges, darts = [] } = ctx.view ?? {};
      ctx.setView({ charges: charges?.with(side, after), darts: [...darts, { kind, after, locked }] });
      // A dart that locks leaves the banner to the lock handler, and a miss gets none.
      if (!locked && kind !== 'miss') ctx.banner(TITLES[kind], op, KIND_COLOR[kind], 1100);
      ctx.beside(ms - told);
      // The call is made while the visit still holds something and neither overload nor flat
      // battery is due. Otherwise the result gets its reading time, unless the dart locked.
      if (state.visit.length && !event.overload && !event.flat) ctx.call(state);
      else if (!locked) await ctx.wait(READING_MS);
      // These come after the dart's own result, because they replace its moment and put up a
      // banner of their own.
      if (event.overload || event.flat) await ctx.glance();
      if (event.overload) await overload(ctx, event, state);
      if (event.flat) await flatBattery(ctx, event, state);
    },

    lock(event, ctx, state) {
      const { side, darts } = event;
      // The Charge in the banner comes from the view, so the dart that locked must have been
      // played before this.
      const { locked, charges } = ctx.view ?? {};
      happens(ctx, side, 'lock');
      ctx.setView({ locked: locked?.with(side, true), open: false });
      ctx.say('Bang on');
      ctx.banner(
        'BANG ON',
        `${doer(state, event)} · locked on ${charges?.[side]} · ${counted(darts, 'dart')}`,
        LIME,
        2400,
      );
      soundFlat(ctx, 'lock');
      ctx.beside(ctx.scene?.rozoVi(side) ?? 2000);
      return 1700;
    },

    end(event, ctx, state) {
      const { side, gap, reason, soClose } = event;
      ctx.setView({ open: false });
      // Without a near miss there is nothing to tell, just a short gap, or none when the reason is
      // next.
      if (!soClose) return reason === 'next' ? 0 : 200;
      happens(ctx, side, 'soClose');
      ctx.banner('SO CLOSE', `${doer(state, event)} · ${gap} away`, YELLOW, 1600);
      soundFlat(ctx, 'soClose');
      ctx.beside(ctx.scene?.soClose(side) ?? 1200);
      return 1200;
    },

    async roundEnd({ round, res, fastest, fastDarts }, ctx, state) {
      // Null means that there is no fastest lock to announce.
      if (fastDarts !== null) {
        const names = fastest.map((side) => sideName(state, side)).join(' & ');
        ctx.banner('FASTEST LOCK', `${names} · ${counted(fastDarts, 'dart')} · +2`, LIME, 1700);
        ctx.sfx('sparkle');
        // Shorter than the banner's 1700 ms, so the points follow on without a pause.
        await ctx.wait(1300);
      }
      // Adds to the totals on show, looking results up by side, so res has to be in the order of
      // the sides. A side without a result gains nothing, and a gap of exactly 0 counts as one
      // more lock.
      ctx.setView({
        pts: ctx.view?.pts.map((points, side) => points + (res[side]?.total ?? 0)),
        rozoVis: ctx.view?.rozoVis.map((count, side) => count + Number(res[side]?.gap === 0)),
      });
      ctx.banner(`ROUND ${round} POINTS`, pointsLine(state, res), AMBER, POINTS_MS);
      ctx.sfx(res.some(({ total }) => total) ? 'coin' : 'buzz');
      await ctx.wait(POINTS_MS);
    },

    shoot({ sides, n }, ctx, state) {
      // In shots, null marks a side that has yet to throw and undefined one that takes no part.
      ctx.setView({
        open: false,
        darts: [],
        moment: null,
        shots: state.sides.map((_, side) => (sides.includes(side) ? null : undefined)),
      });
      ctx.scene?.showBest('–');
      const names = sides.map((side) => sideName(state, side)).join(' v ');
      ctx.banner(n > 1 ? 'SHOOT-OFF AGAIN' : 'SHOOT-OFF', `${names} · one dart, highest wins`, AMBER, 2000);
      ctx.sfx('drum');
      return 2100;
    },

    shootDart({ side, seat, code, value }, ctx, state) {
      happens(ctx, side, value ? 'up' : 'miss', String(value));
      // Stored before the best shot is worked out, since that is read from the view and must
      // include this dart.
      ctx.setView({ open: false, shots: ctx.view?.shots?.with(side, value) });
      if (ctx.view) ctx.scene?.showBest(bestShot(ctx.view));
      ctx.banner(code, `${nameOf(state, seat)} scores ${value}`, colorOf(side), 1200);
      ctx.sfx(value ? 'pop' : 'already');
      return 1300;
    },

    shootEnd({ lead }, ctx, state) {
      // A single leader has won, so there is nothing to announce here; two or more throw again.
      if (lead.length < 2) return 0;
      const names = lead.map((side) => sideName(state, side)).join(' & ');
      ctx.banner('STILL LEVEL', `${names} throw again`, YELLOW, 1500);
      return 1500;
    },

    over({ winners, stars }, ctx, state) {
      // The words go by the first winner, while the view and the scene get the whole list.
      const [winner = 0] = winners;
      const { pts = 0, rozoVis = 0 } = state.sides[winner] ?? {};
      ctx.setView({ open: false, moment: null, winners });
      // Stars, when given, take the place of a winner's name: the banner then tells points and
      // stars.
      if (stars !== null) {
        ctx.banner('WORKSHOP CLOSED', `${counted(pts, 'point')} · ${counted(stars, 'star')}`, LIME, 2400);
        ctx.say(counted(pts, 'point'));
      } else {
        const name = sideName(state, winner);
        const wins = isPair(state, winner) ? 'WIN' : 'WINS';
        ctx.banner(
          `${name.toUpperCase()} ${wins}`,
          `${counted(pts, 'point')} · ${exactly(rozoVis)}`,
          colorOf(winner),
          2600,
        );
        ctx.say(`${name} ${wins.toLowerCase()}`);
      }
      ctx.flatSfx('victory');
      // Waits for the celebration, but no longer than 3200 ms, and 2000 without a scene.
      return Math.min(ctx.scene?.celebrate(winners) ?? 2000, 3200);
    },
  },
  ['round', 'shoot', 'visit'],
);
