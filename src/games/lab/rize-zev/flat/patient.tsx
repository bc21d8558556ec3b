/*
 * Draws the patient's picture and lays a mark on each slot: a ring and a tag where a part is still
 * in, a cover where there is none. It goes through the fixed slots and looks up the part for each.
 * All of it sits in one group, so a jolt shakes rings and tags together with the body. If the main
 * picture fails to load, a shared signal makes the view around it change to the drawn patient.
 */
import { urlParam } from '../../../../common/device';
import { classes } from '../../../../ui/classes';
import { KIND_COLOR } from '../looks';
import { HEIGHT, SLOTS, type Slot, WIDTH } from '../slots';
import type { Part } from '../state';
import type { Moment } from '../view';
import { FOLDER, pictureFailed } from './pictures';

/** `?slots=1` shows where the game looks for the slots, for whoever draws the picture anew. */
const showsSlots = (): boolean => urlParam('slots') === '1';
/**
 * Font sizes in the picture's units. The tag's pill is measured from them.
 */
const TAG_SIZE = { target: 42, other: 36 };

/** Covers a slot whose part isn't there. */
const Cover = ({ x, y, r, out }: Slot & { out: boolean }) => {
  // Sets the size of the tick. With r 50, k is 16: the stroke starts 16 left of the middle, goes
  // 11.2 right and down, then 22.4 right and up.
  const k = 0.32 * r;
  // A cover with a tick means the part has been lifted out. Without one, this patient has no part
  // in that slot.
  return (
    <g class="cover" opacity={out ? 1 : 0.9}>
      <circle cx={x} cy={y} r={r + 1} fill="#f3e6c6" />
      <circle cx={x} cy={y} r={0.8 * r} fill="none" stroke="#e4d2a8" stroke-width="5" />
      {out && (
        <path
          d={`M${x - k} ${y}l${0.7 * k} ${0.7 * k}l${1.4 * k} ${-1.4 * k}`}
          fill="none"
          stroke="#2fbf86"
          stroke-width={Math.max(7, 0.14 * r)}
          stroke-linecap="round"
          stroke-linejoin="round"
        />
      )}
    </g>
  );
};

interface Held {
  slot: Slot;
  part: Part;
  isTarget: boolean;
}

/**
 * The called part gets a glow and a thick solid ring, the others a thin dashed one, so that they
 * differ by more than colour.
 */
const Ring = ({ slot: { x, y, r }, part, isTarget }: Held) => (
  <>
    {isTarget && <circle class="glow" cx={x} cy={y} r={r + 9} fill="none" stroke="#fff27a" stroke-width="11" />}
    <circle
      cx={x}
      cy={y}
      r={r + 2}
      fill="none"
      stroke={KIND_COLOR[part.kind]}
      stroke-width={isTarget ? 6 : 4}
      stroke-dasharray={isTarget ? undefined : '14 9'}
    />
  </>
);

function Tag({ slot: { tx, ty }, part: { tag, kind }, isTarget }: Held) {
  const size = isTarget ? TAG_SIZE.target : TAG_SIZE.other;
  // Estimated from the number of characters, as the text isn't measured: "T20" at size 42 gives 42
  // × 3.29, about 138. A change of font may call for other factors.
  const width = size * (0.78 * tag.length + 0.95);
  const height = 1.3 * size;
  // Grows the pill by the same amount on all sides. The radius grows along and stays half the
  // height, so the ends stay round. The called tag gets its yellow rim from a second pill that is
  // 6 larger.
  const pill = (more: number) => ({
    x: tx - width / 2 - more,
    y: ty - height / 2 - more,
    width: width + 2 * more,
    height: height + 2 * more,
    rx: height / 2 + more,
  });
  return (
    <g class={classes('tag', isTarget && 'called')}>
      {isTarget && <rect {...pill(6)} fill="#fff27a" />}
      <rect {...pill(0)} fill={KIND_COLOR[kind]} stroke="#10241f" stroke-width="4" />
      <text x={tx} y={ty + 0.36 * size} font-size={size}>
        {tag}
      </text>
    </g>
  );
}

const Guide = ({ part, x, y, r, tx, ty }: Slot) => (
  <g fill="red">
    <circle cx={x} cy={y} r={r} fill="none" stroke="red" stroke-width="3" />
    <circle cx={tx} cy={ty} r="5" />
    <text x={x} y={y} font-size="18">
      {part}
    </text>
  </g>
);

interface PatientProps {
  parts: readonly Part[];
  target: string | undefined;
  moment: Moment | null;
  jolted: boolean;
  glad: boolean;
}

/** The patient's picture, with what is still in ringed and tagged. */
export function Patient({ parts, target, moment, jolted, glad }: PatientProps) {
  // Starting from the slots means that a part without a slot isn't drawn. The list is gone through
  // twice below, tags last: SVG paints in document order, and a neighbour's ring would otherwise
  // cover a tag.
  const placed = SLOTS.map((slot) => ({ slot, part: parts.find(({ id }) => id === slot.part) }));
  const picture = { height: HEIGHT, preserveAspectRatio: 'xMinYMin' };
  // Only the main picture reports a failure. The shocked and glad ones have no handler, so the
  // game goes on with the photo if one of them is missing.
  const fail = () => (pictureFailed.value = true);
  return (
    <svg class="rz-patient" viewBox={`0 0 ${WIDTH} ${HEIGHT}`} role="img" aria-label="Dezedor on his trolley">
      <g class={classes('body', jolted && 'jolt')}>
        <image href={`${FOLDER}/patient.webp`} width={WIDTH} {...picture} onError={fail} />
        <image class="shocked" href={`${FOLDER}/shocked.webp`} {...picture} />
        <image class={classes('glad', glad && 'on')} href={`${FOLDER}/glad.webp`} {...picture} />
        {placed.map(({ slot, part }) => (
          <g
            key={slot.part}
            id={`bo-p-${slot.part}`}
            class={classes('slot', moment?.kind === 'lifted' && moment.part === slot.part && 'popped')}
          >
            {part && !part.out ? (
              <Ring slot={slot} part={part} isTarget={part.id === target} />
            ) : (
              <Cover {...slot} out={!!part} />
            )}
          </g>
        ))}
        {placed.map(
          ({ slot, part }) =>
            part && !part.out && <Tag key={slot.part} slot={slot} part={part} isTarget={part.id === target} />,
        )}
        {showsSlots() && SLOTS.map((slot) => <Guide key={slot.part} {...slot} />)}
      </g>
    </svg>
  );
}
