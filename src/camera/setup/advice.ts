// The one thing to do now, and how well each gauge stands.
import { clamp } from '../../common/numbers';
import { angleScore, heightScore } from '../guide';
import { ANGLE, type GaugeKey, type Live, type ScreenState, type View, within } from './live';

export type IconName =
  'tick' | 'in' | 'left' | 'right' | 'up' | 'down' | 'round' | 'dash' | 'hold' | 'target' | 'bulb' | 'camoff' | 'chip';

export interface Instruction {
  /**
   * Identifies the advice. Two instructions with the same key count as one, even if the numbers in
   * their text differ.
   */
  k: string;
  ins: string;
  sub: string;
  icon: IconName;
  tone: 'gold' | 'green' | 'red' | 'blue';
}

const DIRECTIONS = ['left', 'right', 'up', 'down'] as const;

/** The shown centre can lag behind the reading, which then has no direction. */
const aimOf = ({ reading }: Live) => DIRECTIONS.find((direction) => direction === reading?.centreHint) ?? 'right';

/** The states whose instruction doesn't depend on the readings. */
function fixedInstruction(state: ScreenState, upright: boolean): Instruction | null {
  // Upright layouts get the first, mostly shorter wording, the others the second.
  const say = (phone: string, pad: string) => (upright ? phone : pad);
  switch (state) {
    case 'noboard':
      return {
        k: state,
        ins: 'Point the camera at the board',
        sub: say('Left of the board, level with the 11', 'Stand it to the left of the board, level with the 11.'),
        icon: 'target',
        tone: 'blue',
      };
    case 'dark':
      return {
        k: state,
        ins: 'Too dark to see the board',
        sub: say('Turn on the board light or a lamp', 'Switch on the board light or a lamp near the plix.'),
        icon: 'bulb',
        tone: 'gold',
      };
    case 'denied':
      return {
        k: state,
        ins: 'Camera access is off',
        sub: say('Turn it on so PLIX can score your darts.', 'Turn it on in Settings so PLIX can score your darts.'),
        icon: 'camoff',
        tone: 'red',
      };
    case 'unsupported':
      return {
        k: state,
        ins: say('No camera scoring on this device', 'Camera scoring isn’t available on this device'),
        sub: 'It needs a faster camera and chip to follow darts as they land.',
        icon: 'chip',
        tone: 'blue',
      };
    // Null tells the caller that this state has no fixed text.
    default:
      return null;
  }
}

/** What matters most: the size first, then the side and the angle, the height, and the aim last. */
export function pick(live: Live, upright: boolean): Instruction {
  // The first gauge that isn't good decides, so a wrong height stays unmentioned until the size
  // and the angle are right.
  const { shown, good, lock, reading } = live;
  const say = (phone: string, pad: string) => (upright ? phone : pad);
  const gold = (k: string, icon: IconName, ins: string, sub: string): Instruction => ({
    k,
    ins,
    sub,
    icon,
    tone: 'gold',
  });
  const holdStill = (k: string, sub: string): Instruction => ({
    k,
    ins: 'Hold still…',
    sub,
    icon: 'hold',
    tone: 'green',
  });
  // Without values to show, both count as 0.
  const angle = shown?.angleDeg ?? 0;
  const off = shown?.heightOffCm ?? 0;

  // Once locking has begun, its progress outranks every gauge.
  if (lock > 0) return holdStill('lock', `Locking on · ${Math.round(lock)}%`);
  if (!good.frame) {
    if (reading?.frameHint === 'back')
      return gold('back', 'in', 'Move back a little', 'Keep every number in the picture');
    const sub = say('Fill most of the picture', 'Let the board fill most of the picture');
    return gold('closer', 'in', 'Move closer to the board', sub);
  }
  if (!good.angle) {
    // On the wrong side the degrees don't help, so the side is corrected before the angle.
    if (reading?.angleSide === 'right') {
      const ins = `Wrong side — ${say('go', 'move')} to the 11`;
      return gold('side', 'round', ins, say('It sees best from the left', 'The camera sees best from the left'));
    }
    // An angle of 20.4 reads "now 20° · aim for 45°". Below ANGLE.from the advice is to go further
    // round, and any other bad angle is told to come forward.
    const sub = `now ${Math.round(angle)}° · aim for 45°`;
    if (angle < ANGLE.from) return gold('more', 'round', 'Move further round to the left', sub);
    return gold('less', 'round', 'Come forward a little', sub);
  }
  if (!good.height) {
    const to = say('the 11', 'the height of the 11');
    // The sign picks the direction and the text takes the size alone: -12.4 gives "Raise it" with
    // "12 cm too low".
    const cm = Math.round(Math.abs(off));
    if (off < 0) return gold('raise', 'up', `Raise it to ${to}`, `${cm} cm too low`);
    return gold('lower', 'down', `Lower it to ${to}`, `${cm} cm too high`);
  }
  if (!good.centre) {
    const aim = aimOf(live);
    // The direction is part of the key, so a change from left to right counts as a new instruction
    // and has to wait like any other.
    return gold(`aim-${aim}`, aim, `Aim a little ${aim}`, say('Bull near the middle', 'Get the bull near the middle'));
  }
  // Everything is good here, but locking has not begun.
  return holdStill('hold', 'Locking on');
}

const FOLLOWS_READINGS: readonly ScreenState[] = ['setup', 'position', 'locking'];
const WAITS_MS = 600;
const STAYS_MS = 1200;
const QUICK_MS = 3000;

/** A new instruction waits a moment, so that the text can be read and acted on. */
export function instructed(live: Live, before: ScreenState, ms: number, { upright, still }: View): Live {
  const { state } = live;
  const at = (instruction: Instruction | null): Live => ({ ...live, instruction, next: null });
  // States that ignore the readings show their text at once and drop an instruction that was
  // waiting.
  if (!FOLLOWS_READINGS.includes(state)) return at(fixedInstruction(state, upright));
  const now = pick(live, upright);
  // Text left over from a state such as "dark" doesn't count as current, so the first advice from
  // the readings appears without a wait.
  const current = FOLLOWS_READINGS.includes(before) ? live.instruction : null;
  // The same key also goes straight through, which keeps the degrees and centimetres in the text
  // up to date.
  if (!current || still || current.k === now.k) return at(now);

  // A waiting instruction keeps its first time as long as the same key comes up. Another key
  // starts the wait again, so flickering readings don't change the text.
  const since = live.next?.instruction.k === now.k ? live.next.ms : ms;
  // Locking shows at once. So does "hold" in a quick start, but only in the first 3000 ms after
  // opening.
  const urgent = now.k === 'lock' || (now.k === 'hold' && live.quickStart && ms - live.openedMs <= QUICK_MS);
  // Say "raise" first comes up at 5000 ms: it is due from 5600, provided the text on show has had
  // its 1200 ms by then.
  const ripe = ms - since >= WAITS_MS && !within(live.instructedMs, ms, STAYS_MS);
  if (urgent || ripe) return { ...at(now), instructedMs: ms };
  // The old text stays, and the new one is kept with the time its wait began.
  return { ...live, next: { instruction: now, ms: since } };
}

export interface Gauge {
  k: GaugeKey;
  label: string;
  value: number;
  ok: boolean;
  /** What to do, in a word or two. */
  note: string;
  dir: IconName;
  /**
   * Set only in the dark, where the gauge has no reading to show.
   */
  off: boolean;
}

/** In the dark nothing can be measured. */
export function gauges(live: Live, upright: boolean): Gauge[] {
  const { shown, good, reading, state } = live;
  const say = (phone: string, pad: string) => (upright ? phone : pad);
  const gauge = (k: GaugeKey, value: number, note: string, dir: IconName): Gauge => {
    const of = { k, label: k.toUpperCase() };
    // Checked before the good flags, so a gauge that was good before the light went doesn't keep
    // its tick.
    if (state === 'dark') return { ...of, value: 0, ok: false, note: 'Needs light', dir: 'dash', off: true };
    // Values are rounded and kept within 0 to 100, so 103.6 shows as 100.
    const all = { ...of, value: clamp(Math.round(value), 0, 100), off: false };
    if (good[k]) return { ...all, ok: true, note: say('Good', 'Looks good'), dir: 'tick' };
    return { ...all, ok: false, note, dir };
  };
  // Without shown values each gauge is worked out from zeros.
  const { frame = 0, centre = 0, angleDeg = 0, heightOffCm = 0 } = shown ?? {};
  // With no reading the side is taken as the front.
  const side = reading?.angleSide ?? 'front';
  const aim = aimOf(live);
  const size = reading?.frameHint === 'back' ? say('Back', 'Move back') : say('Closer', 'Move closer');
  // Used only when the side isn't the wrong one; on the right, "Other side" takes its place.
  const round = angleDeg < ANGLE.from ? say('Go round', 'Go round more') : 'Come forward';
  return [
    gauge('frame', frame, size, 'in'),
    gauge('centre', centre, `Aim ${aim}`, aim),
    gauge('angle', angleScore(angleDeg, side), side === 'right' ? 'Other side' : round, 'round'),
    gauge(
      'height',
      heightScore(heightOffCm),
      heightOffCm < 0 ? 'Raise it' : 'Lower it',
      heightOffCm < 0 ? 'up' : 'down',
    ),
  ];
}
