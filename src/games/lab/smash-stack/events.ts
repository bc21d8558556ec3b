/*
 * Turns the game's events into what players see and hear, in step with a 3D scene or, without one,
 * with timers of its own. The state already holds the result of the step, while the view still
 * shows the picture before it, and the handlers bring the view up to date piece by piece. A dart
 * first records its final heights and total, then starts the scene or the flat timers, waits until
 * its own bricks are off, and leaves the banners and the score to `callBlow`. The brick, chain and
 * gold helpers work on the view's running count, so that count must be set first.
 */
import { sum } from '../../../common/numbers';
import { dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { told } from '../kit/landing';
import { tellStillLevel, tellThrow } from '../kit/play-off';
import { colorOf, nameOf, rivals } from '../kit/players';
import type { KitContext } from '../kit/types';
import type { StackScene } from './scene';
import { BLOWS, chainNote } from './sounds';
import type { BlowEvent, Bricks, Cause, DartKind, StackEvent, StackState } from './state';
import { ORDER, POINTS } from './tower';
import { BRICK_GOLD, GOLD, GREY, type StackView } from './view';

export type Context = KitContext<StackState, StackScene, StackView>;
/** What a moment needs of it that the 3D scene calls too. */
type Teller = Omit<Context, 'scene' | 'ready'>;

const TITLES: Readonly<Record<DartKind, string>> = {
  single: 'CHIP',
  double: 'TRIPLE TAP',
  treble: 'DEMOLITION!',
  bull: 'WRECKING BALL',
  bullseye: 'EARTHQUAKE',
  ricochet: 'RICOCHET',
  miss: 'MISS',
};

/** The 2D picture's pace. */
const FLAT = { strike: 150, hit: 700, step: 600, last: 900, rubble: 600, win: 900 };
/** The words come while the last bricks still roll. */
const ROLLING_MS = 850;

/** Takes bricks off the picture, with what they earn. A dart's own late bricks never put any back. */
export function knockOff(ctx: Teller, bricks: readonly Bricks[], cause: Cause): void {
  const { view } = ctx;
  if (!view) return;
  const h = [...view.h];
  for (const [column, count] of bricks) {
    // Heights are kept in ORDER's sequence, so a column has to be looked up there first.
    const place = ORDER.indexOf(column);
    // Never goes below the height that the dart leaves in the end. At height 4 with a least of 2,
    // taking 3 gives 2, not 1.
    h[place] = Math.max(view.least[place] ?? 0, (h[place] ?? 0) - count);
  }
  const earned = POINTS[cause] * sum(bricks.map(([, count]) => count));
  // The running count stops at the dart's real total, so bricks reported late or twice cannot push
  // it higher.
  const live = view.live && { ...view.live, points: Math.min(view.live.most, view.live.points + earned) };
  ctx.setView({ h, live });
}

export function callChain(ctx: Teller, step: number, steps: number, ms: number): void {
  ctx.sfx(chainNote(step));
  const live = ctx.view?.live;
  if (!live) return;
  ctx.setView({ live: { ...live, chain: step } });
  // The first topple only sounds its note and sets the count; the banner starts at the second. The
  // last step drops the words about going on.
  if (step > 1) ctx.banner(`TOPPLE CHAIN ×${step}`, step < steps ? 'keep going…' : '', GOLD, ms);
}

export function callGold(ctx: Teller, ms: number): void {
  ctx.sfx('coin', 'sparkle');
  // A chain counts up in the banner, and names its gold at the end.
  if (!ctx.view?.live?.topples) ctx.banner('GOLD BRICK!', `+${POINTS.gold}`, BRICK_GOLD, ms);
}

/** How long the dart takes until its own bricks are off, and until all is down. */
interface Lengths {
  hit: number;
  whole: number;
}

function playScene(scene: StackScene, { kind, num, removed, steps, last }: BlowEvent): Lengths {
  // Words start 850 ms before the scene is done: 2000 gives 1150, and anything under 850 gives 0.
  const rolled = (ms: number) => Math.max(0, ms - ROLLING_MS);
  if (kind === 'miss') {
    const ms = scene.miss();
    return { hit: ms, whole: ms };
  }
  const hit = rolled(kind === 'ricochet' ? scene.ricochet(num, removed[0]?.[0] ?? 0) : scene.hit(num, removed, kind));
  let whole = hit;
  // Replaces the length instead of adding to it, so the scene's figure is taken as counted from
  // the same start as `hit`. Clearing the tower replaces it once more.
  if (steps.length) whole = rolled(scene.topple(steps));
  if (last) whole = rolled(scene.cleared());
  return { hit, whole };
}

function playFlat(ctx: Context, { kind, ric, removed, steps, goldsTaken, last }: BlowEvent): Lengths {
  // All timers are set at once and count from the strike. With two topples, gold and the last
  // brick, the topples come at 700 and 1300, the gold at 1450, the fanfare at 2100, and the whole
  // takes 2800.
  const { strike, hit, step: stepMs } = FLAT;
  ctx.later(strike, () => {
    ctx.sfx(...BLOWS[kind]);
    knockOff(ctx, removed, ric ? 'ricochet' : 'hit');
  });
  for (const [index, { off }] of steps.entries()) {
    ctx.later(hit + index * stepMs, () => {
      knockOff(ctx, off, 'topple');
      callChain(ctx, index + 1, steps.length, 900);
    });
  }
  const chainEnds = hit + steps.length * stepMs;
  if (goldsTaken.length) {
    // In a chain the gold sounds 150 ms after the last topple; without one it comes once the
    // dart's own bricks are off.
    ctx.later(steps.length ? chainEnds - stepMs + strike : hit, () => callGold(ctx, 1100));
  }
  const whole = chainEnds + (last ? FLAT.last : 0);
  if (last) ctx.later(whole - hit, () => ctx.sfx('thud', 'fanfare'));
  return { hit, whole };
}

/** Tells what the dart did, once its own bricks are off. */
async function callBlow(ctx: Context, event: BlowEvent, state: StackState, { hit, whole }: Lengths): Promise<void> {
  const { seat, kind, label, points, chain, ric, removed, goldsTaken, last } = event;
  const color = colorOf(state, seat);
  // Nothing fell: either a plain miss or a ricochet that has no effect. The score stays as it is,
  // so the players are not updated here.
  if (!removed.length) {
    const missed = kind === 'miss';
    ctx.banner(missed ? TITLES.miss : 'EMPTY', missed ? '' : 'Ricochet is off', GREY, missed ? 900 : 1100);
    await told(ctx, state, 500);
    return;
  }
  const gold = goldsTaken.length > 0;
  const deeds = dotted(`+${points}`, gold && 'gold!', ric && `${ric.from} → ${ric.to}`);
  // The new scores enter the view only when this is called, so that a chain does not give away its
  // total before it has finished.
  const count = () => ctx.setView({ players: state.players });
  if (!chain && !last) {
    count();
    const call = () => ctx.banner(TITLES[kind], deeds, color, gold ? 1100 : 1300);
    // The gold has just taken the banner, so the dart's own title waits 900 ms, and the pause
    // after it grows to match.
    if (gold) ctx.later(900, call);
    else call();
    await told(ctx, state, gold ? 1600 : 1000);
    return;
  }
  // A single topple is told once, with its points; without any, a last dart's gold has just been named.
  if (last ? chain || !gold : chain > 1) ctx.banner(TITLES[kind], label, color, 1000);
  // The dart's handler has already waited for `hit`, so only the rest remains: 2800 − 700 = 2100
  // in the flat example.
  await ctx.wait(whole - hit);
  count();
  // Settles the count on the full total, even if some bricks were never reported. With `topples`
  // set, a late gold call makes its sound but cannot cover the next banner.
  ctx.setView({ live: { points, most: points, chain, topples: true } });
  if (last) {
    await ctx.glance();
    ctx.banner('LAST BRICK', dotted(`+${points}`, gold && 'gold!', 'tower cleared'), color, 1900);
    ctx.say('Last brick!');
    await ctx.wait(1500);
    return;
  }
  ctx.banner(chain > 1 ? `TOPPLE CHAIN ×${chain}` : TITLES[kind], deeds, color, 1400);
  await told(ctx, state, 1000);
}

type TurnEvent = Extract<StackEvent, { t: 'turn' }>;

const turnNote = ({ round, rubble, playoff }: TurnEvent): string =>
  playoff ? 'Play-off · one dart' : rubble ? 'Rubble visit' : `Round ${round}`;

export const play = playEvents<StackState, Context>(
  {
    async dart(event, ctx, state) {
      const { points, removed, ric } = event;
      // The columns to mark, each once, with the one a ricochet came from in front: from 3 with
      // bricks off 5 gives 3 and 5.
      const hit = [...new Set([...(ric ? [ric.from] : []), ...removed.map(([column]) => column)])];
      // Must come before the blow is played, because `knockOff` needs the final heights as its
      // floor and the total as its ceiling. A dart without points gets no running count.
      ctx.setView({
        least: state.h,
        hit,
        live: points ? { points: 0, most: points, chain: 0, topples: event.chain > 0 } : null,
      });
      const lengths = ctx.scene ? playScene(ctx.scene, event) : playFlat(ctx, event);
      await ctx.wait(lengths.hit);
      await callBlow(ctx, event, state, lengths);
      ctx.setView({ live: null, last: state.last });
    },

    rubbleRound({ seats }, ctx, state) {
      const names = seats.map((seat) => nameOf(state, seat)).join(', ');
      ctx.banner('RUBBLE ROUND', `${names}: one visit each`, GOLD, 2000);
      ctx.sfx('drum');
      ctx.say('Rubble round!');
      return 1700;
    },

    async rubbleDart({ seat, kind, points, label }, ctx, state) {
      const missed = kind === 'miss';
      ctx.flatSfx(missed ? 'oops' : 'thud');
      ctx.setView({ hit: [] });
      const ms = ctx.scene ? (missed ? ctx.scene.miss() : ctx.scene.rubble(kind)) : FLAT.rubble;
      // A long roll in the scene holds up the game for 1400 ms at most.
      await ctx.wait(Math.min(ms, 1400));
      ctx.setView({ players: state.players, last: state.last });
      ctx.banner(missed ? 'MISS' : `+${points}`, `Rubble · ${label}`, missed ? GREY : colorOf(state, seat), 900);
      await told(ctx, state, 800);
    },

    turn(event, ctx, state) {
      const color = colorOf(state, event.seat);
      if (state.solo) return 0;
      ctx.banner(`${nameOf(state, event.seat)} to throw`, turnNote(event), color, 1100);
      return 600;
    },

    playoff({ seats }, ctx, state) {
      ctx.banner('PLAY-OFF', `${rivals(state, seats)} · one dart each`, GOLD, 2000);
      ctx.sfx('drum');
      return 1700;
    },

    duel: (event, ctx, state) => tellThrow(ctx, event, nameOf(state, event.seat), colorOf(state, event.seat)),
    tie: ({ value }, ctx) => tellStillLevel(ctx, value, GOLD),

    win({ seat, name }, ctx, state) {
      const color = colorOf(state, seat);
      const { darts = 0, score = 0 } = state.players[seat] ?? {};
      // Without a scene the flat length stands in. The result is capped at 2400, the time the
      // banner is given.
      const ms = ctx.scene?.celebrate(color) ?? FLAT.win;
      ctx.setView({ party: true, players: state.players, hit: [], live: null });
      ctx.sfx('victory');
      if (state.solo) ctx.banner('TOWER CLEARED', `${darts} darts`, color, 2400);
      else ctx.banner(`${name} wins!`, `${score} points`, color, 2400);
      ctx.say(state.solo ? 'Tower cleared!' : `${name} wins!`);
      return Math.min(ms, 2400);
    },
  },
  ['rubbleRound', 'turn', 'playoff'],
);
