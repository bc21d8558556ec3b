/*
 * Draws the airlock of the 2D view as two constant pieces of SVG, the round hatch and the bay
 * around it. Both are built once, when the module loads, from small helpers that repeat, mirror or
 * shift a shape, so they take no props and hold no state. Heights are negative upwards from the
 * walkway, and the hatch is moved up as a group, so everything inside it is drawn around its own
 * centre. The class names on the groups are what a style sheet can use to move or light the parts.
 */
import { range } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';

/**
 * Radius of the opening, shared by the clip path, the dark disc behind it, the spread of the stars
 * and the leaves. The leaves reach 8 units further, to 176, which is where the striped ring's
 * inner edge lies (184 less half its stroke of 16).
 */
const RADIUS = 168;
/** Above the walkway. */
const HATCH_Y = -262;

/**
 * The fixed seed gives the same sky on every load. Each star takes its angle, reach and size from
 * this one sequence, so an extra draw anywhere would shift all the stars after it.
 */
const random = seededRandom(11);
const stars = range(1, 60).map((star) => {
  // The square root spreads the stars evenly over the disc instead of crowding them in the middle:
  // a draw of 0.25 lands at half the radius, 84, and a quarter of the area lies within that.
  const [angle, reach] = [random() * 2 * Math.PI, Math.sqrt(random()) * RADIUS];
  // Cubing favours small stars. Radii run from 0.8 to 2.6, and a middling draw of 0.5 gives only
  // about 1.03.
  const radius = 0.8 + 1.8 * random() ** 3;
  return (
    <circle
      key={star}
      cx={(reach * Math.cos(angle)).toFixed(1)}
      cy={(reach * Math.sin(angle)).toFixed(1)}
      r={radius.toFixed(1)}
    />
  );
});

/**
 * Repeats a drawing at equal steps around the origin, so the drawing has to lie off-centre itself,
 * as the bolts do at 203 units up. Six copies stand 60 degrees apart; each leaf of the hatch spans
 * about 68, so neighbours overlap and leave no gap when shut. The index lets copies differ, as in
 * the leaves' alternating greys.
 */
const turned = (count: number, draw: (index: number) => preact.ComponentChildren) =>
  range(0, count - 1).map((index) => (
    <g key={index} transform={`rotate(${(index * 360) / count})`}>
      {draw(index)}
    </g>
  ));

/** The round door, whose six leaves swing open on space. */
export const HATCH = (
  <g class="al-hatch" transform={`translate(0 ${HATCH_Y})`}>
    <path fill="#3b414e" d="M-214-170q0-46 46-46h336q46 0 46 46v386q0 46-46 46h-336q-46 0-46-46z" />
    <path fill="#565e6e" d="M-204-168q0-38 38-38h332q38 0 38 38v20h-408z" />
    {turned(8, () => (
      <circle cx="0" cy="-203" r="7" fill="#8b94a6" />
    ))}
    <circle r="194" fill="#23272f" />
    <circle r="184" fill="none" stroke="#ffc531" stroke-width="16" stroke-dasharray="30 18" />
    <clipPath id="al-hole">
      <circle r={RADIUS} />
    </clipPath>
    <g clip-path="url(#al-hole)">
      <circle r={RADIUS} fill="#060a1c" />
      <g class="al-space">
        <g fill="#dfe9ff">{stars}</g>
        <circle cx="70" cy="190" r="130" fill="#2f6fd8" />
        <circle cx="62" cy="204" r="128" fill="#16306e" />
      </g>
      <g class="al-rush" stroke="#dfe9ff" stroke-width="4" stroke-linecap="round">
        {turned(12, (index) => (
          <path d={`M${150 - (index % 3) * 18} 0h26`} />
        ))}
      </g>
      {turned(6, (index) => (
        <path
          class="leaf"
          fill={index % 2 ? '#7d8698' : '#8d97aa'}
          stroke="#4a5160"
          stroke-width="4"
          d={`M0 0L${RADIUS + 8} -6A${RADIUS + 8} ${RADIUS + 8} 0 0 1 70 158z`}
        />
      ))}
      <g class="al-boss">
        {turned(6, () => (
          <path stroke="#4a5160" stroke-width="14" stroke-linecap="round" d="M62 34l52 30" />
        ))}
        <circle r="44" fill="#a3adc0" stroke="#4a5160" stroke-width="6" />
        <circle r="20" fill="#d8261c" stroke="#7a130c" stroke-width="5" />
      </g>
    </g>
    <g class="al-lamp">
      <path fill="#23272f" d="M-30-222h60v14h-60z" />
      <path class="dome" d="M-22-222a22 24 0 0 1 44 0z" />
    </g>
  </g>
);

/**
 * One colour occurs twice, so the bars' keys add the position to the colour.
 */
const SCREEN_BARS = ['#53e0ff', '#3ddc84', '#53e0ff', '#ffc020'];

/**
 * The bar lengths come from the position rather than from chance: at x 640 they are 60, 53, 46 and
 * 39. Taking x without its sign gives the terminals on the left and right the same bars. The
 * longest possible bar is 79 units, which ends at 37 and so stays inside the screen's edge at 52.
 */
const terminal = (x: number, y: number) => (
  <g transform={`translate(${x} ${y})`}>
    <path fill="#6b768c" d="M-62-42q0-8 8-8H54q8 0 8 8v84q0 8-8 8H-54q-8 0-8-8z" />
    <path fill="#141a28" d="M-52-40H52v80H-52z" />
    {SCREEN_BARS.map((color, bar) => (
      <path
        key={color + bar}
        class="beat"
        fill={color}
        d={`M-42 ${-28 + 17 * bar}h${36 + ((bar * 37 + Math.abs(x)) % 44)}v8H-42z`}
      />
    ))}
  </g>
);

/**
 * Shifted but not mirrored, so the highlight stays at the upper left on both sides of the hatch.
 */
const porthole = (x: number) => (
  <g transform={`translate(${x} -420)`}>
    <circle r="66" fill="#6b768c" />
    <circle r="52" fill="#0a1230" />
    <g fill="#dfe9ff">
      <circle cx="-20" cy="-14" r="2" />
      <circle cx="16" cy="-26" r="1.5" />
      <circle cx="26" cy="12" r="2.4" />
      <circle cx="-8" cy="24" r="1.5" />
    </g>
    <path
      fill="none"
      stroke="#fff"
      stroke-width="5"
      stroke-linecap="round"
      opacity=".25"
      d="M-36-14a38 38 0 0 1 22-22"
    />
  </g>
);

/**
 * Drawn for the right side only; a `way` of -1 flips it to the left. Posts stand every 170 units
 * from 250 to 1610, and the lamp sits above the second one, at 420. Starting at 250 keeps the
 * rails clear of the hatch's frame, which ends at 214.
 */
const railing = (way: -1 | 1) => (
  <g transform={`scale(${way} 1)`}>
    <path
      fill="none"
      stroke="#b37a0a"
      stroke-width="12"
      d={range(0, 8)
        .map((post) => `M${250 + post * 170}-4v-150`)
        .join('')}
    />
    <path fill="none" stroke="#ffc531" stroke-width="13" stroke-linecap="round" d="M250-154h1500M250-78h1500" />
    <g class="al-lamp" transform="translate(420 -160)">
      <path fill="#23272f" d="M-26-4h52v12h-52z" />
      <path class="dome" d="M-19-4a19 23 0 0 1 38 0z" />
    </g>
  </g>
);

/** Wall plates and pipes, the railing, the walkway and its lamps, drawn far past the picture's sides. */
export const BAY = (
  <g class="al-bay">
    <path fill="#262c3a" d="M-2000-1400h4000v1400h-4000z" />
    {range(-7, 6).map((panel) => (
      <g key={panel} transform={`translate(${panel * 260 + 130} 0)`}>
        <path fill={panel % 2 ? '#3a4459' : '#354053'} d="M-122-560h244v250h-244zM-122-296h244v250h-244z" />
        <path fill="#4a566f" d="M-122-560h244v9h-244zM-122-296h244v9h-244z" />
        <path fill="#3a4459" d="M-122-1300h244v726h-244z" />
      </g>
    ))}
    {[-1, 1].map((way) => (
      <g key={way}>
        <path fill="none" stroke="#8f3d18" stroke-width="26" d={`M${way * 262}-1400V0`} />
        <path fill="none" stroke="#d9652b" stroke-width="12" d={`M${way * 258}-1400V0`} />
        <path fill="#8b94a6" d={`M${way * 262 - 20}-500h40v22h-40zM${way * 262 - 20}-240h40v22h-40z`} />
        {terminal(way * 640, -440)}
        {porthole(way * 400)}
        {porthole(way * 900)}
        {terminal(way * 1160, -440)}
      </g>
    ))}
    {railing(-1)}
    {railing(1)}
    <path fill="#55607a" d="M-2000-30h4000V6h-4000z" />
    <path fill="#3f4a61" d="M-2000-30h4000v8h-4000z" />
    <path stroke="#1e2026" stroke-width="18" d="M-2000 15h4000" />
    <path stroke="#ffc531" stroke-width="18" stroke-dasharray="34 26" d="M-1990 15h3980" />
    <path fill="#1b1f2a" d="M-2000 24h4000v1500h-4000z" />
    <g class="al-strips">
      {range(-6, 6).map((lamp) => (
        <path key={lamp} d={`M${lamp * 180 - 56} 54h112v12h-112z`} />
      ))}
    </g>
    <path
      fill="none"
      stroke="#8a6410"
      stroke-width="12"
      d={range(-16, 15)
        .map((strut) => `M${strut * 120} 92l60 120 60-120`)
        .join('')}
    />
  </g>
);
