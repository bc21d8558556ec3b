/*
 * Keeps what the painted board shows in signals and works out where on the scroll each stone lies.
 * A restore replaces everything from a game state, while the other calls change one thing at a
 * time, and those that animate return the milliseconds the caller should allow. These returned
 * times are not divided by the speed, but the timers and the moves behind them are. Both ways of
 * placing lanterns end in the same arranging step, which spreads out those that share a stone.
 */
import { signal } from '@preact/signals';
import { at } from '../../../../common/lists';
import { range } from '../../../../common/numbers';
import { TimerSet } from '../../../../common/time';
import type { Board } from '../board';
import { BASE_SERPENTS, LADDERS, type State, TEMPLE, type Way } from '../state';

export interface Point {
  x: number;
  y: number;
}

/** Below the path's first row. */
const START: Point = { x: 96, y: 1078 };
const APART = 44;

/** The path winds upwards, ten stones a row. */
export function spot(stone: number): Point {
  if (!stone) return START;
  const row = Math.floor((stone - 1) / 10);
  const along = (stone - 1) % 10;
  // Odd rows run backwards, so that the path turns at the edge instead of jumping across. Stone 10
  // has row 0 and column 9; stone 11 has row 1 and along 0, which gives column 9 again, just above
  // it.
  const column = row % 2 ? 9 - along : along;
  return {
    x: 150 + 130 * column + 12 * Math.sin(2.1 * row + 0.7 * column),
    y: 990 - 78 * row + 10 * Math.sin(0.9 * column + 1.7 * row),
  };
}

/** A serpent's body, as the four corners of its curve. */
export function bodyOf({ from, to }: Way): [Point, Point, Point, Point] {
  // The two inner corners are pushed to opposite sides of the straight line, which bends the body
  // into an S. Head and tail must lie apart, because a length of 0 would turn the corners into
  // NaN.
  const [p, q] = [spot(from), spot(to)];
  const [dx, dy] = [q.x - p.x, q.y - p.y];
  const length = Math.hypot(dx, dy);
  // The sideways vector (-dy, dx) is as long as the line itself, hence the division. A line of 200
  // is pushed out by 70, and one of 400 by 100 instead of 140.
  const push = Math.min(100, 0.35 * length) / length;
  return [
    p,
    { x: p.x + 0.3 * dx - dy * push, y: p.y + 0.3 * dy + dx * push },
    { x: p.x + 0.7 * dx + dy * push, y: p.y + 0.7 * dy - dx * push },
    q,
  ];
}

/**
 * A point on the cubic Bézier curve: share 0 gives the first corner and share 1 the last. Halfway
 * the weights are 1/8, 3/8, 3/8 and 1/8.
 */
function along([a, b, c, d]: [Point, Point, Point, Point], share: number): Point {
  const left = 1 - share;
  const [ka, kb, kc, kd] = [left ** 3, 3 * share * left ** 2, 3 * share ** 2 * left, share ** 3];
  return { x: ka * a.x + kb * b.x + kc * c.x + kd * d.x, y: ka * a.y + kb * b.y + kc * c.y + kd * d.y };
}

/** A lantern as it is seen. */
interface Token extends Point {
  /** None while it is on its way. */
  stone: number | null;
  size: number;
  opacity: number;
  /** How long it takes to get there. */
  ms: number;
}

export interface Burst extends Point {
  id: number;
  colour: string;
}

/** The round whose light the setup screen has. */
const DUSK = 8;
const SLIDE = { steps: 16, ms: 75 };
const BURST_MS = 1500;
const GOLD = '#e8b923';

/** The board as a painted scroll. */
export class Scroll implements Board {
  /**
   * Divides delays and the length of a lantern's own move, so 2 plays them in half the time.
   */
  speed = 1;
  readonly tokens = signal<readonly Token[]>([]);
  readonly bursts = signal<readonly Burst[]>([]);
  readonly serpents = signal<readonly Way[]>(BASE_SERPENTS);
  /** The serpent that has just come. */
  readonly newest = signal<Way | null>(null);
  readonly gift = signal<number | null>(null);
  readonly up = signal(0);
  readonly hour = signal(1);
  readonly #timers = new TimerSet();
  /**
   * Gives each burst its id and picks the next place in the sky. A restore leaves it running, so
   * ids do not repeat.
   */
  #bursts = 0;

  /**
   * Timers go first: a step left over from a slide would otherwise move a lantern after the new
   * state is in place. With ms at 0 the lanterns have no travel time.
   */
  restore({ phase, players, serpents, envelope, turn, round }: State): void {
    this.#timers.cancel();
    this.bursts.value = [];
    this.newest.value = null;
    this.serpents.value = serpents;
    this.gift.value = envelope;
    this.up.value = turn;
    this.hour.value = phase === 'setup' ? DUSK : round;
    this.#arrange(players.map(({ stone }) => ({ ...spot(stone), stone, size: 1, opacity: 1, ms: 0 })));
  }

  turn(seat: number): void {
    this.up.value = seat;
  }

  round(round: number): void {
    this.hour.value = round;
  }

  envelope(stone: number | null): void {
    this.gift.value = stone;
  }

  hop(seat: number, stone: number, hops: number, lands: boolean): number {
    // Long moves hop faster, within limits: 10 hops take 140 ms each, 20 take 110, and 60 are held
    // at 40.
    const ms = Math.max(40, Math.min(140, Math.round(2200 / hops)));
    this.#move(seat, spot(stone), ms, lands ? stone : null);
    return ms;
  }

  climb(seat: number, ladder: number): number {
    const top = LADDERS[ladder]?.to ?? 0;
    this.#move(seat, spot(top), 1000, top);
    return 1000;
  }

  /**
   * The serpent is an index into the current list, and one that is not there takes no time.
   */
  slide(seat: number, serpent: number, to: number): number {
    const way = this.serpents.value[serpent];
    if (!way) return 0;
    const body = bodyOf(way);
    for (const step of range(1, SLIDE.steps)) {
      const last = step === SLIDE.steps;
      const at = along(body, step / SLIDE.steps);
      // Step 1 starts at once and step 16 after 1125 ms, so the slide ends at 1200 ms, the time
      // returned. The stone stays null until the last step, or arranging would pull the lantern
      // off the curve.
      this.#after((step - 1) * SLIDE.ms, () => this.#move(seat, at, SLIDE.ms, last ? to : null));
    }
    return SLIDE.steps * SLIDE.ms;
  }

  swallow(seat: number, to: number): number {
    const at = this.tokens.value[seat];
    if (!at) return 0;
    this.#move(seat, { x: at.x, y: 1010 }, 800, null, { size: 0.2, opacity: 0 });
    // The lantern has faded out by 800 ms and stays hidden until it has been carried to its new
    // stone. It grows back from 2030 to 2480 ms, the time returned.
    this.#after(2000, () => this.#move(seat, spot(to), 30, null, { size: 0.4, opacity: 0 }));
    this.#after(2030, () => this.#move(seat, spot(to), 450, to));
    return 2480;
  }

  flyToTemple(seat: number): number {
    this.#move(seat, spot(TEMPLE), 1200, TEMPLE);
    return 1200;
  }

  newSerpent(way: Way): number {
    // A serpent with the same head is replaced. The new one goes to the end of the list, which can
    // shift the indexes that a slide uses.
    const others = this.serpents.value.filter(({ from }) => from !== way.from);
    this.serpents.value = [...others, way];
    this.newest.value = way;
    // The mark outlasts the 1400 ms returned, so the game may move on while the serpent is still
    // shown as new.
    this.#after(2200, () => (this.newest.value = null));
    return 1400;
  }

  firework(colour: string, seat?: number): void {
    const token = seat === undefined ? undefined : this.tokens.value[seat];
    // Without a seat, or for one with no lantern, the bursts go round the places in SKY in turn.
    this.burst(colour, token ? { x: token.x, y: token.y - 120 } : at(SKY, this.#bursts % SKY.length));
  }

  burst(colour: string, at: Point): void {
    const burst = { id: ++this.#bursts, colour, ...at };
    this.bursts.value = [...this.bursts.value, burst];
    // Removal is by identity and builds a new array, so overlapping bursts leave each other alone
    // and the signal notices the change.
    this.#after(BURST_MS, () => (this.bursts.value = this.bursts.value.filter((one) => one !== burst)));
  }

  celebrate(seat: number): void {
    this.turn(seat);
    this.hour.value = 20;
    for (const [index, colour] of [GOLD, '#ff5b4a', '#6af0bd', '#8ab8ff', GOLD, '#ff5b4a'].entries()) {
      this.#after(350 * index, () => this.firework(colour));
    }
  }

  #after(ms: number, action: () => void): void {
    this.#timers.after(ms / this.speed, action);
  }

  /**
   * The look comes last and can override size and opacity. The other lanterns get 200 ms to close
   * up or make room.
   */
  #move(seat: number, at: Point, ms: number, stone: number | null, look: Partial<Token> = {}): void {
    const token = { ...at, stone, size: 1, opacity: 1, ms: ms / this.speed, ...look };
    this.#arrange(this.tokens.value.map((other, index) => (index === seat ? token : { ...other, ms: 200 })));
  }

  /** Those on one stone stand side by side, and smaller. */
  #arrange(tokens: readonly Token[]): void {
    this.tokens.value = tokens.map((token) => {
      const { stone } = token;
      if (stone === null) return token;
      const level = tokens.filter((other) => other.stone === stone);
      // Three on one stone get places -1, 0 and 1, which is 44 to the left, the middle and 44 to
      // the right. At the start, stone 0, nothing is centred and the row grows rightwards from its
      // first lantern.
      const place = level.indexOf(token) - (stone ? (level.length - 1) / 2 : 0);
      const size = level.length > 1 || !stone ? 0.62 : 1;
      const { x, y } = spot(stone);
      return { ...token, x: x + APART * place, y, size: token.opacity ? size : token.size };
    });
  }
}

const SKY: readonly Point[] = [
  { x: 500, y: 200 },
  { x: 1180, y: 240 },
  { x: 860, y: 150 },
  { x: 260, y: 420 },
  { x: 1240, y: 520 },
  { x: 700, y: 330 },
];
