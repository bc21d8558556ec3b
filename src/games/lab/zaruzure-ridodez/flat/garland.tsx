/*
 * Draws the seasonal garland round the wreath, together with the light behind it. Most seasons lay
 * a plain coloured band first and strew many small shapes over it, so that no gaps show between
 * them; summer builds a lifebuoy from rings and bands instead. Everything is centred on the origin
 * and measured from `RING`.
 */
import type { JSX } from 'preact';
import { range } from '../../../../common/numbers';
import type { SkinId } from '../skins/skin';

/** The middle of the ring that the treats hang on, in the wreath's units. */
export const RING = 338;

/** So many shapes round the ring, by turns, each a little nearer or further and turned a little. */
const strewn = (count: number, spread: number, shapes: readonly JSX.Element[]): JSX.Element[] =>
  range(0, count - 1).map((place) => {
    // Steps of 0.618 scatter the values evenly over 0 to 1 without repeating soon. Nothing here is
    // random, so the garland looks the same on each load.
    const luck = (place * 0.618) % 1;
    // Negative y points away from the middle. With a spread of 130 the distance lies between 273
    // and 403; place 1 has luck 0.618 and lands at 323.
    const out = -RING + (luck - 0.5) * spread;
    // Read from right to left: the shape tilts about itself by -50 to 50 degrees, moves out to the
    // ring, then is carried round to its place. Another order would swing it off the ring.
    const turn = `rotate(${(360 / count) * place}) translate(0 ${out.toFixed(0)}) rotate(${((luck * 7) % 1) * 100 - 50})`;
    return (
      <g key={place} transform={turn}>
        {shapes[place % shapes.length]}
      </g>
    );
  });

/**
 * The width lies half on each side of `RING`, so 138 covers the distances from 269 to 407.
 */
const ring = (color: string, width: number, dash?: string) => (
  <circle r={RING} fill="none" stroke={color} stroke-width={width} stroke-dasharray={dash} />
);

const holly = (fill: string) => (
  <path
    fill={fill}
    d="M0-46q7 10 17 9-3 11 7 17-9 6-5 17-10 0-10 12L0 34-9 9q0-12-10-12 4-11-5-17 10-6 7-17 10 1 17-9z"
  />
);
/**
 * A single element rather than a function, as its colours don't vary.
 */
const berries = (
  <g fill="#e3202f">
    <circle cx="-9" cy="-4" r="9" />
    <circle cx="8" cy="-7" r="9" />
    <circle cy="8" r="9" fill="#ff5563" />
  </g>
);
const oak = (fill: string) => (
  <path
    fill={fill}
    d="M0 44V26q-22 6-20-8-16-2-6-16-10-10 6-15 0-14 13-9L0-44l7 22q13-5 13 9 16 5 6 15 10 14-6 16 2 14-20 8z"
  />
);
/**
 * Drawn lying crosswise, so that once moved out to the ring it runs along it, apart from its tilt.
 */
const straw = (stroke: string) => (
  <path stroke={stroke} stroke-width="7" stroke-linecap="round" fill="none" d="M-70 10Q0-26 70 6" />
);
const blossom = (fill: string) => (
  <g fill={fill}>
    {range(0, 4).map((petal) => (
      <ellipse key={petal} cy="-13" rx="8" ry="12" transform={`rotate(${72 * petal})`} />
    ))}
    <circle r="7" fill="#ffd23a" />
  </g>
);
const leaf = (fill: string) => <path fill={fill} d="M0-34q20 24 0 62-20-38 0-62z" />;

/**
 * Drawn at the top of the ring and turned into place by the scene. The minus signs are part of the
 * path text, so the sums after them must stay positive: they give -412 and -262 for the corners,
 * just enough to cover a ring 150 wide.
 */
const buoyBand = (
  <path
    fill="#f0453a"
    d={`M-74-${RING + 74}Q0-${RING + 90} 74-${RING + 74}L44-${RING - 76}Q0-${RING - 68}-44-${RING - 76}z`}
  />
);

/**
 * Unlike the backdrop's helper of this name, it also paints the circle. The colour stays full up
 * to 0.3 of the radius, which is 228 for 760, and then fades to nothing. The ids must be unique in
 * the page.
 */
const glow = (id: string, color: string, radius: number, opacity: number) => (
  <>
    <radialGradient id={id}>
      <stop offset="0.3" stop-color={color} />
      <stop offset="1" stop-color={color} stop-opacity="0" />
    </radialGradient>
    <circle r={radius} fill={`url(#${id})`} opacity={opacity} />
  </>
);

/** With the light that the season hangs it in front of. */
export const GARLANDS: Record<SkinId, JSX.Element> = {
  christmas: (
    <>
      {glow('sf-warm', '#ffb765', 700, 0.4)}
      {ring('#0d3018', 138)}
      {strewn(84, 130, [holly('#1f6b33'), holly('#2f8a45'), holly('#175228'), holly('#3da056')])}
      {strewn(20, 10, [berries])}
    </>
  ),
  halloween: (
    <>
      {glow('sf-moon', '#ffe9a8', 760, 0.5)}
      <circle r="420" fill="#ffedb5" />
      <path
        fill="#ecd28a"
        d="M-150-190a46 46 0 1 0 .1 0M130-200a34 34 0 1 0 .1 0M150 90a50 50 0 1 0 .1 0M-140 110a36 36 0 1 0 .1 0"
      />
      {ring('#23102f', 136)}
      {strewn(70, 130, [oak('#c94f12'), oak('#6d2f8f'), oak('#f08a1c'), oak('#43205e'), oak('#9c2f1a')])}
    </>
  ),
  summer: (
    <>
      {glow('sf-sun', '#fff3a8', 760, 0.9)}
      <circle r={RING} cy="8" fill="none" stroke="#06243a" stroke-width="154" opacity="0.35" />
      {ring('#fff6e6', 150)}
      {[45, 135, 225, 315].map((turn) => (
        <g key={turn} transform={`rotate(${turn})`}>
          {buoyBand}
        </g>
      ))}
      <circle r={RING - 74} fill="none" stroke="#c9a060" stroke-width="11" />
      <circle r={RING - 74} fill="none" stroke="#8a6230" stroke-width="8" stroke-dasharray="4 14" />
      <circle r={RING + 74} fill="none" stroke="#c9a060" stroke-width="11" />
      <circle r={RING + 74} fill="none" stroke="#8a6230" stroke-width="8" stroke-dasharray="4 14" />
    </>
  ),
  easter: (
    <>
      {glow('sf-dawn', '#fff7c2', 760, 0.9)}
      {ring('#6b4420', 130)}
      {strewn(90, 120, [straw('#c99a52'), straw('#8f6230'), straw('#e0b870'), straw('#a8763a')])}
      {strewn(40, 150, [leaf('#5da83f'), blossom('#ffb3d1'), leaf('#7cc455'), blossom('#ffffff'), blossom('#c9a6ff')])}
    </>
  ),
};
