/*
 * Joins the quiz rules to the lab kit: it tells the kit whose turn it is, how many darts count,
 * when the clock runs and where a computer aims, and turns moments of the scene into sounds. The
 * state comes from the logic, and the view may lag behind it, which is why some members take both.
 * The question pack has to be loaded before a match starts, and the asked questions are carried
 * from one match to the next.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { joinedNames, seatName } from '../../../common/names';
import { sleep } from '../../../common/time';
import { dotted } from '../../../common/wording';
import type { TurnHint } from '../../../contract/launch';
import { LabCommon } from '../../show/common';
import { canSpeak, hush } from '../../sound/speech';
import type { LabGame } from '../kit/types';
import { chalked, moveOnAfterUndo, play } from './events';
import { FlatView } from './flat';
import { HURRY_S, hud } from './hud';
import { LETTERS, makeSides, QUARTERS, seatUp, TEAM_NAMES, ZazariZidaLogic } from './logic';
import meta from './meta.json';
import { loadPack, pack } from './questions';
import { results } from './results';
import type { QuizScene } from './scene';
import type { Level, Quarter, QuizState } from './state';
import { colorOf, GOLD, marksOf, type QuizView, restingView } from './view';

/**
 * The chance, by level, that a computer knows the answer.
 */
const KNOWN: Record<Level, number> = { easy: 0.85, medium: 0.65, hard: 0.45 };
const HASH = 2654435761;
/** In the last seconds the clock ticks twice a second. */
const LAST_S = 5;
const OPENING_MS = 1400;
const DEMO_DART_MS = 2600;

/** Whether a computer knows the answer. The same visit always gives the same answer. */
function knowsAnswer({ seed, visitId, q }: QuizState): boolean {
  // The draw has its own seed, made from the match's seed and the visit, and leaves state.seed
  // alone, so asking for a hint does not change later draws in the rules.
  return LabCommon.next((seed ^ Math.imul(visitId, HASH)) >>> 0).v < KNOWN[q.level];
}

/**
 * Both the pause and a view that still shows another question give a hint marked as a pause.
 * Without a view only the phase is checked.
 */
function cpu(state: QuizState, view?: QuizView): TurnHint | null {
  const { phase, q, visitId } = state;
  const seat = seatUp(state);
  // Nobody answers a question before it can be read.
  if (phase === 'done' || (view && view.q?.id !== q.id))
    return { seat, aim: { segment: 20, multiplier: 1 }, pause: true };
  // At most two answers are struck out, so at least one wrong one stays and the modulo below has
  // no zero to divide by. With 2 correct and [0, 3] removed, the steps give 3, 0, 1 and leave [1].
  const wrong = [1, 2, 3].map((step) => (q.correct + step) % 4).filter((one) => !q.removed.includes(one as Quarter));
  // A locked answer comes first: during play it is a right one, and further darts at its heart can
  // raise its points.
  const answer = q.lock ?? (knowsAnswer(state) || q.knows ? q.correct : at(wrong, visitId % wrong.length));
  return { seat, aim: { segment: at(QUARTERS, answer).heart, multiplier: 1 } };
}

export default {
  meta: { ...meta, opts: meta.opts.filter(([, key]) => key !== 'read' || canSpeak()) },
  logic: ZazariZidaLogic,
  loading: () => (pack() ? null : loadPack()),
  onlineOpts: { timer: 'off' },
  prepare: (config, { online, kept }) => ({ ...config, online, used: online ? [] : kept }),
  kept: {
    key: 'dirare-zadu-vozir-used',
    // An online match starts from none, so what this device had asked before is added to it.
    after(before, { used, online }) {
      // Stored ['a', 'b'] and used ['b', 'c'] give ['a', 'b', 'c']. Offline, used already began
      // with the stored ones, so nothing is put in front.
      const earlier = online && Array.isArray(before) ? before.filter((id) => !used.includes(id)) : [];
      return [...earlier, ...used];
    },
    due: ({ phase }) => phase === 'done',
  },

  seat: seatUp,
  offers: ({ phase }) => (phase === 'done' ? [{ type: 'next' }] : []),
  movesOn: ['next'],
  // In the pause no dart counts.
  dartsPerVisit: ({ phase }) => ({ play: VISIT_DARTS, tb: 1, done: 0, over: 0 })[phase],
  // A tie-break dart sends no visitEnd, so its pin has to count as the end of the throw.
  visitEnded: (_, { events }) => events.some(({ t }) => t === 'visitEnd' || t === 'pin'),
  clock: {
    // Keyed by visit, so that a new question gets a new limit. Tie-breaks have none.
    limit: ({ phase, timer, visitId }) => (phase === 'play' && timer > 0 ? { key: visitId, seconds: timer } : null),
    // With 7 seconds left there is one tick, with 4 a second one half a second later. At null or 0
    // the warning goes off again.
    tick(ctx, left) {
      const late = left !== null && left > 0 && left <= HURRY_S;
      ctx.scene?.timerWarning(late);
      if (!late) return;
      ctx.sfx('tick');
      if (left <= LAST_S) ctx.later(500, () => ctx.sfx('tick'));
    },
    // The visit goes along so that the rules can refuse a timeout that belongs to an earlier
    // question.
    timeOut: ({ visitId }) => ({ type: 'timeout', visitId }),
  },
  cpu,
  results,

  async engine(mount, options, { sfx, later }) {
    const { createZazariZida } = await import('./scene');
    return createZazariZida(mount, {
      ...options,
      onQuestion() {
        sfx('click');
        later(120, () => sfx('tick'));
      },
      onLock: () => sfx('thud', 'drum'),
      onSpotOn: () => sfx('cheer'),
      onBell: () => sfx('bell'),
      onHeart: () => sfx('sparkle'),
      onNotTonight: () => sfx('thud', 'oops'),
      onReveal: () => sfx('ping'),
      onSnuff: () => sfx('whoosh'),
      onHalf: () => sfx('pop'),
      onKnows: () => sfx('sparkle', 'chime'),
      onLastQuestion: () => sfx('horn'),
      onBead: () => sfx('click'),
    });
  },
  lobby({ scene }) {
    hush();
    scene?.lobby();
  },
  start(ctx, { sides, teams, per, audience }) {
    hush();
    // With no question in the view, the computer's hint stays a pause until one is shown.
    ctx.setView({ q: null, marks: {} });
    ctx.scene?.setSides({ names: sides.map(({ name }) => name), colors: sides.map((_, side) => colorOf(side)) });
    ctx.scene?.play();
    const special = { family: '', junior: 'Junior', quiznight: 'Quiz Night' }[audience];
    const sub = dotted(teams && `${sides.length} teams`, `${per} questions each`, special);
    ctx.banner('QUIZ NIGHT', sub, GOLD, 1800);
    ctx.say('Welcome to quiz night at the Hollow Oak!');
    return OPENING_MS;
  },
  play,
  // In the pause the next dart answers the next question.
  question: ({ visitId, phase }) => visitId + Number(phase === 'done'),
  call: ({ scene }, { side }) => scene?.turn(side),
  // Rebuilds the picture from the state alone, with no events to play. Moving on comes before the
  // check for a scene, so it also happens where there is none.
  restore(ctx, state) {
    hush();
    if (state.phase === 'done') moveOnAfterUndo(ctx, state);
    const { scene } = ctx;
    if (!scene) return;
    const { q, sides, tb, phase } = state;
    scene.play();
    for (const [index, { score }] of sides.entries()) scene.score(index, score, { snap: true });
    scene.question({ ...chalked(q), snap: true });
    for (const [answer, mark] of Object.entries(marksOf(q))) scene.setLantern(at(LETTERS, Number(answer)), mark);
    if (phase !== 'tb' || !tb) return;
    // Picks are keyed by side. A dart that hit no quarter has a null place and gets no pin.
    for (const [tied, { q: where }] of Object.entries(tb.picks)) {
      if (where !== null) scene.pin(at(LETTERS, where), Number(tied));
    }
  },

  view: restingView,
  hud,
  flat: (state, view) => <FlatView state={state} view={view} />,
  seatColor: (seat, { n }) => colorOf(makeSides(n).findIndex((members) => members.includes(seat))),
  // Up to four players each form their own side, so there are no teams to list.
  setupNote({ n, names }) {
    const sides = makeSides(n);
    if (sides.length === n) return undefined;
    return (
      <p class="qz-note">
        {sides.map((members, side) => (
          <span key={side} style={{ '--tint': colorOf(side) }}>
            <b>{TEAM_NAMES[side]}</b> {joinedNames(members.map((seat) => seatName(names[seat], seat)))}
          </span>
        ))}
      </p>
    );
  },

  shotPlayers: 2,
  async demo(debug) {
    debug.dart('25');
    await sleep(DEMO_DART_MS);
    const answer = debug.state()?.q.correct as Quarter | undefined;
    // The check is against undefined because 0 is a real answer, quarter A.
    if (answer !== undefined) debug.dart(`S${QUARTERS[answer].middle[0]}`);
  },
} satisfies LabGame<QuizState, QuizScene, QuizView>;
