/*
 * Shows the events of the rules on the screen, with or without a scene. A stop resets the view, a
 * visit brings up the thrower, darts land one by one, and the end of the visit tells what was
 * found. The handlers change the view, drive the scene and put up banners, and a length of their
 * own stands in where there is no scene to give one. The view is changed step by step because the
 * state may hold more than the screen should tell yet.
 */
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { callNumber } from '../kit/call-number';
import { nameOf, rivals, tagOf } from '../kit/players';
import { type MomentSounds, playSounds } from '../kit/sounds';
import type { KitContext } from '../kit/types';
import { wayOf } from './directions';
import { addressOf } from './hud';
import type { PostScene } from './scene';
import { HONK, KNOCKS, STAMP, TOOT } from './sounds';
import type { Direction, PostEvent, PostState } from './state';
import { colorOf, GREEN, MUSTARD, ORANGE, type PostView, RED, restingView, tallies } from './view';
import { nameOfStop } from './villages';

type Context = KitContext<PostState, PostScene, PostView>;
type Thrown = Extract<PostEvent, { t: 'dart' }>;

const BANNER_MS = 1400;
const MOST_DART_MS = 1500;
const NIGHT_MS = { directions: 2200, none: 900 };
const TOTAL = { bullseye: 6, outer: 3 };

/**
 * Raised before use, so the first landing is 1 and two equal darts still differ. The flat view
 * keys its elements by it and keeps 0 for no hit.
 */
let landings = 0;

/** What a dart does: the scene's moment, or else its length, its sounds, and the banner. */
interface Moment {
  scene: (scene: PostScene) => number;
  ms: number;
  sounds: MomentSounds;
  banner?: readonly [title: string, line: string, color: string];
  say?: string;
}

/**
 * Nothing happens here yet: the scene's part is handed back as a function, and the dart handler
 * calls it only if there is a scene.
 */
function momentOf({ kind, seat, n, k, seg, mult, pts, dir, showDir }: Thrown): Moment {
  const village = nameOfStop(n);
  switch (kind) {
    case 'deliver': {
      const scene = (stage: PostScene) => stage.deliver(seat, k);
      // A k of 0 falls through to FIRST CLASS; a higher one is a plain delivery.
      if (k) return { scene, ms: 900, sounds: [['pop']], banner: ['DELIVERED', `+${pts} · ${village}`, GREEN] };
      const banner = ['FIRST CLASS', `+${pts} · ${village}`, MUSTARD] as const;
      return { scene, ms: 900, sounds: [['chime']], banner, say: 'First class' };
    }
    case 'extra':
      return {
        scene: (stage) => stage.extraPost(seat),
        ms: 500,
        sounds: [['coin']],
        banner: ['EXTRA POST', `+${pts}`, GREEN],
      };
    case 'depot': {
      // The scene gets the multiplier only if the dart scored, and 0 for one that brought nothing.
      const scene = (stage: PostScene) => stage.depot(seat, pts ? mult : 0);
      if (pts === TOTAL.bullseye) {
        const banner = ['DEPOT BULLSEYE', `+${pts}`, MUSTARD] as const;
        return { scene, ms: 1600, sounds: [['bell'], ['victory', 300]], banner, say: 'Depot bullseye' };
      }
      if (pts) return { scene, ms: 900, sounds: [['bell']], banner: ['OUTER BULL', `+${pts}`, MUSTARD] };
      return { scene, ms: 400, sounds: [['already']] };
    }
    default: {
      // A next-door hit whose direction is not to be shown is played just as a wrong one, without
      // banner or knocks. A seg of 0 splashes.
      if (kind !== 'next' || !showDir || !dir) {
        return { scene: (stage) => stage.wrong(seg, showDir), ms: 400, sounds: [[seg ? 'already' : 'splash']] };
      }
      const banner = ['NEXT DOOR', `+${pts} · ${wayOf(dir)}`, ORANGE] as const;
      return {
        scene: (stage) => stage.nextDoor(seg),
        ms: 700,
        sounds: KNOCKS,
        banner,
        say: 'Next one along',
      };
    }
  }
}

/** "1: 1 door anticlockwise". */
const shortWay = (dir: Direction): string => (dir.kind === 'coast' ? dir.text : `${dir.hit}: ${wayOf(dir)}`);

export const play = playEvents<PostState, Context>(
  {
    async stop({ kind, n, order }, ctx, state) {
      const { stop, road, way, played } = restingView(state);
      // Whatever the last stop left behind goes here: the landed dart, the arrows and the returned
      // parcel. Tallies and flags stay as they were.
      ctx.setView({ stop, road, way, played, order, pos: 0, landed: null, arrows: [], returned: false });
      ctx.scene?.mark(state.flags, played);
      ctx.flatSfx(TOOT);
      const first = order.length > 1 && `${nameOf(state, order[0] ?? 0)} first`;
      if (kind === 'depot') ctx.banner('SORTING OFFICE', 'Final stop · outer bull 3 · bullseye 6', MUSTARD, 1900);
      else ctx.banner('NEW ADDRESS', dotted(addressOf(Number(n)), first), MUSTARD, 1900);
      // A dart that came quickly may have moved the round on.
      if (state.read && !ctx.behind) {
        if (n === 'depot') ctx.say('Back to the sorting office');
        else callNumber(ctx, n, `${n}. ${nameOfStop(n)}`);
      }
      // Waits 1500 ms at least, also without a scene.
      return ctx.wait(Math.max(ctx.scene?.gotoStop(n, order) ?? 0, 1500));
    },

    sudden({ seats }, ctx, state) {
      ctx.sfx('drum');
      ctx.banner('SUDDEN DEATH', `${rivals(state, seats)} · one village decides`, undefined, 2000);
      ctx.say('Sudden death');
      return 2000;
    },

    visit({ seat, first, n, glow }, ctx, state) {
      ctx.setView({ pos: state.pos, landed: null, arrows: [], returned: false });
      // The first visit of a stop needs no change of thrower and no banner, since the stop event
      // has just given the scene its order. The glow is set either way.
      const ms = first ? 0 : (ctx.scene?.setThrower(seat) ?? 0);
      ctx.scene?.glow(glow);
      if (first) return 0;
      const where = n === 'depot' ? nameOfStop(n) : addressOf(n);
      ctx.banner(`${nameOf(state, seat)} to throw`, where, colorOf(seat), 1200);
      return Math.max(ms, 700);
    },

    async dart(event, ctx, state) {
      const { seat, kind, seg: hit, pts, dir, showDir, glowOn } = event;
      const { scene, ms, sounds, banner, say } = momentOf(event);
      // Calling the scene's part starts it and gives its length. The sounds of the moment are
      // played below only without a scene, which has callbacks for its own.
      const takes = ctx.scene ? scene(ctx.scene) : ms;
      const landed = { id: ++landings, seat, kind, hit, pts };
      // Only the score moves on now. The full tallies wait for the end of the visit, so that the
      // found count does not run ahead of the telling.
      ctx.setView({ landed, tallies: countedSoFar(ctx, state), arrows: dir && showDir ? [dir] : [] });
      if (!ctx.scene) playSounds(ctx, sounds);
      if (glowOn) ctx.scene?.glow(true);
      if (banner) {
        const [title, line, color] = banner;
        ctx.banner(title, dotted(tagOf(state, seat), line), color, BANNER_MS);
      }
      if (say) ctx.say(say);
      // The length is cut at 1500 before the pause is added: a flat depot bullseye of 1600 waits
      // 1500 + 500 = 2000 ms, a wrong dart 400 + 150 = 550.
      await ctx.wait(Math.min(takes, MOST_DART_MS) + (banner ? 500 : 150));
    },

    async visitEnd({ seat, n, rts, dirs, flash }, ctx, state) {
      if (n === 'depot') return ctx.wait(300);
      ctx.scene?.glow(false);
      if (flash) {
        // A coast direction has no village to start an arrow from, so it is left out here, though
        // the banner still lists it.
        ctx.setView({ flash: true, arrows: dirs.filter(({ kind }) => kind !== 'coast') });
        ctx.scene?.glow('flash');
        if (dirs.length) ctx.banner('DIRECTIONS', dirs.map(shortWay).join(' · '), MUSTARD, NIGHT_MS.directions);
        await ctx.wait(dirs.length ? NIGHT_MS.directions : NIGHT_MS.none);
      }
      // Here the found counts and flags catch up with the rules, after the directions have been
      // read and before a parcel goes back.
      ctx.setView({ flash: false, tallies: tallies(state), flags: state.flags, arrows: [] });
      if (!rts) return;
      ctx.setView({ returned: true, landed: null });
      ctx.flatSfx(STAMP, HONK);
      ctx.banner('RETURN TO SENDER', dotted(tagOf(state, seat), addressOf(n)), RED, 1500);
      // Takes 1100 ms without a scene and never more than 2400 with one.
      await ctx.wait(Math.min(ctx.scene?.returnToSender(seat) ?? 1100, 2400));
    },

    halfway({ played, of }, ctx) {
      ctx.flatSfx('fanfare');
      ctx.banner('HALFWAY ROUND', `${played} of ${of} stops played`, MUSTARD, 2000);
      return ctx.scene?.halfway() ?? 1600;
    },

    over({ winner }, ctx, state) {
      const { score = 0, found, stopsPlayed } = state.players[winner] ?? {};
      const points = counted(score, 'point');
      // Without a tag for the winner the banner tells the points and what was found, instead of
      // naming who won.
      const wins = tagOf(state, winner) && `${nameOf(state, winner)} wins`;
      ctx.setView({ winner, landed: null, arrows: [] });
      ctx.sfx('victory');
      const line = wins ? `${wins} with ${points}` : `${points} · found ${found}/${stopsPlayed}`;
      ctx.banner('ROUND COMPLETE', line, colorOf(winner), 2400);
      ctx.say(wins || 'Round complete');
      return Math.min(ctx.scene?.celebrate(winner) ?? 1600, 4200);
    },
  },
  ['stop', 'sudden', 'visit'],
);

/** A dart changes the score at once; what was found is told when the visit ends. */
const countedSoFar = ({ view }: Context, { players }: PostState): PostView['tallies'] =>
  players.map(({ score }, seat) => ({ found: 0, stopsPlayed: 0, ...view?.tallies[seat], score }));
