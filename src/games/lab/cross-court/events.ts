/*
 * Turns the events of the rules into what is seen and heard: poses, ball and score in the view,
 * moments of the 3D scene, sounds, speech and banners. A handler either waits by itself or returns
 * the milliseconds that the show should last. The state may already be further on than the show,
 * so the view keeps the old ball, score and court until a handler replaces them. The order within
 * a handler therefore matters: swing first, wait for the flight, then land the ball.
 */
import { clamp } from '../../../common/numbers';
import { playEvents } from '../../show/play-events';
import type { Effect } from '../kit/effects';
import { ballOn, VUDUR } from './court';
import type { CourtScene } from './scene';
import type { CourtEvent, CourtState, Side } from './state';
import { CORAL, type Context, colorOf, nameOf, posesOf, YELLOW } from './view';

/** With so many players somebody waits for every second that is shown. */
const LONG_QUEUE = { players: 5, pointMs: 1500, holderMs: 1100, challengerMs: 1000 };

/**
 * One moment told for both kinds of display. `scene` starts it in 3D and answers how long it lasts
 * there.
 */
interface Moment {
  scene(scene: CourtScene): number;
  /** In 2D: how long it takes, and what the scene's callbacks would sound. */
  flatMs: number;
  /**
   * Left out where the handler sounds through `ctx.sfx` itself, as `ace`, `winner` and `miss` do.
   */
  flatSound?: Effect;
}

/** Starts a moment and answers its length. */
function begin(ctx: Context, { scene, flatMs, flatSound }: Moment): number {
  // Called with or without a scene, so keeping quiet in 3D is up to `flatSfx`.
  if (flatSound) ctx.flatSfx(flatSound);
  return ctx.scene ? scene(ctx.scene) : flatMs;
}

type Sent = Extract<CourtEvent, { t: 'serve' | 'return' | 'vudur' }>;

/** The ball has come down where the shot has sent it. */
function land(ctx: Context, { T, width, shot }: Sent): void {
  // The zone is worked out from target and width: 20 and 5 give 12, 5, 20, 1, 18. Call it after
  // the wait, or the ball shows before it has flown.
  ctx.setView({ ball: ballOn(T, width), shot, poses: ['ready', 'ready'] });
}

/**
 * About the number of players, not about a long rally.
 */
const isLong = ({ players }: CourtState): boolean => players.length >= LONG_QUEUE.players;
const swing = (ctx: Context, side: Side) => ctx.setView({ poses: posesOf(side, 'hit') });
const placeText = ({ width, T }: Sent): string => `${width} wide on ${T}`;
const capitals = (state: CourtState, seat: number): string => nameOf(state, seat).toUpperCase();

export const play = playEvents<CourtState, Context>(
  {
    ready({ side, seat, second }, ctx, state) {
      ctx.setView({ ball: null, shot: 0, shaken: false, poses: ['ready', 'ready'] });
      // Without a scene there is nothing to wait for. With one, the show goes on after 700 ms at
      // the latest, even if the scene reports more.
      const ms = ctx.scene?.ready(side) ?? 0;
      if (second) ctx.banner('SECOND SERVE', nameOf(state, seat), colorOf(state, seat), 1100);
      return Math.min(ms, 700);
    },

    async serve(event, ctx, state) {
      const { side, seat, width, labels, aim, middle } = event;
      swing(ctx, side);
      await ctx.wait(
        begin(ctx, { scene: (scene) => scene.serve(side, { width, labels, aim }), flatMs: 500, flatSound: 'pop' }),
      );
      land(ctx, event);
      // Set for a serve that went to the middle, which needs a word on why the ball is on 20.
      if (!middle) return;
      ctx.banner('DOWN THE MIDDLE', 'Ball on 20', colorOf(state, seat), 1300);
      await ctx.wait(700);
    },

    async ace({ side, seat }, ctx, state) {
      swing(ctx, side);
      ctx.sfx('whoosh');
      // No `land` here: nobody returns an ace, and the `point` that follows clears the ball.
      await ctx.wait(begin(ctx, { scene: (scene) => scene.serve(side, { ace: true }), flatMs: 500 }));
      ctx.sfx('cheer');
      ctx.say('Ace');
      ctx.banner('ACE!', nameOf(state, seat), colorOf(state, seat), 1600);
      await ctx.wait(1200);
    },

    async fault({ side, n }, ctx) {
      swing(ctx, side);
      const kind = n === 1 ? 'net' : 'long';
      await ctx.wait(begin(ctx, { scene: (scene) => scene.fault(side, kind), flatMs: 300, flatSound: 'thud' }));
      // The second fault stays without a banner, because `doubleFault` has its own.
      if (n > 1) return;
      ctx.banner('FAULT', 'Second serve', CORAL, 1100);
      await ctx.wait(500);
    },

    doubleFault({ seat }, ctx, state) {
      ctx.sfx('thud');
      ctx.later(260, () => ctx.sfx('oops'));
      ctx.say('Double fault');
      ctx.banner('DOUBLE FAULT', nameOf(state, seat), CORAL, 1500);
      return 1100;
    },

    waste({ side }, ctx) {
      ctx.scene?.waste(side);
      ctx.sfx('already');
      // Stays set until the next `ready` or `point` clears it.
      ctx.setView({ shaken: true });
      return 250;
    },

    async return(event, ctx, state) {
      const { side, seat, quality, name, width, labels, aim, line } = event;
      swing(ctx, side);
      await ctx.wait(
        begin(ctx, {
          scene: (scene) => scene.return(side, quality, { width, labels, aim, line }),
          flatMs: 550,
          flatSound: line ? 'hit' : 'pop',
        }),
      );
      land(ctx, event);
      if (line) {
        ctx.flatSfx('sparkle');
        ctx.sfx('cheer');
      }
      ctx.banner(name, placeText(event), colorOf(state, seat), 1200);
      await ctx.wait(line ? 800 : 500);
    },

    longRally(_, ctx) {
      ctx.sfx('drum');
      ctx.say('Long rally');
      ctx.banner('LONG RALLY', 'Every zone is narrower now', YELLOW, 1500);
      return 1000;
    },

    async winner({ side, seat }, ctx, state) {
      swing(ctx, side);
      // Goes through the scene's return with full quality and the `winner` flag, but sets no new
      // ball, as the rally ends here.
      await ctx.wait(begin(ctx, { scene: (scene) => scene.return(side, 1, { winner: true }), flatMs: 500 }));
      ctx.sfx('bell', 'cheer');
      ctx.say('Winner');
      ctx.banner('WINNER!', `${nameOf(state, seat)} hits the bullseye`, colorOf(state, seat), 1700);
      await ctx.wait(1200);
    },

    miss({ side }, ctx) {
      swing(ctx, side);
      ctx.sfx('oops');
      return begin(ctx, { scene: (scene) => scene.miss(side), flatMs: 400 });
    },

    async vudur(event, ctx, state) {
      const { quality, width, labels, aim } = event;
      // Vudur plays on side 1, so the event needs no side.
      swing(ctx, 1);
      await ctx.wait(
        begin(ctx, {
          scene: (scene) => scene.return(1, quality, { width, labels, aim }),
          flatMs: 500,
          flatSound: 'pop',
        }),
      );
      land(ctx, event);
      ctx.banner('VUDUR RETURNS', placeText(event), colorOf(state, VUDUR), 1000);
      await ctx.wait(400);
    },

    breakdown({ why, n }, ctx, state) {
      ctx.setView({ poses: ['ready', 'slump'] });
      const ms = begin(ctx, { scene: (scene) => scene.breakdown(), flatMs: 600, flatSound: 'sunk' });
      const line = why === 'reach' ? 'Too tight to get back' : `Shot ${n} wears it out`;
      ctx.banner('VUDUR BREAKS DOWN', line, colorOf(state, VUDUR), 1600);
      return Math.min(ms, 1600);
    },

    point({ side, seat, score }, ctx, state) {
      const { view } = ctx;
      if (view) {
        // Adds to the score on show instead of copying the state, which may already count later
        // darts. With [0, 0] and seat 1 this gives [0, 1]. Vudur's seat is -1 and matches no
        // player, so its point goes to `vudur`.
        const pts = view.pts.map((points, player) => points + Number(player === seat));
        const vudur = view.vudur + Number(seat === VUDUR);
        ctx.setView({ pts, vudur, ball: null, shot: 0, shaken: false, poses: posesOf(side, 'cheer', 'slump') });
      }
      const ms = begin(ctx, { scene: (scene) => scene.point(side), flatMs: 900, flatSound: 'cheer' });
      // The court on show comes first, since the state may already have the next challenger on it.
      const [left, right] = (view?.court ?? state.court).map((player) => nameOf(state, player));
      const line = `${left} ${score[0]} · ${score[1]} ${right}`;
      ctx.banner(`POINT ${capitals(state, seat)}`, line, colorOf(state, seat), clamp(ms, 1600, 2400));
      // The 900 ms of 2D become 1500 here, while the banner gets 1600. From five players on it is
      // 1500 whatever the scene takes.
      return isLong(state) ? LONG_QUEUE.pointMs : clamp(ms, 1500, 2400);
    },

    serveChange({ seat }, ctx, state) {
      ctx.banner(`${capitals(state, seat)} TO SERVE`, 'Change of serve', colorOf(state, seat), 1200);
      return 900;
    },

    stepOff({ seat, run }, ctx, state) {
      ctx.sfx('chime');
      const line = `${run} in a row · back of the queue`;
      ctx.banner(`${capitals(state, seat)} STEPS OFF`, line, colorOf(state, seat), 1600);
      return 1300;
    },

    enter({ side, seat, role }, ctx, state) {
      // Only the side that is entered changes. The other seat is taken from the court on show, so
      // one entrance doesn't reveal the next.
      const { court } = ctx.view ?? state;
      ctx.setView({
        court: side ? [court[0], seat] : [seat, court[1]],
        holder: state.holder,
        poses: ['ready', 'ready'],
      });
      const [name, color] = [nameOf(state, seat), colorOf(state, seat)];
      // A scene that takes 2900 ms holds up the show for 2600, or with five players for 1100 or
      // 1000, depending on the role. The 600 ms of 2D stay below all of these.
      const ms = begin(ctx, { scene: (scene) => scene.enter(side, { name: name.toUpperCase(), color }), flatMs: 600 });
      ctx.flatSfx('slide');
      ctx.later(350, () => ctx.sfx('fanfare'));
      ctx.say('New challenger');
      ctx.banner('NEW CHALLENGER', name, color, 1500);
      return Math.min(ms, isLong(state) ? LONG_QUEUE[`${role}Ms`] : 2600);
    },

    match({ side, seat }, ctx, state) {
      ctx.setView({ poses: posesOf(side, 'cheer', 'slump') });
      const ms = begin(ctx, { scene: (scene) => scene.celebrate(side), flatMs: 900 });
      ctx.flatSfx('victory');
      ctx.sfx('cheer');
      ctx.say('Game, set and match');
      ctx.banner('GAME, SET, MATCH', nameOf(state, seat), colorOf(state, seat), 2600);
      return Math.min(ms, 2600);
    },
  },
  ['serveChange', 'enter', 'ready'],
  [],
  ['vudur'],
);
