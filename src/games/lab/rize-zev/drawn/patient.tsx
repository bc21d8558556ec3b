/*
 * Draws the patient in layers: the trolley, then the figure, then the parts on top, since later
 * SVG shapes cover earlier ones. Everything comes from the props, with no state kept here. Each
 * part finds its spot by id and shows either its icon with a tag or, once it is out, a plaster.
 * The part being asked for and the one just lifted are found by comparing ids.
 */
import { classes } from '../../../../ui/classes';
import { KIND_COLOR } from '../looks';
import type { Part } from '../state';
import { DrawnPart } from './icons';

const LINE = '#1d5a4a';
const MINT = '#6ee0b4';
const SPOT = '#4cc296';

/** Each part's place on the drawing. */
const PLACES = new Map<string, readonly [x: number, y: number]>([
  ['brain', [186, 160]],
  ['heart', [392, 206]],
  ['lungs', [366, 270]],
  ['wishbone', [458, 270]],
  ['liver', [552, 270]],
  ['kidneys', [646, 270]],
  ['funny-bone', [526, 182]],
  ['wisdom-tooth', [236, 322]],
  ['hand-left', [664, 206]],
  ['hand-right', [508, 334]],
  ['kneecap-left', [776, 262]],
  ['kneecap-right', [840, 320]],
  ['toe-left', [902, 192]],
  ['toe-right', [906, 290]],
]);
/**
 * For a part whose id has no place: about the middle of the drawing, so it still shows.
 */
const NOWHERE = [500, 270] as const;

/**
 * The legs and rails come first, so the bed and its mattress cover their ends.
 */
const Trolley = () => (
  <g stroke="#2b3a44" stroke-width="4" stroke-linejoin="round">
    <path fill="none" stroke="#9fb2bd" stroke-width="9" d="M156 392V480M844 392V480M62 300v92M938 300v92" />
    <path fill="#c3d2da" d="M60 388h880v16H60z" />
    <rect fill="#2f7fa8" x="60" y="354" width="880" height="38" rx="16" />
    {[156, 844].map((x) => (
      <circle key={x} cx={x} cy="494" r="16" fill="#39444d" />
    ))}
    <ellipse cx="170" cy="352" rx="120" ry="30" fill="#fff" />
  </g>
);

/**
 * Shapes inherit the outline from the group, and those that should have none say so themselves.
 * The order matters here too: the blanket lies over the body, and the last arm over the blanket. A
 * jolt only adds a class to the group, and the shapes stay the same.
 */
const Figure = ({ jolted }: { jolted: boolean }) => (
  <g
    class={classes('body', jolted && 'jolt')}
    stroke={LINE}
    stroke-width="4"
    stroke-linejoin="round"
    stroke-linecap="round"
  >
    <path fill={MINT} d="M700 236q90-14 150 34l8-50q-4-40 20-42 10-14 24-4 16-8 24 8 18 0 16 26l-14 144H700z" />
    <path fill="none" d="M876 200v20M902 194v22" />
    <ellipse cx="520" cy="272" rx="250" ry="92" fill={MINT} />
    <path fill="#bfe6ff" d="M300 214q110-50 230-36 130 4 208 60v112q-210 26-438 0z" />
    <g fill="#6fa8e6" stroke="none">
      {[332, 412, 492, 572, 652, 712].map((x, at) => (
        <circle key={x} cx={x} cy={at % 2 ? 222 : 330} r="7" />
      ))}
    </g>
    <path fill={MINT} d="M270 236h48v96h-48z" />
    <path fill="#b48cff" d="M132 166q-32-22-24-62 32 8 46 46zM244 166q32-22 24-62-32 8-46 46z" />
    <circle cx="188" cy="250" r="104" fill={MINT} />
    <g fill={SPOT} stroke="none">
      <circle cx="112" cy="226" r="12" />
      <circle cx="126" cy="296" r="9" />
      <circle cx="268" cy="228" r="10" />
    </g>
    <g fill="#fff">
      <ellipse cx="156" cy="232" rx="25" ry="29" />
      <ellipse cx="220" cy="232" rx="25" ry="29" />
    </g>
    <g fill="#16211f" stroke="none">
      <circle cx="160" cy="220" r="10" />
      <circle cx="224" cy="220" r="10" />
    </g>
    <path fill="none" d="M134 192q18-12 36-2M206 190q18-10 36 2" />
    <g fill="#ff9fb0" stroke="none" opacity=".8">
      <circle cx="122" cy="266" r="13" />
      <circle cx="256" cy="266" r="13" />
    </g>
    <g class="mouth">
      <path fill="#5c1a35" d="M150 276q38 16 76 0-4 40-38 40t-38-40z" />
      <path fill="#fff" stroke-width="2" d="M176 282h14v12h-14z" />
    </g>
    <path fill={MINT} d="M352 236q80-44 176-58 70-14 128 8 44 6 40 30-8 30-50 22-120-20-214 26-60 16-80-28z" />
  </g>
);

/**
 * The tilt is worked out from the part's index, so it looks random but stays the same at each
 * render. It runs from -25 to 24 degrees: place 0 gives -25, place 1 gives 12, and place 2 gives
 * -1, as 74 leaves 24.
 */
const Plaster = ({ place }: { place: number }) => (
  <g transform={`rotate(${((place * 37) % 50) - 25})`} stroke="#b98a5e" stroke-width="1.5">
    <rect x="-26" y="-9" width="52" height="18" rx="9" fill="#f0c79a" />
    <rect x="-9" y="-7" width="18" height="14" fill="#fbe3c6" />
    <g fill="#b98a5e" stroke="none">
      {[-20, -15, 15, 20].map((x) => (
        <circle key={x} cx={x} r="1.3" />
      ))}
    </g>
  </g>
);

/**
 * `place` is the part's index in the list and serves only to tilt its plaster; the spot on the
 * drawing comes from the id.
 */
interface PlaceProps {
  part: Part;
  place: number;
  isTarget: boolean;
  popped: boolean;
}

/**
 * Two groups on purpose: the outer one holds the position, the inner one the id and the classes. A
 * CSS transform on the inner group would replace a `transform` attribute there, and the part would
 * jump to the corner.
 */
function Place({ part: { id, kind, tag, out }, place, isTarget, popped }: PlaceProps) {
  const [x, y] = PLACES.get(id) ?? NOWHERE;
  const color = KIND_COLOR[kind];
  // Both pills are centred on x 0 and y 30, so the tag stays put while the pill grows: 17.5 plus
  // half of 25, and 19.5 plus half of 21.
  const pill = isTarget ? { x: -30, y: 17.5, width: 60, height: 25 } : { x: -24, y: 19.5, width: 48, height: 21 };
  return (
    <g transform={`translate(${x} ${y})`}>
      <g id={`bo-p-${id}`} class={classes('slot', out && 'out', isTarget && 'called', popped && 'popped')}>
        {out ? (
          <Plaster place={place} />
        ) : (
          <>
            {isTarget && <circle class="glow" r="36" fill="none" stroke="#fff27a" stroke-width="7" />}
            <circle
              r="27"
              fill="#fff"
              fill-opacity=".88"
              stroke={color}
              stroke-width={isTarget ? 5 : 3.5}
              stroke-dasharray={isTarget ? undefined : '7 5'}
            />
            <g transform="scale(.95)">
              <DrawnPart id={id} />
            </g>
            <rect {...pill} rx="10" fill={color} stroke="#10241f" stroke-width="2.5" />
            <text y={isTarget ? 36 : 35} font-size={isTarget ? 17 : 14}>
              {tag}
            </text>
          </>
        )}
      </g>
    </g>
  );
}

/**
 * `target` and `lifted` are part ids. Undefined matches no part, so nothing is called or popped.
 */
interface DrawnProps {
  parts: readonly Part[];
  target: string | undefined;
  lifted: string | undefined;
  /** Makes him sit up. */
  jolted: boolean;
}

/** The patient as a drawing of lines, for when his picture can't be had. */
export const DrawnPatient = ({ parts, target, lifted, jolted }: DrawnProps) => (
  <svg class="rz-patient drawn" viewBox="0 0 1000 520" role="img" aria-label="Dezedor on his trolley">
    <Trolley />
    <Figure jolted={jolted} />
    {parts.map((part, place) => (
      <Place key={part.id} part={part} place={place} isTarget={part.id === target} popped={part.id === lifted} />
    ))}
  </svg>
);
