/*
 * Plays the match's events one after another as banners, speech, sound and changes to the view.
 * Each handler either returns how many milliseconds it needs or waits them out itself. With a 3D
 * scene, the scene gets callbacks and applies the new figures at its own moment; without one, the
 * handler sets a `feat` for the flat picture, makes the sound and applies the figures itself. The
 * view therefore trails the state, which already holds the outcome.
 */
import { playEvents } from '../../show/play-events';
import { tellThrow } from '../kit/play-off';
import { colorOf, nameOf, rivals } from '../kit/players';
import type { KitContext } from '../kit/types';
import type { TopRopeScene } from './scene';
import { type SOUNDS, sound } from './sounds';
import type { RingEvent, RingState, Sweep, WinBy } from './state';
import { type Feat, GOLD, PINK, RED, type RingView, restingView, struck, withFigures } from './view';

export type Context = KitContext<RingState, TopRopeScene, RingView>;
type Slam = Extract<RingEvent, { t: 'slam' }>;

const GREY = '#9a958a';
const MINUS = '−';
/** In the 2D ring, the run-up to a blow. */
const FLAT_BLOW_MS = 280;
const MOST_MS = 5000;
const WINS: Record<WinBy, string> = {
  wipe: 'wipes out the ring',
  last: 'takes the belt',
  cap: 'wins on the final bell',
  tiebreak: 'wins on the final bell',
};

let feats = 0;
/**
 * The counter is shared by the whole module, so two equal blows in a row still get different ids
 * and can be told apart.
 */
const feat = (kind: Feat['kind'], by: number, victims: readonly number[] = []): Pick<RingView, 'feat'> => ({
  feat: { id: ++feats, kind, by, victims },
});

/** With a scene, its callbacks make the sound at the right moment. */
function flatSound(ctx: Context, moment: keyof typeof SOUNDS, afterMs?: number): void {
  if (!ctx.scene) sound(ctx, moment, afterMs);
}

/** The scene's moment, or its usual time where there is none. */
const lasting = (ms: number | undefined, usualMs: number, mostMs = MOST_MS): number => Math.min(ms || usualMs, mostMs);

/**
 * The leading 0 covers an empty list, where `Math.max` alone would give -Infinity. Without a scene
 * the result is 0 as well.
 */
const longestGone = (ctx: Context, seats: readonly number[]): number =>
  Math.max(0, ...seats.map((seat) => ctx.scene?.gone(seat) ?? 0));

function strike(ctx: Context, by: number, victim: number, blow: Parameters<typeof struck>[3]): void {
  if (ctx.view) ctx.setView(struck(ctx.view, by, victim, blow));
}

/**
 * Going out comes first, whatever `held` says. A victim held at 1 who lost nothing gets a banner
 * of its own, while one who lost something on the way down to 1 gets the usual toll with a note
 * added.
 */
function slamBanner(ctx: Context, state: RingState, slam: Slam, ms: number): void {
  const { by, victim, mult, removed, held, stamina, out, gone } = slam;
  const name = nameOf(state, victim);
  if (out) {
    const fate = gone ? `${name} is out for good` : `${name} is thrown out · ${nameOf(state, by)}`;
    const raise = () => ctx.banner('OVER THE TOP', fate, colorOf(state, victim), 2000);
    ctx.say(`${name} goes over the top!`);
    // The scene needs time to show the fall before the banner names it: a slam of 1500 ms raises
    // it after 600 ms, and from 2250 ms on the delay stays at 900.
    if (ctx.scene) ctx.later(Math.min(900, 0.4 * ms), raise);
    else raise();
  } else if (held && !removed) {
    ctx.banner('SLAM', `${name} holds on at 1 · making an entrance`, colorOf(state, victim), 1400);
  } else {
    const note = `${name} ${MINUS}${removed}${held ? ' · held at 1 (entrance)' : ''} · ${stamina} left`;
    ctx.banner(mult === 3 ? 'BODY SLAM' : 'SLAM', note, colorOf(state, by), 1400);
  }
}

/**
 * `victims`, `stamina`, `removed`, `out` and `gone` run in parallel, so one index means the same
 * wrestler in all of them. That is why `lands` takes an index and not a seat.
 */
async function playSweep(ctx: Context, state: RingState, sweep: Sweep, kind: 'line' | 'splash'): Promise<void> {
  const { by, victims, stamina, removed, out, gone } = sweep;
  const lands = (index: number) => {
    const victim = victims[index];
    if (victim === undefined) return;
    const [left = 0, taken = 0] = [stamina[index], removed[index]];
    strike(ctx, by, victim, { stamina: left, removed: taken, out: !!out[index], gone: !!gone[index] });
  };
  const thrown = victims.filter((_, index) => out[index]);
  const title = kind === 'line' ? 'CLOTHESLINE' : 'BODY SPLASH';
  const toll = victims.map((victim, index) => `${nameOf(state, victim)} ${MINUS}${removed[index]}`).join(' · ');
  ctx.say(kind === 'line' ? 'Clothesline!' : 'Body splash!');
  ctx.banner(title, toll, colorOf(state, by), 1600);

  const { scene } = ctx;
  const options = { stamina, out, lands };
  const moment = kind === 'line' ? scene?.clothesline(by, victims, options) : scene?.bodySplash(by, victims, options);
  // A missing or zero moment falls back to the usual time, which is longer when somebody is thrown
  // out. The cap is 7000 here, above the default, as one sweep can have several victims.
  const ms = lasting(moment, thrown.length ? 1700 : 900, 7000);
  if (!scene) {
    ctx.setView(feat(kind, by, victims));
    sound(ctx, kind === 'line' ? 'clothesline' : 'splash');
    if (thrown.length) sound(ctx, 'land', 500);
    // In the flat picture all the victims are struck together, 280 ms after the feat begins.
    ctx.later(FLAT_BLOW_MS, () => {
      for (const index of victims.keys()) lands(index);
    });
  }
  if (thrown.length) {
    const names = thrown.map((victim) => nameOf(state, victim)).join(' & ');
    // With a scene the banner comes 0.55 of the way through, so a 2000 ms sweep raises it at 1100
    // ms, and never later than 1800.
    ctx.later(scene ? Math.min(1800, 0.55 * ms) : 700, () =>
      ctx.banner('OVER THE TOP', names, colorOf(state, thrown[0] ?? by), 2000),
    );
  }
  await ctx.wait(ms);
  const forGood = victims.filter((_, index) => gone[index]);
  // `scene.gone` is asked only after the sweep has played out. When this blow ended the match, the
  // step is left out and the next event follows at once.
  if (!state.over) await ctx.wait(longestGone(ctx, forGood));
}

/** Title and text for a dart that did nothing. */
function nothingLines(state: RingState, { why, n, victim, runin }: Extract<RingEvent, { t: 'nothing' }>) {
  // The run-in has to be tested first, since its text applies whatever `why` says. After the test
  // for a miss, `why` can only be a key of `fate`.
  if (runin) return ['NO RUNGS', 'Missed the board'] as const;
  if (why === 'miss') return ['MISS', 'Off the board'] as const;
  const fate = {
    ropes: 'is the ropes',
    own: 'is your own corner',
    ringside: `belongs to ${nameOf(state, victim ?? -1)}, ringside`,
  };
  return ['OFF THE ROPES', `${n} ${fate[why]}`] as const;
}

export const play = playEvents<RingState, Context>(
  {
    begin({ n, set }, ctx) {
      const death = set.sdRound ? ` · Sudden Death round ${set.sdRound}` : '';
      ctx.scene?.ringBell();
      flatSound(ctx, 'bell');
      ctx.banner('VUZ IZAZ AVUVID', `${n} wrestlers · ${set.stamina} Stamina${death}`, PINK, 2000);
      ctx.say('Vuz Izaz Avuvid! Ring the bell.');
      return 1500;
    },

    turn({ seat, kind }, ctx, state) {
      // Takes the last blow off the flat picture before the next visit.
      ctx.setView({ feat: null });
      if (kind === 'runin') {
        ctx.banner(`${nameOf(state, seat)} · RUN-IN`, 'One dart to climb the ladder', GOLD, 1200);
        ctx.say(`${nameOf(state, seat)}, run-in dart.`);
      }
      // The scene may take longer to turn to the wrestler, but the game is held up for at most 600
      // ms.
      return Math.min(ctx.scene?.turn(seat) ?? 0, 600);
    },

    async slam(slam, ctx, state) {
      const { by, victim, mult, stamina, out, gone } = slam;
      // Passed on as a callback, so that the stamina on show drops when the blow lands and not
      // when the event arrives.
      const lands = () => strike(ctx, by, victim, slam);
      const ms = lasting(ctx.scene?.slam(by, victim, { mult, stamina, out, lands }), out ? 1500 : 700);
      slamBanner(ctx, state, slam, ms);
      if (!ctx.scene) {
        ctx.setView(feat('slam', by, [victim]));
        sound(ctx, mult === 3 ? 'bodySlam' : 'slam');
        if (out) sound(ctx, 'land', 400);
        ctx.later(FLAT_BLOW_MS, lands);
      }
      await ctx.wait(ms);
      // Comes after the slam's own wait, so the farewell doesn't overlap the fall.
      if (gone && !state.over) await ctx.wait(ctx.scene?.gone(victim) ?? 0);
    },

    clothesline: (sweep, ctx, state) => playSweep(ctx, state, sweep, 'line'),
    splash: (sweep, ctx, state) => playSweep(ctx, state, sweep, 'splash'),

    nothing(event, ctx, state) {
      const [title, text] = nothingLines(state, event);
      ctx.banner(title, text, GREY, 1000);
      const ms = lasting(ctx.scene?.nothing(event.by), 500, 1600);
      if (ctx.scene) return ms;
      if (event.why === 'miss') ctx.sfx('oops');
      else sound(ctx, 'ropes');
      ctx.setView(feat('ropes', event.by));
      return ms;
    },

    climb({ seat, rungs, target }, ctx, state) {
      // Reads `ctx.view` when it is called and not when the event arrives, so changes made in
      // between are kept.
      const climbs = () => ctx.view && ctx.setView(withFigures(ctx.view, seat, { rungs }));
      ctx.banner('CLIMBING BACK', `${nameOf(state, seat)} · ${rungs} of ${target} rungs`, GOLD, 1400);
      const ms = lasting(ctx.scene?.climb(seat, rungs, target, climbs), 700, 2000);
      // With a scene the handler stops here: `climbs` is the scene's to call, and calling it here
      // as well would show the rung too early.
      if (ctx.scene) return ms;
      sound(ctx, 'climb');
      ctx.setView(feat('climb', seat));
      climbs();
      return ms;
    },

    runin({ seat, stamina, comebacks }, ctx, state) {
      // Place, stamina, comebacks and the emptied ladder change in one update, so the figure is
      // never shown in the ring with its old rungs.
      const returns = () =>
        ctx.view && ctx.setView(withFigures(ctx.view, seat, { stamina, comebacks, rungs: 0, where: 'ring' }));
      ctx.banner('RUN-IN', `${nameOf(state, seat)} is back in the ring on 1 Stamina`, colorOf(state, seat), 2000);
      ctx.say(`${nameOf(state, seat)} is back in the ring!`);
      const ms = lasting(ctx.scene?.runIn(seat, stamina, returns), 1200, 3200);
      if (ctx.scene) return ms;
      sound(ctx, 'runIn');
      ctx.setView(feat('runin', seat));
      returns();
      return ms;
    },

    async sudden({ gone }, ctx) {
      ctx.banner('SUDDEN DEATH', 'Damage doubled · no more run-ins · 2 rounds', RED, 2400);
      ctx.say('Sudden death! Damage doubled.');
      // Three strokes, 450 ms apart, and only where there is no scene.
      for (const ms of [0, 450, 900]) flatSound(ctx, 'bell', ms);
      ctx.setView({ sd: true });
      await ctx.wait(lasting(ctx.scene?.suddenDeath(), 1500, 2400));
      let view = ctx.view;
      // Each pass builds on the view of the one before, so all the seats go out in the single
      // `setView` below. Starting each time from `ctx.view` could lose the earlier ones.
      for (const seat of gone) view = view && { ...view, ...withFigures(view, seat, { where: 'gone' }) };
      if (view) ctx.setView({ w: view.w });
      await ctx.wait(longestGone(ctx, gone));
    },

    cap({ tied }, ctx) {
      ctx.scene?.ringBell();
      flatSound(ctx, 'bell');
      ctx.banner('FINAL BELL', tied ? 'Level on Stamina and damage' : 'Most Stamina wins', RED, 1800);
      return 1400;
    },

    tiebreak({ seats, again }, ctx, state) {
      flatSound(ctx, 'topRope');
      ctx.banner(again ? 'STILL LEVEL' : 'THROW-OFF', `${rivals(state, seats)} · one dart each`, GOLD, 2000);
      return 1200;
    },

    tbdart: (event, ctx, state) => tellThrow(ctx, event, nameOf(state, event.seat), colorOf(state, event.seat), true),

    win({ winner, how }, ctx, state) {
      const name = nameOf(state, winner);
      // Brings the view level with the final state before the celebration, whatever the earlier
      // events left on show.
      ctx.setView(restingView(state));
      ctx.banner('LAST ONE STANDING', `${name} ${WINS[how]}`, colorOf(state, winner), 3000);
      ctx.say(`${name} is the last one standing!`);
      flatSound(ctx, 'win');
      flatSound(ctx, 'confetti', 500);
      return lasting(ctx.scene?.celebrate(winner), 1500, 4500);
    },
  },
  ['turn', 'runin', 'sudden', 'tiebreak'],
  ['cap'],
);
