/*
 * Turns the events of the rules into banners, speech, sounds, view changes and movements of the 3D
 * scene. Each handler returns a time in milliseconds, often the length that the scene reports for
 * its move, with a fallback for play without a scene. The view carries the ribbon's place and the
 * ground pulled from one handler to the next, so the handlers rely on events arriving in the order
 * of play.
 */
import { clamp } from '../../../common/numbers';
import { signed } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import type { Effect } from '../kit/effects';
import { nameOf } from '../kit/players';
import type { KitContext } from '../kit/types';
import { other } from './logic';
import type { TugScene } from './scene';
import type { Team, TugState } from './state';
import { BUTTER, COLOR, gripOf, NEUTRAL, type TugView } from './view';

type Context = KitContext<TugState, TugScene, TugView>;

const SLIPPED = { butter: 'buttered', miss: 'off the board', bull: '', zone: 'outside the zone' };
/** The longest that the losers' bath holds up the results. */
const LONGEST_BATH_MS = 7000;

/**
 * A big heave wins over the amount, so the amount counts only without it: 3 or more booms, 2 hits,
 * and 1 or less thuds. The scene's own heave callback uses this too.
 */
export const heaveSound = (amount: number, big = false): Effect =>
  big ? 'cheer' : amount >= 3 ? 'boom' : amount === 2 ? 'hit' : 'thud';

/**
 * Never reset, so two heaves in a row by one team still get different ids. The flat view builds a
 * key from the id and restarts the pose when it changes.
 */
let efforts = 0;
const strain = (ctx: Context, team: Team, kind: 'heave' | 'big' | 'slip' | 'stomp') =>
  ctx.setView({ effort: { id: ++efforts, team, kind } });

/** Moves the ribbon with the pull, on the ground that the team has gained. */
function haul(ctx: Context, team: Team, marker: number, kind: 'heave' | 'big'): void {
  const { pulled, marker: from } = ctx.view ?? { pulled: [0, 0], marker: 0 };
  // The ribbon is positive towards the Smalls and negative towards the Talls, hence the absolute
  // value. A Talls' pull from 2 to -1 adds 3 to their total. A big heave is measured from where
  // the darts before it left the ribbon, so no ground counts twice.
  const gained = Math.abs(marker - from);
  strain(ctx, team, kind);
  ctx.setView({ marker, pulled: team ? [pulled[0], pulled[1] + gained] : [pulled[0] + gained, pulled[1]] });
}

export const play = playEvents<TugState, Context>(
  {
    visit({ team, seat, idx, lasttug }, ctx, state) {
      const sub = lasttug && team === 1 ? 'one dart' : gripOf(state, seat).label;
      ctx.banner(`${nameOf(state, seat)} to throw`, `${state.names[team]} · ${sub}`, COLOR[team], 1300);
      // Ends the last pose, or the old team would still be heaving while the next thrower steps
      // up.
      ctx.setView({ effort: null });
      return Math.max(ctx.scene?.setThrower(team, idx) ?? 0, 700);
    },

    dig({ team, on }, ctx, state) {
      const ms = ctx.scene?.digIn(team, on) ?? 0;
      // The scene is told when the stance ends too, but that gets no banner and no wait.
      if (!on) return 0;
      ctx.banner('DIG IN', `${state.names[team]}: first pull doubled`, COLOR[team], 1700);
      ctx.say('Dig in!');
      ctx.flatSfx('thud', 'drum');
      strain(ctx, team, 'stomp');
      return Math.max(ms, 1200);
    },

    dart(event, ctx, state) {
      const { team, seat, label, pull, marker, doubled, why } = event;
      // Has to come before the test for no pull: a pass also pulls 0, and SLIPPED has no wording
      // for it.
      if (why === 'skip') {
        ctx.banner('NO DART', `${nameOf(state, seat)} passes: pulls 0`, NEUTRAL, 1000);
        return 800;
      }
      if (!pull) {
        ctx.banner('SLIPPED!', `${label} · ${SLIPPED[why]}`, NEUTRAL, 1100);
        ctx.flatSfx('slide', 'oops');
        strain(ctx, team, 'slip');
        // A scene that answers 0 is treated like a missing one and gets 700, and a longer slip is
        // cut to 1100.
        return Math.min(ctx.scene?.slip(team) || 700, 1100);
      }
      const ms = ctx.scene?.pull(team, pull, marker) || 700;
      const sub = [`+${pull}`, doubled && 'DUG IN ×2', label].filter(Boolean).join(' · ');
      ctx.banner('HEAVE!', sub, COLOR[team], Math.max(1100, ms));
      ctx.flatSfx(heaveSound(pull));
      haul(ctx, team, marker, 'heave');
      return ms;
    },

    butter({ n, count }, ctx) {
      const ms = ctx.scene?.butter(count) ?? 0;
      // The scene has its butter count by now; without a number there is nothing to announce.
      if (n === null) return 0;
      ctx.banner('BUTTERED!', `${n} is slippery for the Talls`, BUTTER, Math.max(1300, ms - 300));
      ctx.flatSfx('splash', 'sparkle');
      return ms || 900;
    },

    big({ team, marker, total }, ctx, state) {
      const ms = ctx.scene?.pull(team, 1, marker, { big: true }) || 900;
      ctx.banner('BIG HEAVE', `${state.names[team]} pull ${total} this visit`, COLOR[team], Math.max(1400, ms));
      ctx.say('Big heave!');
      ctx.flatSfx('cheer');
      haul(ctx, team, marker, 'big');
      return ms;
    },

    toes({ team }, ctx, state) {
      ctx.banner('TOES IN THE CUSTARD', `${state.names[team]} are on the edge!`, COLOR[other(team)], 1700);
      ctx.sfx('slide', 'oops');
      return 1300;
    },

    cap({ marker }, ctx) {
      ctx.banner('FINAL WHISTLE', `Rope at ${signed(marker)}`, undefined, 1500);
      ctx.sfx('whistle');
      return 1400;
    },

    lasttug(_, ctx) {
      ctx.scene?.digIn(0, true);
      ctx.scene?.digIn(1, true);
      ctx.banner('LAST TUG', 'Dead level! One dart each, biggest pull wins', undefined, 2200);
      ctx.sfx('drum');
      ctx.say('Last tug!');
      return 2000;
    },

    ltTie(_, ctx) {
      ctx.banner('STILL LEVEL', 'Again with the next throwers', undefined, 1500);
      return 1300;
    },

    win({ team }, ctx, state) {
      // Sends the ribbon to the winners' own end, W for the Smalls and -W for the Talls, even if
      // the rope stood short of it.
      ctx.setView({ won: team, effort: null, marker: team ? -state.W : state.W });
      ctx.say(`${state.names[team]} win!`);
      // With a scene the SPLOSH banner waits for the first splash, which the scene's onSplash
      // callback announces. Without one it has to be shown here.
      if (!ctx.scene) {
        ctx.banner('SPLOSH!', `${state.names[team]} win!`, COLOR[team], 2200);
        ctx.sfx('splash', 'victory');
        return 2400;
      }
      ctx.scene.digIn(0, false);
      ctx.scene.digIn(1, false);
      // A celebration of 9000 is cut to 7000 and held for 7800 in all; one that reports nothing
      // gets 2000.
      return clamp(ctx.scene.celebrate(team) || 1200, 0, LONGEST_BATH_MS) + 800;
    },
  },
  ['visit', 'lasttug'],
  ['cap'],
);
