import type { ComponentChildren } from 'preact';
import { useEffect, useRef, useState } from 'preact/hooks';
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
const ACROSS = 240;
const ZONES: readonly Zone[] = [
  ['D', 84, 96],
  ['O', 58, 84],
  ['T', 47, 58],
  ['I', 15, 47],
];
const LEGIBLE_PX = 10;
/** How much larger than asked a cell's text may get. */
const ROOM = 1.3;
const LARGEST_NUMBER = 22;
const RED = '#c8463c';
const GREEN = '#2f8f5b';

function plainFill(position: number, zone: string): string {
  const dark = position % 2 === 0;
  if (zone === 'D' || zone === 'T') return dark ? RED : GREEN;
  return dark ? '#22201c' : '#e9e1cc';
}

interface TextProps extends Label {
  size: number;
  /** The largest for which there is room. */
  most?: number;
  radius: number;
  angle: number;
  /** Units in a pixel. */
  unit: number;
}

/** On a small board letters and figures grow until they can be read; phones leave out what has no room for that. */
function Text({ text, size, most = ROOM * size, color, radius, angle, unit }: TextProps) {
  if (text === undefined || text === '') return null;
  // A mark is understood small too.
  const least = /\w/.test(String(text)) ? LEGIBLE_PX * unit : 0;
  const faint = least > Math.max(most, size);
  const { x, y } = pointAt(radius, angle);
  const drawn = faint ? size : Math.max(size, least);
  return (
    <text
      class={faint ? 'faint' : undefined}
      x={x.toFixed(1)}
      y={(0.36 * drawn - y).toFixed(1)}
      font-size={drawn}
      fill={color}
    >
      {text}
    </text>
  );
}

type WedgeProps = BoardProps & { number: number; position: number; unit: number };

function Wedge({ number, position, zones = ZONES, cell, num, unit }: WedgeProps) {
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
            <Text text={text} size={size} color={color} radius={(inner + outer) / 2} angle={angle} unit={unit} />
          </g>
        );
      })}
      <Text
        text={label?.text ?? number}
        size={label?.size ?? 11}
        color={label?.color ?? '#f3efe6'}
        radius={RADIUS.numbers}
        angle={angle}
        most={LARGEST_NUMBER}
        unit={unit}
      />
    </>
  );
}

/** A flat board, not to scale, whose every cell and number a game may colour and label. A tapped cell's group names it. */
export function BoardSVG(props: BoardProps) {
  const bullseye = props.bull?.('B');
  const svg = useRef<SVGSVGElement>(null);
  const [unit, setUnit] = useState(1);
  useEffect(() => {
    // A board that isn't on show has no size.
    const watch = new ResizeObserver(([seen]) => {
      const { width = 0, height = 0 } = seen?.contentRect ?? {};
      const drawn = Math.min(width, height);
      if (drawn) setUnit(Math.ceil((20 * ACROSS) / drawn) / 20);
    });
    if (svg.current) watch.observe(svg.current);
    return () => watch.disconnect();
  }, []);
  return (
    <svg ref={svg} class="lk-board" viewBox="-120 -120 240 240" role="img" aria-label="Dartboard">
      <circle r={RADIUS.rim} fill={props.rim ?? '#15181a'} />
      {BOARD_ORDER.map((number, position) => (
        <Wedge key={number} {...props} number={number} position={position} unit={unit} />
      ))}
      <circle r={RADIUS.outerBull} fill={props.bull?.('OB')?.fill ?? GREEN} />
      <circle r={RADIUS.bull} fill={bullseye?.fill ?? RED} />
      <Text text={bullseye?.text} size={9} color="#fff" radius={0} angle={0} unit={unit} />
      {props.children}
    </svg>
  );
}
