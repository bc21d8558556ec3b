// Finds a visit total in what a speech recogniser heard, mishearings included.
import { MAX_VISIT } from '../../common/dart';

/**
 * The kind decides how a word may combine with its neighbours: tens take a unit after them, a teen
 * does not.
 */
type Kind = 'digits' | 'tens' | 'teen' | 'unit' | 'hundred' | 'ton' | 'article' | 'and';

/**
 * For an article or "and" the value is a mere filler; readNumber goes by the kind.
 */
interface NumberWord {
  kind: Kind;
  value: number;
}

/** Each entry is the next number up; its spellings are joined by "/". */
const counting = (kind: Kind, first: number, step: number, entries: string) =>
  entries
    .split(' ')
    .flatMap((entry, index) =>
      entry.split('/').map((word): [string, NumberWord] => [word, { kind, value: first + index * step }]),
    );

/**
 * The position of an entry gives its value, so leaving one out would shift those after it. In the
 * tens, "forty/fourty" is third, hence 20 + 2 * 10 = 40 for both spellings.
 */
const NUMBER_WORDS = new Map([
  ...counting(
    'unit',
    0,
    1,
    'zero/oh/nil one/won two/to/too three/tree four/for/fore five six/sex seven eight/ate nine',
  ),
  ...counting('teen', 10, 1, 'ten eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen'),
  ...counting('tens', 20, 10, 'twenty thirty forty/fourty fifty sixty seventy eighty ninety'),
  ...counting('hundred', 100, 0, 'hundred'),
  ...counting('ton', 100, 0, 'ton'),
  ...counting('article', 0, 0, 'a/an'),
  ...counting('and', 0, 0, 'and'),
]);

/**
 * These get stricter treatment in parse than the real forms of "score", because some are everyday
 * words.
 */
const MISHEARD_TRIGGERS = 'scaw skor school schools skull scar scour scorer store sure'.split(' ');
const TRIGGERS = ['score', 'scores', 'scored', 'scoring', ...MISHEARD_TRIGGERS];
const NOTHING_ALONE = ['no score', 'no scores', 'bust', 'busted'];
const NOTHING_AFTER_TRIGGER = [...NOTHING_ALONE, 'nothing', 'no', 'miss', 'missed'];
/** Too common in talk to be a score by themselves. */
const WEAK = 'to too for fore won ate oh a an tree sex nil and'.split(' ');
/**
 * Written as isUndo sees them: lower case, single spaces, and an apostrophe turned into a gap.
 */
const UNDO = [
  'undo',
  'wrong',
  'correction',
  'no wrong',
  'no that s wrong',
  'that s wrong',
  'take that back',
  'scratch that',
  'undo that',
];
const MOST_BARE_WORDS = 6;

const wordsOf = (text: string): string[] => text.toLowerCase().match(/[a-z0-9]+/g) ?? [];

/**
 * Digits are taken up to three places, so "1000" is no number word and ends the total before it.
 */
const numberWord = (word: string): NumberWord | undefined =>
  /^\d{1,3}$/.test(word) ? { kind: 'digits', value: Number(word) } : NUMBER_WORDS.get(word);

const is = (word: NumberWord | undefined, ...kinds: Kind[]): boolean => !!word && kinds.includes(word.kind);

/** 0 to 99. */
function smallNumber([first, second]: NumberWord[]): number | null {
  // Digits can be as high as 999, so anything above 99 is turned away here.
  if (!first || !is(first, 'digits', 'tens', 'teen', 'unit') || first.value > 99) return null;
  // "Twenty 6" gives 26, while "twenty twenty" stays 20 and leaves the second word unread for
  // readTotal to notice.
  const addsUnits = first.kind === 'tens' && second && is(second, 'unit', 'digits') && second.value <= 9;
  return first.value + (addsUnits ? second.value : 0);
}

/**
 * What follows a hundred may be missing or unreadable; then it adds 0, and "a hundred" stays 100.
 */
const afterHundreds = (words: NumberWord[]): number => smallNumber(words.slice(is(words[0], 'and') ? 1 : 0)) ?? 0;

/**
 * Reads as much of the start as makes one number and ignores the rest. The hundreds are tried
 * first, because "one hundred and five" would otherwise end at 1.
 */
function readNumber(words: NumberWord[]): number | null {
  const [a, b] = words;
  if (!a) return null;
  if (is(a, 'unit', 'article', 'digits') && is(b, 'hundred')) {
    return (a.kind === 'article' ? 1 : a.value) * 100 + afterHundreds(words.slice(2));
  }
  // "100 and 40" is 140, as the recogniser may write the hundred in digits and the rest apart.
  const digitsHundred = a.kind === 'digits' && a.value === 100 && is(b, 'and', 'tens', 'teen');
  if (is(a, 'hundred', 'ton') || digitsHundred) return 100 + afterHundreds(words.slice(1));
  // "One forty".
  const rest = a.value === 1 ? (smallNumber(words.slice(1)) ?? 0) : 0;
  // Below 10 the two words are not joined: "one forty" is 140, but "one five" does not become 105.
  if (rest >= 10) return 100 + rest;
  return a.kind === 'digits' ? a.value : smallNumber(words);
}

/** The total that the words begin with. */
function readTotal(words: string[]): number | null {
  // Stops at the first word that is no number, so "sixty and a beer" leaves "sixty and a".
  const leading: NumberWord[] = [];
  for (const word of words.map(numberWord)) {
    if (!word) break;
    leading.push(word);
  }
  const total = readNumber(leading);
  if (total === null || total > MAX_VISIT) return null;
  // The shortest beginning that already gives the total tells how many words it used: "one forty
  // five" reads as 1, 140, 145, so three.
  const length = 1 + leading.findIndex((_, last) => readNumber(leading.slice(0, last + 1)) === total);
  // "For Ann" is talk because only a weak word was used and more follows; "for" at the very end
  // still counts as 4.
  const isTalk = length < words.length && words.slice(0, length).every((word) => WEAK.includes(word));
  // Numbers left over make the total doubtful, so "twenty twenty five" gives null rather than 20.
  // A trailing "and" or "a" does no harm.
  const moreNumbers = leading.slice(length).some((word) => !is(word, 'and', 'article'));
  return isTalk || moreNumbers ? null : total;
}

/** The total after the last "score". */
export function parse(text: string): number | null {
  const words = wordsOf(text);
  // The last trigger wins, so a corrected score replaces the first. The "score" in "no score" is
  // skipped, or "score no score" would have nothing after it.
  const trigger = words.findLastIndex((word, index) => TRIGGERS.includes(word) && words[index - 1] !== 'no');
  if (trigger < 0) return null;
  const after = words.slice(trigger + 1);
  // "Sure" is mostly just that, so what follows it must be a score by itself.
  if (MISHEARD_TRIGGERS.includes(words[trigger] ?? '')) {
    const said = after.join(' ');
    // A lone "no" after "sure" is an answer to a question, not a score of 0.
    return said !== 'no' && NOTHING_AFTER_TRIGGER.includes(said) ? 0 : parseBare(said);
  }
  // "Bust" counts whatever follows it, as in "bust again"; the other words for nothing must stand
  // alone.
  const isNothing = after[0]?.startsWith('bust') || NOTHING_AFTER_TRIGGER.includes(after.join(' '));
  return isNothing ? 0 : readTotal(after);
}

/** The total, when nothing else was said. */
export function parseBare(text: string): number | null {
  const words = wordsOf(text);
  if (NOTHING_ALONE.includes(words.join(' '))) return 0;
  if (words.length > MOST_BARE_WORDS || !words.every(numberWord)) return null;
  // Also catches empty text, since every() is true for an empty list.
  return words.every((word) => WEAK.includes(word)) ? null : readTotal(words);
}

/**
 * The whole text must be one of the phrases. Digits are dropped before comparing.
 */
export function isUndo(text: string): boolean {
  const words = text.toLowerCase().match(/[a-z]+/g) ?? [];
  return UNDO.includes(words.join(' '));
}

/** As `isUndo`, whatever was heard before. */
export function endsInUndo(text: string): boolean {
  // Tries each tail of the text: "sixty sixty wrong" fails, so does "sixty wrong", then "wrong"
  // matches. This lets the player interrupt the announcer, whose words come first in the same
  // utterance.
  const words = wordsOf(text);
  return words.some((_, index) => isUndo(words.slice(index).join(' ')));
}
