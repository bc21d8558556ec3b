import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import { angleOf, type Bed, BOARD_ORDER, bedsOf, pointAt, type Radii, REGULATION_MM } from '../common/board';
import { BULL } from '../common/dart';

/** A real board's colours. */
export function bedColour({ segment, multiplier, dark }: Bed): string {
  if (segment !== BULL && multiplier === 1) return dark ? '#1b1d1c' : '#ebdfc3';
  return dark ? '#d63a3f' : '#1c9a5f';
}

interface DartboardProps {
  class?: string;
  radii?: Radii;
  /** Radius of the number ring's outer edge; the drawing is twice this across. */
  rim?: number;
  fill?(bed: Bed): string;
  numberFill?(segment: number): string;
  wire?: string;
  /** A press on a bed, or with null on the rim. */
  onPress?(bed: Bed | null, event: PointerEvent): void;
  /** Drawn over the board in its own units, the centre at the origin and y down. */
  children?: ComponentChildren;
}

export function Dartboard(props: DartboardProps) {
  const { radii = REGULATION_MM, rim = radii.double * 1.2, fill = bedColour, wire = '#8d918c', onPress } = props;
  const beds = useMemo(() => bedsOf(radii), [radii]);
  const band = rim - radii.double;
  return (
    <svg class={props.class} viewBox={`${-rim} ${-rim} ${2 * rim} ${2 * rim}`} role="img" aria-label="Dartboard">
      <circle r={rim} fill="#090a09" onPointerDown={(event) => onPress?.(null, event)} />
      <g stroke={wire} stroke-width={rim / 280}>
        {beds.map((bed) => (
          <path key={bed.path} d={bed.path} fill={fill(bed)} onPointerDown={(event) => onPress?.(bed, event)} />
        ))}
      </g>
      <g fill="#f5f2e9" font-size={band * 0.58} font-weight="700" text-anchor="middle" pointer-events="none">
        {BOARD_ORDER.map((segment) => {
          const { x, y } = pointAt(radii.double + band * 0.53, angleOf(segment));
          return (
            <text key={segment} x={x} y={-y} dy="0.35em" fill={props.numberFill?.(segment)}>
              {segment}
            </text>
          );
        })}
      </g>
      {props.children}
    </svg>
  );
}
