/*
 * Acts out the game's events one by one through banners, speech, sounds, the 2D view and, if there
 * is one, the scene. Handlers return a number or a promise, and lengths reported by the scene
 * replace the fixed fallbacks used without it. Pushes go through shove, which moves the ram first
 * and lets the position and tallies follow after the wait. The running tallies live in the view,
 * so each new count builds on what the view holds at that moment.
 */
import { clamp } from '../../../common/numbers';
import { playEvents } from '../../show/play-events';
import { nameOf } from '../kit/players';
import type { KitContext } from '../kit/types';
import { heading, other } from './logic';
import type { GateScene } from './scene';
import type { GateState, Team } from './state';
import { AMBER, COLOR, type GateView, GOLD, NAME, restingView } from './view';

type Context = KitContext<GateState, GateScene, GateView>;

const GREY = '#9a958a';
/** By the size of a push. */
export const HEAVE_SOUNDS = ['thud', 'boom', 'hit'] as const;
/**
 * Gives an index into HEAVE_SOUNDS: a push of 2 gives 0 (thud), 3 to 5 give 1 (boom), and 6 or
 * more give 2 (hit).
 */
const sizeOf = (amount: number) => (amount >= 6 ? 2 : amount >= 3 ? 1 : 0);

/**
 * Shared by heaves and slips and only ever counted up, so two equal efforts in a row still have
 * different ids and the crew can tell them apart.
 */
let efforts = 0;
const effort = (kind: 'heave' | 'slip') => ({ id: ++efforts, kind });

/**
 * The ram goes to its new place at once, while pos and the counted tallies wait until ms have
 * passed, so the numbers change when the push has landed. Clearing effort in the same update ends
 * the heaving pose.
 */
async function shove(ctx: Context, to: number, ms: number, counted?: Partial<GateView>): Promise<void> {
  ctx.setView({ ram: to, effort: effort('heave') });
  await ctx.wait(ms);
  ctx.setView({ pos: to, effort: null, ...counted });
}

/** The team's pushes with this one. */
const withPush = ({ view }: Context, team: Team, amount: number): Partial<GateView> => ({
  pushed: [(view?.pushed[0] ?? 0) + (team === 0 ? amount : 0), (view?.pushed[1] ?? 0) + (team === 1 ? amount : 0)],
});

/**
 * Adds the dart to the team's total and to the visit. A dart from the seat already in the view
 * extends its list, so [3, 2] and a miss become [3, 2, 0]; another seat starts a new list.
 */
function withDart(ctx: Context, { team, seat, amount }: { team: Team; seat: number; amount: number }) {
  const { visit } = ctx.view ?? {};
  const before = visit?.seat === seat ? visit.pushes : [];
  return { ...withPush(ctx, team, amount), visit: { seat, pushes: [...before, amount] } };
}

/**
 * Leaves the slip effort in the view; the next shove, turn or win replaces it.
 */
function slip(ctx: Context, team: Team): number {
  ctx.flatSfx('oops');
  ctx.setView({ effort: effort('slip') });
  // With || a scene length of 0 also becomes 700, unlike the ?? used elsewhere in the handlers.
  // Longer slips are cut to 900.
  return Math.min(ctx.scene?.slip(team) || 700, 900);
}

function proclaim(ctx: Context, team: Team, line: string, ms: number): void {
  ctx.banner(`${NAME[team]} WINS`, line, COLOR[team], ms);
  ctx.say(`${NAME[team]} wins!`);
}

export const play = playEvents<GateState, Context>(
  {
    round({ round, sweet, finalStart }, ctx) {
      if (finalStart) {
        ctx.sfx('drum');
        ctx.banner('FINAL HEAVE', 'Every push doubled', AMBER, 2000);
        ctx.say('Final heave!');
        ctx.setView({ light: 'dusk' });
        return Math.min(ctx.scene?.finalHeave(true) ?? 900, 1600);
      }
      // The first round gets no banner and no pause. The final start is tested before this, so it
      // is announced whatever the round number.
      if (round === 1) return 0;
      ctx.banner(`ROUND ${round}`, sweet.length ? `Sweet Spot ${sweet.join(' · ')}` : '', undefined, 1300);
      return 900;
    },

    turn({ team, seat, sudden }, ctx, state) {
      const name = nameOf(state, seat);
      if (sudden) ctx.banner(name, `${NAME[team]} · one dart`, COLOR[team], 1200);
      else ctx.banner(`${name} to throw`, `${NAME[team]} team`, COLOR[team], 1200);
      ctx.setView({ turn: team, effort: null });
      return Math.max(ctx.scene?.setTurn(team) ?? 0, 300);
    },

    dart({ team, seat, amount, label, sweet, final, to }, ctx) {
      // Worked out before the push starts, but for a real push it is handed to shove to be shown
      // later. A miss has nothing to wait for and shows it at once.
      const counted = withDart(ctx, { team, seat, amount });
      if (!amount) {
        ctx.setView(counted);
        ctx.banner('SLIPPED', 'No push', GREY, 1100);
        return slip(ctx, team);
      }
      if (sweet) {
        ctx.sfx('horn');
        ctx.banner('SWEET SPOT', `${label} · HEAVE +${amount}`, GOLD, 1300);
      } else ctx.banner(`HEAVE +${amount}`, final ? `${label} · DOUBLED` : label, COLOR[team], 1100);
      ctx.flatSfx(HEAVE_SOUNDS[sizeOf(amount)]);
      return shove(ctx, to, ctx.scene?.push(team, to, { amount, sweet }) ?? 650, counted);
    },

    clean({ team, amount, to }, ctx) {
      ctx.sfx('drum');
      ctx.banner('CLEAN HEAVE', `Bonus +${amount}`, GOLD, 1500);
      const ms = ctx.scene?.push(team, to, { amount, bonus: true }) ?? 800;
      return shove(ctx, to, ms, withPush(ctx, team, amount));
    },

    gate({ gate }, ctx) {
      ctx.sfx('bell');
      ctx.banner('AT THE GATE', `${NAME[gate]} gate under attack`, COLOR[other(gate)], 1500);
      ctx.say('At the gate!');
      return 1000;
    },

    sudden(_, ctx) {
      ctx.sfx('thud');
      ctx.banner('SUDDEN HEAVE', 'Level on 0 · one dart each, Red first', GOLD, 2200);
      ctx.say('Sudden heave!');
      ctx.setView({ light: 'hush' });
      return Math.min(ctx.scene?.sudden(true) ?? 800, 1600);
    },

    sduel({ team, seat, amount, label, pos }, ctx, state) {
      ctx.banner(amount ? `HEAVE +${amount}` : 'SLIPPED', `${nameOf(state, seat)} · ${label}`, COLOR[team], 1200);
      if (!amount) return slip(ctx, team);
      ctx.flatSfx('boom');
      return shove(ctx, pos, ctx.scene?.push(team, pos, { amount }) ?? 700);
    },

    tie({ amount }, ctx) {
      ctx.banner('LEVEL', `Both pushed ${amount} · next players`, undefined, 1300);
      return 1200;
    },

    async win({ team, how }, ctx, state) {
      const loser = NAME[other(team)];
      // The light is taken from the resting view of the state, which ends a special light set
      // earlier in the view, such as hush.
      ctx.setView({ won: { team, how }, effort: null, light: restingView(state).light });
      if (how === 'position') {
        ctx.scene?.celebrate(team, 'position');
        ctx.sfx('horn', 'cheer');
        ctx.flatSfx('victory');
        proclaim(ctx, team, `Ram on ${loser.toLowerCase()}’s half`, 2400);
        return ctx.wait(1800);
      }
      // The signed end of the track that the winner pushes towards: a heading of -1 on a track of
      // 20 gives -20.
      const gate = heading(team) * state.track;
      const ms = ctx.scene?.smash(team) ?? 900;
      // Without a scene nothing else takes the ram to the gate, so the view puts it there
      // directly, with no shove.
      if (!ctx.scene) ctx.setView({ pos: gate, ram: gate });
      ctx.flatSfx('sunk', 'boom');
      // The banner time and the wait are limited separately: a smash of 900 shows the banner for
      // 1600 but waits 900, and one of 4000 gives 2600 and 3200.
      ctx.banner('GATE SMASHED', `${loser} gate down`, COLOR[team], clamp(ms, 1600, 2600));
      await ctx.wait(Math.min(ms, 3200));
      ctx.scene?.celebrate(team, 'smash');
      ctx.sfx('victory');
      proclaim(ctx, team, how === 'sudden' ? 'Sudden Heave' : 'Gate smashed', 2200);
      return ctx.wait(1200);
    },
  },
  ['round', 'turn', 'sudden'],
);
