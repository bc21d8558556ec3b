/*
 * Shows what happens in the game with banners, sounds, spoken lines, changes to the view and, if
 * there is a scene, moves in it. A dart is told in the order in which the rules worked it out:
 * first the hop, then the traffic moving on, then a bump or the warning of a train. View changes
 * and scene calls go side by side, because the flat picture is drawn from the view alone. Where a
 * wait depends on the scene, a fixed number of milliseconds takes over without one.
 */
import { at } from '../../../common/lists';
import { joinedNames } from '../../../common/names';
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { colorOf, nameOf } from '../kit/players';
import type { KitContext } from '../kit/types';
import type { RoadScene } from './scene';
import type { AzorState, Bump, HopEvent, Square } from './state';
import { type Act, type AzorView, COLOR, type HedgehogView, hearsTrain, isLost, restingView } from './view';

type Context = KitContext<AzorState, RoadScene, AzorView>;

/**
 * How long the traffic takes to move on when there is no scene to tell.
 */
const STEP_MS = 460;

/**
 * Goes up with each act, so that the same act twice in a row still gets a new id. The flat view
 * uses the id as a key and 0 for no act, which is why counting starts at 1.
 */
let acts = 0;

/** Moves a hedgehog on the screen, and tells what it does. */
function show(ctx: Context, seat: number, kind: Act, changes: Partial<HedgehogView> = {}): void {
  // Only the hedgehog of this seat is copied; the others stay the same objects. Before there is a
  // view this is undefined, and the spread below then leaves `hogs` out.
  const hogs = ctx.view?.hogs.map((hog, index) => (index === seat ? { ...hog, ...changes } : hog));
  ctx.setView({ ...(hogs && { hogs }), act: { id: ++acts, seat, kind } });
}

/** The road as whoever throws next has it. It comes with their name, at the call. */
function turnTo(ctx: Context, { players, cur, phase }: AzorState): number {
  const { t } = at(players, cur);
  // Clearing the act matters for the flat view, which draws the steering arrows only while there
  // is none.
  ctx.setView({ seat: cur, clock: t, act: null });
  return ctx.scene?.focus(cur, t, phase !== 'hopoff') ?? 400;
}

const spot = ([row, col]: Square) => ({ row, col });

/** The hop itself, the bubble or the shrug: how long it takes. */
function throwShown(event: HopEvent, ctx: Context, state: AzorState): number {
  const { seat, kind, hops, to, from, moved, label, shields = 0, shieldGain } = event;
  const { scene } = ctx;
  const color = colorOf(state, seat);
  if (kind === 'shield') {
    // Without a gain the hedgehog already had two shields, so the number passed on is the same as
    // before.
    const [title, sub] = shieldGain
      ? ['BUBBLE SHIELD', `${nameOf(state, seat)} · bullseye`]
      : ['FULL OF BUBBLES', 'Two shields is the most'];
    ctx.banner(title, sub, COLOR.bubble, 1300);
    ctx.flatSfx('sparkle');
    show(ctx, seat, 'cheer', { shield: shields });
    // With `||` a scene that answers 0 also gets the short wait, not just one that answers
    // nothing.
    return scene ? scene.shield(seat, shields) || 300 : 500;
  }
  if (!moved) {
    // The outer bull on row 0 gives row -1, which the rules clamp to 0, so nothing moved although
    // the dart did hit.
    const onStart = kind === 'back' && from[0] === 0;
    if (onStart) ctx.banner('STAY PUT', 'Already on the start grass', color, 900);
    else ctx.banner('MISS', 'The traffic still moves', COLOR.quiet, 900);
    show(ctx, seat, 'shake');
    return scene ? scene.miss(seat) : 300;
  }
  // Here `hops` is the multiplier, or -1 for the outer bull: a treble leaps, a single or double
  // hops, and -1 goes back.
  const leaps = hops === 3;
  if (leaps) ctx.sfx('cheer');
  ctx.flatSfx(leaps ? 'whoosh' : 'pop');
  ctx.banner(leaps ? 'BIG LEAP' : hops < 0 ? 'BACK ONE' : 'HOP!', label, color, leaps ? 1200 : 900);
  show(ctx, seat, leaps ? 'leap' : hops < 0 ? 'back' : 'hop', spot(to));
  return scene ? scene.hop(seat, to, hops) : 500;
}

async function bumpShown(bump: Bump, { seat }: HopEvent, ctx: Context, state: AzorState): Promise<void> {
  const { scene } = ctx;
  const { to, kind, shields, lives } = bump;
  const name = nameOf(state, seat);
  // Must not be a test for truth: when the only bubble pops, `shields` is 0, and that is still a
  // float and not a lost hat.
  if (shields !== undefined) {
    ctx.banner('BUBBLE POP', `${name} floats to the grass`, COLOR.bubble, 1500);
    ctx.flatSfx('chime');
    show(ctx, seat, 'float', { ...spot(to), shield: shields });
    // The bubble has to arrive before it pops and the scene takes it off.
    await ctx.wait(scene ? scene.bubble(seat, to) || 700 : 900);
    ctx.flatSfx('pop');
    scene?.shield(seat, shields);
    return;
  }
  const splash = kind === 'splash';
  // False without hats to count and also at 0, so a hedgehog's last bump does not say how many are
  // left. With 2 it reads "2 hats left".
  const hatsLeft = !!lives && `${counted(lives, 'hat')} left`;
  if (splash) ctx.banner('SPLASH!', dotted(`${name} paddles back to the grass`, hatsLeft), COLOR.water, 1600);
  else ctx.banner('BOING!', dotted('Back to the grass', hatsLeft), COLOR.warning, 1600);
  ctx.flatSfx(splash ? 'splash' : 'oops');
  show(ctx, seat, splash ? 'splash' : 'boing', { ...spot(to), lives: lives ?? null });
  await ctx.wait(Math.max(900, scene ? scene.boing(seat, to, kind) : 0));
}

const winnersOf = (state: AzorState, seats: readonly number[]): string[] => seats.map((seat) => nameOf(state, seat));

export const play = playEvents<AzorState, Context>(
  {
    async dart(event, ctx, state) {
      const { seat, t0, t1, carry, bump, row, col } = event;
      // The view's clock still stands at `t0` here, so the hop is seen against the traffic it was
      // judged by.
      await ctx.wait(throwShown(event, ctx, state));
      // Time stands still only for a hop that reaches the finish; then there is no traffic or bump
      // to show.
      if (t1 === t0) return;
      const stepMs = ctx.scene?.step(t1) ?? STEP_MS;
      ctx.setView({ clock: t1 });
      // Who crashed on landing is knocked over at once. Anybody else first sees the traffic move,
      // and on a river is carried along with it.
      if (bump?.phase !== 'land') {
        if (carry) {
          ctx.scene?.carry(seat, carry);
          const hogs = ctx.view?.hogs.map((hog, index) => (index === seat ? { ...hog, ...spot(carry) } : hog));
          // The column may lie one beside the squares when a river takes the hedgehog off the
          // edge. The bump that follows brings it back.
          if (hogs) ctx.setView({ hogs });
        }
        await ctx.wait(stepMs);
      }
      if (bump) await bumpShown(bump, event, ctx, state);
      else if (!state.over && hearsTrain(state, [row, col], t1)) {
        ctx.flatSfx('bell');
        ctx.banner('CHOO CHOO!', 'Lights flashing: a train is coming next', COLOR.warning, 1300);
        await ctx.wait(500);
      }
    },

    finish({ seat, darts }, ctx, state) {
      const name = nameOf(state, seat);
      ctx.banner('ACROSS!', `${name} in ${counted(darts, 'dart')}`, colorOf(state, seat), 1800);
      ctx.flatSfx('fanfare');
      ctx.say(`${name} is across!`);
      show(ctx, seat, 'cheer', { finished: true });
      return Math.max(1200, ctx.scene?.finish(seat) ?? 0);
    },

    out({ seat, best }, ctx, state) {
      ctx.banner('WHAT A RUN!', `${nameOf(state, seat)} reached row ${best}`, colorOf(state, seat), 1800);
      ctx.flatSfx('chime');
      // The flat view hides whoever is out, unless the picture is about that hedgehog.
      ctx.setView({ hogs: ctx.view?.hogs.map((hog, index) => (index === seat ? { ...hog, out: true } : hog)) });
      return 1500;
    },

    turn({ seat, hopoff }, ctx, state) {
      const sub = hopoff ? 'Hop-off: one dart' : `Row ${at(state.players, seat).row}`;
      ctx.banner(`${nameOf(state, seat)} to throw`, sub, colorOf(state, seat), 1200);
      return turnTo(ctx, state);
    },

    round({ round }, ctx, state) {
      const { cap, players } = state;
      // Comes before the banner, so the road behind "ROUND 2" is already that of whoever throws
      // next, with their clock.
      turnTo(ctx, state);
      if (round < cap) ctx.banner(`ROUND ${round}`, `of ${cap}`, undefined, 1100);
      else ctx.banner('LAST ROUND!', players.length > 1 ? 'Furthest hedgehog wins' : 'Now or never', undefined, 1500);
      return round < cap ? 900 : 1300;
    },

    hopoff(_, ctx, state) {
      turnTo(ctx, state);
      ctx.banner('HOP-OFF!', 'One dart each: the biggest hop wins', COLOR.gold, 1800);
      ctx.sfx('drum');
      return 1500;
    },

    hopdart({ seat, score, label }, ctx, state) {
      ctx.banner(`${label} · ${score}`, nameOf(state, seat), colorOf(state, seat), 1100);
      ctx.sfx(score ? 'pop' : 'oops');
      show(ctx, seat, score ? 'cheer' : 'shake');
      return 1000;
    },

    win({ seats }, ctx, state) {
      const names = winnersOf(state, seats);
      if (isLost(state)) {
        ctx.banner('OUT OF ROUNDS', `${names[0]} reached row ${state.players[0]?.row}`, COLOR.warning, 2400);
        ctx.sfx('oops');
        // Leaves before the victory sound, the celebration and the resting view.
        return 1500;
      }
      const shared = names.length > 1;
      const title = `${names.join(' & ')} ${shared ? 'share it' : 'wins'}!`.toUpperCase();
      ctx.banner(title, '', colorOf(state, at(seats, 0)), 2400);
      ctx.say(`${joinedNames(names)} ${shared ? 'share the win' : 'wins'}!`);
      ctx.flatSfx('victory');
      ctx.setView(restingView(state));
      // A celebration longer than 1800 ms goes on without being waited for.
      return ctx.scene ? Math.min(1800, ctx.scene.celebrate(seats, restingView(state).clock)) : 900;
    },

    end({ seats, best }, ctx, state) {
      const names = joinedNames(winnersOf(state, seats));
      const sub = state.players.length > 1 ? `${names} went furthest` : 'Your best run';
      ctx.banner(`ROW ${best}!`, sub, COLOR.gold, 2400);
      ctx.flatSfx('victory');
      ctx.setView(restingView(state));
      ctx.scene?.celebrate(seats, restingView(state).clock);
      return 1800;
    },
  },
  ['round', 'turn', 'hopoff'],
);
