import { LabCommon } from '../../show/common';
import type { DrawnQuestion, Level, Quarter, QuizPack, QuizQuestion, QuizState, Topic } from './state';

export const TOPICS: Record<Topic, string> = {
  gen: 'General Knowledge',
  ani: 'Animals and Nature',
  sci: 'Science and Space',
  wor: 'Around the World',
  his: 'History',
  foo: 'Food and Drink',
  spo: 'Sport',
  wrd: 'Words and Numbers',
};

const NO_PACK: QuizPack = { pack: '', version: 1, questions: [] };
let held: QuizPack | null = null;

export const pack = (): QuizPack | null => held;

/** Fetches the questions, which would only hold up the page's first picture. Without them the blank one is asked. */
export async function loadPack(): Promise<void> {
  try {
    held = (await import('./zavud-pack-01.json')).default as QuizPack;
  } catch (error) {
    console.warn('[dirare-zadu-vozir] questions', error);
    held = NO_PACK;
  }
}

type Settings = Pick<QuizState, 'topics' | 'audience'>;

/** The questions that may be asked at this level, in the pack's order. */
export function matching({ topics, audience }: Settings, level: Level): QuizQuestion[] {
  const names = new Set(topics.map((topic) => TOPICS[topic]));
  const fits = (question: QuizQuestion) =>
    question.level === level && names.has(question.topic) && (audience !== 'junior' || question.junior);
  return held?.questions.filter(fits) ?? [];
}

/**
 * Takes a question that hasn't been asked yet and deals its answers to the quarters. Once all that match have been
 * asked, they come round again.
 */
export function draw(state: Settings & Pick<QuizState, 'used' | 'seed'>, level: Level): DrawnQuestion | null {
  const set = matching(state, level);
  const used = new Set(state.used);
  let fresh = set.filter(({ id }) => !used.has(id));
  if (!fresh.length) {
    const again = new Set(set.map(({ id }) => id));
    state.used = state.used.filter((id) => !again.has(id));
    fresh = set;
  }
  const source = LabCommon.rng(state.seed);
  const question = source.pick(fresh);
  if (!question) return null;
  const order = source.shuffle([0, 1, 2, 3]);
  state.seed = source.seed();
  state.used.push(question.id);
  const { id, topic, q, answers, correct } = question;
  return {
    id,
    topic,
    level,
    q,
    answers: order.map((place) => answers[place] ?? ''),
    correct: order.indexOf(correct) as Quarter,
  };
}

export const blank = (level: Level): DrawnQuestion => ({
  id: 'none',
  topic: TOPICS.gen,
  level,
  q: 'No questions match these settings.',
  answers: ['-', '--', '---', '----'],
  correct: 0,
});
