import type { ComponentChildren } from 'preact';
import { BED_RADIANS, BOARD_ORDER, pointAt, sectorPath } from '../../../common/board';

/** A ring of cells. The codes "D" and "T" are red and green; any other is black and cream. */
type Zone = readonly [code: string, inner: number, outer: number];

interface Label {
  text?: string | number;
  size?: number;
  color?: string;
}

interface Cell extends Label {
  fill?: string;
  stroke?: string;
  /** The stroke's width. */
  sw?: number;
  look?: string;
}

interface BoardProps {
  rim?: string;
  zones?: readonly Zone[];
  cell?(number: number, zone: string): Cell | undefined;
  /** An empty text hides the number. */
  num?(number: number): Label | undefined;
  bull?(ring: 'OB' | 'B'): { fill?: string; text?: string } | undefined;
  /** Drawn over the board, in its units: the centre is 0, 0 and the rim 118 away. */
  children?: ComponentChildren;
}

const RADIUS = { bull: 7, outerBull: 15, numbers: 108, rim: 118 };
const ZONES: readonly Zone[] = [
  ['D', 84, 96],
  ['O', 58, 84],
  ['T', 47, 58],
  ['I', 15, 47],
];
const RED = '#c8463c';
const GREEN = '#2f8f5b';

function plainFill(position: number, zone: string): string {
  const dark = position % 2 === 0;
  if (zone === 'D' || zone === 'T') return dark ? RED : GREEN;
  return dark ? '#22201c' : '#e9e1cc';
}

function Text({ text, size, color, radius, angle, drop }: Label & { radius: number; angle: number; drop: number }) {
  if (text === undefined || text === '') return null;
  const { x, y } = pointAt(radius, angle);
  return (
    <text x={x.toFixed(1)} y={(drop - y).toFixed(1)} font-size={size} fill={color}>
      {text}
    </text>
  );
}

function Wedge({ number, position, zones = ZONES, cell, num }: BoardProps & { number: number; position: number }) {
  const angle = position * BED_RADIANS;
  const label = num?.(number);
  return (
    <>
      {zones.map(([zone, inner, outer]) => {
        const look = cell?.(number, zone) ?? {};
        const { fill = plainFill(position, zone), stroke = 'rgba(0,0,0,.35)', sw = 0.6 } = look;
        const { text, size = 10, color = '#fff' } = look;
        const path = sectorPath(inner, outer, angle - BED_RADIANS / 2, angle + BED_RADIANS / 2);
        return (
          <g key={zone} class={look.look} data-number={number} data-zone={zone}>
            <path d={path} fill={fill} stroke={stroke} stroke-width={sw} />
            <Text text={text} size={size} color={color} radius={(inner + outer) / 2} angle={angle} drop={3.5} />
          </g>
        );
      })}
      <Text
        text={label?.text ?? number}
        size={label?.size ?? 11}
        color={label?.color ?? '#f3efe6'}
        radius={RADIUS.numbers}
        angle={angle}
        drop={4}
      />
    </>
  );
}

/** A flat board, not to scale, whose every cell and number a game may colour and label. A tapped cell's group names it. */
export function BoardSVG(props: BoardProps) {
  const bullseye = props.bull?.('B');
  return (
    <svg class="lk-board" viewBox="-120 -120 240 240" role="img" aria-label="Dartboard">
      <circle r={RADIUS.rim} fill={props.rim ?? '#15181a'} />
      {BOARD_ORDER.map((number, position) => (
        <Wedge key={number} {...props} number={number} position={position} />
      ))}
      <circle r={RADIUS.outerBull} fill={props.bull?.('OB')?.fill ?? GREEN} />
      <circle r={RADIUS.bull} fill={bullseye?.fill ?? RED} />
      <Text text={bullseye?.text} size={9} color="#fff" radius={0} angle={0} drop={4} />
      {props.children}
    </svg>
  );
}
