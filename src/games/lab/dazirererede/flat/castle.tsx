/*
 * Draws one castle as SVG and wraps it in a layer whose classes carry the side and the look. The
 * artwork is built once when the module loads, and both castles use it, so anything that differs
 * between them has to come from those classes. The cloth parts have no fill of their own for that
 * reason. Both the whole door and its wreck are in the drawing at all times.
 */
import { classes } from '../../../../ui/classes';
import { Layer } from './layer';

/**
 * An arch centred on 0, 132 wide and 146 + 66 = 212 high. The tallest plank line in CASTLE has the
 * same 212, so a new door size means new planks and hinges too.
 */
const DOOR = 'M-66 0v-146a66 66 0 0 1 132 0V0z';
const WALL = 'M-110 0v-296h30v22h22v-22h28v22h16v-22h28v22h16v-22h28v22h22v-22h30V0z';
const KEEP = 'M10 0v-384h26v20h20v-20h28v20h20v-20h28v20h20v-20h26V0z';
/** Where each piece of a smashed door flies, and how it turns. */
const SPLINTERS = [
  [-250, -190, -260],
  [-170, -300, 320],
  [-60, -340, -400],
  [70, -290, 280],
  [-310, -70, 420],
  [140, -170, -300],
  [-130, -210, 500],
];

/**
 * Paints the outline twice, first in flat colour and then with the stone pattern. That pattern is
 * defined in the bridge drawing, so the bridge must be in the same page; otherwise only the flat
 * colour shows.
 */
const masonry = (outline: string, fill: string) => (
  <>
    <path d={outline} fill={fill} />
    <path d={outline} fill="url(#gc-stones)" />
  </>
);

const tower = (x: number) => (
  <g transform={`translate(${x} 0)`}>
    {masonry('M-38 0v-268l-9-12v-30h94v30l-9 12V0z', '#ecccaa')}
    <path fill="#5a2c3c" opacity=".2" d="M14 0v-310h33v30l-9 12V0zM-38-268h52v9h-52z" />
    <path fill="#33202c" d="M-7-218v-22a7 7 0 0 1 14 0v22z" />
    <path class="cloth" d="M-20-196h40v104l-20-18-20 18z" />
    <path fill="#ffd36b" d="M-24-200h48v7h-48zM0-170l11 16-11 16-11-16z" />
    <path stroke="#4a2a1e" stroke-width="4" d="M0-390v-44" />
    <path class="cloth" d="M2-434l44 11-44 12z" />
    <path class="cloth" d="M-58-306Q-18-340 0-400 18-340 58-306z" />
    <path class="cloth-shade" d="M16-306Q6-350 0-400 18-340 58-306z" />
    <path stroke="#4a2a1e" stroke-width="6" d="M-26-64h-22v-14" fill="none" />
    <path class="gc-flame" d="M-48-76q-17-10-7-28 3 5 6 4-3-12 6-20 0 12 7 20 8 16-12 24z" />
  </g>
);

/**
 * Paint order gives the depth: keep, wall, dark doorway, door, wreck, then the towers, which hide
 * the wall's ends at -110 and 110. Each splinter gets its flight as --to, the first one
 * translate(-250px, -190px) rotate(-260deg). Its turn is also its key, so the turns must stay
 * distinct.
 */
const CASTLE = (
  <g transform="translate(640 0)">
    {masonry(KEEP, '#b08e8a')}
    {masonry(WALL, '#d7b195')}
    <path d={DOOR} fill="#1d1018" stroke="#f5dcbc" stroke-width="26" stroke-dasharray="24 3" />
    <path class="cloth" stroke="#ffd36b" stroke-width="4" d="M-17-266h34v18q0 16-17 23-17-7-17-23z" />
    <g class="gc-door">
      <path class="cloth-shade" d={DOOR} />
      <path stroke="#000" stroke-width="3" opacity=".3" d="M-44 0v-195M-22 0v-208M0 0v-212M22 0v-208M44 0v-195" />
      <path stroke="#2c2630" stroke-width="13" d="M-66-44H66M-66-140H66" />
      <path
        stroke="#c9c3c9"
        stroke-width="5"
        stroke-linecap="round"
        stroke-dasharray="0 22"
        d="M-55-44H60M-55-140H60"
      />
      <path fill="none" stroke="#ffd36b" stroke-width="4" d="M-14-100a8 8 0 1 0 .1 0M14-100a8 8 0 1 0 .1 0" />
    </g>
    <g class="gc-wreck">
      <path
        class="cloth-shade"
        d="M-66 0v-96l14 30 8-16 10 52 12-12 6 42zM66 0v-146l-12-36-8 70-10-20-2 78-10-10-6 64z"
      />
      {SPLINTERS.map(([x, y, turn]) => (
        <path
          key={turn}
          class="cloth-shade splinter"
          style={{ '--to': `translate(${x}px, ${y}px) rotate(${turn}deg)` }}
          d="M-30-8l56-3 8 10-10 9-50 1z"
        />
      ))}
    </g>
    {tower(-118)}
    {tower(118)}
  </g>
);

/** Drawn at the right end of the bridge, and mirrored for the left. */
export function Castle({ side, look }: { side: 'left' | 'right'; look: string }) {
  return <Layer look={classes('gc-castle', side, look)}>{CASTLE}</Layer>;
}
