/*
 * Draws the eight parts of a patient from the generator passed in. Names and numbers are drawn
 * apart and then paired by position, and seven parts are shuffled before the closing one is added.
 * Two players with the same seed get the same patient only while the calls on the generator keep
 * their number and order.
 */
import { LabCommon, type Rng } from '../../show/common';
import type { Kind, Mode, Part, Targets } from './state';

export const PTS: Record<Kind, number> = { S: 5, D: 10, T: 20, OB: 30, B: 50 };

type Named = readonly [id: string, name: string];

/** Every part there is, by the kind that it takes among Mixed targets. Patients are drawn in this order. */
export const NAMES = {
  D: [
    ['hand-left', 'Left hand'],
    ['hand-right', 'Right hand'],
    ['kneecap-left', 'Left kneecap'],
    ['kneecap-right', 'Right kneecap'],
    ['toe-left', 'Left toe'],
    ['toe-right', 'Right toe'],
  ],
  T: [
    ['wishbone', 'Wishbone'],
    ['wisdom-tooth', 'Wisdom tooth'],
    ['funny-bone', 'Funny bone'],
  ],
  OB: [
    ['lungs', 'Lungs'],
    ['liver', 'Liver'],
    ['kidneys', 'Kidneys'],
  ],
  B: [
    ['brain', 'Brain'],
    ['heart', 'Heart'],
  ],
} as const satisfies Partial<Record<Kind, readonly Named[]>>;

const BULL = 25;
const SMALL_PARTS = 6;
const TRICKY_PARTS = 2;
const MOST_TRICKY = 3;
const EASY_PARTS = 5;

/**
 * The label for people to read, such as D16, T20 or 7. Both bulls have 25 as their number, so
 * their tags come from the kind alone.
 */
const tagOf = (kind: Kind, n: number): string => {
  if (kind === 'OB') return '25';
  if (kind === 'B') return 'BULL';
  return kind === 'S' ? String(n) : `${kind}${n}`;
};

const part = ([id, name]: Named, kind: Kind, n = BULL): Part => ({
  id,
  name,
  kind,
  n,
  pts: PTS[kind],
  tag: tagOf(kind, n),
  out: false,
  by: null,
});

/** Mostly singles, and the last part takes either bull. */
function makeSimple(rng: Rng): Part[] {
  // One shuffled list serves all numbered parts, each taking its own position, so no number comes
  // twice.
  const numbers = rng.shuffle(LabCommon.ORDER);
  const double = rng.pick<Named>(NAMES.D) as Named;
  const treble = rng.pick<Named>(NAMES.T) as Named;
  const last = rng.pick<Named>(NAMES.B) as Named;
  // Leaves out the two names already drawn by comparing the entries themselves. Of twelve, ten
  // remain, and five of them become singles.
  const others: Named[] = [...NAMES.D, ...NAMES.T, ...NAMES.OB].filter((named) => named !== double && named !== treble);
  const easy = rng.shuffle(others).slice(0, EASY_PARTS);
  const parts = [
    ...easy.map((named, at) => part(named, 'S', numbers[at])),
    part(double, 'D', numbers[EASY_PARTS]),
    part(treble, 'T', numbers[EASY_PARTS + 1]),
  ];
  // Kind OB is what makes judge accept either bull and sets the 30 points. Only the tag is changed
  // to say so.
  return [...rng.shuffle(parts), { ...part(last, 'OB'), any: true, tag: '25/50' }];
}

/** A new patient's eight parts in the order in which they are called, the vital one last. */
export function makePatient(rng: Rng, patientNo: number, mode: Mode, targets: Targets): Part[] {
  if (targets === 'simple') return makeSimple(rng);
  // A solo game has 2 trebles for patient 1 and 3 from patient 2 on, with doubles making up the
  // six: 4 and 2, then 3 and 3.
  const trebles = mode === 'solo' ? Math.min(MOST_TRICKY, 1 + patientNo) : TRICKY_PARTS;
  const doubles = SMALL_PARTS - trebles;
  const numbers = rng.shuffle(LabCommon.ORDER);
  // The whole list is shuffled and then cut, so the split between doubles and trebles does not
  // change how many random numbers are used.
  const small = rng.shuffle<Named>(NAMES.D).slice(0, doubles);
  const tricky = rng.shuffle<Named>(NAMES.T).slice(0, trebles);
  const parts = [
    ...small.map((named, at) => part(named, 'D', numbers[at])),
    ...tricky.map((named, at) => part(named, 'T', numbers[doubles + at])),
    part(rng.pick<Named>(NAMES.OB) as Named, 'OB'),
  ];
  return [...rng.shuffle(parts), part(rng.pick<Named>(NAMES.B) as Named, 'B')];
}
