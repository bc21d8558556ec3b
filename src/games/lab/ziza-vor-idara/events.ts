/*
 * Plays the orchard game's events on screen: each handler turns one event into changes of the
 * view, sounds, banners, speech and calls to the 3D scene. The rules' state may be further on than
 * the event, so what is shown is built from the view and the event, and the state serves mainly
 * for names. The scene can be absent, and then fixed times stand in for its own. Where a handler
 * waits before it changes the view, the numbers change only once the movement has been seen.
 */
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { told } from '../kit/landing';
import { nameOf } from '../kit/players';
import type { OrchardState } from './state';
import { type Act, type Context, GOLD, GOOSE, GREEN, GREY, type OrchardView, PALE, SKY } from './view';

/**
 * Taken apart kind by kind. `Omit` on the whole union would keep just the fields that every act
 * has, and lose `n` and `apples`.
 */
type Played = Act extends infer One ? (One extends Act ? Omit<One, 'id'> : never) : never;

const apples = (count: number): string => counted(count, 'apple');
const APPLE_GAP_MS = 120;
/** By then the score says so, at the latest. */
const BANKED_MS = 1300;

/**
 * Counts on over all games, so no two acts share an id. The flat view uses the id as a key, and
 * the same act twice in a row still plays twice.
 */
let acts = 0;

/** The 2D gardener goes to the bush, and the act plays there. */
function act(ctx: Context, played: Played): void {
  // Acts without a bush, such as a bull or a miss, leave `at` alone, and the gardener stays where
  // they are.
  ctx.setView({ flash: undefined, act: { ...played, id: ++acts } as Act, ...('n' in played && { at: played.n }) });
}

/** The dart shows together with what it did, or BANK would offer the basket without it. */
function land(ctx: Context, label: string, changes: Partial<OrchardView>): void {
  const throws = [...(ctx.view?.throws ?? []), label];
  // One call for everything, so no drawing comes between the dart and its result.
  ctx.setView({ throws, visitDart: throws.length, ...changes });
}

const revealedNow = (ctx: Context, state: OrchardState, numbers: readonly number[]): number[] => {
  // A bush can be in both lists, when the goose was spotted there and is then hit. The set keeps
  // it once.
  const seen = [...(ctx.view?.revealed ?? []), ...numbers];
  // Clockwise like the state's, which may be at the next orchard already.
  return [...new Set(seen)].sort((a, b) => state.revealed.indexOf(a) - state.revealed.indexOf(b));
};

function turn(ctx: Context, seat: number, total: number): number {
  // Without a bush the flat view's gardener walks home.
  ctx.setView({ cur: seat, basket: 0, throws: [], visitDart: 0, at: null });
  return Math.min(ctx.scene?.turn(seat, { total }) ?? 0, 1200);
}

export const play = playEvents<OrchardState, Context>(
  {
    round({ round, rounds, order }, ctx, state) {
      const first = round === 1;
      ctx.setView({ round, order, picked: {}, feathers: [], revealed: [], act: null });
      if (!first) ctx.flatSfx('chime');
      // The first round finds the orchard fresh, so the scene isn't asked for a new one.
      const ms = first ? 0 : (ctx.scene?.newRound() ?? 0);
      const moved = `The goose has moved · ${nameOf(state, order[0] ?? 0)} throws first`;
      ctx.banner(
        round === rounds ? 'LAST ROUND' : `ROUND ${round}`,
        first ? 'The goose is hiding somewhere' : moved,
        GREEN,
        1600,
      );
      return Math.max(ms, first ? 900 : 1300);
    },

    visit: ({ seat, total }, ctx) => turn(ctx, seat, total),
    poVisit: ({ seat, total }, ctx) => turn(ctx, seat, total),

    async pick({ seat, label, n, apples: count, feather, golden, basket }, ctx, state) {
      act(ctx, { t: 'pick', seat, n, apples: count });
      ctx.flatSfx('already');
      // Three apples thud at 0, 120 and 240 ms, while the scene is already playing.
      for (let apple = 0; apple < count; apple++) ctx.later(apple * APPLE_GAP_MS, () => ctx.flatSfx('thud'));
      await ctx.wait(ctx.scene?.pick(n, count, { feather, basket }) ?? 400);
      // Read after the wait, so the new bush is added to the view as it is by then.
      const { picked, feathers = [] } = ctx.view ?? {};
      land(ctx, label, { basket, picked: { ...picked, [n]: count }, feathers: feather ? [...feathers, n] : feathers });
      // A golden bush with a feather gets the golden banner alone, but its feather has been put in
      // the view above.
      if (golden) {
        ctx.flatSfx('sparkle');
        ctx.banner('GOLDEN BUSH', `+${count} apples from bush ${n}`, GOLD, 1700);
        ctx.say('Golden bush!');
      } else if (feather) {
        ctx.flatSfx('ping');
        ctx.banner('FEATHER!', `+${apples(count)} · the goose is next to ${n}`, PALE, 1700);
        ctx.say('A feather!');
      } else ctx.banner('RUSTLE', `+${apples(count)}`, GREEN, 1100);
      await told(ctx, state, golden || feather ? 1100 : 800);
    },

    async windfall({ seat, label, n, basket }, ctx, state) {
      act(ctx, { t: 'windfall', seat, n, apples: 1 });
      ctx.flatSfx('pop');
      await ctx.wait(ctx.scene?.windfall(n, { basket }) ?? 400);
      // `picked` stays as it is: this apple counts for the basket and not for the bush.
      land(ctx, label, { basket });
      ctx.banner('WINDFALL', `+1 apple from bush ${n}`, GREEN, 1100);
      await told(ctx, state, 800);
    },

    async goosed({ seat, label, n, lost = 0, keep, wellies, po }, ctx, state) {
      const name = nameOf(state, seat);
      act(ctx, { t: 'goosed', seat, n, lost });
      // The goose shows at once, while the basket keeps its old number until the scene has played.
      land(ctx, label, { revealed: revealedNow(ctx, state, [n]) });
      if (!po) {
        // Counted on the view's own copy, as the state may be ahead. A goosing in the play-off
        // isn't counted here.
        const players = ctx.view?.players.map((one, at) => (at === seat ? { ...one, goosed: one.goosed + 1 } : one));
        ctx.setView({ players });
      }
      ctx.flatSfx('horn', 'whoosh');
      const dropped = lost ? `${name} drops ${apples(lost)}` : `${name}’s basket was empty`;
      const kept = wellies ? `Wellies on: ${name} keeps ${keep} of ${lost}` : dropped;
      ctx.banner('HONK! GOOSED!', po ? `${name}: 0 in the play-off` : kept, GOOSE, 2000);
      ctx.say('Honk! Goosed!');
      await ctx.wait(ctx.scene?.goosed(n, { keep }) ?? 600);
      // What is left after the spill: 0, or what the Wellies saved. The short wait lets it be read
      // before the next event.
      ctx.setView({ basket: keep });
      await ctx.wait(250);
    },

    async bull({ seat, label, kind, reveal, apples: count, basket }, ctx, state) {
      act(ctx, { t: 'bull', seat });
      ctx.flatSfx('splash');
      if (reveal.length) ctx.later(300, () => ctx.flatSfx('dive'));
      await ctx.wait(ctx.scene?.bull(kind, { reveal, apples: count, basket }) ?? 500);
      // Only now, after the splash, does the goose come into view. With nothing to reveal, the
      // list stays the same.
      land(ctx, label, { basket, revealed: revealedNow(ctx, state, reveal) });
      if (reveal.length) {
        ctx.banner('GOOSE SPOTTED', `+${count} · she is in ${reveal.join(', ')}`, SKY, 1800);
        ctx.say('Goose spotted!');
      } else ctx.banner(kind === 'bull' ? 'BULLSEYE' : 'SPLASH', `+${apples(count)}`, SKY, 1200);
      await told(ctx, state, 1000);
    },

    async miss({ seat, label, skipped, po }, ctx, state) {
      // A skipped dart gets its label too, but no act, sound or wait.
      land(ctx, label, {});
      if (skipped) return;
      act(ctx, { t: 'miss', seat });
      ctx.flatSfx('already');
      await ctx.wait(ctx.scene?.miss() ?? 300);
      ctx.banner('MISS', po ? `${nameOf(state, seat)}: 0 in the play-off` : 'Nothing picked', GREY, 900);
      await told(ctx, state, 700);
    },

    async full({ seat, basket, bonus }, ctx) {
      act(ctx, { t: 'full', seat });
      ctx.flatSfx('cheer');
      ctx.banner(`FULL BASKET +${bonus}`, 'Three darts and no goose', GREEN, 1600);
      ctx.say('Full basket!');
      await ctx.wait(ctx.scene?.fullBasket({ basket }) ?? 600);
      // The event's basket has the bonus in it already, so it is set and not added to.
      ctx.setView({ basket });
    },

    async bank({ seat, amount, total, reason }, ctx, state) {
      // A goose chase goes on while the Wellies bring home what is left.
      if (reason !== 'wellies') act(ctx, { t: 'bank', seat });
      ctx.flatSfx('click', 'thud');
      // If the scene takes 2000 ms, the score changes after 1300. At the end of the game the last
      // wait is then 700, so that all of it is seen; otherwise it is 450 and play goes on sooner.
      const ms = ctx.scene?.bank(total) ?? 500;
      await ctx.wait(Math.min(ms, BANKED_MS));
      const players = ctx.view?.players.map((one, at) => (at === seat ? { ...one, bank: total } : one));
      ctx.setView({ players, basket: 0 });
      // Wellies that saved nothing bank 0, which isn't worth a banner.
      if (reason !== 'wellies' || amount) {
        ctx.banner('BANKED', `${nameOf(state, seat)} +${amount} · ${apples(total)}`, GREEN, 1300);
      }
      // The next thrower needn't see every apple land, but the winner's party would take them away.
      await ctx.wait(Math.max(450, state.over ? ms - BANKED_MS : 0));
    },

    playoff({ ids, again }, ctx, state) {
      // Starts empty whatever the state holds by now; only the number of rounds is taken from
      // there.
      const playoff = { ids, idx: 0, vals: [], rounds: state.playoff?.rounds ?? 1 };
      ctx.setView({ phase: 'playoff', playoff, picked: {}, feathers: [], revealed: [], act: null });
      const ms = ctx.scene?.newRound() ?? 0;
      ctx.flatSfx('drum');
      const names = ids.map((seat) => nameOf(state, seat)).join(' & ');
      const sub = `${again ? 'Still level! ' : ''}${names}: one dart each, fresh orchard`;
      ctx.banner('WINDFALL PLAY-OFF', sub, GOLD, 2400);
      ctx.say('Windfall play-off!');
      return Math.max(ms, 2000);
    },

    poResult({ best, still }, ctx) {
      // With a single seat left the play-off is decided, and there is nothing to announce.
      if (still.length < 2) return 0;
      ctx.banner('STILL LEVEL', `${best} each`, GOLD, 1300);
      return 1100;
    },

    win({ seat, total }, ctx, state) {
      // `cur` becomes the winner too, because the flat view takes the colour of its last gardener
      // and of the confetti from it.
      ctx.setView({ phase: 'over', over: true, winner: seat, cur: seat, act: null, at: null });
      ctx.flatSfx('victory');
      ctx.banner('TOP PICKER', dotted(nameOf(state, seat), apples(total)), GOLD, 2600);
      ctx.say(`${nameOf(state, seat)} wins!`);
      return Math.min(ctx.scene?.celebrate({ player: seat, total }) ?? 1200, 4000);
    },
  },
  ['round', 'visit', 'poVisit', 'playoff'],
);
