/*
 * Plays the harbour's events one kind per handler: it changes the view, sounds and announces the
 * moment, and moves the boats if there is a scene. A handler either gives back a length in
 * milliseconds or waits for itself with `ctx.wait`. Where the scene gives no length, a fixed one
 * stands in, so the flat picture keeps a similar pace. `visit` puts a boat under way in `sails`,
 * `dart` moves it, and `berth` takes it out again and files it under `moored`.
 */
import { dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import type { Effect } from '../kit/effects';
import { nameOf, rivals } from '../kit/players';
import type { KitContext } from '../kit/types';
import { dartsText } from './hud';
import { isStamped, leaveRate, nearestWins } from './logic';
import type { HarbourScene } from './scene';
import type { Berth, HarbourEvent, HarbourState } from './state';
import { colorOf, goldText, type HarbourView, RESULT_COLOR } from './view';

type Context = KitContext<HarbourState, HarbourScene, HarbourView>;
type Moored = Extract<HarbourEvent, { t: 'berth' }>;

const STAMP_GAP_MS = 500;
/** From a dart to the lights for the next. */
const LIGHTS_MS = 100;
const SOUNDS: Record<Berth, readonly Effect[]> = {
  gold: ['horn', 'fanfare'],
  silver: ['horn'],
  bronze: ['coin'],
  open: ['dive'],
  aground: ['sunk'],
};

/**
 * Grows with every berth and is shared by all games on the page. The flat picture uses it as a
 * key, so two equal results in a row still start the gain anew.
 */
let arrivals = 0;

const pointsText = (points: number): string => `${points} point${points === 1 ? '' : 's'}`;

/**
 * The points in these texts are written out, so they must be changed together with `POINTS`. The
 * last line is for a boat aground: a score of 1 reads "left 1", one of -15 reads "below zero".
 */
function berthBanner({ result, berth, darts }: Moored): [title: string, line: string] {
  if (result === 'gold') return [`BERTH ${berth}`, `5 points · ${dartsText(darts)}`];
  if (result === 'silver') return ['SILVER MOORING', `berth ${berth} · 3 points`];
  if (result === 'bronze') return [`BERTH ${berth}`, 'bronze · 1 point'];
  if (result === 'open') return ['OPEN WATER', `left ${berth} · no points`];
  return ['RUN AGROUND', `${berth < 0 ? 'below zero' : `left ${berth}`} · no points`];
}

export const play = playEvents<HarbourState, Context>(
  {
    // The first round has no boats to clear away, so it takes no time.
    round({ round }, ctx) {
      ctx.setView({ moored: {}, sails: null, arrival: null });
      return round > 1 ? ctx.scene?.clearRound() : 0;
    },

    sudden({ seats }, ctx, state) {
      ctx.setView({ moored: {}, sails: null, arrival: null });
      ctx.sfx('drum');
      const how = nearestWins(state) ? 'nearest to Gold wins' : 'best berth wins';
      ctx.banner('SUDDEN DEATH', dotted(rivals(state, seats), how), undefined, 2000);
      ctx.say('Sudden death');
      // Even a quick or absent scene leaves the banner 1800 ms.
      return Math.max(ctx.scene?.clearRound() ?? 0, 1800);
    },

    visit({ seat, tide, first }, ctx, state) {
      // A visit starts from the full Tide, whatever the boat before it left.
      ctx.setView({ sails: { seat, rem: tide } });
      const name = nameOf(state, seat);
      const leave = `leave ${goldText(state.fav)}`;
      if (first) {
        ctx.flatSfx('bell');
        ctx.banner(`TIDE ${tide}`, dotted(state.players.length > 1 && `${name} to throw`, leave), colorOf(seat), 1700);
        ctx.say(`Tide ${tide}`);
      } else ctx.banner(`${name} to throw`, `Tide ${tide} · ${leave}`, colorOf(seat), 1300);
      return Math.max(ctx.scene?.newTide(tide, seat) ?? 700, first ? 1400 : 900);
    },

    // `void` hides the result of the condition, so this handler never asks for a wait.
    lights: ({ shown, berths }, ctx) => void (shown && berths.length && ctx.flatSfx('chime')),

    dart({ seat, code, rem, tide }, ctx, state) {
      ctx.flatSfx(code === 'MISS' ? 'click' : 'tick');
      // With the sum off, neither the view nor the scene gets the score; null stands for "hidden".
      const left = state.sum ? rem : null;
      ctx.setView({ sails: { seat, rem: left } });
      const sailing = Math.min(ctx.scene?.sail(seat, left, tide) ?? 450, 1600);
      // The dart that ends a visit holds up what follows until the boat has sailed. Any other dart
      // lets the sailing run beside, and the lights for the new score follow after 100 ms.
      if (state.over || !state.visit.length) return sailing;
      // Within a visit, what the next dart can do belongs to the new score.
      ctx.beside(sailing);
      return LIGHTS_MS;
    },

    anchor({ seat, rem, darts }, ctx, state) {
      ctx.flatSfx('drum');
      ctx.later(350, () => ctx.flatSfx('splash'));
      // Before the first dart the boat is still on the Tide, which is no secret, so the number may
      // be told even with the sum off.
      const kept = state.sum || !darts ? rem : 'the berth';
      ctx.banner('DROP ANCHOR', `${nameOf(state, seat)} keeps ${kept}`, colorOf(seat), 1300);
      return ctx.scene?.dropAnchor(seat) ?? 900;
    },

    async berth(event, ctx, state) {
      const { seat, result, berth, pts, sudden } = event;
      const sailing = ctx.scene?.finish(seat, result, berth) ?? 0;
      const moored = { ...ctx.view?.moored, [seat]: { result, berth, pts } };
      ctx.setView({ sails: null, moored, arrival: { id: ++arrivals, seat, result } });
      // Sound and banner come 600 ms before the boat is done: a sailing of 3000 ms waits 2400.
      await ctx.wait(ctx.scene ? Math.min(sailing, 4200) - 600 : 500);
      // Berths in sudden death only settle the winner, so the tallies stay as they are.
      if (!sudden) {
        const tallies = ctx.view?.tallies.map((tally, at) =>
          at === seat
            ? { pts: tally.pts + pts, sailed: tally.sailed + 1, gold: tally.gold + Number(result === 'gold') }
            : tally,
        );
        ctx.setView({ tallies });
      }
      ctx.flatSfx(...SOUNDS[result]);
      const [title, line] = berthBanner(event);
      const name = (state.players.length > 1 || sudden) && nameOf(state, seat);
      ctx.banner(title, dotted(name, line), RESULT_COLOR[result], 1700);
      if (result === 'gold') ctx.say(`Berth ${berth}`);
      await ctx.wait(1400);
    },

    async over({ winner, stamps }, ctx, state) {
      const { players } = state;
      const player = players[winner];
      const name = nameOf(state, winner);
      const points = pointsText(player?.pts ?? 0);
      const alone = players.length === 1;
      const rate = player ? leaveRate(player) : 0;
      ctx.setView({ sails: null, winner });
      ctx.sfx('victory');
      ctx.say(alone ? 'Full quay' : `${name} wins`);
      const line = alone ? `${points} · leave rate ${rate}%` : `${name} wins with ${points}`;
      ctx.banner('FULL QUAY', line, colorOf(winner), 2200);
      const party = Math.min(ctx.scene?.celebrate(winner, stamps) ?? 1600, 6000);
      await ctx.wait(2300);
      if (stamps) {
        for (let stamp = 0; stamp < stamps; stamp++) ctx.later(stamp * STAMP_GAP_MS, () => ctx.flatSfx('thud'));
        const names = players.filter(isStamped).map((one) => one.name);
        ctx.banner('HARBOURMASTER’S STAMP', `${names.join(', ')} · leave rate 50%+`, RESULT_COLOR.gold, 2200);
        await ctx.wait(2200);
      }
      // Waits for what is left of the party after the banners: 6000 ms with stamps leaves 1500,
      // and 1600 leaves nothing.
      await ctx.wait(Math.max(0, party - 2300 - (stamps ? 2200 : 0)));
    },
  },
  ['round', 'sudden', 'visit'],
);
