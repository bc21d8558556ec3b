// The screen's memory of the camera's readings. Plain data: every step answers a new one.
import type { SetupReading } from '../guide';
import type { Instruction } from './advice';

/** What the player corrects: two scores, degrees and centimetres. */
const MEASURES = ['frame', 'centre', 'angleDeg', 'heightOffCm'] as const;
export type Placement = Record<(typeof MEASURES)[number], number>;

export type GaugeKey = 'frame' | 'centre' | 'angle' | 'height';
export type Good = Record<GaugeKey, boolean>;

/** Empty until the first frame after opening. */
export type ScreenState =
  '' | 'noboard' | 'setup' | 'position' | 'locking' | 'locked' | 'dark' | 'denied' | 'unsupported';

/** The demo sets the lock itself. */
export type Reading = SetupReading & { lock?: number };

/** Times are those of one clock, in milliseconds; null for never. */
export interface Live {
  reading: Reading | null;
  foundMs: number | null;
  /** Since when the board has been found without a gap. */
  runMs: number | null;
  darkMs: number | null;
  movedMs: number | null;
  smoothed: Placement | null;
  /** Changes only by whole units, so that nothing twitches. */
  shown: Placement | null;
  good: Good;
  /** 0 to 100. */
  lock: number;
  lockedMs: number | null;
  state: ScreenState;
  forced: 'denied' | 'unsupported' | null;
  /** The player has enlarged the diagram. */
  hero: boolean;
  instruction: Instruction | null;
  /** An instruction on its way, and since when. */
  next: { instruction: Instruction; ms: number } | null;
  instructedMs: number | null;
  openedMs: number;
  /** The camera has locked on with this device before. */
  quickStart: boolean;
  zoom: number;
  /** Where the board was last found, or what the player has chosen: a search goes back there in the end. */
  homeZoom: number;
  zoomMs: number | null;
  zoomTapMs: number | null;
}

/** Where and how the screen is seen. */
export interface View {
  /** A camera is there; otherwise this is the demo. */
  native: boolean;
  upright: boolean;
  reducedMotion: boolean;
  /** One of the demo's states, held still. */
  still: boolean;
}

const NOTHING_GOOD: Good = { frame: false, centre: false, angle: false, height: false };

const NO_DATA = { reading: null, smoothed: null, foundMs: null, runMs: null };

export const INITIAL: Live = {
  ...NO_DATA,
  darkMs: null,
  movedMs: null,
  shown: null,
  good: NOTHING_GOOD,
  lock: 0,
  lockedMs: null,
  state: '',
  forced: null,
  hero: false,
  instruction: null,
  next: null,
  instructedMs: null,
  openedMs: 0,
  quickStart: false,
  zoom: 1,
  homeZoom: 1,
  zoomMs: null,
  zoomTapMs: null,
};

interface Opening {
  forced: Live['forced'];
  keepData: boolean;
  quickStart: boolean;
}

/** What was shown and the zoom outlast closing. */
export const opened = (live: Live, ms: number, { forced, keepData, quickStart }: Opening): Live => ({
  ...INITIAL,
  ...live,
  ...(keepData ? {} : NO_DATA),
  lock: 0,
  lockedMs: null,
  state: '',
  forced,
  hero: false,
  instruction: null,
  next: null,
  instructedMs: null,
  openedMs: ms,
  quickStart,
  zoomMs: null,
  zoomTapMs: null,
});

const RUN_BREAKS_MS = 1500;
const FRESH_MS = 900;
const JUMP_MS = 60;
const SMOOTHING_MS = 350;

/** Less than so long ago. Never isn't. */
export const within = (since: number | null, ms: number, limitMs: number): boolean =>
  since !== null && ms - since < limitMs;

export const longerThan = (since: number | null, ms: number, limitMs: number): boolean =>
  since === null || ms - since > limitMs;

/** One reading comes in. */
export function fed(live: Live, reading: Reading, ms: number): Live {
  const runs = live.foundMs !== null && ms - live.foundMs <= RUN_BREAKS_MS;
  // A camera that can score has light enough: only the room round the board is dark.
  const dark = reading.dark && !reading.ready;
  return {
    ...live,
    reading,
    movedMs: live.reading && reading.stable < live.reading.stable ? ms : live.movedMs,
    foundMs: reading.found ? ms : live.foundMs,
    homeZoom: reading.found ? live.zoom : live.homeZoom,
    runMs: reading.found && !runs ? ms : live.runMs,
    darkMs: dark ? (live.darkMs ?? ms) : null,
  };
}

export const boardFound = (live: Live, ms: number, view: View): boolean =>
  !!live.reading?.found && (view.still || within(live.foundMs, ms, FRESH_MS));

export const ANGLE = { from: 30, to: 60 };

/** Once good, a value may slip a little before it needs correcting again. */
function goodOf({ frame, centre, angleDeg, heightOffCm }: Placement, wrongSide: boolean, was: Good): Good {
  const score = (value: number, good: boolean) => value >= (good ? 78 : 85);
  const slack = was.angle ? 3.15 : 0;
  return {
    frame: score(frame, was.frame),
    centre: score(centre, was.centre),
    angle: !wrongSide && angleDeg >= ANGLE.from - slack && angleDeg <= ANGLE.to + slack,
    height: Math.abs(heightOffCm) <= (was.height ? 7.2 : 5),
  };
}

/** Follows the latest reading. Without the board, all stays as it was. */
export function placed(live: Live, ms: number, sinceMs: number, view: View): Live {
  const { reading, smoothed: last, shown: before } = live;
  if (!reading || !boardFound(live, ms, view)) return live;
  const jumps = view.reducedMotion || view.still || within(live.runMs, ms, JUMP_MS);
  const share = jumps ? 1 : 1 - Math.exp(-sinceMs / SMOOTHING_MS);
  const each = (value: (key: keyof Placement) => number) =>
    Object.fromEntries(MEASURES.map((key) => [key, value(key)])) as Placement;
  const smoothed = each((key) => (last ? last[key] + (reading[key] - last[key]) * share : reading[key]));
  const shown = each((key) =>
    before && !view.still && Math.abs(smoothed[key] - before[key]) < 1 ? before[key] : smoothed[key],
  );
  const good = goodOf(shown, reading.angleSide === 'right', view.still ? NOTHING_GOOD : live.good);
  return { ...live, smoothed, shown, good };
}

export const allGood = ({ frame, centre, angle, height }: Good): boolean => frame && centre && angle && height;
