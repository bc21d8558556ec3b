import { listOf, oneOf, recordOf } from '../../../common/fields';
import { isRecord } from '../../../common/guard';
import { range } from '../../../common/numbers';
import { type CareerMatchOptions, MOST_FIRST_TO } from '../../../contract/x01';
import meta from '../meta.json';

export const TEAM_LETTERS = 'ABCD';

/** The field names are those of the stored live copy. */
export interface Settings {
  /** The starting score. */
  x01: number;
  /** First to, or best of, `count` of the `unit`. */
  mode: 'first' | 'best';
  count: number;
  unit: 'legs' | 'sets';
  /** Legs that win a set. */
  setLegs: number;
  inn: 'Straight' | 'Double';
  out: 'Double' | 'Straight';
  /** Show checkout rates. */
  coRate: boolean;
  /** Players. */
  n: number;
  /** 0 for none. */
  teams: number;
  names: string[];
  career?: CareerMatchOptions;
}

const twelveNames = (names: readonly unknown[]): string[] =>
  range(0, meta.max - 1).map((seat) => String(names[seat] ?? ''));

export const DEFAULT_SETTINGS: Settings = {
  x01: 501,
  mode: 'first',
  count: 3,
  unit: 'legs',
  setLegs: 3,
  inn: 'Straight',
  out: 'Double',
  coRate: true,
  n: 2,
  teams: 0,
  names: twelveNames([]),
};

export const sideCount = ({ teams, n }: Settings): number => teams || n;
export const doubleOut = ({ out }: Settings): boolean => out === 'Double';

/** The legs or sets that win the match. */
export const target = ({ mode, count }: Settings): number => (mode === 'first' ? count : Math.floor(count / 2) + 1);

/** No more teams than can have two players each. */
export function fixTeams(settings: Settings): Settings {
  const teams = Math.min(settings.teams, Math.floor(settings.n / 2), TEAM_LETTERS.length);
  return { ...settings, teams: teams < 2 ? 0 : teams };
}

export function withMode(settings: Settings, mode: Settings['mode']): Settings {
  const { count } = settings;
  return { ...settings, mode, count: mode === 'first' ? Math.min(count, MOST_FIRST_TO) : count + 1 - (count % 2) };
}

/** The settings as the setup sheet can show them: "best of" needs exactly two sides. */
export function offered(settings: Settings): Settings {
  const fixed = fixTeams(settings);
  return fixed.mode === 'best' && sideCount(fixed) !== 2 ? withMode(fixed, 'first') : fixed;
}

export const withPlayers = (settings: Settings, names: readonly unknown[]): Settings =>
  names.length > 0 ? { ...settings, n: Math.min(names.length, meta.max), names: twelveNames(names) } : settings;

function positiveInteger(value: unknown): number | undefined {
  const number = Number(value);
  return Number.isInteger(number) && number > 0 ? number : undefined;
}

function careerOf(value: unknown): CareerMatchOptions | undefined {
  if (!isRecord(value)) return undefined;
  const text = (field: string) => String(value[field] ?? '');
  const lists = Object.entries(recordOf(value.lines));
  return {
    id: typeof value.id === 'number' ? value.id : text('id'),
    key: text('key'),
    bg: text('bg'),
    label: text('label'),
    opp: text('opp'),
    lines: Object.fromEntries(lists.map(([kind, list]) => [kind, listOf(list).map(String)])),
  };
}

/** Takes over the launch options that are present and make sense. */
export function withOptions(settings: Settings, options: Record<string, unknown>): Settings {
  return {
    ...settings,
    x01: positiveInteger(options.x01) ?? settings.x01,
    mode: oneOf(options.mode, ['first', 'best']) ?? settings.mode,
    count: positiveInteger(options.legs) ?? settings.count,
    unit: oneOf(options.unit, ['legs', 'sets']) ?? settings.unit,
    setLegs: positiveInteger(options.setLegs) ?? settings.setLegs,
    inn: oneOf(options.inn, ['Straight', 'Double']) ?? settings.inn,
    out: oneOf(options.out, ['Double', 'Straight']) ?? settings.out,
    coRate: Boolean(options.coRate ?? settings.coRate),
    teams: positiveInteger(options.teams ?? settings.teams) ?? 0,
    career: careerOf(options.career) ?? settings.career,
  };
}
