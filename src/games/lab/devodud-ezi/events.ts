/*
 * Plays the game's events to the players as scene moments, view changes, banners, speech and
 * sounds. `play` maps event types to handlers, and most of these run a `moment` that has a 3D
 * `scene` form and a `flat` one. The view's figures change inside the `lands` callback, so totals
 * do not move before the audience sees why. Handlers build on `ctx.view` as it stands at that
 * point, replacing one seat's figure and leaving the others.
 */
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { moment } from '../kit/landing';
import { everybody, nameOf } from '../kit/players';
import type { DartKind } from './craving';
import { type MomentSound, SOUNDS, sound } from './sounds';
import type { FeastEvent, FeastState, Fed } from './state';
import { type Act, type Context, CRUMB, type FeastView, GOLD, GREY, ORANGE, PINK, PURPLE, yumsText } from './view';

/** By number, from one. */
const WORDS =
  'ONE TWO THREE FOUR FIVE SIX SEVEN EIGHT NINE TEN ELEVEN TWELVE THIRTEEN FOURTEEN FIFTEEN SIXTEEN SEVENTEEN EIGHTEEN NINETEEN TWENTY'.split(
    ' ',
  );
const LANDS: Record<DartKind, readonly [title: string, color: string]> = {
  yum: ['YUM YUM YUM', GOLD],
  nearly: ['NEARLY, TASTY!', ORANGE],
  jelly: ['JELLY WOBBLE', PINK],
  cherry: ['CHERRY ON TOP', PINK],
  crumb: ['CRUMBS!', CRUMB],
  miss: ['MISS', GREY],
};
/**
 * Used only when there is no 3D scene; a miss has no sound here.
 */
const BITES: Record<DartKind, MomentSound | null> = {
  yum: 'gulp',
  nearly: 'chomp',
  jelly: 'wobble',
  cherry: 'ting',
  crumb: 'crunch',
  miss: null,
};
/** In the 2D view, from the dart to his mouth. */
const FLIES_MS = 380;

/**
 * Eight, eleven and eighteen are the numbers up to twenty that begin with a vowel sound.
 */
const article = (number: number): string => ([8, 11, 18].includes(number) ? 'an' : 'a');
/**
 * The list starts at ONE, hence the minus one: 8 gives "I WANT AN EIGHT!". A number beyond the
 * list falls back to its digits.
 */
export const wantsTitle = (number: number): string =>
  `I WANT ${article(number).toUpperCase()} ${WORDS[number - 1] ?? number}!`;

/**
 * Returns a new array with one seat's value replaced. Without a view there is nothing to copy, and
 * the result is empty.
 */
const at = (values: readonly number[] = [], seat: number, value: number): number[] =>
  values.map((now, index) => (index === seat ? value : now));

/**
 * Shared by all acts of the module, so no two get the same id. The flat view uses the id as a key,
 * which makes the same act play again when it comes twice in a row.
 */
let acts = 0;

function show(ctx: Context, act: Omit<Act, 'id'>, changes: Partial<FeastView> = {}): void {
  ctx.setView({ ...changes, act: { id: ++acts, ...act } });
}

/** What he wants is known when he has said it, and everything speaks of it from then on. */
async function crave(ctx: Context, state: FeastState, line: string): Promise<void> {
  const { craving } = state;
  await ctx.read(state);
  await moment(ctx, {
    scene: (scene, lands) => scene.crave(craving, lands),
    flat: { sounds: SOUNDS.crave, ms: 1400 },
    // Clears the plate only now, so the previous darts stay in view until the new craving is
    // announced.
    lands() {
      ctx.call(state);
      ctx.setView({ fed: [], act: null });
      ctx.banner(wantsTitle(craving), line, PURPLE, 2000);
      ctx.say(`I want ${article(craving)} ${craving}!`);
    },
  });
}

type Thrown = Extract<FeastEvent, { t: 'dart' | 'offDart' }>;

/**
 * A miss is handled first, as it has neither a useful label nor a distance worth reading out. A
 * feed-off dart then tells its steps, and a round's dart its crumb count or its yums.
 */
function lineOf(state: FeastState, event: Thrown): string {
  const { kind, label, dist, seat } = event;
  const name = nameOf(state, seat);
  if (kind === 'miss') return dotted(name, 'off the board');
  if (event.t === 'offDart') return dotted(name, label, `${counted(dist, 'step')} away`);
  return dotted(
    name,
    label,
    kind === 'crumb' ? `crumb ${event.crumbs} of ${state.burpAt}` : `+${yumsText(event.yums)}`,
  );
}

/**
 * Handles darts of a round and of a feed-off. A feed-off dart scores nothing and carries no
 * crumbs, so the seat's crumbs are taken from the view for the scene to use.
 */
function feed(event: Thrown, ctx: Context, state: FeastState): Promise<void> {
  const { kind, label, seat } = event;
  const inRound = event.t === 'dart';
  const { yums, burp } = inRound ? event : { yums: 0, burp: false };
  const crumbs = inRound ? event.crumbs : (ctx.view?.crumbs[seat] ?? 0);
  const fed: Fed = { label, kind, yums, burp, ...(!inRound && { dist: event.dist }) };
  const bite = BITES[kind];
  const poor = kind === 'miss' || kind === 'crumb';
  // Starts the food's flight before the moment; the act is replaced by the dart's kind once it
  // lands.
  show(ctx, { t: 'flies', kind });
  return moment(ctx, {
    scene: (scene, lands) => scene.feed(kind, crumbs, lands),
    flat: { ms: kind === 'miss' ? 900 : 1300, landsMs: FLIES_MS },
    lands() {
      if (bite && !ctx.scene) sound(ctx, bite);
      // Is `false` in a feed-off, and spreading that adds nothing, so yums and crumbs stay as they
      // are.
      const figures = inRound && {
        yums: at(ctx.view?.yums, seat, event.total),
        crumbs: at(ctx.view?.crumbs, seat, crumbs),
      };
      show(ctx, { t: kind, yums }, { ...figures, fed: [...(ctx.view?.fed ?? []), fed] });
      const [title, color] = LANDS[kind];
      ctx.banner(title, lineOf(state, event), color, poor ? 1100 : 1500);
      if (kind === 'yum') ctx.say('Yum yum yum!');
      // Skipped when `visitDart` is 0, so there is no call between visits.
      if (state.visitDart) ctx.call(state);
    },
  });
}

const nextPlate = (_: unknown, ctx: Context) => ctx.setView({ fed: [], act: null });

export const play = playEvents<FeastState, Context>(
  {
    round({ round, total }, ctx, state) {
      return crave(ctx, state, `Round ${round} of ${total}`);
    },

    visit: nextPlate,
    offVisit: nextPlate,

    dart: feed,
    offDart: feed,

    burp({ seat, yums, total }, ctx, state) {
      return moment(ctx, {
        scene: (scene, lands) => scene.burp(lands),
        flat: { sounds: SOUNDS.burp, ms: 1700 },
        // Takes the new total from the event and sets the seat's crumbs back to 0.
        lands() {
          show(
            ctx,
            { t: 'burp', yums },
            { yums: at(ctx.view?.yums, seat, total), crumbs: at(ctx.view?.crumbs, seat, 0) },
          );
          ctx.banner('BIG BURP', `${nameOf(state, seat)} +${yumsText(yums)}`, GOLD, 2000);
          ctx.say('Big burp!');
        },
      });
    },

    bonus({ kind, seat, yums, total }, ctx, state) {
      const name = nameOf(state, seat);
      const full = kind === 'fulltum';
      return moment(ctx, {
        scene: (scene, lands) => (full ? scene.fullTum(lands) : scene.butterfingers(lands)),
        flat: { sounds: full ? SOUNDS.sigh : SOUNDS.chuckle, ms: 1500 },
        lands() {
          show(ctx, { t: kind, yums }, { yums: at(ctx.view?.yums, seat, total) });
          if (full) ctx.banner('FULL TUM', `${name}: three tasty darts, +${yumsText(yums)}`, GOLD, 2000);
          else ctx.banner('BUTTERFINGERS', `Duradaz shares a biscuit with ${name}, +${yumsText(yums)}`, PURPLE, 2000);
          ctx.say(full ? 'Full tum!' : 'Butterfingers!');
        },
      });
    },

    spoon({ seats, best, totals }, ctx, state) {
      const names = everybody(state, seats);
      return moment(ctx, {
        scene: (scene, lands) => scene.goldenSpoons(seats, lands),
        flat: { sounds: SOUNDS.spoon, ms: 1500 },
        lands() {
          // Adds one spoon to each seat named. The yums need no such step, since `totals` already
          // holds the figures for all seats.
          const spoons = ctx.view?.spoons.map((held, seat) => held + (seats.includes(seat) ? 1 : 0));
          show(ctx, { t: 'spoon' }, { yums: totals, spoons });
          ctx.banner('GOLDEN SPOON', `${names} · ${yumsText(best)} this round, +1`, GOLD, 2200);
          ctx.say(`Golden spoon for ${names}`);
        },
      });
    },

    // Announces who is level and waits before the next craving, so that the two banners do not run
    // into each other.
    async off({ ids, n, again }, ctx, state) {
      const line = `${everybody(state, ids)}: one dart each, closest wins`;
      ctx.banner('FEED-OFF', again ? `Still level! ${line}` : line, PURPLE, 2200);
      ctx.say('Feed off!');
      sound(ctx, 'off');
      await ctx.wait(1800);
      await crave(ctx, state, `Feed-off ${n} of 3`);
    },

    offResult({ still }, ctx, state) {
      // No banner when the game is over or fewer than two seats are still level.
      if (state.over || still.length < 2) return 0;
      ctx.banner('STILL LEVEL', `${everybody(state, still)} go again`, PURPLE, 1600);
      return 1500;
    },

    win({ winners, shared }, ctx, state) {
      const names = everybody(state, winners);
      ctx.setView({ party: true, act: null });
      ctx.banner('CHIEF FEEDER', shared ? `${names} share the crown` : names, GOLD, 3000);
      ctx.say(`${names} ${shared ? 'are' : 'is'} Chief Feeder!`);
      sound(ctx, 'win');
      // The scene's celebration counts for at most 3500. A shared win passes `null`, as there is
      // no single seat to celebrate.
      return ctx.scene ? Math.min(3500, ctx.scene.celebrate(shared ? null : (winners[0] ?? null))) : 1500;
    },
  },
  ['visit', 'offVisit'],
);
