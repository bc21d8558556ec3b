/*
 * Paints the scenery behind the game as one SVG picture per season, in a space of 1600 by 900
 * units. Small helpers each draw one object round its own origin and place it by translate and
 * scale. `BACKDROPS` puts them together once, when the module loads, and `Backdrop` only picks the
 * finished scene by skin. Within a scene later shapes cover earlier ones, so the order runs from
 * sky to foreground.
 */
import type { JSX } from 'preact';
import { range } from '../../../../common/numbers';
import type { SkinId } from '../skins/skin';

/**
 * Both the fill and `--n` of a bulb are taken with `% 5`, so a change in the number of colours
 * needs the same change there.
 */
const LIGHTS = ['#ffcf6a', '#ff5a5a', '#6ad0ff', '#7dff8a', '#ff8ad8'];

/**
 * The lowest branches lie at y = 0 and the trunk goes 34 further down, so `y` is nearly the foot
 * of the tree. At 880 with scale 1.9 the tip is at 880 - 570 = 310 and the trunk ends below the
 * picture's edge at 900. It has no key because each tree is placed singly, not in an array.
 */
const pine = (x: number, y: number, scale: number, fill: string) => (
  <path
    transform={`translate(${x} ${y}) scale(${scale})`}
    fill={fill}
    d="M0-300l70 110H40l66 96H66l74 94H20v34h-40V0h-120l74-94h-40l66-96h-30z"
  />
);

/**
 * The key is `x`, so pumpkins in one array must differ in `x`; the same holds for the other
 * helpers that set a key. The stalk and the two side lobes come first, so that the middle lobe
 * covers where they join.
 */
const pumpkin = (x: number, y: number, scale: number) => (
  <g key={x} transform={`translate(${x} ${y}) scale(${scale})`}>
    <path fill="#4f8a3a" d="M-8-62q0-18-14-24l22-4q10 10 10 28z" />
    <ellipse cx="-34" rx="42" ry="60" fill="#c95a0c" />
    <ellipse cx="34" rx="42" ry="60" fill="#c95a0c" />
    <ellipse rx="40" ry="64" fill="#ee7c18" />
    <path
      class="glim"
      fill="#ffe27a"
      d="M-40-8l16-26 16 26zM8-8l16-26 16 26zM-48 12l16 8 12-8 12 8 10-8 12 8 12-8 20 0Q32 44 0 42t-48-30z"
    />
  </g>
);

/**
 * `--n` is handed to the stylesheet and comes from the position: x = 1260 gives 0 and x = 930
 * gives 6. Moving a bat sideways can therefore change more than its place.
 */
const bat = (x: number, y: number, scale: number) => (
  <g key={x} transform={`translate(${x} ${y}) scale(${scale})`}>
    <path
      class="bat"
      style={{ '--n': x % 7 }}
      fill="#140a20"
      d="M0-8l5-9 3 10q9-14 42-11-16 6-15 14-12-3-18 4-8-2-12 6l-5 9-5-9q-4-8-12-6-6-7-18-4 1-8-15-14 33-3 42 11l3-10z"
    />
  </g>
);

/**
 * The flat underside lies 30 below the origin, before scaling, and the closing `z` draws it.
 */
const cloud = (x: number, y: number, scale: number) => (
  <g key={x} transform={`translate(${x} ${y}) scale(${scale})`}>
    <path
      class="cloud"
      fill="#fff"
      opacity="0.85"
      d="M-110 30q-40 0-36-32t42-26q10-44 56-38t52 26q50-20 66 20t-24 50z"
    />
  </g>
);

/**
 * The origin is the middle of the blossom, with the stem hanging 46 below. Each petal's lower end
 * touches the origin, so turning by 72 degrees spreads five of them evenly, and the yellow disc
 * drawn last hides where they meet.
 */
const flower = (x: number, y: number, fill: string) => (
  <g key={x} transform={`translate(${x} ${y})`}>
    <path stroke="#2c6a26" stroke-width="6" d="M0 0v46" />
    {range(0, 4).map((petal) => (
      <ellipse key={petal} cy="-14" rx="9" ry="14" fill={fill} transform={`rotate(${72 * petal})`} />
    ))}
    <circle r="8" fill="#ffb81c" />
  </g>
);

/**
 * The shell reaches from -46 to 46, so the egg turns about its own middle and `turn` doesn't shift
 * it.
 */
const egg = (x: number, y: number, turn: number, fill: string) => (
  <g key={x} transform={`translate(${x} ${y}) rotate(${turn})`}>
    <path fill={fill} d="M0-46C24-46 38-10 38 10a38 36 0 0 1-76 0C-38-10-24-46 0-46z" />
    <path
      fill="none"
      stroke="#fff"
      stroke-width="7"
      opacity="0.8"
      d="M-34-4l12-9 11 9 11-9 11 9 11-9 12 9M-37 14l13-8 12 8 12-8 12 8 12-8 13 8"
    />
  </g>
);

/**
 * Runs from top to bottom, with the colours at equal distances: three colours get the offsets 0,
 * 0.5 and 1. It needs at least two, since a single one would divide 0 by 0, and they must differ
 * because the colour is the key.
 */
const fade = (id: string, ...colors: string[]) => (
  <linearGradient id={id} x2="0" y2="1">
    {colors.map((color, place) => (
      <stop key={color} offset={place / (colors.length - 1)} stop-color={color} />
    ))}
  </linearGradient>
);

/**
 * Both stops have the same colour and only the opacity falls, so the edge melts into whatever lies
 * behind. The gradient follows the box of the shape it fills, which makes it oval on the wide fire
 * ellipse.
 */
const glow = (id: string, color: string) => (
  <radialGradient id={id}>
    <stop offset="0" stop-color={color} />
    <stop offset="1" stop-color={color} stop-opacity="0" />
  </radialGradient>
);

/**
 * Gradient and pattern ids count for the whole page, so they must differ from those in the garland
 * too. The Christmas scene has only a faint brick pattern and no solid ground, so the page's own
 * colour shows through it.
 */
const BACKDROPS: Record<SkinId, JSX.Element> = {
  christmas: (
    <>
      <defs>
        <pattern id="sf-bricks" width="120" height="80" patternUnits="userSpaceOnUse">
          <path fill="#ffb08a" opacity="0.07" d="M3 3h114v34H3zM-57 43h114v34H-57zM63 43h114v34H63z" />
        </pattern>
        {glow('sf-fire', '#ff8a30')}
      </defs>
      <rect width="1600" height="900" fill="url(#sf-bricks)" />
      <ellipse class="glim" cx="800" cy="930" rx="1000" ry="420" fill="url(#sf-fire)" opacity="0.6" />
      {pine(1500, 880, 1.9, '#0b2a17')}
      {pine(1290, 910, 1.2, '#0e341d')}
      {pine(20, 910, 1.3, '#0e341d')}
      <path
        fill="none"
        stroke="#0c2c16"
        stroke-width="8"
        d="M0 90q200 136 400 0q200 136 400 0q200 136 400 0q200 136 400 0"
      />
      {range(0, 31).map((bulb) => {
        // How far the bulb is along its arc of wire, from 0 to 1. An arc is 400 wide and bulbs are
        // 50 apart, so eight hang on each; bulb 0 gives 0.0625 and bulb 8 starts the next arc at
        // the same value.
        const along = ((bulb + 0.5) / 8) % 1;
        // This is the wire's own curve, 90 + 272 * t * (1 - t), moved down by 12 so that bulbs
        // hang below it. Bulb 4 has t = 0.5625 and y of about 169. If the wire's path changes,
        // these numbers must follow.
        const y = 102 + 272 * along * (1 - along);
        return (
          <circle
            key={bulb}
            class="bulb"
            style={{ '--n': bulb % 5 }}
            cx={25 + bulb * 50}
            cy={y}
            r="11"
            fill={LIGHTS[bulb % 5]}
          />
        );
      })}
    </>
  ),
  halloween: (
    <>
      <defs>{fade('sf-night', '#160a2c', '#3a1a5c', '#8a3a5c')}</defs>
      <rect width="1600" height="900" fill="url(#sf-night)" />
      <path fill="#1d0d30" d="M0 760q260-90 560-20t520-30 520 30v160H0z" />
      <path fill="#12071f" d="M0 830q300-60 700-10t900-30v110H0z" />
      <path
        fill="none"
        stroke="#12071f"
        stroke-width="26"
        stroke-linecap="round"
        d="M1530 840q-20-220 10-400m-6 150q-70-60-70-150m64 60q60-60 62-140"
      />
      {[bat(930, 150, 1.2), bat(1260, 90, 0.9), bat(1420, 210, 1.5), bat(90, 130, 1)]}
      {[pumpkin(70, 800, 1.1), pumpkin(910, 820, 0.9), pumpkin(1060, 840, 0.6), pumpkin(1440, 830, 1)]}
    </>
  ),
  summer: (
    <>
      <defs>
        {fade('sf-sky', '#2aa5ea', '#8fdcff')}
        {fade('sf-sea', '#1688c9', '#2bc1d4')}
      </defs>
      <rect width="1600" height="900" fill="url(#sf-sky)" />
      {[cloud(1000, 130, 0.9), cloud(1420, 200, 1.2), cloud(60, 170, 0.8)]}
      <rect y="520" width="1600" height="380" fill="url(#sf-sea)" />
      <path fill="#fff" d="M1190 520l8-110 70 110zM1180 520l4-86-46 86z" />
      <path fill="#e8414a" d="M1120 522h170l-24 28h-120z" />
      <path
        class="wave"
        fill="none"
        stroke="#fff"
        stroke-width="7"
        opacity="0.5"
        d="M-60 600q40-22 80 0t80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0 80 0"
      />
      <path
        class="wave late"
        fill="#bff1f2"
        d="M-60 720q100-40 200 0t200 0 200 0 200 0 200 0 200 0 200 0 200 0 200 0v180H-60z"
      />
      <path
        class="wave late"
        fill="#f6d998"
        d="M-60 742q100-40 200 0t200 0 200 0 200 0 200 0 200 0 200 0 200 0 200 0v180H-60z"
      />
      <path fill="#e2b96a" d="M1380 860v-90h24v20h24v-20h26v20h24v-20h24v90zM1420 770v-46h44v46z" />
      <path fill="#ff4d5a" d="M1442 724v-50l40 15-36 15z" />
    </>
  ),
  easter: (
    <>
      <defs>{fade('sf-morning', '#7cc9f2', '#e6f7d8')}</defs>
      <rect width="1600" height="900" fill="url(#sf-morning)" />
      {[cloud(980, 140, 1), cloud(1440, 180, 1.2), cloud(50, 140, 0.8)]}
      <path fill="#a4d977" d="M0 560q380-160 800-40t800-60v440H0z" />
      <path fill="#77bf50" d="M0 680q460-140 900-30t700-50v300H0z" />
      <path fill="#4f9c3a" d="M0 800q400-80 800-20t800-30v150H0z" />
      {[
        flower(40, 800, '#fff'),
        flower(860, 800, '#ffb3d1'),
        flower(1010, 830, '#ffe14a'),
        flower(1180, 810, '#fff'),
        flower(1560, 790, '#c9a6ff'),
      ]}
      {[
        egg(110, 850, -18, '#ff8ab5'),
        egg(930, 850, 14, '#5ec7e8'),
        egg(1330, 850, -10, '#b58cf0'),
        egg(1480, 840, 20, '#ffb33a'),
      ]}
    </>
  ),
};

/**
 * `slice` fills the whole box and crops what is left over, keeping the middle, so objects near the
 * edges can be cut off on screens of another shape.
 */
export const Backdrop = ({ skin }: { skin: SkinId }) => (
  <svg class="sf-backdrop" viewBox="0 0 1600 900" preserveAspectRatio="xMidYMid slice" aria-hidden="true">
    {BACKDROPS[skin]}
  </svg>
);
