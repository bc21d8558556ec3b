/*
 * Turns the events of the rules into banners, speech, sounds and view changes, with a scene or in
 * the flat view. What a dart does goes through `show`, which gives `moment` a scene version, a
 * flat version and one `lands` callback, so that the view and the banner change together when the
 * dart's effect can be seen. A march runs in stages instead: the crabs step, the arrivals are met
 * one after another, and the bucket comes last. Handlers return the milliseconds to allow, or a
 * promise that ends when they are done.
 */
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { moment } from '../kit/landing';
import { colorOf, nameOf } from '../kit/players';
import { playSounds } from '../kit/sounds';
import { beachAt, HIGH_TIDE, KIND } from './coast';
import { FARTHEST } from './logic';
import type { BeachScene } from './scene';
import { type Impact, SOUNDS } from './sounds';
import type { Arrival, BeachEvent, BeachState } from './state';
import {
  ALARM,
  type BeachView,
  CORAL,
  type Context,
  DEEP_SEA,
  GOLD,
  GREY,
  laneColors,
  laneKey,
  type Moment,
  SAND,
  SEA,
  withArrival,
  withCrabs,
  withFlood,
  withHits,
  withStep,
} from './view';

/**
 * Narrows the event union by its `t` tag, so `EventOf<'strike'>` has the fields of that event
 * alone.
 */
type EventOf<Kind> = Extract<BeachEvent, { t: Kind }>;
/**
 * Spread straight into `ctx.banner`, so the order of the parts must match its parameters.
 */
type Banner = readonly [title: string, sub: string, color: string, ms: number];

/** Until the first crab is at the wall, and from one to the next. */
const MARCH = { firstMs: 1150, nextMs: 550, emptyMs: 900, bucketMs: 2900 };
/** The 2D view's share of the same times. */
const FLAT_PACE = 0.6;

/**
 * Never set back while the page lives. The flat view uses the id as a key, so two splashes in a
 * row mount two elements instead of keeping the first.
 */
let moments = 0;
/**
 * The lane is tested against undefined because lane 0 is a real lane and a plain truth test would
 * drop it.
 */
const stage = (ctx: Context, kind: Moment, lane?: number) =>
  ctx.setView({ moment: { id: ++moments, kind, ...(lane !== undefined && { lane }) } });

interface Show {
  /** With a scene, which calls `lands` when what has changed can be seen. */
  scene(scene: BeachScene, lands: () => void): number;
  /** Without one. */
  flat: { ms: number; impact: Impact; kind?: Moment; lane?: number };
  /**
   * Shown at the landing, so it must already be worded when the event starts.
   */
  banner: Banner;
  changes?: (view: BeachView) => Partial<BeachView>;
}

/**
 * The same `lands` serves both ways of playing, so a change made there holds with and without a
 * scene.
 */
const show = (ctx: Context, { scene, flat, banner, changes }: Show): Promise<void> =>
  moment(ctx, {
    scene,
    flat: { ms: flat.ms, sounds: SOUNDS[flat.impact] },
    lands() {
      // A scene shows its own ball or water, so the moment is staged for the flat view alone.
      if (!ctx.scene && flat.kind) stage(ctx, flat.kind, flat.lane);
      // The view is read at the landing, not when the event began, so the changes build on what is
      // on show by then.
      if (ctx.view && changes) ctx.setView(changes(ctx.view));
      ctx.banner(...banner);
    },
  });

/**
 * A scene reports its impacts through `onImpact`, which already plays their sounds; playing them
 * here too would double them.
 */
const flatSound = (ctx: Context, impact: Impact): void => {
  if (!ctx.scene) playSounds(ctx, SOUNDS[impact]);
};

/**
 * The cases run from rare to common, and the first that fits wins. A treble that removes two crabs
 * is a skewer, even if a third is only hurt. With one crab removed, that crab is named, wherever
 * it stands among the hits. Otherwise the first hit is named with the toughness it has left.
 */
function strikeBanner({ hits, nipped, bull, label }: EventOf<'strike'>): Banner {
  const [first] = hits;
  if (!first) return ['NOTHING THERE', 'No crabs on the beach', GREY, 1000];
  if (nipped > 1) return ['SKEWER!', `${nipped} crabs with one ${bull ? 'beach ball' : 'dart'} · ${label}`, GOLD, 1500];
  const removed = hits.find((hit) => hit.removed);
  if (removed) {
    const from = removed.step === 1 ? ' from the wall' : '';
    return ['NIPPED!', `${KIND[removed.kind]} gone${from} · ${label}`, CORAL, 1300];
  }
  return ['BONK!', `${KIND[first.kind]} down to ${first.hp} · ${label}`, laneColors(first.lane).deep, 1100];
}

/**
 * Follows the same order as the banner: 2 nipped is a skewer, 1 is nipped, hits without a nip are
 * a knock, and no hits sound like a full lane.
 */
const strikeImpact = ({ hits, nipped }: EventOf<'strike'>): Impact =>
  nipped > 1 ? 'skewer' : nipped ? 'nipped' : hits.length ? 'knock' : 'full';

/** One crab at the wall. */
function meetWall(ctx: Context, arrival: Arrival): void {
  if (!ctx.view) return;
  // Kept in a variable because the banner below takes the number of flags left from these changes.
  const changes = withArrival(ctx.view, arrival);
  ctx.setView(changes);
  const key = laneKey(arrival.lane);
  const held = arrival.result === 'sandbag';
  flatSound(ctx, held ? 'spent' : 'flag');
  if (held) ctx.banner('SANDBAG SPENT', `Lane ${key} held`, SAND, 1100);
  else {
    const left = counted(changes.flags ?? 0, 'flag');
    ctx.banner('FLAG DOWN', `A crab reached the wall in lane ${key} · ${left} left`, ALARM, 1400);
  }
  ctx.scene?.arrive(arrival.id, held ? 'sandbag' : 'flag');
}

/**
 * The bucket tips for 1250 ms before the view floods, so the crabs don't move ahead of the water.
 * The two waits add up to `bucketMs`: 1250 + 1650 = 2900 with a scene, or 750 + 990 = 1740 at the
 * flat pace.
 */
async function emergency(ctx: Context, pace: number): Promise<void> {
  await ctx.glance();
  ctx.banner('EMERGENCY BUCKET', 'The last flag is saved · every crab washed back a step', GOLD, 2400);
  ctx.say('Emergency bucket!');
  ctx.scene?.emergency();
  flatSound(ctx, 'tip');
  await ctx.wait(1250 * pace);
  flatSound(ctx, 'pour');
  if (!ctx.scene) stage(ctx, 'pour');
  if (ctx.view) ctx.setView(withFlood(ctx.view, FARTHEST));
  await ctx.wait((MARCH.bucketMs - 1250) * pace);
}

export const play = playEvents<BeachState, Context>(
  {
    // The view is emptied first, and the opening crabs enter with their spawn event. Without this
    // they could be on the beach before they leave the surf.
    begin({ beach, flags, V }, ctx) {
      const { name, what } = beachAt(beach);
      ctx.setView({ crabs: [] });
      ctx.banner(name.toUpperCase(), dotted(counted(V, 'visit'), counted(flags, 'flag'), what), CORAL, 2200);
      ctx.say(`Rezuvorove Vadaz. ${name}.`);
      return ctx.scene ? 1200 : 900;
    },

    spawn({ crabs, opening }, ctx) {
      if (ctx.view) ctx.setView(withCrabs(ctx.view, crabs));
      flatSound(ctx, 'spawn');
      // The opening crabs get no banner, which leaves the one with the beach's name standing.
      if (!opening) ctx.banner('NEW CRABS', `${counted(crabs.length, 'crab')} out of the surf`, SEA, 1100);
      return ctx.scene?.spawn(crabs) ?? 500;
    },

    tide({ phase, quiet }, ctx) {
      // The scene hears of a quiet tide too, with its second argument false, so it has the right
      // phase although nothing is announced and no time is taken.
      const ms = ctx.scene?.tide(phase, !quiet);
      if (quiet) return 0;
      if (phase < HIGH_TIDE) ctx.banner('TIDE’S TURNING', 'More crabs on the way', SEA, 1700);
      else {
        flatSound(ctx, 'high');
        ctx.banner('HIGH TIDE', 'The sea is coming in · bigger waves of crabs', DEEP_SEA, 2200);
        ctx.say('High tide!');
      }
      if (!ctx.scene) stage(ctx, 'tide');
      return ms ?? 900;
    },

    turn({ seat, vi, V }, ctx, state) {
      // `vi` counts from 0. The first visit passes silently after the beach's own banner, and a
      // `vi` of 1 reads "Visit 2".
      if (!vi) return 0;
      ctx.banner(`${nameOf(state, seat)} to throw`, `Visit ${vi + 1} of ${V}`, colorOf(state, seat), 1100);
      return 400;
    },

    miss(_, ctx) {
      return show(ctx, {
        scene: (scene, lands) => scene.miss(lands),
        flat: { ms: 300, impact: 'splash', kind: 'splash' },
        banner: ['SPLASH', 'Off the board', GREY, 800],
      });
    },

    strike(event, ctx) {
      const { hits, lane, seat, nipped } = event;
      if (nipped > 1) ctx.say('Skewer!');
      return show(ctx, {
        scene: (scene, lands) => scene.strike(hits, lane, lands),
        flat: { ms: 450, impact: strikeImpact(event), kind: 'ball', lane: hits[0]?.lane },
        banner: strikeBanner(event),
        // 'pop' marks crabs removed by a dart, where a big wave passes 'wash'.
        changes: (view) => withHits(view, hits, seat, 'pop'),
      });
    },

    sandbag({ lane, count, label }, ctx) {
      return show(ctx, {
        scene: (scene, lands) => scene.sandbag(lane, count, lands),
        flat: { ms: 400, impact: 'sandbag', kind: 'ball', lane },
        banner: ['SANDBAG', `Lane ${laneKey(lane)} now has ${count} · ${label}`, SAND, 1200],
        // The count comes from the event and isn't added to the old one, so applying it twice
        // gives the same lane.
        changes: ({ sandbags }) => ({ sandbags: sandbags.map((bags, index) => (index === lane ? count : bags)) }),
      });
    },

    full({ lane, count }, ctx) {
      return show(ctx, {
        // An empty list of hits lets the dart land in the lane without touching a crab. The view
        // has nothing to change.
        scene: (scene, lands) => scene.strike([], lane, lands),
        flat: { ms: 400, impact: 'full', kind: 'ball', lane },
        banner: ['LANE FULL', `Lane ${laneKey(lane)} already has ${count} sandbags`, GREY, 1100],
      });
    },

    wave({ hits, nipped, seat }, ctx) {
      ctx.say('Big wave!');
      const sub = hits.length ? `Every crab takes 1 · ${nipped} washed away` : 'Nothing on the beach to wash away';
      return show(ctx, {
        scene: (scene, lands) => scene.bigWave(hits, lands),
        flat: { ms: 900, impact: 'wave', kind: 'wave' },
        banner: ['BIG WAVE!', sub, SEA, 2000],
        changes: (view) => withHits(view, hits, seat, 'wash'),
      });
    },

    // The crabs step together before the first arrival is met. Two arrivals with a scene take 1150
    // + 2 × 550 = 2250 ms, besides the glances.
    async march({ arrivals, bucket }, ctx) {
      if (ctx.view) ctx.setView({ ...withStep(ctx.view), moment: null });
      ctx.scene?.march();
      flatSound(ctx, 'march');
      const pace = ctx.scene ? 1 : FLAT_PACE;
      if (!arrivals.length) return ctx.wait(MARCH.emptyMs * pace);
      await ctx.wait(MARCH.firstMs * pace);
      for (const arrival of arrivals) {
        // Arrivals the bucket saves from are left to `emergency`, which deals with them in one go
        // after the others.
        if (arrival.result === 'bucket') continue;
        await ctx.glance();
        meetWall(ctx, arrival);
        await ctx.wait(MARCH.nextMs * pace);
      }
      if (bucket) await emergency(ctx, pace);
      return undefined;
    },

    async gull({ id, from, to }, ctx) {
      flatSound(ctx, 'gull');
      const way = `A crab is carried from lane ${laneKey(from)} to lane ${laneKey(to)}`;
      ctx.banner('SEAGULL!', way, '#f3efe6', 1800);
      // Looks the crab up in the current view at each call, because the view may have been
      // replaced during the wait between the two.
      const move = (changes: { lane?: number; carried?: boolean }) => {
        const crabs = ctx.view?.crabs.map((crab) => (crab.id === id ? { ...crab, ...changes } : crab));
        if (crabs) ctx.setView({ crabs });
      };
      const ms = ctx.scene?.gull(id, to) ?? 1200;
      // The lane changes at the start of the flight, and `carried` stays set until it ends, so the
      // gull is drawn along the way.
      move({ lane: to, carried: true });
      await ctx.wait(ms);
      move({ carried: false });
    },

    end({ won, stars, flags, heldOut, V }, ctx) {
      const ms = ctx.scene?.celebrate(won, stars);
      flatSound(ctx, won ? 'castle' : 'picnic');
      // Staged with a scene as well, unlike the other moments here.
      stage(ctx, won ? 'won' : 'lost');
      if (won) ctx.banner('CASTLE STANDS', dotted(`${counted(flags, 'flag')} flying`, '★'.repeat(stars)), GOLD, 3200);
      else ctx.banner('CRAB PICNIC', `Held out for ${heldOut} of ${V} visits`, CORAL, 3200);
      ctx.say(won ? 'The castle stands!' : 'Crab picnic!');
      return ms ?? 1500;
    },
  },
  ['tide', 'turn'],
  [],
  ['march'],
);
