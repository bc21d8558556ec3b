/*
 * Plays the game's events one by one as view changes, banners, speech and sound. The view in ctx
 * runs behind the rules: a handler gets the state as the rules left it, but shows just its own
 * step, mostly through setView and the chest helpers below. With a 3D scene, the scene's calls
 * give most of the timing; without one, sounds and timers take its place. Nearly every handler
 * gives back its length in milliseconds, while the answer waits for itself. The two functions at
 * the end set the scene straight from the state, with no event played.
 */
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { landing } from '../kit/landing';
import { tellStillLevel, tellThrow } from '../kit/play-off';
import { nameOf } from '../kit/players';
import { sideName } from './logic';
import { runeOf } from './runes';
import { castSound, crackle, SOUNDS } from './sounds';
import type { RuneEvent, RuneState } from './state';
import {
  type ChestView,
  type Context,
  castId,
  codeText,
  type Dial,
  EMBER,
  GOLD,
  GREY,
  guessed,
  nextPosition,
  ownerName,
  restingView,
  revealed,
  runeText,
  secondWord,
  sideColor,
  VIOLET,
  type WizardAct,
  winsText,
} from './view';

type EventOf<Kind extends RuneEvent['t']> = Extract<RuneEvent, { t: Kind }>;

/** The answer's gems appear one after another. Without a scene the sounds keep the same time. */
const GEMS = { first: 350, each: 420, rest: 50, most: 2400 };

/**
 * One counter serves both the wizard's poses and the chest's answers. The chest panel uses these
 * ids as element keys, so the same pose twice running still gets a new id and is mounted again.
 */
let shows = 0;
const wizard = (act: WizardAct) => ({ wizard: { id: ++shows, act } });

/**
 * Builds a new list in which just the chest at `index` is replaced, its changed fields laid over
 * the old ones. An index that matches no chest changes nothing. The change is worked out from the
 * view at the moment of the call, which matters for calls made from timers.
 */
function changeChest(ctx: Context, index: number, change: (chest: ChestView) => Partial<ChestView>): void {
  const chests = ctx.view?.chests ?? [];
  ctx.setView({ chests: chests.map((chest, other) => (other === index ? { ...chest, ...change(chest) } : chest)) });
}

function setDials(ctx: Context, chest: number, change: (dial: Dial, pos: number) => Dial): void {
  changeChest(ctx, chest, ({ dials }) => ({ dials: dials.map(change) }));
}

/**
 * A solved dial keeps its rune and number whatever lands on it later, so a spare dart or an empty
 * place can't wipe out what the player has earned.
 */
const setDial = (ctx: Context, { chest }: { chest: number }, pos: number, changed: Dial): void =>
  setDials(ctx, chest, (dial, other) => (other === pos && !dial.solved ? changed : dial));

/** The chest of the visit that a step belongs to, which may have called the next one since. */
const guessedChest = (ctx: Context): { chest: number } => ({ chest: ctx.called?.chest ?? 0 });

/**
 * Plays the gems without a scene, all glows before the flickers. With marks of flicker, glow,
 * miss, the first gem lights position 1 (counted from 0) and the second position 0. Where there
 * are no marks, `pos` is undefined and a gem is only heard, so the dials don't tell which position
 * it came from.
 */
function showGems(ctx: Context, { chest, glows, marks }: EventOf<'answer'>, flickers: number): number {
  const kinds = (['glow', 'flicker'] as const).flatMap((kind) => {
    const places = marks ? [...marks.keys()].filter((pos) => marks[pos] === kind) : [];
    return Array.from({ length: kind === 'glow' ? glows : flickers }, (_, nth) => ({ kind, pos: places[nth] }));
  });
  for (const [gem, { kind, pos }] of kinds.entries()) {
    // Each timer changes the dial as it is by then, not as it was when the gems were lined up, so
    // earlier marks survive.
    ctx.later(GEMS.first + GEMS.each * gem, () => {
      if (kind === 'glow') ctx.sfx(...SOUNDS.glow);
      else ctx.sfx(crackle());
      if (pos !== undefined) setDials(ctx, chest, (dial, other) => (other === pos ? { ...dial, mark: kind } : dial));
    });
  }
  if (!kinds.length) ctx.later(GEMS.first, () => ctx.sfx(...SOUNDS.nothing));
  // Two gems sound at 350 and 770 ms, and the step takes 350 + 50 + 840 = 1240 ms. With no gems it
  // is 400 ms, enough for the single sound at 350.
  return GEMS.first + GEMS.rest + GEMS.each * kinds.length;
}

/**
 * Order matters here: empty places are filled, the gems play, and only after the wait do the visit
 * count, the row of the history and the final marks appear. Showing them sooner would give the
 * answer away before the gems do.
 */
async function answer(event: EventOf<'answer'>, ctx: Context, state: RuneState): Promise<void> {
  const { chest, glows, marks, nums, show, thrown, kind } = event;
  // When the second kind of gem isn't to be shown its count becomes 0 at once, so neither the
  // gems, the wizard nor the row in the history can betray it.
  const flickers = show ? event.flickers : 0;
  const { scene } = ctx;
  // A visit may end short of darts. With `thrown` at 2 and three numbers, position 2 alone is cast
  // as empty; a solved dial there stays as it is.
  for (let pos = thrown; pos < nums.length; pos++) {
    scene?.cast(pos, null);
    setDial(ctx, { chest }, pos, guessed(null));
  }
  const act = glows ? 'cheer' : flickers ? 'look' : 'slump';
  ctx.setView({ answer: { id: ++shows, glows, flickers } });
  // Three gems without a scene take 1660 ms, so the cap of 2400 only ever shortens a scene's own
  // answer.
  const ms = scene?.answer({ marks, glows, flickers, nums }) ?? showGems(ctx, event, flickers);
  await ctx.wait(Math.min(ms, GEMS.most));
  // The visit has been thrown; a duel's other side has its own left.
  const { visits, left } = restingView(state);
  // Spreading `false` adds no field, so outside co-op the number of visits left stays as the view
  // has it.
  ctx.setView({ ...wizard(act), visits, ...(state.mode === 'coop' && { left }) });
  // Brings the dials to the same end whether a scene or the flat gems played. Solved dials and
  // misses are left alone, and a position without a mark keeps the one it has.
  changeChest(ctx, chest, ({ dials, rows }) => ({
    rows: [...rows, { nums, glows, flickers, marks }],
    dials: dials.map((dial, pos) =>
      dial.solved || dial.mark === 'miss' || !marks ? dial : { ...dial, mark: marks[pos] ?? dial.mark },
    ),
  }));
  // The lock speaks for itself.
  if (glows === nums.length) return;
  if (!glows && !flickers) {
    // Only with Flickers does the chest tell of runes that belong elsewhere.
    const where = show && kind === 'flicker' ? 'the code' : 'its place';
    ctx.banner('NOT A GLIMMER', `Nothing in this guess is in ${where}`, GREY, 1500);
    ctx.say('Not a glimmer.');
    await ctx.wait(900);
    return;
  }
  // "Warm" has no plural, so it is written with the bare number, while the others go through
  // `counted`: "2 Warm", but "2 Flickers".
  const second = kind === 'warm' ? `${flickers} Warm` : counted(flickers, secondWord(state));
  const line = dotted(counted(glows, 'Glow'), show && second);
  ctx.banner('THE CHEST ANSWERS', line, glows ? GOLD : VIOLET, 1500);
  ctx.say(line);
  await ctx.wait(1000);
}

/**
 * A length of 0 counts as unknown and becomes the usual one: with a cap of 900 and a usual 700, 0
 * gives 700 and 1500 gives 900.
 */
const capped = (ms: number, most: number, usual: number): number => Math.min(ms || usual, most);

export const play = playEvents<RuneState, Context>(
  {
    turn({ seat, chest, side, fresh, round, shoot }, ctx, state) {
      // The resting view would take the last dart's cast away at the change of turn, so the one on
      // show is carried over.
      ctx.setView({ ...restingView(state), cast: ctx.view?.cast ?? null });
      ctx.scene?.clearGuess();
      const name = `${nameOf(state, seat)} to throw`;
      const lock = dotted(`Lock ${chest + 1} of 3`, fresh && 'a fresh code');
      const line = side === null ? lock : `${ownerName(state, side)} · round ${round ?? state.round}`;
      const color = side === null ? undefined : sideColor(state, side);
      ctx.banner(name, shoot ? 'Shoot-off · one dart' : line, color, 1200);
      return 700;
    },

    cast({ pos, num, bull, empty }, ctx, state) {
      // Cutting the old guess at `pos` means a first dart starts a new guess, and a position cast
      // twice is replaced rather than added.
      const guess = [...(ctx.view?.guess.slice(0, pos) ?? []), num];
      ctx.setView({ guess, cast: { id: castId(state), num, bull, empty } });
      // The star follows.
      if (num === null && !empty) return 250;
      const chest = guessedChest(ctx);
      // The cast is already in the view, but the dial and the wizard wait for `lands`. A scene
      // gets it as a callback; without one it is called straight after the sound.
      return landing(
        ctx,
        (lands) => {
          if (ctx.scene) return capped(ctx.scene.cast(pos, num, lands), 900, 700);
          ctx.sfx(...castSound(runeOf(num)));
          lands();
          return 450;
        },
        () => {
          setDial(ctx, chest, pos, guessed(num));
          ctx.setView(wizard(empty ? 'slump' : 'look'));
        },
      );
    },

    star({ pos, rune, num }, ctx) {
      const chest = guessedChest(ctx);
      ctx.banner('STAR SIGHT', `Position ${pos + 1} is ${runeText(rune, num)}`, GOLD, 1400);
      ctx.say('Star sight!');
      return landing(
        ctx,
        (lands) => {
          if (ctx.scene) return capped(ctx.scene.solve(pos, { rune, num, star: true }, lands), 1400, 800);
          ctx.sfx(...SOUNDS.star);
          lands();
          return 700;
        },
        () => {
          // Marking the dial as solved here also shields it from the answer at the end of the
          // visit, which passes over solved dials.
          setDial(ctx, chest, pos, { rune, num, mark: 'glow', solved: true });
          ctx.setView(wizard('cheer'));
        },
      );
    },

    answer,

    solve(event, ctx, { events }) {
      // Found by identity, so `event` must be the very object in the state's list. Of two solves
      // in a row, the first plays both and the second takes 0 ms.
      const first = events.indexOf(event);
      // They all play as one.
      if (events[first - 1]?.t === 'solve') return 0;
      const solved = events.filter((other): other is typeof event => other.t === 'solve');
      const chest = guessedChest(ctx);
      if (!ctx.scene) ctx.sfx(...SOUNDS.solve);
      const lengths = solved.map(({ pos, rune, num }) => {
        setDial(ctx, chest, pos, { rune, num, mark: 'glow', solved: true });
        return ctx.scene?.solve(pos, { rune, num }) ?? 600;
      });
      // When the lock opens in the same step, its own banner tells the whole code, so this one
      // would only get in the way.
      if (!events.some(({ t }) => t === 'open')) {
        const line = dotted(...solved.map(({ pos, rune }) => `Position ${pos + 1}: ${runeText(rune)}`));
        ctx.banner('SOLVED FOR GOOD', line, GOLD, 1500);
      }
      return capped(Math.max(...lengths), 1200, 800);
    },

    open({ chest, code }, ctx) {
      // Held back until the lid lifts, so that the code isn't on the dials while the chest is
      // still shut. It replaces every dial, solved or not, and clears the gems.
      const opens = () => {
        changeChest(ctx, chest, () => ({ open: true, code, dials: code.map(revealed) }));
        ctx.setView({ ...wizard('cheer'), answer: null });
        ctx.banner('LOCK OPEN', `The code was ${codeText(code)}`, GOLD, 2200);
        ctx.say('Lock open!');
      };
      return landing(
        ctx,
        (lands) => {
          if (ctx.scene) return capped(ctx.scene.open(code, lands), 3000, 1500);
          ctx.sfx(...SOUNDS.bolts);
          // The bolts sound at once and the lid 700 ms later; the remaining second of the 1700
          // leaves the code time on screen.
          ctx.later(700, () => {
            ctx.sfx(...SOUNDS.lid);
            lands();
          });
          return 1700;
        },
        opens,
      );
    },

    perfect({ n }, ctx) {
      ctx.sfx('sparkle', 'coin');
      const title = n === 1 ? 'PERFECT RUNE' : `PERFECT RUNES ×${n}`;
      ctx.banner(title, `+${5 * n} · darts on the exact secret number`, GOLD, 1600);
      return 1300;
    },

    lastCandle({ left }, ctx, { mode }) {
      ctx.setView({ dark: true });
      ctx.flatSfx(...SOUNDS.gutter);
      ctx.scene?.lastCandle();
      ctx.banner(
        'LAST CANDLE',
        mode === 'coop' ? `${left} visits left in the pool` : `${left} rounds left`,
        EMBER,
        1700,
      );
      ctx.say('Last candle!');
      return 1300;
    },

    broken({ locks, score }, ctx) {
      ctx.setView({ ...wizard('slump'), dark: true, left: 0 });
      ctx.flatSfx(...SOUNDS.broken);
      ctx.banner('SPELL BROKEN', `${counted(locks, 'lock')} opened · ${score} points`, GREY, 2600);
      ctx.say('The spell is broken.');
      return capped(ctx.scene?.broken() ?? 1200, 2600, 1500);
    },

    shootoff({ sides }, ctx, state) {
      ctx.sfx('drum');
      const names = sides.map((side) => sideName(state, side)).join(' v ');
      ctx.banner('SHOOT-OFF', `${names} · one dart each`, GOLD, 2000);
      return 1600;
    },

    shot: (event, ctx, state) => tellThrow(ctx, event, sideName(state, event.side), sideColor(state, event.side)),
    tie: ({ value }, ctx) => tellStillLevel(ctx, value, GOLD),

    win({ side, score, stars = 0 }, ctx, state) {
      // The wizard must be spread last, or the resting view's own pose would replace the cheer.
      ctx.setView({ ...restingView(state), ...wizard('cheer') });
      ctx.sfx('victory');
      // Tested against undefined because side 0 is a real winner. No side means the team has
      // opened the locks together.
      if (side === undefined) {
        ctx.banner('ALL LOCKS OPEN', `${'★'.repeat(stars)} · ${score} points`, GOLD, 2600);
        ctx.say('All three locks are open!');
      } else {
        const wins = winsText(state, side);
        ctx.banner(wins.toUpperCase(), `${score} points`, sideColor(state, side), 2600);
        ctx.say(`${wins}!`);
      }
      return capped(ctx.scene?.celebrate(side) ?? 900, 2400, 900);
    },
  },
  ['turn', 'shootoff'],
  // The last lock's.
  ['open'],
);

/** What a scene shows of each chest, at once. */
export function placeScene(ctx: Context, state: RuneState): void {
  const { scene } = ctx;
  if (!scene) return;
  const { chests, dark } = restingView(state);
  scene.play();
  for (const [index, shown] of chests.entries()) scene.setState(index, shown);
  // Snaps to the chest, as nothing has been played that would lead there; `callScene` moves the
  // focus without this.
  scene.focus(state.chest, { snap: true });
  scene.gutter(dark);
}

/** Whose chest it is, and which position the next dart is for. */
export function callScene({ scene }: Context, state: RuneState): void {
  scene?.focus(state.chest);
  scene?.callFor(nextPosition(state));
}
