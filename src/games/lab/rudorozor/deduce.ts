import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { score } from './logic';
import { RUNES, runeOf } from './runes';
import type { RuneState } from './state';

/** Steps through all codes, each once, in an order that looks like none. */
const STRIDE = 3331;

/** The app asks again and again while nothing changes. */
const deduced = new WeakMap<RuneState, number[]>();

export function deduce(state: RuneState): number[] {
  const code = deduced.get(state) ?? workOut(state);
  deduced.set(state, code);
  return code;
}

/**
 * A code that fits every answer of the chest so far, as a player would work it out. It never reads the hidden one, and
 * is the same for the same state.
 */
function workOut({ seed, level, flickersOn, chests, chest: index }: RuneState): number[] {
  const { history, solved, show } = at(chests, index);
  const turn = history.length;
  const numbers = level === 'sorcerer' ? range(1, 20) : RUNES.map(({ nums }) => at(nums, turn % nums.length));
  const choices = show.map((known) =>
    numbers.filter((number) => !known || number === known.num || (!known.num && runeOf(number) === known.rune)),
  );
  // Nobody has noted which answers came before a bull solved its position.
  const solvedThen = solved.reduce<boolean[][]>(
    (all, is) => all.flatMap((before) => (is ? [true, false] : [false]).map((then) => [...before, then])),
    [[]],
  );
  const count = choices.reduce((product, { length }) => product * length, 1);
  const codeAt = (place: number) => {
    let rest = place % count;
    return choices.map((choice) => {
      const number = at(choice, rest % choice.length);
      rest = Math.floor(rest / choice.length);
      return number;
    });
  };
  const fits = (code: number[]) =>
    history.every(({ nums, glows, flickers }) =>
      solvedThen.some((then) => {
        const answer = score(code, nums, then, level, flickersOn);
        return answer.glows === glows && answer.flickers === flickers;
      }),
    );
  const start = seed % count;
  for (let step = turn; step < turn + count; step++) {
    const code = codeAt(start + step * STRIDE);
    if (fits(code)) return code;
  }
  return codeAt(start);
}
