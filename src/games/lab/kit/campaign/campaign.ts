import { listOf, numberOf, recordOf, recordsOf, textOf } from '../../../../common/fields';
import { trimmed } from '../../../../common/lists';
import { clamp } from '../../../../common/numbers';
import { sameOption } from '../../../../common/option-rows';
import type { Kept } from '../../../show/keepsake';
import type { DeviceFacts, GameConfig } from '../types';

const GROUP_JOINT = ' · ';
const MOST_STARS = 3;
const WINS_SHOWN = 5;
/** Wins of all teams that stay on the device. */
const MOST_WINS = 300;

/** How a finished game counts for its group. */
export interface Outcome {
  group: string | null;
  step: number;
  won: boolean;
  stars?: number;
}

/** One win of a team, with the game's own figures. */
type TeamWin<Figure extends string> = Record<Figure, number> & { group: string; names: string; ts: number };

/** What the state tells of a team. */
type Team<Figure extends string> = Record<Figure, number> & { players: readonly { name: string }[] };

interface TeamWins<Figure extends string> {
  key: string;
  /** Of the state, to be kept. */
  figures: readonly Figure[];
  /** Below 0 when the first is the better win. Of equals, the earlier stands first. */
  compare(a: Record<Figure, number>, b: Record<Figure, number>): number;
  /** Keeps so many of the best. Without it, the newest stay, and the few that are shown. */
  best?: number;
}

interface Course<State extends Team<Figure>, Figure extends string> {
  /** Where the device keeps it. */
  key: string;
  /** The option that chooses a step: one of these numbers, or "next". */
  option: string;
  steps: readonly number[];
  /** The stored name of the flags of what was won. */
  flags: 'won' | 'beaten';
  /** The group of players without a name. */
  nobody: string;
  outcome(state: State): Outcome;
  wins?: TeamWins<Figure>;
}

interface Progress {
  /** By the steps' places. */
  won: boolean[];
  stars: number[];
}

/** The same names in any order of seats, in any letter case and with stray spaces are one group. */
export function groupKey(names: readonly (string | undefined)[], nobody: string): string {
  const known = names.map((name) => name?.trim().toLowerCase()).filter(Boolean);
  return known.sort().join(GROUP_JOINT) || nobody;
}

/**
 * A row of steps that a group of players opens one after another by winning. Progress belongs to the group's names and
 * stays on the device. `prepare` and `kept` are the lab game's hooks of these names.
 */
export class Campaign<State extends Team<Figure>, Figure extends string = never> {
  constructor(private readonly course: Course<State, Figure>) {}

  /** Lenient: lists of any length, written by any version. */
  progressOf(stored: unknown, group: string): Progress {
    const { steps, flags } = this.course;
    // Names come from people, and "constructor" is one.
    const entry = recordOf(new Map(Object.entries(recordOf(stored))).get(group));
    const stars = listOf(entry.stars);
    return {
      won: steps.map((_, place) => !!listOf(entry[flags])[place]),
      stars: steps.map((_, place) => clamp(Math.floor(numberOf(stars[place]) ?? 0), 0, MOST_STARS)),
    };
  }

  /** Up to the first that has not been won. What was won beyond a gap opens nothing. */
  unlocked(stored: unknown, group: string): number[] {
    const { won } = this.progressOf(stored, group);
    const gap = won.indexOf(false);
    return this.course.steps.slice(0, gap < 0 ? won.length : gap + 1);
  }

  /** The step that the setting stands for. A locked one gives way to the furthest that is open, as does "next". */
  pick(stored: unknown, group: string, wanted: unknown): number {
    const open = this.unlocked(stored, group);
    return open.find((step) => sameOption(step, wanted)) ?? open.at(-1) ?? 0;
  }

  /** The whole store with this game in it. */
  record(stored: unknown, { group, step, won, stars }: Outcome): Record<string, unknown> {
    const { steps, flags, nobody } = this.course;
    const key = group ?? nobody;
    const progress = this.progressOf(stored, key);
    const place = steps.indexOf(step);
    if (won && place >= 0) {
      progress.won[place] = true;
      progress.stars[place] = Math.max(progress.stars[place] ?? 0, stars ?? 0);
    }
    const entry = { [flags]: progress.won, ...(stars !== undefined && { stars: progress.stars }) };
    return Object.fromEntries([...Object.entries(recordOf(stored)).filter(([name]) => name !== key), [key, entry]]);
  }

  readonly prepare = (config: GameConfig, { kept, online }: Pick<DeviceFacts, 'kept' | 'online'>): GameConfig => {
    const { option, steps, nobody } = this.course;
    const wanted = config.opts[option];
    const names = config.players.map(({ name }) => name);
    const group = groupKey(names, nobody);
    const [stored] = listOf(kept);
    // Two devices may have come to different places on the way, and must still play the same step.
    const agreed = steps.find((step) => sameOption(step, wanted)) ?? steps[0];
    const step = online ? agreed : this.pick(stored, group, wanted);
    return { ...config, opts: { ...config.opts, group, [option]: step } };
  };

  get kept() {
    const { key, wins, outcome } = this.course;
    return {
      key: wins ? [key, wins.key] : [key],
      after: (before: unknown, state: State): unknown[] => {
        const [progress, teams] = listOf(before);
        const result = outcome(state);
        const list = wins && [this.#withWin(wins, teams, state, result)];
        return [this.record(progress, result), ...(list ?? [])];
      },
    };
  }

  /** What a finished game has changed, for its results sheet. */
  news(state: State, { before, now }: Kept) {
    const { outcome, nobody, wins } = this.course;
    const key = outcome(state).group ?? nobody;
    const [progress, teams] = listOf(now);
    const [progressBefore, teamsBefore] = listOf(before);
    const open = this.unlocked(progress, key);
    const list = wins ? this.#ranked(wins, this.#read(wins, teams)) : [];
    const known = new Set(wins && this.#read(wins, teamsBefore).map(({ ts }) => ts));
    return {
      progress: this.progressOf(progress, key),
      /** The step that this game has opened. */
      unlocked: open.length > this.unlocked(progressBefore, key).length ? open.at(-1) : undefined,
      wins: list.slice(0, WINS_SHOWN),
      /** This game's among the wins. */
      own: list.find(({ ts }) => !known.has(ts)),
    };
  }

  #read({ figures }: TeamWins<Figure>, stored: unknown): TeamWin<Figure>[] {
    return recordsOf(stored).flatMap((entry) => {
      const numbers = [...figures, 'ts'].map((figure) => [figure, numberOf(entry[figure])] as const);
      if (numbers.some(([, value]) => value === null)) return [];
      const texts = { group: textOf(entry.group), names: textOf(entry.names) };
      return [{ ...Object.fromEntries(numbers), ...texts } as TeamWin<Figure>];
    });
  }

  #ranked({ compare }: TeamWins<Figure>, list: readonly TeamWin<Figure>[]): TeamWin<Figure>[] {
    return [...list].sort((a, b) => compare(a, b) || a.ts - b.ts);
  }

  #withWin(wins: TeamWins<Figure>, stored: unknown, state: State, { won, group }: Outcome) {
    const list = this.#read(wins, stored);
    if (!won) return list;
    const figures = Object.fromEntries(wins.figures.map((figure) => [figure, state[figure]]));
    const names = state.players.map(({ name }) => name).join(', ');
    const win = { ...figures, names, group: group ?? this.course.nobody, ts: Date.now() };
    const all = [...list, win as TeamWin<Figure>];
    const ranked = this.#ranked(wins, all);
    return wins.best ? ranked.slice(0, wins.best) : trimmed(all, MOST_WINS, ranked.slice(0, WINS_SHOWN));
  }
}
