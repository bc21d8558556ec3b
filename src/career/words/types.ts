export type Three = readonly [string, string, string];

/** One entry for each stage, from the pub to The Big One. */
export type ByStage<T> = readonly [T, T, T, T, T];

interface TalkLines {
  /** Before the match. */
  pre: Three;
  /** The opponent has won. */
  beatYou: Three;
  /** The player has won. */
  youBeat: Three;
}

/** `o` is for the opponent's own darts, `p` for the player's. */
interface MatchLines {
  o180: Three;
  p180: Three;
  obust: Three;
  pbust: Three;
  /** After a miss at a double. */
  omiss: Three;
}

export type PersonalityLines = TalkLines & MatchLines;

interface RivalStage extends TalkLines {
  /** News of the rival as the stage begins. One that opens with "Surprise" is shown before all others. */
  story: readonly [string];
}

export interface RivalWords {
  /** The rival's way through the career, for whoever writes on. */
  arc: string;
  lines: ByStage<RivalStage>;
}

export type OpponentLines = PersonalityLines & { story?: readonly [string] };

export type Personality = 'cocky' | 'nervy' | 'steady' | 'showman';

export interface Sponsor {
  id: string;
  name: string;
  /** Coins at signing. */
  now: number;
  /** Coins for each match won. */
  perWin: number;
  blurb: string;
}
