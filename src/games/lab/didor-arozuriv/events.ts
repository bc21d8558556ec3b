/*
 * Acts out a darts match against the house, one event at a time: scores, sounds, speech and
 * banners. New figures come from the event and are worked into what the view already shows, while
 * `state` supplies names, colours and the settings of the match. Handlers either await their own
 * pauses or return a length in milliseconds. Wherever there is a scene it sets the pace, often
 * within limits; without one, fixed times take its place.
 */
import { counted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { colorOf, nameOf } from '../kit/players';
import { playSounds } from '../kit/sounds';
import type { KitContext } from '../kit/types';
import { splitVisit } from './darts';
import { firstTimers } from './record';
import type { ChampionScene } from './scene';
import type { ChampionState, HouseEvent } from './state';
import { BAD, type ChampionView, changed, GOLD, HOUSE_COLOR, slateOf, target } from './view';

export type Context = KitContext<ChampionState, ChampionScene, ChampionView>;
type HouseVisit = Extract<HouseEvent, { t: 'house' }>;

const FLAT_DART_MS = 350;
const HOUSE_DART_GAP_MS = 380;
const FLAT_VISIT_MS = 1300;
const TON = 100;
/**
 * By the rank of a bull-off dart. The empty first entry makes `bullDart` fall back to the dart's
 * code.
 */
const BULL_RANKS = ['', 'OUTER BULL', 'BULLSEYE'];

/** Moves the scores on screen, and chalks them up in the pub. */
function score(ctx: Context, state: ChampionState, changes: Partial<ChampionView>): void {
  // The view has to change before it is read below, since the slate and the aim are worked out
  // from the new figures. While the house is throwing there is nothing to aim at.
  ctx.setView(changes);
  const { view, scene } = ctx;
  if (!view || !scene) return;
  scene.setScores(slateOf(state, view));
  scene.aimAt(view.active === 'house' ? null : target(state));
}

/**
 * Returns how long the dart takes instead of waiting, so that the callers can hold back the score
 * or the banner until it has landed. The house's darts are cleared by the first player's dart
 * after them.
 */
function thrown(ctx: Context, state: ChampionState, seat: number, code: string, first: boolean): number {
  if (ctx.view?.houseDarts.length) ctx.setView({ houseDarts: [] });
  ctx.flatSfx(code === 'MISS' ? 'click' : 'thud');
  return ctx.scene?.dart(code, { color: colorOf(state, seat), first }) ?? FLAT_DART_MS;
}

/** Ends once the last dart is in. */
async function houseThrows(ctx: Context, event: HouseVisit): Promise<void> {
  const { total, left, checkout, replies } = event;
  const darts = splitVisit(total, { left, checkout });
  // The scene gets the whole visit at once and says how long it lasts. A checkout outranks a reply
  // when both are set.
  if (ctx.scene) {
    await ctx.wait(ctx.scene.houseVisit({ darts, react: checkout ? 'cap' : replies ? 'glass' : undefined }));
    return;
  }
  for (const [place] of darts.entries()) {
    // Nothing waits inside the loop: three darts appear at 0, 380 and 760 ms, and the wait of 1300
    // ms below covers them all with some time to spare.
    ctx.later(place * HOUSE_DART_GAP_MS, () => {
      ctx.sfx('thud');
      ctx.setView({ houseDarts: darts.slice(0, place + 1) });
    });
  }
  await ctx.wait(FLAT_VISIT_MS);
}

/** What the room says of a house visit: the sound, the banner and how long it takes. */
function houseNews({ total, left, checkout, replies, newFinish }: HouseVisit, { house }: ChampionState) {
  // The order of the cases decides which news wins: a checkout, then a reply, then a new finish,
  // then the plain total. `ms` is how long the banner stays and `wait` how long play pauses, so a
  // reply's banner of 1700 ms outlasts its pause of 1500.
  const { name, short } = house;
  if (checkout) {
    return {
      sound: 'thud',
      title: 'HOUSE TAKES IT',
      line: `${name} checks out ${total}`,
      ms: 2200,
      wait: 2400,
    } as const;
  }
  if (replies)
    return { sound: 'drone', title: 'HOUSE REPLIES', line: `${short} · ${total}`, ms: 1700, wait: 1500 } as const;
  if (newFinish) {
    return { sound: 'drum', title: 'ON A FINISH', line: `${short} wants ${left}`, ms: 1700, wait: 1400 } as const;
  }
  return { sound: null, title: String(total), line: `${short} leaves ${left}`, ms: 1000, wait: 700 };
}

function visitNews(
  total: number,
): { title: string; cheer: 1 | 2 | 3; sound?: 'victory' | 'fanfare'; ms: number } | null {
  // Highest first, so 150 is told as a ton forty and 99 gets nothing.
  if (total >= 180) return { title: 'ONE HUNDRED AND EIGHTY', cheer: 3, sound: 'victory', ms: 2600 };
  if (total >= 140) return { title: 'TON FORTY', cheer: 2, sound: 'fanfare', ms: 1800 };
  return total >= TON ? { title: 'TON UP', cheer: 1, ms: 1800 } : null;
}

export const play = playEvents<ChampionState, Context>(
  {
    async leg({ leg, houseFirst, order, start }, ctx, state) {
      const { players, house, legsNeeded } = state;
      // It names whoever is up, unless the house throws before them.
      if (!houseFirst) {
        await ctx.read(state);
        ctx.call(state);
      }
      ctx.scene?.tension(false);
      const ms = ctx.scene?.gameOn() ?? 600;
      // Puts everything shown back to the start of a leg, but leaves the legs won alone.
      score(ctx, state, {
        rem: players.map(() => start),
        last: players.map(() => null),
        house: start,
        hlast: null,
        onFinish: false,
        active: houseFirst ? 'house' : (order[0] ?? 0),
        houseDarts: [],
        mood: 'wait',
      });
      ctx.sfx('bell');
      ctx.say('Game on');
      const opener = houseFirst ? `${house.short} throws first` : `${nameOf(state, order[0] ?? 0)} to throw first`;
      ctx.banner('GAME ON', legsNeeded > 1 ? `Leg ${leg} · ${opener}` : opener, undefined, 1800);
      // At least 1500 ms, so the 600 used without a scene never counts by itself.
      await ctx.wait(Math.max(ms, 1500));
    },

    turn({ seat, wants }, ctx, state) {
      score(ctx, state, { active: seat, mood: 'wait' });
      // `onFinish` was set by the house's last visit, so the players feel the tension of the house
      // being on a finish, not of their own score.
      ctx.scene?.tension(!!ctx.view?.onFinish);
      // A lone player needs no telling whose turn it is.
      if (state.players.length === 1) return 0;
      ctx.banner(`${nameOf(state, seat)} to throw`, wants, colorOf(state, seat), 1300);
      return 700;
    },

    async dart({ seat, code, rem, bust, n }, ctx, state) {
      await ctx.wait(thrown(ctx, state, seat, code, n === 1));
      // A bust dart leaves the shown score alone; the `bust` handler then puts it back to the
      // figure in its event.
      if (!bust) score(ctx, state, { rem: changed(ctx.view?.rem, seat, rem) });
    },

    clock({ misses }, ctx) {
      ctx.sfx('buzz');
      ctx.banner('TIME!', `${counted(misses, 'dart')} ${misses === 1 ? 'counts' : 'count'} as a miss`, BAD, 1300);
      return 900;
    },

    bust({ seat, rem }, ctx, state) {
      const { last, rem: left } = ctx.view ?? {};
      score(ctx, state, { rem: changed(left, seat, rem), last: changed(last, seat, 'BUST') });
      ctx.scene?.groan();
      playSounds(ctx, [['ping'], ['oops', 180]]);
      ctx.banner('BUST', `${nameOf(state, seat)} back to ${rem}`, BAD, 1500);
      return 1500;
    },

    // `score` is renamed because the function of that name is called in the body.
    checkout({ seat, score: points, legDarts }, ctx, state) {
      score(ctx, state, { rem: changed(ctx.view?.rem, seat, 0), mood: 'slump' });
      ctx.scene?.tension(false);
      ctx.scene?.cheer(3);
      ctx.sfx('cheer', 'fanfare');
      ctx.say('Game shot!');
      const line = `${nameOf(state, seat)} · ${points} checkout · ${counted(legDarts, 'dart')}`;
      ctx.banner('GAME SHOT', line, colorOf(state, seat), 2200);
      return 2200;
    },

    visit({ seat, total, why }, ctx, state) {
      const { last } = ctx.view ?? {};
      ctx.scene?.tension(false);
      // After a bust the slate already says BUST, which a total would overwrite. A checkout's
      // total is still written, but both have had their own banner, so neither adds a pause.
      if (why !== 'bust') score(ctx, state, { last: changed(last, seat, total) });
      if (why === 'bust' || why === 'checkout') return 0;
      const news = visitNews(total);
      if (!news) return ctx.scene ? 400 : 150;
      ctx.setView({ mood: 'slump' });
      ctx.sfx('cheer');
      if (news.sound) ctx.sfx(news.sound);
      ctx.banner(news.title, `${nameOf(state, seat)} · ${total}`, colorOf(state, seat), news.ms);
      // Kept between 1600 and 2600 ms however long the cheer lasts.
      return Math.min(2600, Math.max(1600, ctx.scene?.cheer(news.cheer) ?? 1600));
    },

    async house(event, ctx, state) {
      const { total, left, onFinish, checkout, replies } = event;
      ctx.scene?.tension(false);
      score(ctx, state, { active: 'house', houseDarts: [], mood: 'throw' });
      await houseThrows(ctx, event);
      // Comes after the throws, so that the new score doesn't give the visit away while the darts
      // are still flying.
      score(ctx, state, { house: left, hlast: total, onFinish, mood: checkout || replies ? 'glad' : 'throw' });
      const { sound, title, line, ms, wait } = houseNews(event, state);
      if (sound) ctx.sfx(sound);
      if (checkout) ctx.say(`${state.house.short} takes it`);
      ctx.banner(title, line, HOUSE_COLOR, ms);
      if (ctx.scene) return ctx.wait(wait);
      // Without a scene a plain visit's 700 ms is raised to 900, while a finish keeps its 1400.
      return ctx.wait(checkout ? 1800 : Math.max(900, wait));
    },

    legEnd({ who, seats, shared }, ctx, state) {
      const { legs = [], hlegs = 0 } = ctx.view ?? {};
      ctx.scene?.tension(false);
      // Adds to the counts on screen, so each leg's end must be played just once. In a shared leg
      // every seat named gets a full leg.
      score(ctx, state, {
        hlegs: hlegs + Number(who === 'house'),
        legs: legs.map((won, seat) => won + Number(seats.includes(seat))),
      });
      // The house's last visit has said so.
      if (state.over || state.legsNeeded === 1 || who === 'house') return 0;
      const names = seats.map((seat) => nameOf(state, seat));
      if (shared) ctx.banner('SHARED LEG', names.join(' & '), colorOf(state, seats[0] ?? 0), 1800);
      else ctx.banner(`LEG TO ${names[0]}`, names[0], colorOf(state, seats[0] ?? 0), 1800);
      return 1800;
    },

    bullOff({ seats }, ctx, state) {
      score(ctx, state, { active: seats[0] ?? 0 });
      ctx.sfx('drum');
      ctx.say('Sudden death');
      ctx.banner('SUDDEN DEATH', 'Level on legs and average: one dart each at the bull', undefined, 2200);
      return 2200;
    },

    async bullDart({ seat, rank, code, n }, ctx, state) {
      // Only the view changes here: a bull-off dart moves no score, so the slate is not redrawn.
      ctx.setView({ active: seat });
      await ctx.wait(thrown(ctx, state, seat, code, n === 1));
      ctx.banner(BULL_RANKS[rank] || code, nameOf(state, seat), colorOf(state, seat), 1100);
      await ctx.wait(900);
    },

    bullAgain({ seats }, ctx, state) {
      ctx.banner('STILL LEVEL', `Again: ${seats.map((seat) => nameOf(state, seat)).join(', ')}`, undefined, 1600);
      return 1500;
    },

    async match({ who, seats }, ctx, state) {
      const { name, short, level, idx } = state.house;
      if (who === 'house') {
        score(ctx, state, { active: null, mood: 'glad' });
        ctx.sfx('horn');
        ctx.banner(`MATCH TO ${short}`, `${name} holds the house`, HOUSE_COLOR, 2400);
        // The cap keeps a long celebration from holding up the end.
        await ctx.wait(Math.min(2600, ctx.scene?.celebrate('house') ?? 900));
        return;
      }
      const winner = seats[0] ?? 0;
      score(ctx, state, { active: null, mood: 'slump' });
      ctx.sfx('victory');
      ctx.banner('MATCH WON', `${nameOf(state, winner)} beats ${name}`, colorOf(state, winner), 2000);
      await ctx.wait(Math.min(2200, ctx.scene?.celebrate('player') ?? 900));
      const [first] = firstTimers(ctx.kept.before, state);
      // Compared with undefined because seat 0 is a valid first-timer. Without one, the match ends
      // on the ordinary win above.
      if (first === undefined) return;
      const champion = nameOf(state, first);
      ctx.sfx('sparkle', 'fanfare');
      ctx.say('New didor arozuriv');
      ctx.banner('NEW DIDOR AROZURIV', `${champion} beats ${short} (${level}) for the first time`, GOLD, 3000);
      await ctx.wait(Math.min(4500, ctx.scene?.champion(idx, champion) ?? 2000));
    },
  },
  ['turn', 'bullOff'],
);
