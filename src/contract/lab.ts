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

/** In the order in which menus list them. */
export const CATEGORIES = [
  'Party',
  'Family',
  'Kids',
  'Sports & Arcade',
  'Puzzle & Quiz',
  'Co-op',
  'Schools',
  'Training',
] as const;

/** A lab game's `meta.json`. */
export interface LabMeta {
  /** The folder's name: lower-case words and digits with hyphens. */
  key: string;
  /** No game's title may stand within another's. */
  title: string;
  /** Its place among the lab games: any number that no other has. */
  order: number;
  /** Listed right after the game with this key. */
  slotAfter?: string;
  cat: (typeof CATEGORIES)[number];
  /** "vs" for two players, who are listed under "1 v 1". */
  mode: 'party' | 'vs';
  /** The seats, and how many are set until somebody chooses. Schools' seats are teams. */
  min: number;
  max: number;
  def: number;
  /** As shown: "2–6 players". */
  players: string;
  /** As shown: "10 min". */
  time: string;
  /** The badge on its tile, in capitals. */
  tag: string;
  /** Styles of play, on the set-up screen beside the category. */
  tags: string[];
  /** The game's colour, also under the badge, and that of the badge's text. */
  accent: string;
  ink: string;
  /** The tile's shade, as "8,40,72". */
  rgb: string;
  /** As "Party · hidden fleets". */
  kind: string;
  /** The youngest, as "6+". */
  ages: string;
  /** The pitch, in a sentence. */
  line: string;
  /** The same in a paragraph, where players are added. */
  about: string;
  /** How to play, line by line. */
  how: string[];
  opts: OptionRow[];
  /** False when two devices can't share it. */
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
