/*
 * Plays the game's events one after another as view changes, banners, speech, sounds and moments
 * of the scene. The handlers build on each other through the view: `card` clears it for a round,
 * `visit` for a team, `dart` adds digits, `number` fills the board, and `round` brings the points.
 * Where there is a scene, its reported length sets the pace, with a minimum that leaves time to
 * read; without one, the fixed times apply and extra sounds fill in.
 */
import { playEvents } from '../../show/play-events';
import { showRaised } from '../kit/class/page';
import { landing } from '../kit/landing';
import { colorOf, nameOf } from '../kit/players';
import type { KitContext } from '../kit/types';
import { BANG, isUtmost } from './logic';
import type { PlacesMoments } from './scene/moments';
import type { Card, PlacesEvent, PlacesState } from './state';
import { DROPPED, digitWord, GOLD, KIND_WORD, labelsOf, placesOf, type StageView, teamLabel, WILD } from './view';

export type Context = KitContext<PlacesState, PlacesMoments, StageView>;
type EventOf<Type> = Extract<PlacesEvent, { t: Type }>;
type Banner = [title: string, sub: string, color: string, ms: number];

/** How far into a moment of the scene its news shows: a share of it, and at the latest. */
const CURTAIN = { share: 0.55, mostMs: 2600 };
const BOW = { share: 0.4, mostMs: 1600 };
/** A dart without a scene. */
const FLAT_MS = { lands: 500, stands: 1100 };

/**
 * A curtain of 4000 ms shows its news after 2200; one of 6000 would reach 3300 and is held to
 * 2600. With no scene the length is 0 and the news shows at once.
 */
const reveal = (ms: number, { share, mostMs }: typeof BOW): number => Math.min(share * ms, mostMs);

function cardBanner({ round, kind, target, starter }: Card): Banner {
  const task = kind === 'closest' ? `CLOSEST TO ${target}` : `MAKE THE ${KIND_WORD[kind]} NUMBER`;
  const hints = {
    closest: 'Get as close as you can',
    biggest: 'Big digits in the big places',
    smallest: 'Small digits in the big places',
  };
  // A round with a starter digit names it in place of the hint.
  return [`ROUND ${round}: ${task}`, starter ? `The starter is ${starter} thousands` : hints[kind], GOLD, 2000];
}

/** `utmost`: no digit would have been better than a bull's, or worse than a miss's. */
function dartBanner(event: EventOf<'dart'>, utmost: boolean, state: PlacesState): Banner {
  const { digit, kind, bull, second, skipped, label, thrower, team } = event;
  const word = digitWord(digit, event.placeName);
  const again = second ? ' (second try)' : '';
  // The praise goes before the note on the second try, so both can follow the word: ", the best
  // digit (second try)".
  const praise = (text: string) => (utmost ? text : '') + again;
  if (kind === 'wild') {
    const ring = bull ? 'Bullseye' : 'Outer bull';
    return [`WILD CARD${bull ? ' +1' : ''}`, `${ring}: ${word}${praise(', the best digit')}`, WILD, 1800];
  }
  // A miss and a dart never thrown both end up here; `skipped` tells them apart in the text.
  if (kind === 'dropped') {
    return [
      'DROPPED DIGIT',
      `${skipped ? 'Not thrown' : 'Miss'}: ${word}${praise(', the worst digit')}`,
      DROPPED,
      1600,
    ];
  }
  const title = `${second ? 'SECOND TRY: ' : ''}${word}`;
  return [title, `${label} makes ${digit} · Thrower ${thrower}`, colorOf(state, team), 1500];
}

function spokenDart({ kind, digit, placeName }: EventOf<'dart'>): string {
  if (kind === 'dropped') return 'Dropped digit';
  return `${kind === 'wild' ? 'Wild card! ' : ''}${digit} ${placeName}`;
}

function triesBanner({ cands, measures, keep, kind, target }: EventOf<'second'>): Banner {
  // Puts the number that stays first, and its measure with it, so the text below need not ask
  // which try won. With tries 4120 and 3980, target 4000, measures 120 and 20 and the second kept,
  // it reads "3980 BEATS 4120" and "3980 is 20 from 4000, 4120 is 120".
  const [kept, other] = keep ? [cands[1], cands[0]] : cands;
  const [ours, theirs] = keep ? [measures[1], measures[0]] : measures;
  // Equal measures need not mean equal numbers: 3990 and 4010 both lie 10 from 4000, which is a
  // tie and not the same number.
  if (ours === theirs) {
    const title = kept === other ? `SAME NUMBER: ${kept}` : `${kept} TIES ${other}`;
    return [title, 'Equally good, so the first one stays', GOLD, 1800];
  }
  const why = kind === 'closest' ? `${kept} is ${ours} from ${target}, ${other} is ${theirs}` : '';
  return [`${kept} BEATS ${other}`, why || `The ${kind === 'biggest' ? 'bigger' : 'smaller'} number stays`, GOLD, 1800];
}

export const play = playEvents<PlacesState, Context>(
  {
    raised: showRaised,

    async card({ card }, ctx) {
      // Everything left from the round before is cleared here except `bowing`, which has to last
      // until the curtain has covered enough.
      ctx.setView({ card, darts: [], board: [], keep: null, value: null, bang: false, rising: true });
      ctx.flatSfx('whoosh');
      if (!ctx.scene) ctx.later(300, () => ctx.sfx('fanfare'));
      const ms = ctx.scene?.curtainUp(card) ?? 0;
      const shown = reveal(ms, CURTAIN);
      await ctx.wait(shown);
      ctx.setView({ bowing: false });
      const [title, ...banner] = cardBanner(card);
      ctx.banner(title, ...banner);
      ctx.say(title.toLowerCase());
      // Waits out the rest of the curtain, or 1700 ms if that is longer. After a reveal at 2200 of
      // 4000 ms, 1800 remain.
      await ctx.wait(Math.max(ms - shown, 1700));
    },

    visit({ team, throwers, starter }, ctx, state) {
      ctx.setView({ team, darts: [], keep: null, value: null, bang: false, rising: false });
      const ms = ctx.scene?.visit(team) ?? 0;
      // The starter digit fills slot 0 before a dart is thrown, without the entrance a dart gets.
      if (starter) ctx.scene?.place(0, starter, { snap: true });
      const [first] = throwers;
      const who = throwers.length > 1 ? `Throwers ${throwers.join(', ')}: ${placesOf(state.size)}` : '';
      const title = `${teamLabel(state, team).toUpperCase()} TO THROW`;
      ctx.banner(title, who || `Thrower ${first} throws all three`, colorOf(state, team), 1500);
      return Math.max(ms, 1200);
    },

    async dart(event, ctx, state) {
      const { slot, team, digit, kind, bull, score } = event;
      // Runs at the moment the digit lands, whether the scene or the flat timer decides when. It
      // reads the view then, so it adds to the darts on show at that time.
      const lands = () => {
        const { darts = [], points = [], card } = ctx.view ?? {};
        // Taken before this dart is added, because `isUtmost` is given the digits that came
        // earlier.
        const before = darts.map((thrown) => thrown.digit);
        ctx.setView({ darts: [...darts, { digit, kind, bull }], entering: null });
        // A bull changes the team's points at once, to the score the event carries; other darts
        // leave the points on show alone.
        if (bull) ctx.setView({ points: points.map((shown, seat) => (seat === team ? score : shown)) });
        ctx.banner(...dartBanner(event, !!card && isUtmost(event, before, state.size, card), state));
        ctx.say(spokenDart(event));
      };
      const { scene } = ctx;
      if (scene) {
        const entrance = { wild: kind === 'wild', dropped: kind === 'dropped', bull };
        await landing(ctx, (land) => scene.place(slot, digit, { ...entrance, lands: land }), lands);
        // The flat version below calls `lands` itself, so going on would add the dart twice.
        return;
      }
      // The digit is shown as entering for 500 ms, then `lands` clears it and puts it among the
      // darts, where it stands for 1100 more.
      ctx.setView({ entering: { digit, kind, bull } });
      ctx.sfx(kind === 'wild' ? 'sparkle' : kind === 'dropped' ? 'oops' : 'tick');
      if (kind === 'normal') ctx.later(200, () => ctx.sfx('ping'));
      await ctx.wait(FLAT_MS.lands);
      lands();
      await ctx.wait(FLAT_MS.stands);
    },

    second(event, ctx) {
      ctx.flatSfx('chime');
      ctx.setView({ keep: event.keep });
      ctx.banner(...triesBanner(event));
      return Math.max(ctx.scene?.secondTry(event.keep) ?? 0, 1700);
    },

    number({ team, value, measure, bang, kind, target, board }, ctx, state) {
      // The points are not touched, even for a direct hit: its bonus is announced here and counted
      // in `round`.
      ctx.setView({ value, board, bang });
      if (bang) {
        ctx.flatSfx('hit');
        if (!ctx.scene) ctx.later(300, () => ctx.sfx('cheer'));
        ctx.scene?.rozoVi();
        ctx.banner('BANG ON!', `${value} is exactly the target · +${BANG} at the bow`, WILD, 2200);
        ctx.say('Bang on!');
      } else {
        ctx.flatSfx('thud');
        const sub = kind === 'closest' ? `${measure} away from ${target}` : 'Pinned on the cast board';
        ctx.banner(`${teamLabel(state, team).toUpperCase()}: ${value}`, sub, colorOf(state, team), 1500);
      }
      ctx.scene?.castBoard(board, team);
      return bang ? 2200 : 1300;
    },

    async round({ kind, target, rows, points }, ctx, state) {
      ctx.flatSfx('cheer');
      ctx.setView({ bowing: true });
      const ms = ctx.scene?.roundBow({ kind, target, entries: rows }) ?? 0;
      // The old points stay until part of the bow has passed: 1200 ms of a 3000 ms bow, and at
      // most 1600 of a longer one.
      const shown = reveal(ms, BOW);
      await ctx.wait(shown);
      ctx.setView({ points });
      // Teams that tie for first place share the title; the banner takes the colour of the first
      // of them.
      const best = rows.filter(({ rank }) => rank === 1).map(({ team }) => team);
      const title = `${KIND_WORD[kind]}: ${labelsOf(state, best, ' + ').toUpperCase()}`;
      // A row's points leave out the bonus for a direct hit, so it is added for the text.
      const gains = rows.map(({ team, points: won, bang }) => `${nameOf(state, team)} +${won + (bang ? BANG : 0)}`);
      ctx.banner(title, gains.join(' · '), colorOf(state, best[0] ?? 0), 2600);
      ctx.say(title.toLowerCase());
      // Until the last number has come up and was read.
      await ctx.wait(Math.max(ms - shown, 1500));
    },

    over({ winners }, ctx, state) {
      const [first = 0] = winners;
      const names = labelsOf(state, winners, ' + ').toUpperCase();
      // The first winner's number from the last round played, or 0 if there is no such row.
      const value = state.history.at(-1)?.rows.find(({ team }) => team === first)?.value ?? 0;
      // Without a card the place value chart disappears too.
      ctx.setView({ card: null, won: winners });
      ctx.flatSfx('slide');
      if (!ctx.scene) ctx.later(600, () => ctx.sfx('victory'));
      ctx.scene?.celebrate({ team: first, value, ...(winners.length > 1 && { name: names }) });
      ctx.banner('STARS OF THE SHOW', names, colorOf(state, first), 3000);
      ctx.say(`Stars of the show: ${names.toLowerCase()}`);
      return 2600;
    },
  },
  ['card', 'visit'],
);
