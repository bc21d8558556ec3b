/*
 * Turns the events of a game step into what players see and hear. Each handler reads names, words
 * and sounds from the skin, changes the view, moves the scene if there is one, and answers with a
 * duration or a promise. Without a scene, fixed times and the flat view's flight take its place.
 * The view is brought up to date piece by piece as things land, while the state passed in already
 * holds the step's outcome. One counter numbers the flights and moments.
 */
import { joinedNames } from '../../../common/names';
import { playEvents } from '../../show/play-events';
import type { Effect } from '../kit/effects';
import { nameOf } from '../kit/players';
import type { KitContext } from '../kit/types';
import { jokeOf } from './jokes';
import { skinOf } from './logic';
import type { StockingScene } from './scene';
import { hideSlip, showSlip } from './slip';
import type { DartEvent, RidodezState, Treat } from './state';
import { colorOf, type Flight, GOLD, type RidodezView } from './view';

export type Context = KitContext<RidodezState, StockingScene, RidodezView>;

/**
 * Sounds in a list start this far apart: the third comes 240 ms after the first.
 */
const BETWEEN_SOUNDS_MS = 120;
const FLIGHT_MS = { in: 500, santa: 900, tree: 800, star: 700 };
const AFTER_LANDING_MS = 500;
const FULL_MS = 1300;
const CRACKER_MS = 4500;
const SNAP_MS = 2600;
const JOKE_S = 5;
const SLICE_MS = 250;

/**
 * Two moments alike in seat and kind still differ by their number.
 */
let moments = 0;

/** Without a scene; the scene's own moments have their sounds. */
const flatSounds = (ctx: Context, sounds: readonly Effect[]) =>
  sounds.forEach(
    (sound, place) =>
      void (place ? ctx.later(place * BETWEEN_SOUNDS_MS, () => ctx.flatSfx(sound)) : ctx.flatSfx(sound)),
  );

/**
 * Answers a new list and leaves the old one alone. A seat beyond its end changes nothing, so an
 * empty list stays empty.
 */
const replaced = <T>(list: readonly T[], seat: number, value: T): T[] =>
  list.map((old, at) => (at === seat ? value : old));

/**
 * A treat already held isn't added twice, but the moment is shown all the same.
 */
function land(ctx: Context, seat: number, treat: Treat): void {
  const { stocks = [] } = ctx.view ?? {};
  const held = stocks[seat] ?? [];
  ctx.setView({
    stocks: replaced(stocks, seat, held.includes(treat) ? held : [...held, treat].sort()),
    moment: { seat, kind: 'in', id: ++moments },
  });
}

type Caught = Extract<DartEvent, { treat: Treat }>;

function flightOf(event: Caught): Flight {
  const { kind, seat, treat, num } = event;
  const flight = { id: ++moments, from: num, treat, via: [seat], ms: FLIGHT_MS[kind] };
  // The star flies as a star, though the treat it brings is the one that lands in the stocking.
  if (kind === 'star') return { ...flight, treat: 'star' };
  // Goes by way of the thrower to the one who receives it.
  if (kind === 'santa') return { ...flight, via: [seat, event.to] };
  return { ...flight, away: kind === 'tree' };
}

function words(event: Caught, state: RidodezState): [title: string, sub: string, color: string] {
  const { banners, treats, colors } = skinOf(state);
  const name = nameOf(state, event.seat);
  const treat = treats[event.treat];
  switch (event.kind) {
    case 'in':
      return [banners.inItGoes, `${name} · ${treat} +1`, colors[event.treat]];
    case 'santa':
      return [banners.gift, `${treat} for ${nameOf(state, event.to)} · ${name} +1`, colorOf(state, event.to)];
    case 'tree':
      return [banners.tree, `Nobody needs a ${treat} · ${name} +1`, colors[event.treat]];
    case 'star':
      return [banners.star, `${name} · ${treat} +${event.pts}`, GOLD];
  }
}

function moveScene(scene: StockingScene, event: Caught): number {
  const { kind, seat, num, treat } = event;
  if (kind === 'star') return scene.star(seat, num, event.at === 'bull', treat);
  if (kind === 'santa') return scene.secretSanta(seat, event.to, num, treat);
  return kind === 'in' ? scene.inItGoes(seat, num, treat) : scene.underTree(seat, num, treat);
}

/** Waits, but no longer than until another step has been taken. */
async function linger(ctx: Context, ms: number): Promise<void> {
  // Waits in slices to notice a new step within about 250 ms: 600 ms become 250, 250 and 100. Zero
  // or less ends at once.
  for (let left = ms; left > 0 && !ctx.behind; left -= SLICE_MS) await ctx.wait(Math.min(left, SLICE_MS));
}

const roundOf = ({ events }: RidodezState) => events.find((event) => event.t === 'round');
const hasFull = ({ events }: RidodezState) => events.some(({ t }) => t === 'full');

async function showCaught(event: Caught, ctx: Context, state: RidodezState): Promise<void> {
  const { sounds } = skinOf(state);
  const heard = { in: sounds.inItGoes, santa: sounds.gift, tree: sounds.tree, star: sounds.star };
  flatSounds(ctx, event.kind === 'star' && event.at === 'bull' ? sounds.starBull : heard[event.kind]);
  const flight = flightOf(event);
  ctx.setView({ flight });
  await ctx.wait(ctx.scene ? moveScene(ctx.scene, event) : flight.ms);
  // Only now, after the flight, does the score move. The event carries the new total, so it
  // replaces the old one rather than being added.
  ctx.setView({ scores: replaced(ctx.view?.scores ?? [], event.seat, event.score) });
  // A gift lands with its receiver while the thrower gets the points. What goes under the tree
  // lands in no stocking.
  if (event.kind !== 'tree') land(ctx, event.kind === 'santa' ? event.to : event.seat, event.treat);
  ctx.banner(...words(event, state), 1300);
  await ctx.wait(AFTER_LANDING_MS);
  // Darts already count on the next round's treats, so they don't wait for the cracker.
  const next = hasFull(state) && roundOf(state);
  if (next) ctx.scene?.newWreath(next);
}

export const play = playEvents<RidodezState, Context>(
  {
    round(event, ctx, state) {
      const { round, rounds, star } = event;
      const { banners, sounds, wild } = skinOf(state);
      // When a stocking was filled in this step, showCaught has already put up the new wreath, so
      // here it is only announced.
      const ms = ctx.scene && !hasFull(state) ? ctx.scene.newWreath(event) : 900;
      flatSounds(ctx, sounds.wreath);
      ctx.banner(banners.wreath, `Round ${round} of ${rounds} · ${wild} on ${star}`, GOLD, 1600);
      return ms;
    },

    dart(event, ctx, state) {
      // A joke slip left from an earlier cracker goes as soon as the next dart is shown.
      hideSlip();
      // Only caught darts carry a treat; what is left is a skipped dart, which takes no time, or a
      // miss.
      if ('treat' in event) return showCaught(event, ctx, state);
      if (event.kind === 'skip') return 0;
      return ctx.scene?.miss(event.seat) ?? 300;
    },

    async full({ seat, by, prize, score, fulls, jokeIdx }, ctx, state) {
      const { banners, sounds, container } = skinOf(state);
      const name = nameOf(state, seat);
      ctx.setView({ moment: { seat, kind: 'full', id: ++moments } });
      flatSounds(ctx, sounds.full);
      ctx.banner(banners.full, by === 'gift' ? `${name} · a gift filled it!` : name, GOLD, 1800);
      ctx.say(`${name}’s ${container} is full!`);
      await ctx.wait(ctx.scene?.full(seat) ?? FULL_MS);

      // Read after the wait, so that the lists hold what has landed by then. The stocking is
      // emptied only once its full moment has been seen.
      const { stocks = [], scores = [], fulls: before = [] } = ctx.view ?? {};
      ctx.setView({
        stocks: replaced(stocks, seat, []),
        scores: replaced(scores, seat, score),
        fulls: replaced(before, seat, fulls),
        moment: { seat, kind: 'cracker', id: ++moments, prize },
      });
      // Called from both branches below, after the cracker has snapped or the slip is up.
      const won = () => {
        ctx.banner(banners.reward, `${name} · prize +${prize}`, colorOf(state, seat), 1600);
        if (state.visitDart) ctx.call(state);
      };
      const joke = jokeOf(state.skin, jokeIdx);
      if (ctx.scene) {
        const ms = ctx.scene.cracker(seat, prize, joke, JOKE_S);
        await linger(ctx, SNAP_MS);
        won();
        // Not awaited here, so the game goes on while the joke can still be read. If the scene
        // answers 7000 ms, 4400 are left after the snap; a new step ends them early and the joke
        // is cleared.
        ctx.beside(linger(ctx, ms - SNAP_MS).then(() => ctx.scene?.clearJoke()));
        // The winner's crown would take the elves away from it.
        if (state.over) await ctx.allSeen();
        return;
      }
      flatSounds(ctx, sounds.reward);
      showSlip(ctx, joke);
      await ctx.wait(200);
      won();
      // The 200 ms already waited count towards the cracker's 4500, leaving 4300.
      ctx.beside(linger(ctx, CRACKER_MS - 200));
    },

    lc({ ids, again }, ctx, state) {
      const { tie } = skinOf(state).banners;
      const names = joinedNames(ids.map((seat) => nameOf(state, seat)));
      ctx.sfx('drum');
      ctx.banner(tie, `${again ? 'Still level' : 'Level'}! ${names}: one dart each`, GOLD, 2200);
      ctx.say(`${tie.toLowerCase()}!`);
      return 1800;
    },

    async lcDart({ seat, label, num, pts, skipped }, ctx, state) {
      // A skipped dart shows nothing and takes no time.
      if (skipped) return;
      if (pts) ctx.scene?.hit(num);
      else ctx.scene?.miss(seat);
      // Three points sparkle, fewer pop, and none gives the sound of a miss.
      ctx.sfx(pts === 3 ? 'sparkle' : pts ? 'pop' : 'oops');
      await ctx.wait(300);
      ctx.banner(pts ? `+${pts}` : 'MISS', `${nameOf(state, seat)} · ${label}`, colorOf(state, seat), 1100);
      await ctx.wait(400);
    },

    win({ seat }, ctx, state) {
      const { banners, sounds } = skinOf(state);
      const name = nameOf(state, seat);
      ctx.setView({ won: true });
      flatSounds(ctx, sounds.winner);
      ctx.banner(banners.winner, name, GOLD, 2600);
      ctx.say(`${name} is the ${banners.winner.toLowerCase()}!`);
      // The scene decides how long its celebration lasts; without one, 900 ms are kept for the
      // banner.
      return ctx.scene?.celebrate(seat) ?? 900;
    },
  },
  ['round', 'visit', 'lc', 'lcVisit'],
);
