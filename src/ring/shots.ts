// The showcase: seven shots, what the camera, the parts and the caption do in each.
import { MathUtils, Quaternion, Vector3 } from 'three';

export type Kind = 'section' | 'cover' | 'inlay' | 'pod' | 'badge';
export type Mode = 'whole' | 'burst' | 'pod' | 'four' | 'duct' | 'light';

export interface View {
  position: Vector3;
  target: Vector3;
}

export interface Caption {
  label: string;
  heading: [string, string];
  sentence?: string;
  facts?: [figure: string, what: string][];
}

interface Shot {
  seconds: number;
  mode: Mode;
  /** Radians per second; 0 turns the ring's face to the front. */
  spin: number;
  /** What is left after a second of the way to the camera's place. */
  easing: number;
  flash?: boolean;
  /** Also framed for a tall window. */
  fitsTall?: boolean;
  /** The words' side of a wide window, which the picture keeps free. */
  aside?: number;
  /** `u` is the shot's progress, `eased` the same with a gentle start and end. */
  view(u: number, eased: number, around: Around): View;
  caption: Caption;
}

export interface Around {
  /** The middle of the first camera station, where it is now. */
  station: Vector3;
  /** From the ring's middle towards it. */
  outwards: Vector3;
  narrow: boolean;
}

const view = (position: [number, number, number], target: [number, number, number]): View => ({
  position: new Vector3(...position),
  target: new Vector3(...target),
});

export const HERO = view([-380, 440, 2050], [-260, 0, -60]);
export const NARROW_HERO = view([0, 500, 2260], [0, -40, -60]);

const UPRIGHT = new Vector3(0, 1, 0);
/** In a part's own frame, which has the board's rim to its left. */
const [ALONG, FORWARDS] = [new Vector3(0, 1, 0), new Vector3(0, 0, 1)];

export const SHOTS: readonly Shot[] = [
  {
    seconds: 3.2,
    mode: 'whole',
    spin: 0.25,
    easing: 0.08,
    view: (_, e) => view([-300 + 100 * e, 900 - 480 * e, 2900 - 900 * e], [-60, -20, -60]),
    caption: { label: 'Plix Games Ring', heading: ['Every dart.', 'Seen.'] },
  },
  {
    seconds: 4.6,
    mode: 'burst',
    spin: 0,
    easing: 0.05,
    flash: true,
    aside: 0.1,
    view(u, e) {
      const [angle, distance] = [0.35 + 0.7 * e, 2500 - 300 * u];
      return view([distance * Math.sin(angle), 780, distance * Math.cos(angle)], [0, 0, -80]);
    },
    caption: {
      label: 'What’s in the box',
      heading: ['37 parts.', 'No tools.'],
      sentence: 'Eight dovetailed sections, eight clip-in covers, four camera stations and a light ring.',
    },
  },
  {
    seconds: 7,
    mode: 'pod',
    spin: 0,
    easing: 0.035,
    aside: 0.2,
    view(u, e, { station, outwards }) {
      const away = outwards.clone().applyAxisAngle(UPRIGHT, (u - 0.5) * 0.9);
      const position = away.multiplyScalar(420 - 150 * e).add(station);
      return { position: position.add(new Vector3(0, 0, 220 - 60 * u)), target: station.clone() };
    },
    caption: {
      label: 'Camera station · close up',
      heading: ['Four cameras.', 'Full HD.'],
      facts: [
        ['1080p', 'full HD per camera'],
        ['4', 'cameras on the ring'],
        ['99%', 'scoring accuracy'],
        ['360°', 'view of the board'],
      ],
    },
  },
  {
    seconds: 4.8,
    mode: 'four',
    spin: 0,
    easing: 0.04,
    aside: 0.12,
    view: (u, e) => view([-260 + 520 * e, 520, 2160 - 200 * u], [-120, -20, -100]),
    caption: {
      label: 'One every 90°',
      heading: ['Seen from', 'four sides.'],
      sentence: 'A camera at each quarter of the ring, so every dart is caught from four angles at once.',
    },
  },
  {
    seconds: 4.4,
    mode: 'duct',
    spin: 0,
    easing: 0.04,
    aside: 0.12,
    view: (u, e) => view([420 - 320 * e, 420, -1750 + 150 * u], [60, -40, 0]),
    caption: {
      label: 'Cable duct',
      heading: ['Every cable', 'hidden.'],
      sentence: 'A 19 × 14 mm duct runs right round the back. The covers click in over it.',
    },
  },
  {
    seconds: 4.4,
    mode: 'light',
    spin: 0,
    easing: 0.04,
    aside: 0.12,
    view: (u, e) => view([-160 + 320 * e, 120 + 80 * u, 1000 - 200 * e], [0, 300, 20]),
    caption: {
      label: 'Light ring',
      heading: ['Lit from', 'inside.'],
      sentence: 'An LED strip in the inner channel lights the board evenly, with a green line round the whole face.',
    },
  },
  {
    seconds: 5.5,
    mode: 'whole',
    spin: 0.16,
    easing: 0.03,
    fitsTall: true,
    view: (_u, _e, { narrow }) => (narrow ? view([450, 760, 3950], [0, -440, -60]) : HERO),
    caption: {
      label: 'Plix Games Ring · £249',
      heading: ['Ready for', 'the board.'],
      facts: [
        ['1080p', 'cameras'],
        ['4', 'stations'],
        ['99%', 'accuracy'],
        ['731', 'mm diameter'],
      ],
    },
  },
];

export const SHOW_SECONDS = SHOTS.reduce((total, { seconds }) => total + seconds, 0);

/** The last shot stays when the show is over. */
export function shotAt(seconds: number): { index: number; u: number } {
  let left = seconds;
  for (const [index, shot] of SHOTS.entries()) {
    if (left < shot.seconds || index === SHOTS.length - 1) return { index, u: Math.min(1, left / shot.seconds) };
    left -= shot.seconds;
  }
  return { index: 0, u: 0 };
}

export const eased = (u: number): number => (u < 0.5 ? 4 * u ** 3 : 1 - (2 - 2 * u) ** 3 / 2);

/** A tall window shows less to the sides, so the camera steps back. */
export const stepBack = (aspect: number, fitsTall = false): number =>
  aspect >= 1 || fitsTall ? 1 : Math.min(2.2, 1.15 / aspect);

/** Left alone, the ring shows itself whole in a tall window too. */
export const idleStepBack = (aspect: number): number => Math.max(1, 0.8 / aspect);

/** How far each kind of part moves apart: forwards, and away from the middle. */
const EXPLODED: Record<Kind, [forwards: number, outwards: number]> = {
  section: [0, 70],
  cover: [-110, 70],
  inlay: [90, 70],
  badge: [140, 70],
  pod: [-150, 110],
};

export interface PartPlace {
  name: string;
  kind: Kind;
  outwards: Vector3;
}

/** Where a part has moved to, in a mode at a time. */
export function offsetOf({ name, kind, outwards }: PartPlace, mode: Mode | 'exploded', seconds: number): Vector3 {
  const away = (outward: number, forwards: number) => outwards.clone().multiplyScalar(outward).setZ(forwards);
  const [forwards, outward] = EXPLODED[kind];
  const exploded = (times: number) => away(outward * times, forwards * times);
  switch (mode) {
    case 'exploded':
      return exploded(1);
    case 'burst':
      return exploded(2.1);
    case 'pod':
      if (name === 'podlid_1') return exploded(1.6).add(away(90, 40));
      if (name === 'podleg_1') return exploded(1.6).add(away(0, -120));
      return exploded(1.6);
    case 'four':
      return kind === 'pod' ? away(90 + 12 * Math.sin(3 * seconds), 70) : away(0, 0);
    case 'duct':
      return away(0, kind === 'cover' ? -90 - 20 * Math.sin(2 * seconds) : 0);
    case 'light':
      return away(0, { badge: 70, inlay: 26, section: 0, cover: 0, pod: 0 }[kind]);
    case 'whole':
      return away(0, 0);
  }
}

const OUT_AND_ABOUT = { open: 0.95, looksRound: [0.42, 0.6] } as const;

/** How a part has turned on its own middle, `u` into a mode's shot: the station opens, then looks at the viewer. */
export function turnOf({ name }: PartPlace, mode: Mode | 'exploded', u: number): Quaternion {
  const turn = new Quaternion();
  if (mode !== 'pod') return turn;
  const [from, to] = OUT_AND_ABOUT.looksRound;
  if (name === 'podlid_1') turn.setFromAxisAngle(ALONG, OUT_AND_ABOUT.open);
  if (name === 'podbox_1') turn.setFromAxisAngle(FORWARDS, Math.PI * MathUtils.smoothstep(u, from, to));
  return turn;
}

/** Of the way to a place that is always approached, what a frame covers. */
export const approach = (leftAfterSecond: number, seconds: number): number => 1 - leftAfterSecond ** seconds;

export const wholeTurn = (angle: number): number => Math.round(angle / (2 * Math.PI)) * 2 * Math.PI;

export const towards = (from: number, to: number, share: number): number => MathUtils.lerp(from, to, share);
