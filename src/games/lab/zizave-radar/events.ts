/*
 * Plays the rules' events to the players one after another: banner, speech, sound, picture and the
 * pause each needs. The state passed in is already at the end of the step, so the handlers take
 * chips and totals from the event and move the view forward themselves. With a 3D scene, its
 * returned lengths set most of the pace and its callbacks make the sounds; without one, fixed
 * times and `flatSound` take over. Every act put into the view gets a new id, which is how the
 * flat picture knows to play it.
 */
import { playEvents } from '../../show/play-events';
import type { Effect } from '../kit/effects';
import { told } from '../kit/landing';
import { nameOf } from '../kit/players';
import type { KitContext } from '../kit/types';
import { BIG } from './logic';
import type { RadarScene } from './scene';
import type { RadarState } from './state';
import { colorOf, GOLD, type RadarView, SEA } from './view';

export type Context = KitContext<RadarState, RadarScene, RadarView>;

const FLAT_MS = 500;
/** By then the chips are eaten, though the gull may still be at it. */
const EATEN_MS = 900;

/**
 * Below BIG, 20 chips give the coin and 19 the pop. The 3D scene's `onChips` uses the same choice,
 * so both pictures sound alike.
 */
export const chipSound = (chips: number): Effect => (chips >= BIG ? 'sparkle' : chips >= 20 ? 'coin' : 'pop');

/** With a scene, its callbacks make these sounds at the moment that they belong to. */
function flatSound(ctx: Context, ...effects: Effect[]): void {
  // Without this test a dart would be heard twice while a scene runs, once from here and once from
  // the scene's callback.
  if (!ctx.scene) ctx.sfx(...effects);
}

const everybody = (state: RadarState, seats: readonly number[]): string =>
  seats.map((seat) => nameOf(state, seat)).join(' & ');

/**
 * Shared by the whole module and only ever counted up, so two equal acts in a row, such as two
 * splashes of one gull, still differ by id.
 */
let acts = 0;
const act = (seat: number, kind: NonNullable<RadarView['act']>['kind'], figure = '') => ({
  act: { id: ++acts, seat, kind, figure },
});

export const play = playEvents<RadarState, Context>(
  {
    helpings({ ids }, ctx, state) {
      if (!ids.length) return 0;
      ctx.banner('DOUBLE HELPINGS', `${everybody(state, ids)}: ×2 chips this round`, GOLD, 2000);
      ctx.say('Double helpings!');
      flatSound(ctx, 'bell');
      return 1500;
    },

    async dart(event, ctx, state) {
      const { seat, chips, sausage, bonus, doubled, big, total, fill } = event;
      // A dart that was not thrown takes no time and leaves the picture as it is.
      if (event.skipped) return;
      const name = nameOf(state, seat);
      const twice = doubled ? ' · ×2' : '';
      if (event.miss) {
        ctx.setView(act(seat, 'splash'));
        flatSound(ctx, 'splash');
        await ctx.wait(ctx.scene?.miss(seat) ?? FLAT_MS);
        ctx.banner('SPLASH', `${name}: a chip for the fish`, SEA, 1100);
        await told(ctx, state, 700);
        return;
      }
      const ms = ctx.scene?.feed(seat, { chips, fill, sausage, bonus, doubled, big }) ?? FLAT_MS;
      // Only the thrower's number moves, to the total the event carries. Copying the state's chips
      // instead would give away darts of the same step that are not told yet.
      const eaten = ctx.view?.chips.map((now, at) => (at === seat ? total : now));
      ctx.setView({ chips: eaten, ...act(seat, big ? 'gulp' : 'eat', `+${chips}`) });
      flatSound(ctx, ...(sausage ? (['fanfare'] as const) : []), chipSound(chips), ...(big ? (['thud'] as const) : []));
      // The banner waits for the eating, not for the whole movement: a feed of 1350 ms is awaited
      // for 900, and the other 450 go to `ctx.beside`. Flat, it is 500 and 0.
      const eatenMs = Math.min(ms, EATEN_MS);
      ctx.beside(ms - eatenMs);
      await ctx.wait(eatenMs);
      // Tested before the sausage, so a big helping with a sausage gets one banner that names
      // both.
      if (big) {
        ctx.banner(
          'BIG GULP',
          `+${chips} chips${sausage ? ' with the sausage' : ''}${twice}`,
          colorOf(state, seat),
          1500,
        );
        ctx.say('Big gulp!');
      } else if (sausage) {
        ctx.banner('BATTERED SAUSAGE!', `+${bonus} · ${chips} chips${twice}`, GOLD, 1500);
      } else ctx.banner('CHIPS!', `+${chips}${twice}`, colorOf(state, seat), 1000);
      await told(ctx, state, big || sausage ? 1200 : 900);
    },

    async full({ seat }, ctx, state) {
      const name = nameOf(state, seat);
      ctx.banner('FULL UP!', `${name}’s tummy is full`, colorOf(state, seat), 2200);
      ctx.say(`${name} is full up!`);
      flatSound(ctx, 'oops', 'cheer');
      ctx.setView(act(seat, 'burp'));
      ctx.beside(ctx.scene?.full(seat) ?? 900);
      // A gull on its way to its deckchair would leave the railing with the crown on.
      await (state.over ? ctx.allSeen() : ctx.wait(1200));
    },

    peck({ ids, again }, ctx, state) {
      ctx.banner('PECK-OFF', `${again ? 'Still level! ' : ''}${everybody(state, ids)}: one dart each`, GOLD, 2200);
      ctx.say('Peck off!');
      flatSound(ctx, 'drum');
      return ctx.scene?.peckOff(ids) ?? 1200;
    },

    async peckDart({ seat, label, chips, miss, skipped, fill }, ctx, state) {
      if (skipped) return;
      // Peck darts earn no sausage, bonus or doubling, so the scene is told just the chips and the
      // fill.
      const ms = miss ? ctx.scene?.miss(seat) : ctx.scene?.feed(seat, { chips, fill });
      flatSound(ctx, miss ? 'splash' : chipSound(chips));
      ctx.setView(miss ? act(seat, 'splash') : act(seat, 'eat', String(chips)));
      await ctx.wait(ms ?? FLAT_MS);
      // Zero chips become an empty string and drop out, so a miss shows no number.
      const line = [nameOf(state, seat), label, chips || ''].filter(Boolean).join(' · ');
      ctx.banner(miss ? 'SPLASH' : 'PECK!', line, colorOf(state, seat), 1100);
      await ctx.wait(400);
    },

    win({ seat }, ctx, state) {
      const name = nameOf(state, seat);
      ctx.banner('KING OF THE PIER', name, GOLD, 2600);
      ctx.say(`${name} is king of the pier!`);
      flatSound(ctx, 'victory');
      ctx.setView({ won: seat, act: null });
      // A long celebration holds up the telling for 4 seconds at most.
      return ctx.scene ? Math.min(ctx.scene.celebrate(seat), 4000) : 1200;
    },
  },
  ['end', 'round', 'helpings', 'visit', 'peck', 'peckVisit'],
);
