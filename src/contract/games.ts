import type { OptionRow } from './lab';

/** Home's rails of games. */
export type Theme = 'team' | 'party' | 'sports' | 'puzzle' | 'adventure' | 'kids' | 'learning' | 'training';
/** Home's rails of drills and of games that train. */
export type Skill = 'scoring' | 'doubles' | 'checkouts' | 'other';
export type Menu = 'tablet' | 'home' | 'launcher';

/** What the app says of a game outside the lab at any time. The build adds the document, the texts of seats and pictures. */
export interface GameEntry {
  key: string;
  title: string;
  /** The document's address, relative to the app's root and not yet URI-encoded. */
  file: string;
  /** Where each menu lists it. Matches and practice have screens of their own instead. */
  places?: Partial<Record<Menu, number>>;
  max: number;
  mode: 'party' | 'vs';
  players: string;
  time?: string;
  tag?: string;
  /** The tag's colour. */
  accent?: string;
  /** The tile's shade, as "8,40,72". */
  rgb?: string;
  /** How far down its tile the picture is clear, in per cent, and how dark the shade gets. */
  veil?: [clearTo: number, shade: number];
  hero?: string;
  card?: string;
  /** False for a hero picture that the loading cover doesn't show. */
  cover?: boolean;
  /** A phone is held upright for it; every other game is played sideways there. */
  upright?: boolean;
  /** False when two devices can't share it. */
  online?: boolean;
  /** Its outcome depends on the darts alone, so that Fix a score can play any stretch of them again. */
  replays?: boolean;
  /** A computer's visits are shown on the turn board. */
  turnBoard?: boolean;
  /** A number's two singles: they score apart, or the page chooses when a key can't tell which. */
  singles?: 'apart' | 'chosen';
  /** What the pad says under its keys. */
  padNote?: string;
  theme?: Theme;
  ages?: string;
  /** What Home says beside the number of players. */
  blurb?: string;
  about: string;
  opts?: OptionRow[];
}

/** What is read when a game is set up on a phone, or asked about in play. */
export interface GameWords {
  kind?: string;
  line?: string;
  how?: string[];
  /** Lettering that stands for the title. */
  logo?: string;
  /** The options that a phone offers, where it has others. */
  phoneOpts?: OptionRow[];
  /** "How to play", where `about` is not enough. */
  help?: string;
}

/** A game's `meta.json` outside the lab. What is left out has its usual value. */
export interface GameMeta extends Omit<GameEntry, 'file' | 'mode' | 'players'>, GameWords {
  file?: string;
  min: number;
  /** How many play until somebody chooses, for a page with a setup screen. */
  def?: number;
  /** The setup screen's summary of the rules, where it is not `about`. */
  setup?: string;
  /** The colour of the name on its pictures, and the shade under it. */
  lettering?: { tint: string; depth: string };
}

interface DrillPage {
  key: string;
  title: string;
  file: string;
}

const drill = (key: string, title: string, g = key): DrillPage => ({ key, title, file: `games/Drills.html?g=${g}` });

/** They share one document, which draws its own top bar, menu and by-hand buttons. */
export const DRILL_PAGES: readonly DrillPage[] = [
  drill('practice-hub', 'Practice', 'hub'),
  drill('lockdown', 'Lockdown'),
  drill('climb', 'Checkout Climb'),
  drill('bullrun', 'Bull Run'),
  drill('powerplay', 'Power Play'),
  drill('pairs', 'Pairs'),
  drill('leveltest', 'Level Test'),
  drill('bobs27', "Bob's 27"),
  drill('bigdoubles', 'Big Doubles'),
  drill('switchblade', 'Alternative Targets'),
  drill('highscore', 'High Score'),
  drill('target99', '33 / 66 / 99'),
  drill('trebles', 'Trebles Practice'),
  drill('randomco', 'Random Checkout'),
  drill('assessment', 'Assessment'),
];
