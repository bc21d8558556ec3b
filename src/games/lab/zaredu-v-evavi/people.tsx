/*
 * Draws one person of a tug of war as SVG, in two layers: Body, and Arms to go in front of the
 * rope. Both take the same props and find the same Look by team and place, so skin and sleeves
 * match across the layers. The lean itself is left to the style sheet; what is worked out here,
 * once at loading, is how far the arms must turn in each pose to meet the rope. Colours of the
 * team go on shoes and strap, while the shirt colour comes from the caller.
 */
import type { ComponentChildren } from 'preact';
import type { ByTeam, Team } from './state';
import { COLOR } from './view';

/** The rope's height over the lawn, in the picture's units. Everybody's hands are on it, short or tall. */
export const ROPE = 120;
/**
 * Picture units for one body unit, in team order. Dividing ROPE by it gives the rope's height as
 * the body sees it: about 63 for the Smalls and 51 for the Talls.
 */
export const SIZE: ByTeam<number> = [1.9, 2.35];

/** A body's own units: it looks to the right with its feet on the origin, and leans from the hip. */
const HIP = -32;
/**
 * Measured from the hip and not from the feet, so an upright shoulder is at -62.
 */
const SHOULDER = -30;
/**
 * Must stay longer than the height between shoulder and rope in every pose, or the arcsine below
 * has no answer and the angle becomes NaN.
 */
const ARM = 36;
/** Degrees, backwards. Each is a pose in the style sheet. */
const LEANS = { rest: -20, heave: -46, drag: 8 };

/** How far the arms turn from a leaning body to keep the hands on the rope. */
function armsOf(team: Team): Record<string, string> {
  const angle = (lean: number) => {
    // Leaning either way lowers the shoulder. Heights are negative because y grows downwards in
    // SVG.
    const shoulder = HIP + SHOULDER * Math.cos((lean * Math.PI) / 180);
    // The angle below the horizontal at which an arm of this length ends at the height of the
    // rope; it is negative when the rope is above the shoulder.
    const down = Math.asin((-ROPE / SIZE[team] - shoulder) / ARM);
    // The arms sit inside the leaning group and turn with it, so the lean is taken off again. At
    // rest a Small needs -5 degrees from the horizontal, and -5 + 20 gives 15deg.
    return `${Math.round((down * 180) / Math.PI) - lean}deg`;
  };
  // Handed on as custom properties, one for each pose, for the style sheet to pick from.
  return { '--rest': angle(LEANS.rest), '--heave': angle(LEANS.heave), '--drag': angle(LEANS.drag) };
}
const ARMS: ByTeam<Record<string, string>> = [armsOf(0), armsOf(1)];

interface Look {
  skin: string;
  /** Trousers, or a skirt over bare legs. */
  legs: string;
  /**
   * Where it is set, it replaces the trouser top, and legs is then the colour of the bare legs.
   */
  skirt?: string;
  /**
   * Drawn before the face, so that long hair or a bun stays at the back of the head.
   */
  behind?: ComponentChildren;
  head: ComponentChildren;
}

/**
 * Hair shared by several children, each with another fill.
 */
const MOP = 'M-17-82q-4-27 21-27 20 1 20 17-15-7-27-2-5 4-5 14z';

/** Each place in a team has somebody of its own. */
const CHILDREN: Look[] = [
  {
    skin: '#f2b892',
    legs: '#3d4c72',
    head: <path fill="#5a3218" d="M-18-84q-2-24 19-24 7-12 11-2 13 5 12 18-15-8-27-3-7 4-7 16z" />,
  },
  {
    skin: '#8f5b3f',
    legs: '#8f5b3f',
    skirt: '#f7f1e1',
    behind: <path fill="#221a1c" d="M-16-92q-22-14-24 6 2 14 14 10-2 10 6 12 8-12 4-28z" />,
    head: (
      <>
        <path fill="#221a1c" d={MOP} />
        <circle cx="-17" cy="-88" r="5" fill="#ff5fa2" />
      </>
    ),
  },
  {
    skin: '#f6c9a4',
    legs: '#6b4a8c',
    head: (
      <>
        <path fill="#d9682a" d={MOP} />
        <path fill="none" stroke="#2b2b35" stroke-width="2.6" d="M-14-90H7" />
        <circle cx="13" cy="-88" r="7" fill="#fff" fill-opacity=".45" stroke="#2b2b35" stroke-width="2.6" />
      </>
    ),
  },
  {
    skin: '#c98a62',
    legs: '#2f6b4f',
    head: (
      <path fill="#2a1c18" d="M-14-76q-12-4-8-14-6-12 6-16 2-12 14-9 8-8 16 0 12 0 10 12 4 5-1 9-14-6-24-1-4 6-4 16z" />
    ),
  },
  {
    skin: '#f2b892',
    legs: '#f2b892',
    skirt: '#4a5f9e',
    behind: <path fill="#e8bb4f" d="M-15-94q-14 16-8 44 10 4 16-4l2-36z" />,
    head: (
      <>
        <path fill="#e8bb4f" d={MOP} />
        <path
          fill="#ffe14a"
          stroke="#c98a12"
          stroke-width="1.5"
          d="M-14-101l-3-19 11 8 6-13 8 12 10-9 0 19q-16-6-32 2z"
        />
      </>
    ),
  },
  {
    skin: '#a86f4c',
    legs: '#3d4c72',
    head: (
      <>
        <path fill="#e3342f" d="M-17-90q0-20 21-20 19 1 20 18-21-7-41 2z" />
        <path fill="#fff3d6" d="M-19-86q20-11 44-4v-7q-23-8-44 3z" />
        <circle cx="3" cy="-113" r="6" fill="#fff3d6" />
      </>
    ),
  },
  {
    skin: '#f6c9a4',
    legs: '#7a4a2a',
    head: <path fill="#7b3b1c" d="M-18-70q-6-40 22-39 22 1 20 18-18-2-27-6-3 18-8 28z" />,
  },
];

/**
 * Drawn for a face of radius 16, where the children's shapes expect 19, so hair and hats cannot
 * simply be swapped between the lists.
 */
const GROWN_UPS: Look[] = [
  {
    skin: '#f2b892',
    legs: '#4a4038',
    head: (
      <>
        <path fill="#6d7f4a" d="M-14-91q2-17 19-17 14 1 17 13l11 5q-2 3-12 2z" />
        <path stroke="#5a3218" stroke-width="6" d="M11-79l11 2" />
      </>
    ),
  },
  {
    skin: '#f0c3a4',
    legs: '#8a6a9c',
    skirt: '#5d3f73',
    behind: <circle cx="-14" cy="-99" r="9" fill="#d9d6d8" />,
    head: (
      <>
        <path fill="#d9d6d8" d="M-13-80q-4-25 18-25 16 0 16 13-14-4-24 1-3 5-4 13z" />
        <path fill="none" stroke="#8c2f39" stroke-width="2.4" d="M-10-91H7" />
        <circle cx="13" cy="-90" r="6" fill="#fff" fill-opacity=".45" stroke="#8c2f39" stroke-width="2.4" />
      </>
    ),
  },
  {
    skin: '#8f5b3f',
    legs: '#33405f',
    head: <path fill="#1f1718" d="M-11-86q4 6 8 6 4-6 12-3 8 0 11 3 2 16-12 19-15-2-19-25z" />,
  },
  {
    skin: '#f6c9a4',
    legs: '#2f6b6b',
    behind: <path fill="#c9762c" d="M-10-92q-16 12-14 42 8 8 14-2l6-34z" />,
    head: (
      <>
        <path fill="#c9762c" d="M-12-80q-3-22 17-22 13 0 15 9-20 0-28 4z" />
        <path fill="#ffe9b0" d="M-24-92q30-12 58-1-6 6-29 3-20-2-29-2zM-9-96q2-18 15-17 13 1 14 17-14-4-29 0z" />
        <path fill="none" stroke="#e3342f" stroke-width="3.5" d="M-9-98q14-5 29 0" />
      </>
    ),
  },
];

/**
 * In team order, as lookOf picks the list by team.
 */
const LOOKS: ByTeam<Look[]> = [CHILDREN, GROWN_UPS];

interface Props {
  team: Team;
  /** In the team. */
  place: number;
  /**
   * Fills the body in Body and the sleeve in Arms, so both must be given the same one.
   */
  shirt: string;
}

/**
 * Places beyond the list begin again: the fifth grown-up looks like the first. A place must be a
 * whole number from 0 up, since the cast hides a lookup that finds nothing.
 */
const lookOf = ({ team, place }: Props): Look => LOOKS[team][place % LOOKS[team].length] as Look;

/** All but the arms, which hold the rope from the front. */
export function Body(props: Props) {
  const { team, shirt } = props;
  const { skin, legs, skirt, behind, head } = lookOf(props);
  // SVG paints in document order, so legs come first, then skirt or trousers, shirt, neck and
  // head, with the dollop over everything. Only the parts inside the lean group tilt; the feet
  // stay where they are. DOLLOP may be declared further down because it is read only when a body
  // is drawn.
  return (
    <g class="puller" stroke-linecap="round" stroke-linejoin="round">
      <g class="legs" fill="none">
        <path stroke={legs} stroke-width="11" d="M-6-32L3-17 1-5" />
        <path stroke={legs} stroke-width="12" d="M-2-32l17 14 5 13" />
        <path stroke={COLOR[team]} stroke-width="12" d="M1-9v5h6M19-9l1 5h6" />
      </g>
      <g class="lean">
        {skirt ? (
          <path class="legs" fill={skirt} d="M-14-42h25l8 21q-18 8-38 0z" />
        ) : (
          <path class="legs" fill={legs} d="M-15-38h26l1 10q-14 6-27 0z" />
        )}
        <path fill={shirt} d="M-13-66q13-8 25 0 6 16 2 32-15 5-29 0-3-16 2-32z" />
        <path stroke={COLOR[team]} stroke-width="6" d="M-9-65L10-37" />
        <path stroke={skin} stroke-width="9" d="M1-70v-4" />
        <g class="head">
          {behind}
          <circle cx="4" cy="-87" r={team ? 16 : 19} fill={skin} />
          <circle cx="13" cy="-80" r="4" fill="#e8574a" opacity=".35" />
          {head}
          <circle cx="13" cy="-88" r="2.7" fill="#22161c" />
          <path class="mouth" stroke="#7a2a24" stroke-width="3" fill="#7a2a24" d="M12-76q5 2 7-1" />
          <path class="dollop" fill="#ffcf2e" stroke="#e0a010" stroke-width="2" d={DOLLOP[team]} />
        </g>
      </g>
    </g>
  );
}

/** What a bath in custard leaves on a head. */
const DOLLOP: ByTeam<string> = [
  'M-18-90q-3-24 18-27 4-12 13-8 6 8 2 10 14 6 11 26-5 10-9 0-7-4-10 4-4 12-9 2-6-8-11-2-9 8-15-5z',
  'M-15-93q-2-18 13-22 4-12 13-8 5 7 2 9 17 4 19 21-5 10-9 0-7-4-10 3-4 11-9 2-6-7-10-2-5 8-9-3z',
];

export function Arms(props: Props) {
  const { skin } = lookOf(props);
  // The outer groups carry the same classes as those of Body, so that both layers lean together.
  // The sleeve starts at -62, the height of the upright shoulder, and the far hand lies about one
  // ARM away from it.
  return (
    <g class="puller" stroke-linecap="round" style={ARMS[props.team]}>
      <g class="lean">
        <g class="arms">
          <path stroke={skin} stroke-width="8" d="M12-60L33-62" />
          <path stroke={props.shirt} stroke-width="10" d="M0-62H9" />
          <path stroke={skin} stroke-width="8" d="M12-62H24" />
          <path stroke={skin} stroke-width="11" d="M23-62h1M34-62h1" />
        </g>
      </g>
    </g>
  );
}
