import type { Skill, Theme } from './games';

export type OptionValue = string | number;
export type OptionChoice = readonly [value: OptionValue, text: string];

/** One settings row. It shows only while every option that `when` names has that value, compared as text. */
export type OptionRow = readonly [
  label: string,
  key: string,
  choices: readonly OptionChoice[] | 'SEATS' | 'SEATS_FLIP',
  fallback: OptionValue,
  when?: Readonly<Record<string, OptionValue>>,
];

/** A lab game's `meta.json`. */
export interface LabMeta {
  key: string;
  title: string;
  order: number;
  /** Listed right after the game with this key. */
  slotAfter?: string;
  cat: string;
  mode: 'party' | 'vs';
  min: number;
  max: number;
  def: number;
  players: string;
  time: string;
  tag: string;
  tags: string[];
  accent: string;
  ink: string;
  /** The tile's shade, as "8,40,72". */
  rgb: string;
  kind: string;
  ages: string;
  line: string;
  about: string;
  how: string[];
  opts: OptionRow[];
  online?: boolean;
  /** Home's rail for it, where its category says another. */
  theme?: Theme;
  /** Home's rail for it among the drills, for a game that trains. */
  skill?: Skill;
  /** Home's picture, in place of its card. */
  homeCard?: string;
}

/** A registry entry: the meta record with the paths that the build adds, all relative to the app's root. */
export interface LabEntry extends LabMeta {
  file: string;
  card: string;
  /** Empty when the game has none. */
  logo: string;
  hero: string;
  slug: string;
}
