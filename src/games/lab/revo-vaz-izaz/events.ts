/*
 * Turns the stall game's events into a paced show of banners, speech, sounds, view changes and
 * scene moments. Handlers either return how long they take or await their own pauses. The trays in
 * the view build up from dart to dart, and a visit, a further order or a clear empties them. It
 * all works without a scene too: fixed times then stand in for the lengths the scene would report.
 */
import { counted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { showRaised, throwersLine } from '../kit/class/page';
import type { Effect } from '../kit/effects';
import { colorOf, nameOf } from '../kit/players';
import type { KitContext } from '../kit/types';
import type { StallMoments } from './scene/moments';
import type { StallEvent, StallState } from './state';
import { type Bustle, EMPTY_BOX, labels, PINK, type StallView, spoken, traysPhrase } from './view';

export type Context = KitContext<StallState, StallMoments, StallView>;
type DartEvent = Extract<StallEvent, { t: 'dart' }>;

const MINT = '#86d6b2';
const AMBER = '#ffb000';
const GREY = '#9fb4c2';
const GOLD = '#ffe27a';
/** The longest that a dart's moment in the scene holds up the next task: until a full box has reached its customer. */
const LONGEST_MS = 3300;

const FLAT_SOUNDS: Record<DartEvent['kind'], Effect> = {
  in: 'thud',
  served: 'coin',
  too: 'oops',
  special: 'fanfare',
  miss: 'already',
};

/**
 * Counts on for as long as the module lives, so two equal bustles in a row still differ by their
 * id.
 */
let bustles = 0;
const begin = (kind: Bustle['kind'], trays: readonly string[] = []): Bustle => ({ id: ++bustles, kind, trays });

type Banner = [title: string, sub: string, color: string, ms: number];

/**
 * Picks the words for a dart's result. `hand` marks the outer bull, which gives a lot for free and
 * so has its own wording. For a lot that is too big, the gap is taken from before the dart: with 8
 * of 12 in the box and 6 thrown, it reads 6 buns, only 4 needed.
 */
function bannerOf(event: DartEvent, state: StallState): Banner {
  const { kind, hand, order, num, mult, v, before, skipped, team } = event;
  const phrase = traysPhrase(num, mult);
  const answer = `${order.text} = ${order.a}`;
  switch (kind) {
    case 'in':
      return hand
        ? ['ONE LOT ON THE HOUSE', `Outer bull: one tray of ${order.u} · +1`, MINT, 1700]
        : [`TRAY IN: ${counted(v, 'bun')}`, `${phrase} · +1`, colorOf(state, team), 1500];
    case 'served':
      return [`SERVED! ${answer}`, `${hand ? 'Outer bull: one lot on the house' : phrase} · +5`, '#2fbf63', 1800];
    case 'too':
      return [
        'TOO MANY, SEND IT BACK',
        `${hand ? 'Outer bull ' : ''}${counted(v, 'bun')}, only ${order.a - before} needed`,
        AMBER,
        1700,
      ];
    case 'special':
      return ["BAKER'S SPECIAL", `Bullseye fills the box: ${answer} · +5`, '#ff4f8b', 2000];
    case 'miss':
      return [skipped ? 'NOT THROWN' : 'MISS', `The box is unchanged: ${before} of ${order.a}`, GREY, 1300];
  }
}

/** Starts the scene's moment; answers its length, or none without a scene. */
function moment(event: DartEvent, scene: StallMoments): number {
  const { kind, num, mult, total, reveal, hand, perfect } = event;
  if (kind === 'miss' || kind === 'special') {
    // A miss and a special take no delivery, so the reveal needs its own call, made before the
    // moment starts; the other kinds carry it along.
    if (reveal) scene.reveal();
    return kind === 'miss' ? scene.miss() : scene.special();
  }
  const delivery = { total, reveal, hand };
  if (kind === 'served') return scene.serve(num, mult, { ...delivery, perfect });
  return kind === 'in' ? scene.trayIn(num, mult, delivery) : scene.tooMany(num, mult, delivery);
}

export const play = playEvents<StallState, Context>(
  {
    fixed(_, ctx) {
      ctx.banner('ORDER TYPE: FRACTIONS', 'Thirds only work as fractions', AMBER, 2400);
      return 2000;
    },

    raised: showRaised,

    async visit({ team, round, throwers, first, newRound }, ctx, state) {
      ctx.setView(EMPTY_BOX);
      ctx.flatSfx('bell');
      // The round gets its banner and pause first, so the thrower's banner doesn't replace it at
      // once.
      if (first || newRound) {
        ctx.banner(`ROUND ${round} OF ${state.rounds}`, '', PINK, 1200);
        await ctx.wait(1100);
      }
      ctx.banner(`${nameOf(state, team)} to throw`, throwersLine(throwers), colorOf(state, team), 1400);
      await ctx.wait(1000);
    },

    order({ order, team, thrower, again }, ctx, state) {
      // The first order of a visit finds the box already emptied by the visit; a further one has
      // to empty it itself.
      if (again) {
        ctx.setView(EMPTY_BOX);
        ctx.flatSfx('bell');
      }
      const sub = `Fill the box with ${order.text} buns · Thrower ${thrower}`;
      ctx.banner(`${again ? 'NEXT' : 'NEW'} ORDER: ${order.text}`, sub, colorOf(state, team), 1600);
      ctx.say(`New order: ${spoken(order)} buns`);
      return 1100;
    },

    // Runs in three steps: the trays set off at once, a timer puts them into the box when they
    // land, and the result's banner follows after a short wait. The perfect bonus, if there is
    // one, comes between that wait and the banner.
    async dart(event, ctx, state) {
      const { kind, team, num, mult, total, perfect, order, score, reveal } = event;
      const served = kind === 'served' || kind === 'special';
      // Read before the view changes, because the timer below writes the old trays plus the new
      // ones.
      const before = ctx.view?.trays ?? [];
      // A bullseye tops the box up to three trays with stars: one tray in it gets two more, three
      // or more get none.
      const coming = kind === 'special' ? labels('★', Math.max(0, 3 - before.length)) : labels(num, mult);
      // In the scene the menu has it once the tray has arrived.
      if (reveal && !ctx.scene) ctx.setView({ revealed: true });
      const bustle = begin(kind, coming);
      ctx.setView({ bustle });
      ctx.flatSfx(event.hand && kind === 'in' ? 'sparkle' : FLAT_SOUNDS[kind]);
      if (kind === 'served' && !ctx.scene) {
        ctx.later(300, () => ctx.sfx('cheer'));
        if (perfect) ctx.later(700, () => ctx.sfx('chime'));
      }
      const ms = ctx.scene ? moment(event, ctx.scene) : served ? 1800 : 900;

      // Points and box change when the trays land, at the latest after 1200 ms for a filled box
      // and 900 ms otherwise, even if the scene's moment runs longer.
      ctx.later(Math.min(ms, served ? 1200 : 900), () => {
        // Changes the figure of the throwing team and copies the others; without a list in the
        // view the result is empty.
        const ours = (figures: readonly number[] = [], now: (figure: number) => number) =>
          figures.map((figure, seat) => (seat === team ? now(figure) : figure));
        ctx.setView({ points: ours(ctx.view?.points, () => score) });
        if (reveal) ctx.setView({ revealed: true });
        if (kind === 'in' || served) {
          // The trays move from the bustle into the box in one step, or they would be seen twice.
          // The bustle keeps its id, so it still counts as the same one.
          ctx.setView({ box: total, trays: [...before, ...coming], bustle: { ...bustle, trays: [] } });
        }
        if (served) ctx.setView({ done: true, served: ours(ctx.view?.served, (orders) => orders + 1) });
      });
      // Keeps track of the time already waited, to be taken off the moment's length at the end.
      let shown = Math.min(ms, served ? 1100 : 500);
      await ctx.wait(shown);
      if (perfect) {
        ctx.banner('PERFECT LOTS +2', `Every tray in the box was ${order.u} buns`, GOLD, 1500);
        ctx.say('Perfect lots!');
        // In the scene, the trays sparkle one after another.
        const gap = ctx.scene ? Math.max(1400, (before.length + mult) * 280 + 400) : 1200;
        // With five trays in the scene this waits 5 × 280 + 400 = 1800 ms; up to three trays get
        // the minimum of 1400.
        await ctx.wait(gap);
        shown += gap;
      }
      ctx.banner(...bannerOf(event, state));
      if (served) ctx.say(`${spoken(order)} is ${order.a}`);
      else if (state.visitDart) ctx.call(state);
      // The last dart of the game plays to its full length, as no next task is waiting.
      const wholeMs = state.over ? ms : Math.min(ms, LONGEST_MS);
      // The minimum gives the banner time to be read. It also keeps the handler running past the
      // landing timer: 1100 + 1400 ms against 1200 for a filled box, 500 + 800 against 900
      // otherwise.
      await ctx.wait(Math.max(wholeMs - shown, served ? 1400 : 800));
    },

    async clear({ total, order }, ctx) {
      ctx.flatSfx('slide');
      // The scene's menu counts none at once, the 2D trays as they leave.
      ctx.setView({ bustle: begin('clear'), ...(ctx.scene && { box: 0 }) });
      ctx.banner('BOX NOT FILLED', `${total} of ${order.a} buns go back · points kept`, GREY, 1400);
      // The box is emptied in the view only after this wait, so the trays can be seen leaving. A
      // long scene moment is cut off at 1300 ms.
      await ctx.wait(Math.min(ctx.scene?.clearBox() ?? 600, 1300));
      ctx.setView({ box: 0, trays: [], bustle: null });
    },

    over({ winners }, ctx, state) {
      const [first = 0, ...others] = winners;
      const name = winners.map((seat) => nameOf(state, seat)).join(' + ');
      const color = colorOf(state, first);
      ctx.setView({ won: winners, bustle: null });
      ctx.flatSfx('slide');
      // A single winner is passed on as a team; a tie goes as the joined names in the first
      // winner's colour.
      if (ctx.scene) ctx.scene.celebrate(others.length ? { name, color } : { team: first });
      else ctx.later(600, () => ctx.sfx('fanfare'));
      ctx.banner('STALL OF THE DAY', others.length ? `${name} share the stall` : name, color, 2800);
      ctx.say(`Closing time! Stall of the day: ${name}`);
      return 2400;
    },
  },
  ['visit', 'order'],
);
