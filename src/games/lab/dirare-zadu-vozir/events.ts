/*
 * Presents the quiz's events one after another as banners, sounds, speech, scene animations and
 * changes to the view. Most handlers give back a length in milliseconds, taken from the scene if
 * there is one and from a fixed figure if not; those with several stages wait within themselves.
 * Marks build up over a question through mark, and told brings the scores up to date once their
 * cause has been announced. At the end of a visit moveOnIn sets a timer that asks for the next
 * question.
 */
import { at } from '../../../common/lists';
import { counted, dotted } from '../../../common/wording';
import { playEvents } from '../../show/play-events';
import { hush, readOut } from '../../sound/speech';
import type { Effect } from '../kit/effects';
import { nameOf } from '../kit/players';
import type { KitContext } from '../kit/types';
import { LETTERS } from './logic';
import type { QuizScene } from './scene';
import type { Quarter, QuizState } from './state';
import {
  colorOf,
  GOLD,
  GREEN,
  GREY,
  type HostAct,
  LEVEL_NAMES,
  type Marks,
  namesOf,
  type QuizView,
  RED,
  restingView,
  sideName,
  WHITE,
} from './view';

export type Context = KitContext<QuizState, QuizScene, QuizView>;

/** How long the answer stays before the next question comes by itself. */
const PAUSE_MS = { short: 3500, long: 5000, tied: 4500, undone: 9000, noDartsToPull: 2200 };
/** Before a computer answers, everybody else wants to. */
const THINKING_MS = 2000;
const READING_CHECK_MS = 150;
/** Between a wrong answer and the right one. */
const TURN_MS = 700;
const DRUM_ROLL_MS = 900;

/**
 * Keyed by the reason a dart brought nothing; each entry is the banner's title and its second
 * line.
 */
const NOTHING = {
  miss: ['MISSED', 'No answer yet'],
  bull: ['NO LIFELINES', 'The bull is off tonight'],
  low: ['NO UPGRADE', 'Already worth that'],
  after: ['NO UPGRADE', 'Your answer stands'],
} as const;

const answerOf = ({ q }: QuizState, answer: Quarter): string => `${LETTERS[answer]}: ${q.answers[answer]}`;

/**
 * One counter for the host's acts and the popped points. A fresh id tells a repeat of the same act
 * or text from the one before, and Card uses it as a key to show the points anew.
 */
let shows = 0;
const host = (act: HostAct) => ({ host: { id: ++shows, act } });
const pop = (points: number, where: Quarter | null) => ({ pop: { id: ++shows, text: `+${points}`, at: where } });
/**
 * Adds to the marks already there, so an answer removed by Half and Half stays out when another is
 * locked. The same answer's earlier mark is replaced.
 */
const mark = (ctx: Context, marks: Marks) => ctx.setView({ marks: { ...ctx.view?.marks, ...marks } });

/** Without a scene, a tune of single sounds: [ms, effects]. */
function flatTune(ctx: Context, ...notes: [number, ...Effect[]][]): void {
  // With a scene nothing is played here, so callers needn't check for one.
  if (ctx.scene) return;
  for (const [ms, ...effects] of notes) {
    if (ms) ctx.later(ms, () => ctx.sfx(...effects));
    else ctx.sfx(...effects);
  }
}

/** The next question comes by itself, unless somebody has asked for it before. */
function moveOnIn(ctx: Context, ms: number, { visitId, online }: QuizState): void {
  ctx.later(ms, () => {
    // Read when the timer fires, not when it was set, so it can tell whether play has gone on in
    // the meantime.
    const now = ctx.called;
    // A timer from an earlier visit, or one that finds the question open again, ends here without
    // acting. Otherwise it could skip a question.
    if (now?.phase !== 'done' || now.visitId !== visitId) return;
    // Nobody would see it. Online, the other device goes on as well.
    if (ctx.paused && !online) moveOnIn(ctx, 500, now);
    else ctx.actLocal({ type: 'next' });
  });
}

/** A tie-break's question has no number. */
export const chalked = (q: QuizState['q']) => (q.tb ? { ...q, number: undefined, of: undefined } : q);

/**
 * An undo gets the longest pause, nine seconds, before play moves on.
 */
export const moveOnAfterUndo = (ctx: Context, state: QuizState) => moveOnIn(ctx, PAUSE_MS.undone, state);

/** What the dart has brought is out. Where further darts may add to it, they are called at once. */
function told(ctx: Context, state: QuizState): void {
  // restingView works out the whole view, but just these two are taken. Its other fields could
  // give away what later events have yet to show.
  const { scores, pts } = restingView(state);
  ctx.setView({ scores, pts });
  if (state.phase === 'play') ctx.call(state);
}

/** Until it has been read, or somebody throws. The clock waits for it. */
async function readQuestion(ctx: Context, { q, answers }: QuizState['q']): Promise<void> {
  let reading = true;
  const text = [q, ...answers.map((answer, index) => `${LETTERS[index]}: ${answer}.`)].join(' ');
  // Soft hyphens serve line breaking on the card and are taken out before the text is spoken. The
  // promise isn't awaited, because a throw must be able to end the wait first.
  void readOut(text.replaceAll('\u00AD', '')).then(() => (reading = false));
  // Looks every 150 ms whether the reading has finished or further play is waiting to be shown.
  while (reading && ctx.behind === 0) await ctx.wait(READING_CHECK_MS);
  // Cuts the voice off if a throw ended the loop early.
  hush();
}

export const play = playEvents<QuizState, Context>(
  {
    clear(_, ctx) {
      hush();
      // An empty q makes the card show whose turn it is. Picks are emptied too, or a tie-break
      // would start with the throws of the one before.
      ctx.setView({ q: null, marks: {}, pts: 0, picks: {}, ...host('quiz'), pop: null });
      ctx.scene?.clear();
      return ctx.scene ? 500 : 150;
    },

    turn({ side, seat, round }, ctx, state) {
      const { teams, per } = state;
      const name = `${nameOf(state, seat)} to throw`;
      if (teams) ctx.banner(sideName(state, side), name, colorOf(side), 1200);
      else ctx.banner(name, `Round ${round} of ${per}`, colorOf(side), 1200);
      return 900;
    },

    lastQuestion(_, ctx) {
      flatTune(ctx, [0, 'bell'], [450, 'bell'], [900, 'horn']);
      ctx.banner('LAST QUESTION', 'Last orders at the Hollow Oak', GOLD, 1800);
      ctx.say('Last question!');
      ctx.setView(host('ring'));
      return ctx.scene?.lastQuestion() ?? 1400;
    },

    async question({ tb }, ctx, { q, read }) {
      flatTune(ctx, [0, 'click'], [120, 'tick']);
      // Replaces all marks instead of going through mark, so nothing is carried over from the
      // previous question.
      ctx.setView({ q, marks: {}, pts: 0, ...host('ask') });
      const { topic, level, number, of } = q;
      const ms = ctx.scene?.question(chalked(q)) ?? 600;
      ctx.banner('QUESTION UP', dotted(topic, LEVEL_NAMES[level], !tb && `Q${number} of ${of}`), GOLD, 1400);
      // The scene may take longer than this, but play waits at most 1.6 seconds for it.
      await ctx.wait(Math.min(ms, 1600));
      // Reading aloud already gives the others time to think, so a computer's extra two seconds
      // apply only without it.
      if (read) await readQuestion(ctx, q);
      else if (ctx.thrower === 'computer') await ctx.wait(THINKING_MS);
    },

    dart: (_, ctx) => ctx.flatSfx('click'),

    nothing: ({ why }, ctx) => ctx.banner(NOTHING[why][0], NOTHING[why][1], GREY, 900),

    lock({ q: answer, letter }, ctx, state) {
      flatTune(ctx, [0, 'thud', 'drum']);
      mark(ctx, { [answer]: 'locked' });
      ctx.setView(host('hold'));
      ctx.banner('LOCKED IN', answerOf(state, answer), WHITE, 1100);
      ctx.scene?.lock(letter);
      return DRUM_ROLL_MS;
    },

    spotOn({ q: answer, letter, pts }, ctx, state) {
      flatTune(ctx, [0, 'bell', 'cheer']);
      mark(ctx, { [answer]: 'right' });
      ctx.setView({ ...host('ring'), ...pop(pts, answer) });
      ctx.banner('SPOT ON', `+${pts} · ${state.q.answers[answer]}`, GREEN, 1600);
      ctx.say('Spot on!');
      told(ctx, state);
      // Capped, so a long animation doesn't hold up what follows. The upgrade and the heart do the
      // same with limits of their own.
      return Math.min(ctx.scene?.spotOn(letter, pts) ?? 900, 1800);
    },

    upgrade({ q: answer, letter, extra, pts }, ctx, state) {
      ctx.flatSfx('chime');
      // Sets no mark: the answer keeps the one it has, and just the extra points pop up.
      ctx.setView({ ...host('ring'), ...pop(extra, answer) });
      ctx.banner('UPGRADE', `+${extra} · now ${pts}`, GREEN, 1300);
      told(ctx, state);
      return Math.min(ctx.scene?.upgrade(letter, extra) ?? 700, 1500);
    },

    heart({ q: answer, letter, extra, pts }, ctx, state) {
      flatTune(ctx, [0, 'bell'], [350, 'bell'], [700, 'bell', 'sparkle']);
      mark(ctx, { [answer]: 'right' });
      // With extra set, the heart improves on an answer already scored, and the gain is shown.
      // Without it the full points are.
      ctx.setView({ ...host('dance'), ...pop(extra ?? pts, answer) });
      ctx.banner('HEART OF THE MATTER', `+${extra ?? pts} · 30 points`, GREEN, 2000);
      ctx.say('Heart of the matter!');
      told(ctx, state);
      return Math.min(ctx.scene?.heart(letter, extra ?? pts) ?? 1500, 2200);
    },

    async notTonight({ locked, correct }, ctx, state) {
      flatTune(ctx, [0, 'thud', 'oops']);
      mark(ctx, { [locked]: 'wrong' });
      ctx.setView(host('slump'));
      ctx.say('Not tonight.');
      // Started before the banner and the pause, so ms covers both stages: of 1400 ms, 700 pass
      // before the right answer shows and 700 after.
      const ms = ctx.scene?.notTonight(at(LETTERS, locked), at(LETTERS, correct)) ?? 1400;
      ctx.banner('NOT TONIGHT', `It was ${answerOf(state, correct)}`, RED, 2000);
      await ctx.wait(TURN_MS);
      mark(ctx, { [correct]: 'reveal' });
      await ctx.wait(ms - TURN_MS);
    },

    reveal({ correct, why }, ctx, state) {
      ctx.flatSfx('ping');
      mark(ctx, { [correct]: 'reveal' });
      // When time has run out, timeUp gives the answer in its own banner, and a second one would
      // repeat it.
      if (why !== 'time') ctx.banner('THE ANSWER', answerOf(state, correct), GREEN, 1800);
      return ctx.scene?.reveal(at(LETTERS, correct)) ?? 800;
    },

    half({ removed, pts, again }, ctx, state) {
      // No quarter is given, so the points don't pop up at any one answer.
      ctx.setView(pop(pts, null));
      told(ctx, state);
      // A repeat still brings its points but removes nothing, so it leaves before the marks and
      // the scene's animation.
      if (again) {
        ctx.banner(`+${pts}`, 'Half and Half again: nothing more to remove', GOLD, 1200);
        ctx.sfx('coin');
        return 700;
      }
      flatTune(ctx, [0, 'whoosh', 'pop'], [300, 'whoosh']);
      // Turns a list into marks: [1, 3] becomes 'out' for answers 1 and 3.
      mark(ctx, Object.fromEntries(removed.map((answer) => [answer, 'out'])));
      ctx.banner('HALF AND HALF', `Two wrong answers gone · +${pts}`, GOLD, 1500);
      const letters = removed.map((answer) => at(LETTERS, answer));
      return ctx.scene?.halfAndHalf(letters, pts) ?? 900;
    },

    knows({ correct, pts }, ctx, state) {
      flatTune(ctx, [0, 'sparkle', 'chime']);
      mark(ctx, { [correct]: 'knows' });
      ctx.setView(pop(pts, null));
      ctx.banner('ZAVUD KNOWS', `It’s ${LETTERS[correct]} · +${pts}`, GOLD, 1500);
      ctx.say('Zavud knows!');
      told(ctx, state);
      return ctx.scene?.zavudKnows(at(LETTERS, correct), pts) ?? 900;
    },

    score: ({ side, total }, ctx) => Math.min(ctx.scene?.score(side, total) ?? 0, 600),

    timeUp(_, ctx, state) {
      const { lock, pts, correct } = state.q;
      // Without a locked answer the banner gives the right one. With one, the points gained so far
      // are what the visit scores.
      const sub = lock === null ? `It was ${answerOf(state, correct)}` : `Scores ${pts}`;
      ctx.banner('TIME’S UP', sub, RED, 1700);
      ctx.sfx('buzz');
      return 600;
    },

    visitEnd({ why }, ctx, state) {
      const pause = why === 'darts' || why === 'time' ? PAUSE_MS.short : PAUSE_MS.long;
      const computer = !!ctx.choices.cpu[state.cur];
      // A computer's visit moves on after 2.2 seconds however it ended; for others it is 3.5 after
      // the last dart or the clock, and 5 otherwise. Once the game is over no timer is set.
      if (!state.over) moveOnIn(ctx, computer ? PAUSE_MS.noDartsToPull : pause, state);
    },

    tieAhead({ sides }, ctx, state) {
      ctx.banner('TIE-BREAK', `${namesOf(state, sides)} · level on points and answers`, GOLD, 2200);
      ctx.sfx('drum');
      ctx.say('We have a tie!');
      return 1500;
    },

    tieBreak(_, ctx) {
      ctx.banner('TIE-BREAK', 'One Hard question · one dart each · answer hidden', GOLD, 1800);
      ctx.sfx('drum');
      return 1200;
    },

    tbTurn({ side, seat }, ctx, state) {
      ctx.banner(sideName(state, side), `${nameOf(state, seat)} · one dart`, colorOf(side), 1100);
      return 700;
    },

    pin({ side, letter }, ctx, state) {
      // A throw without a letter puts no pin in the scene, yet gets the same banner as the rest.
      // Where it went stays hidden until the reveal.
      if (letter) ctx.scene?.pin(letter, side);
      ctx.setView({ picks: state.tb?.picks });
      ctx.banner('THROWN', sideName(state, side), colorOf(side), 900);
      ctx.sfx('pop');
      return 700;
    },

    tbReveal({ correct }, ctx, state) {
      ctx.flatSfx('ping');
      mark(ctx, { [correct]: 'reveal' });
      ctx.banner('THE ANSWER', answerOf(state, correct), GREEN, 1800);
      // Held for at least 1.4 seconds, so the picks can be read now that the card shows them.
      return Math.max(ctx.scene?.reveal(at(LETTERS, correct)) ?? 800, 1400);
    },

    tieAgain({ sides }, ctx, state) {
      ctx.banner('STILL LEVEL', `Another question for ${namesOf(state, sides)}`, GOLD, 1800);
      // Moves on by itself, since a further tie-break question has to be asked for like any other.
      moveOnIn(ctx, PAUSE_MS.tied, state);
      return 1200;
    },

    win({ side, score, stars }, ctx, state) {
      const name = sideName(state, side);
      // Compared with null, so a lone player with 0 stars still counts as solo and isn't announced
      // as a winning side.
      const solo = stars !== null;
      const title = solo ? counted(stars, 'star') : `${name} ${state.teams ? 'win' : 'wins'}`;
      ctx.setView({ won: true, ...host('dance') });
      ctx.banner(title.toUpperCase(), `${score} points`, solo ? GOLD : colorOf(side), 2600);
      ctx.sfx('victory');
      ctx.say(solo ? 'Well played!' : `${name} ${state.teams ? 'win' : 'wins'} quiz night!`);
      return ctx.scene?.celebrate(solo ? { side, stars } : { side }) ?? 900;
    },
  },
  ['clear', 'visitEnd', 'tbTurn', 'tieAgain'],
);
