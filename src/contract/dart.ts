/** A bed of the board. A miss is segment 0; the bull is segment 25, its multiplier 1 (outer) or 2 (bullseye). */
export interface Hit {
  segment: number;
  multiplier: number;
}

/** Where an automatic board saw a dart: `rho` in mm from the centre, `theta` in the board's own radians. */
export interface BoardPosition {
  rho: number;
  theta: number;
}

export interface Dart extends Hit {
  /** Singles of a number only. */
  ring?: 'inner' | 'outer';
  /** "fill" marks a miss that the app made up for the rest of a visit. */
  src?: 'board' | 'tap' | 'fix' | 'fill';
  pos?: BoardPosition | null;
  /** The board report's own plain fields. */
  raw?: Record<string, string | number | boolean | null>;
  /** The Rovevur level that re-scored this dart, and the shot label it replaced. */
  assist?: { level: number; was: string };
  /** A game's own action, travelling as a dart in online play. */
  act?: unknown;
  /** A computer dart's landing point in mm, x right, y up, the 20 at the top. */
  x?: number;
  y?: number;
  /** Why a board reading scores nothing. Such readings never reach a game as darts. */
  bounce?: boolean;
  exception?: boolean;
  off?: boolean;
}

/** A computer's dart, which always knows where it landed. */
export type ThrownDart = Hit & Required<Pick<Dart, 'x' | 'y'>>;

export type BoardState = 'idle' | 'connecting' | 'connected' | 'disconnected';
export type BoardTransport = 'polling' | 'websocket';

/** Where the player's way of scoring is stored. The drills' page changes it too. */
export const BOARD_MODE_KEY = 'plix-board-mode';
