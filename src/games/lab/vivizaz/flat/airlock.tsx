import { range } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';

const RADIUS = 168;
/** Above the walkway. */
export const HATCH_Y = -262;

const random = seededRandom(11);
const stars = range(1, 60).map((star) => {
  const [angle, reach] = [random() * 2 * Math.PI, Math.sqrt(random()) * RADIUS];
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
    </g>
    <g class="al-lamp">
      <path fill="#23272f" d="M-30-222h60v14h-60z" />
      <path class="dome" d="M-22-222a22 24 0 0 1 44 0z" />
    </g>
  </g>
);

/** Wall panels, the walkway and its lamps, drawn far past the picture's sides. */
export const BAY = (
  <g class="al-bay">
    <path fill="#2a2f3a" d="M-2000-1400h4000v1400h-4000z" />
    {range(-7, 6).map((panel) => (
      <g key={panel} transform={`translate(${panel * 260 + 130} 0)`}>
        <path fill={panel % 2 ? '#343a47' : '#303643'} d="M-122-560h244v250h-244zM-122-296h244v250h-244z" />
        <path fill="#3f4655" d="M-122-560h244v10h-244zM-122-296h244v10h-244z" />
        <path fill="#20242d" d="M-112-70h224v14h-224zM-60-540h120v12h-120z" />
        <path fill="#343a47" d="M-122-1300h244v726h-244z" />
      </g>
    ))}
    <path fill="#4b5262" d="M-2000-46h4000V6h-4000z" />
    <path class="al-hazard" stroke="#ffc531" stroke-width="16" stroke-dasharray="34 26" d="M-1990 14h3980" />
    <path fill="#1b1e26" d="M-2000 22h4000v1500h-4000z" />
    <g class="al-strips">
      {range(-6, 6).map((lamp) => (
        <path key={lamp} d={`M${lamp * 180 - 56} 52h112v12h-112z`} />
      ))}
    </g>
    <path
      fill="none"
      stroke="#343a47"
      stroke-width="12"
      d={range(-16, 15)
        .map((strut) => `M${strut * 120} 84l60 120 60-120`)
        .join('')}
    />
  </g>
);
