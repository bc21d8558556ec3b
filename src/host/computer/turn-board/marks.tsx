// What is drawn over the board's picture, in its millimetres with y turned downwards.
import type { Point } from '../../../common/board';
import type { ThrownDart } from '../../../contract/dart';
import { tagOf, toneOf } from './wording';

/** Half the width of the view. */
export const VIEW_MM = 240;
const TAG = { height: 28, perLetter: 9.2, padding: 22, above: 44, beside: 22, flipsBeyond: 100 };
const SPOT_REACH = 20;

export function AimMark({ at }: { at: Point }) {
  return (
    <g transform={`translate(${at.x} ${-at.y})`}>
      <g class="cc-aim">
        <circle r="11" stroke-dasharray="4 3" />
        <path d="M10 0h9M-10 0h-9M0 10v9M0-10v-9" />
      </g>
    </g>
  );
}

/** A wild dart is drawn at the edge of the view, in its own direction. */
function placeOf({ x, y }: Point): Point {
  const pull = Math.min(1, (VIEW_MM - SPOT_REACH) / Math.hypot(x, y));
  return { x: x * pull, y: -y * pull };
}

export function Spot({ dart, number }: { dart: ThrownDart; number: number }) {
  const { x, y } = placeOf(dart);
  return (
    <g class={`cc-${toneOf(dart)}`} transform={`translate(${x} ${y})`}>
      <circle class="cc-ripple" r="42" />
      <g class="cc-spot">
        <circle class="cc-glow" r="22" />
        <circle class="cc-disc" r="9" />
        <circle r="3.6" fill="#fff" />
        <circle cx="12" cy="-12" r="7.5" fill="currentColor" />
        <text x="12" y="-12">
          {number}
        </text>
      </g>
    </g>
  );
}

interface TagBox extends Point {
  dart: ThrownDart;
  width: number;
}

/** Each tag stands above its dart and to one side; in a tight group it moves on until it covers no earlier one. */
function tagBoxes(darts: readonly ThrownDart[]): TagBox[] {
  const boxes: TagBox[] = [];
  for (const dart of darts) {
    const at = placeOf(dart);
    const width = tagOf(dart).length * TAG.perLetter + TAG.padding;
    const x = dart.x > TAG.flipsBeyond ? at.x - TAG.beside - width : at.x + TAG.beside;
    const box = { dart, width, x, y: Math.max(-VIEW_MM, at.y - TAG.above) };
    const covers = (other: TagBox) =>
      Math.abs(other.y - box.y) < TAG.height && other.x < x + width && x < other.x + other.width;
    for (let under = boxes.find(covers); under; under = boxes.find(covers)) box.y = under.y + TAG.height + 2;
    boxes.push(box);
  }
  return boxes;
}

export function Tags({ darts }: { darts: readonly ThrownDart[] }) {
  return tagBoxes(darts).map(({ dart, x, y, width }, place) => (
    <g key={place} class={`cc-tag cc-${toneOf(dart)}`}>
      <rect x={x} y={y} width={width} height={TAG.height} rx="9" />
      <text x={x + width / 2} y={y + TAG.height / 2}>
        {tagOf(dart)}
      </text>
    </g>
  ));
}
