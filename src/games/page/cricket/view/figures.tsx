// The people of the 2D view, a unit to the metre, standing on 0.
import type { ComponentChildren } from 'preact';

/**
 * For the players' faces and the umpire's raised finger; the umpire's own face has a paler colour.
 */
const SKIN = '#d9976a';
const WHITES = '#f7f2e4';
const SHADE = '#d5cdb9';

/**
 * Heights are negative, as y grows downwards in SVG and the soles are at 0. Order matters: the
 * shaded half covers the right leg, pads cover the trousers, and the boots come last, over the
 * pads' lower edge. The trousers end at -.72 and the shirt at -.68, so a shirt drawn afterwards
 * hides the join.
 */
const Legs = ({ padded }: { padded?: boolean }) => (
  <>
    <path d="M-.24 -.72H.24L.3 -.04H.05L0 -.5L-.05 -.04H-.3Z" fill={WHITES} />
    <path d="M0 -.72H.24L.3 -.04H.05L0 -.5Z" fill={SHADE} />
    {padded && (
      <path
        d="M-.33 -.5Q-.2 -.6 -.06 -.5V-.06H-.33ZM.06 -.5Q.2 -.6 .33 -.5V-.06H.06Z"
        fill="#fff"
        stroke="#b9b3a4"
        stroke-width=".02"
      />
    )}
    <path d="M-.34 0V-.08H-.04V0ZM.04 0V-.08H.38V0Z" fill="#fff" />
  </>
);

/**
 * Drawn about its own centre and then lifted to 1.44. The chin reaches down to -1.17, just past
 * the shirt's top at -1.2, so the head is drawn after the shirt. The peak, out to .42, and the
 * single eye make everybody look to the right.
 */
const Head = ({ colour, helmet }: { colour: string; helmet?: boolean }) => (
  <g transform="translate(0 -1.44)">
    <circle r=".27" fill={SKIN} />
    <path
      d={
        helmet
          ? 'M-.3 .08A.3 .31 0 0 1 .3 -.04L.42 .01V.05H-.05V.12Z'
          : 'M-.28 -.06A.28 .27 0 0 1 .28 -.06L.42 -.02V.03H-.28Z'
      }
      fill={colour}
    />
    <path d="M-.28 -.06A.28 .27 0 0 1 0 -.32Q-.14 -.16 -.16 0Z" fill="#fff4" />
    <circle cx=".14" cy=".08" r=".035" fill="#2a1712" />
    {helmet && <path d="M.06 .12H.33M.04 .19H.29" stroke="#7d8696" stroke-width=".025" fill="none" />}
  </g>
);

/**
 * The right side is darkened by see-through black, so the shade suits whatever colour a side
 * wears.
 */
const Shirt = ({ colour }: { colour: string }) => (
  <>
    <path d="M-.25 -.68Q-.32 -1 -.2 -1.2H.2Q.32 -1 .25 -.68Z" fill={colour} />
    <path d="M.05 -1.2H.2Q.32 -1 .25 -.68H.08Z" fill="#0002" />
    <path d="M-.27 -.98H.27V-.91H-.27Z" fill="#fff" opacity=".85" />
  </>
);

/** `bat` is the angle of the swing, in radians. */
export function Batter({ colour, bat, out }: { colour: string; bat: number; out: boolean }) {
  // The bat hangs straight down at 0, and arms and gloves turn with it about a point at chest
  // height. SVG turns clockwise for positive degrees, so the minus sign sends the blade to the
  // right, where the batter looks: 1 radian becomes -57.3 degrees. When out, the given angle is
  // ignored for 0.12, about -7 degrees, and the head drops and tips forward by 24.
  return (
    <g>
      <ellipse rx=".62" ry=".1" fill="#0004" />
      <Legs padded />
      <Shirt colour={colour} />
      <g transform={out ? 'translate(.1 .12) rotate(24 0 -1.3)' : ''}>
        <Head colour={colour} helmet />
      </g>
      <g transform={`translate(.02 -1.08) rotate(${((out ? 0.12 : bat) * -180) / Math.PI})`}>
        <path d="M-.04 .42H.04V.72H-.04Z" fill="#333a48" />
        <path
          d="M-.085 .68Q0 .62 .085 .68V1.28Q0 1.36 -.085 1.28Z"
          fill="#e7bf7f"
          stroke="#a87b3c"
          stroke-width=".02"
        />
        <path d="M-.085 .8H.085V.92H-.085Z" fill={colour} />
        <path d="M-.14 -.04Q-.16 .3 -.05 .46L.06 .46Q.2 .2 .14 -.04Z" fill={colour} />
        <circle cy=".48" r=".1" fill="#fff" stroke="#c9c2b2" stroke-width=".02" />
      </g>
    </g>
  );
}

/** Somebody in the field. `arms` are in the air, or by the side. */
export function Fielder({ colour, joy, children }: { colour: string; joy?: boolean; children?: ComponentChildren }) {
  // The shadow is outside the group with the class, so whatever ck-joy does to the body leaves it
  // on the ground. Children share the body's coordinates and its joy, and are drawn over the shirt
  // and arms but under the head.
  return (
    <g>
      <ellipse rx=".5" ry=".09" fill="#0004" />
      <g class={joy ? 'ck-joy' : ''}>
        <Legs />
        <Shirt colour={colour} />
        <path
          d={joy ? 'M-.24 -1.14L-.5 -1.66M.24 -1.14L.5 -1.66' : 'M-.26 -1.1L-.36 -.72M.26 -1.1L.36 -.72'}
          stroke={colour}
          stroke-width=".13"
          stroke-linecap="round"
        />
        {children}
        <Head colour={colour} />
      </g>
    </g>
  );
}

/** In a long white coat. The raised finger means out. */
export const Umpire = ({ finger }: { finger: boolean }) => (
  <g>
    <ellipse rx=".5" ry=".09" fill="#0004" />
    <path d="M-.2 -.4H.2V0H-.2Z" fill="#2c2f3d" />
    <path d="M-.27 -.3Q-.3 -1 -.2 -1.2H.2Q.3 -1 .27 -.3Z" fill="#fffdf4" />
    <path d="M-.05 -1.2H.05L.03 -.9H-.03Z" fill="#2c2f3d" />
    <path
      d={finger ? 'M.24 -1.12L.36 -1.8M-.24 -1.12L-.3 -.7' : 'M.24 -1.12L.3 -.7M-.24 -1.12L-.3 -.7'}
      stroke="#fffdf4"
      stroke-width=".13"
      stroke-linecap="round"
    />
    {finger && <path d="M.36 -1.82L.38 -2.02" stroke={SKIN} stroke-width=".07" stroke-linecap="round" />}
    <circle cy="-1.42" r=".24" fill="#efb690" />
    <path d="M-.38 -1.5H.38V-1.56H.2V-1.74H-.2V-1.56H-.38Z" fill="#fffdf4" stroke="#c9c2b2" stroke-width=".02" />
  </g>
);

/**
 * Stands on 0 with the same shadow as a fielder, so it can be placed like one; it is 1.08 high.
 * The handles come before the bowl, which covers their inner ends.
 */
export const Cup = () => (
  <g>
    <ellipse rx=".5" ry=".09" fill="#0004" />
    <path d="M-.3 0V-.2H.3V0Z" fill="#5a3a24" />
    <path
      d="M-.3 -.98Q-.56 -.98 -.5 -.76Q-.44 -.58 -.2 -.58M.3 -.98Q.56 -.98 .5 -.76Q.44 -.58 .2 -.58"
      fill="none"
      stroke="#e09a1c"
      stroke-width=".07"
    />
    <path d="M-.34 -1.08H.34Q.34 -.56 .07 -.46V-.3H.2V-.2H-.2V-.3H-.07V-.46Q-.34 -.56 -.34 -1.08Z" fill="#ffc93c" />
    <path d="M-.24 -1.02H-.14Q-.14 -.7 -.06 -.56Q-.22 -.66 -.24 -1.02Z" fill="#fff6" />
  </g>
);
