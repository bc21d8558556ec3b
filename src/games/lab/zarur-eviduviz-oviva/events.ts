/*
 * Plays the events of a dart as banners, sounds, spoken words and changes of the view, spaced out
 * by waits. The view's figures are set here step by step, so what is seen lags behind the game's
 * state and catches up when the goat lands. A climb runs beside the flow of events, and handlers
 * that need the goat in its place wait for allSeen first. With a scene, the length of a movement
 * comes from the scene and is capped; without one, the fixed times of the 2D view count.
 */
import { range } from '../../../common/numbers';
import { playEvents } from '../../show/play-events';
import { throwersLine } from '../kit/class/page';
import { colorOf, nameOf, verbFor } from '../kit/players';
import type { KitContext } from '../kit/types';
import type { Gait, MountainMoments } from './scene/moments';
import type { GoatsEvent, GoatsState, Kind } from './state';
import { GOLD, type MountainView, SKY, type Stir } from './view';

export type Context = KitContext<GoatsState, MountainMoments, MountainView>;
type EventOf<Type> = Extract<GoatsEvent, { t: Type }>;
type Banner = [title: string, sub: string, color: string, ms: number];

/** The 2D view's own times. */
const FLAT_MS = { reveal: 400, leap: 750, hop: 340, shake: 700, joy: 650, summit: 900 };
/** The longest that a goat holds up the rest. */
const READING_MS = 1200;
/**
 * Caps on the lengths that the scene gives for its movements, so that a long one cannot hold up
 * the game.
 */
const LONGEST_MS = { climb: 2400, rope: 2800, summit: 2600 };

/** A bull's ledges are hopped like those of the right side. */
const gaitOf = (kind: Kind): Gait => (kind === 'got' || kind === 'close' ? kind : 'side');

/** Each ledge that a goat lands on. */
export function hopSound(ctx: Pick<Context, 'sfx'>, gait: Gait): void {
  // The gaits 'got' and 'rope' land without a sound here; a hit has its chime once the goat has
  // arrived.
  if (gait === 'close') ctx.sfx('pop');
  if (gait === 'side') ctx.sfx('tick');
}

let stirs = 0;
/**
 * The id is new each time, because the mountain uses it as a key: the same goat making the same
 * move twice still starts its animation afresh.
 */
const stir = (team: number, how: Stir['how']): Stir => ({ id: ++stirs, team, how });

/**
 * Gives a new array with one seat changed. Without figures it stays empty, and a seat beyond the
 * end changes nothing.
 */
const moved = (figures: readonly number[] = [], seat: number, now: number): number[] =>
  figures.map((figure, index) => (index === seat ? now : figure));

/** The goat gets to its ledge, in whichever view there is. */
async function climb(ctx: Context, team: number, to: number, gait: Gait, mostMs: number): Promise<void> {
  const { scene, view } = ctx;
  const from = view?.stand[team] ?? 0;
  if (scene) {
    // The scene moves the goat by itself, so the view's ledge is set once, after the wait, and not
    // for each hop.
    await ctx.wait(Math.min(scene.climb(team, to, gait), mostMs));
    ctx.setView({ stand: moved(ctx.view?.stand, team, to) });
    return;
  }
  // A goat that is already at the top has no ledge left to go to, so it jumps for joy on the spot.
  if (to === from) {
    ctx.setView({ stir: stir(team, 'joy') });
    await ctx.wait(FLAT_MS.joy);
    return;
  }
  // From ledge 0 to 3, 'got' is one leap of 750 ms, while the other gaits take ledges 1, 2 and 3
  // at 340 ms each.
  for (const ledge of gait === 'got' ? [to] : range(from + 1, to)) {
    ctx.setView({ stand: moved(ctx.view?.stand, team, ledge), stir: stir(team, gait) });
    await ctx.wait(gait === 'got' ? FLAT_MS.leap : FLAT_MS.hop);
    hopSound(ctx, gait);
  }
}

async function stayPut(ctx: Context, team: number): Promise<void> {
  // A scene calls onShake for this sound, which is why only the flat view is asked for it here.
  ctx.flatSfx('oops');
  ctx.setView({ stir: stir(team, 'shake') });
  await ctx.wait(Math.min(ctx.scene?.noClimb(team) ?? FLAT_MS.shake, LONGEST_MS.climb));
}

function outcome({ kind, climb: ledges, q, label, skipped }: EventOf<'climb'>): Banner {
  // A dart that was given up has no throw to name, so these words replace its label.
  const dart = skipped ? 'Dart not thrown' : label;
  switch (kind) {
    case 'got':
      return [`GOT IT! ${q.fact}`, `+${ledges} ledges · ${dart}`, '#3ddc84', 1600];
    case 'close':
      return ['SO CLOSE', `${q.fact} · +${ledges} · ${dart}`, '#ffd21f', 1400];
    case 'side':
      return ['RIGHT SIDE', `${q.fact} · +${ledges} · ${dart}`, SKY, 1400];
    case 'bull':
      return [ledges === 2 ? 'BULLSEYE' : 'OUTER BULL', `${q.fact} · +${ledges}`, '#ff8a1e', 1400];
    case 'none':
      return [q.fact, skipped ? dart : 'No climb this time', '#9fb4c2', 1400];
  }
}

export const play = playEvents<GoatsState, Context>(
  {
    // The first summit may end the game before every child has thrown.
    raised({ to }, ctx) {
      ctx.banner(`ROUNDS RAISED TO ${to}`, undefined, undefined, 2200);
      return 1800;
    },

    async turn({ team, round, throwers, first, newRound }, ctx, state) {
      // The sign prefers a solved question to the current one, so the old one must go before the
      // new one can show.
      ctx.setView({ solved: null });
      if (first || newRound) {
        ctx.banner(`ROUND ${round} OF ${state.rounds}`, '', undefined, 1200);
        await ctx.wait(1100);
      }
      ctx.banner(`${nameOf(state, team)} to throw`, throwersLine(throwers), colorOf(state, team), 1400);
      await ctx.wait(900);
    },

    ask({ q, team, thrower }, ctx, state) {
      ctx.setView({ solved: null });
      ctx.sfx('bell');
      ctx.banner(q.text, `Thrower ${thrower}`, colorOf(state, team), 1300);
      return 300;
    },

    async climb(event, ctx, state) {
      // The goat stands on `to`, while `total` goes on counting past the summit: 19 ledges and 3
      // more give 20 and 22 on a mountain of 20.
      const { q, team, kind, to, total } = event;
      ctx.setView({ solved: q });
      ctx.say(q.speak);
      await ctx.wait(ctx.scene?.reveal(q.text, q.fact) ?? FLAT_MS.reveal);
      ctx.banner(...outcome(event));
      // The goat climbs on while the next question comes up.
      const moves = event.climb ? climb(ctx, team, to, gaitOf(kind), LONGEST_MS.climb) : stayPut(ctx, team);
      // Totals and closing sounds wait for the landing. The totals are read from the view at that
      // moment, not when the climb starts.
      ctx.beside(
        moves.then(() => {
          ctx.setView({ totals: moved(ctx.view?.totals, team, total) });
          if (kind === 'got') ctx.sfx('chime', 'sparkle');
          if (kind === 'side' || kind === 'bull') ctx.sfx('ping');
        }),
      );
      // In the flat view the next event comes 400 + 1200 = 1600 ms after the dart, even if a goat
      // is still moving.
      await ctx.wait(READING_MS);
      // Nothing may overtake the last climb, or the final whistle would come before the goat has
      // landed.
      if (state.over) await ctx.allSeen();
    },

    async rope({ team, climb: ledges, to, total }, ctx, state) {
      // The third dart's climb must be over, since the rope's climb starts from the ledge that the
      // view holds.
      await ctx.allSeen();
      ctx.sfx('cheer');
      const sub = `${nameOf(state, team)}: all three darts climbed`;
      ctx.banner(`ROPE BONUS +${ledges}`, sub, colorOf(state, team), 1800);
      const moves = climb(ctx, team, to, 'rope', LONGEST_MS.rope);
      ctx.beside(moves.then(() => ctx.setView({ totals: moved(ctx.view?.totals, team, total) })));
      await ctx.wait(READING_MS);
      if (state.over) await ctx.allSeen();
    },

    async summit({ team, first }, ctx, state) {
      await ctx.allSeen();
      const name = nameOf(state, team);
      const [plants, reaches] = [verbFor([name], 'plants', 'plant'), verbFor([name], 'reaches', 'reach')];
      // The flag belongs to the first goat at the top, and later ones leave it where it is.
      if (first) ctx.setView({ flag: team });
      ctx.setView({ stir: stir(team, 'joy') });
      ctx.flatSfx('fanfare');
      ctx.banner(
        'SUMMIT!',
        `${name} ${first ? `${plants} the flag` : `${reaches} the top too`}`,
        colorOf(state, team),
        1800,
      );
      ctx.say(`${name} ${reaches} the summit!`);
      await ctx.wait(Math.min(ctx.scene?.summit(team) ?? FLAT_MS.summit, LONGEST_MS.summit));
    },

    async over({ winners }, ctx, state) {
      const named = winners.map((seat) => nameOf(state, seat));
      const names = named.join(' & ');
      const wins = winners.length > 1 ? 'share the win' : verbFor(named, 'wins', 'win');
      ctx.setView({ solved: null, stir: null, won: winners });
      ctx.sfx('whistle');
      ctx.later(500, () => ctx.sfx('victory'));
      ctx.scene?.celebrate(winners, 'TOP OF THE TABLE');
      ctx.banner(
        'TOP OF THE TABLE',
        `${names} ${wins}`,
        winners[0] === undefined ? GOLD : colorOf(state, winners[0]),
        2800,
      );
      ctx.say(`Top of the table: ${names} ${wins}!`);
      await ctx.wait(2400);
    },
  },
  ['turn', 'ask'],
);
