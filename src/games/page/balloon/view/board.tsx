/*
 * Shows the flat board: the dartboard at the bottom, then the paint's canvas, the wires and the
 * sky's canvas. Components render when the targets change, while an animation loop of its own
 * redraws the canvases from the studio. The loop only reads the studio, and the sparks are all
 * that it moves on. The two fill functions for numbers and test beds are shared with the panels
 * around the board.
 */
import { useEffect, useRef } from 'preact/hooks';
import { type Bed, bedsOf } from '../../../../common/board';
import { BULL } from '../../../../common/dart';
import { Dartboard } from '../../../../ui/dartboard';
import { GOLD, RAIN, SIDES } from '../look';
import type { Balloon } from '../sky';
import type { Studio } from '../studio';
import { drawPaint, drawSky, PICTURE } from './draw';
import type { Sparks } from './sparks';

/** Millimetres that the balloons' canvas shows to each side of the board's centre. */
const REACH_MM = 255;
/**
 * All beds' outlines in one path, drawn again over the paint, which would otherwise cover the
 * board's own wires.
 */
const WIRES = bedsOf()
  .map(({ path }) => path)
  .join('');

type Targets = Readonly<Record<number, Balloon['owner']>>;

const colourOf = (owner: Balloon['owner']): string => (owner === 'gold' ? GOLD : SIDES[owner]).colour;

export function numberFill(targets: Targets, number: number): string {
  const owner = targets[number];
  // Owner 0 is a seat, so the test is for undefined and not for a falsy value.
  return owner === undefined ? '#ffffff' : colourOf(owner);
}

/** The test board's colours: a number under a balloon stands out. */
export function testBedFill(targets: Targets, { segment, multiplier, dark }: Bed): string {
  if (segment === BULL) return RAIN;
  const owner = targets[segment];
  if (owner === undefined) return dark ? '#3a2a55' : '#54407a';
  // Doubles and trebles get the owner's full colour, singles only 35% of it.
  return multiplier > 1 ? colourOf(owner) : `color-mix(in srgb, ${colourOf(owner)} 35%, #3a2a55)`;
}

function plainFill({ segment, multiplier, dark }: Bed): string {
  if (segment === BULL) return multiplier === 2 ? '#8fc9f5' : '#c4e4fb';
  if (multiplier > 1) return dark ? '#d9cfe8' : '#c9bddd';
  return dark ? '#f1ebf8' : '#fffdfa';
}

interface BoardProps {
  studio: Studio;
  sparks: Sparks;
}

/** The board with its paint, and the balloons over it. */
export function Board({ studio, sparks }: BoardProps) {
  const paint = useRef<HTMLCanvasElement>(null);
  const sky = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const [canvas, layer] = [sky.current, paint.current];
    const [pen, brush] = [canvas?.getContext('2d'), layer?.getContext('2d')];
    if (!canvas || !pen || !brush) return;
    const image = brush.createImageData(PICTURE, PICTURE);
    let drawn: unknown = null;
    let last = performance.now();
    let handle = requestAnimationFrame(function draw(now) {
      handle = requestAnimationFrame(draw);
      // The first frame's timestamp can lie before the clock read above, hence the floor of 0. The
      // cap keeps the sparks from leaping after a pause, such as a hidden tab.
      const seconds = Math.min(0.05, Math.max(0, now - last) / 1000);
      last = now;
      // Settled paint is drawn once and then left alone. While it moves, drawn is null, which
      // forces one more picture after the last step; an undo brings a new paint object, which
      // differs from drawn too.
      if (studio.paint.moving || drawn !== studio.paint) drawPaint(brush, image, studio.paint);
      drawn = studio.paint.moving ? null : studio.paint;
      const side = Math.round(canvas.clientWidth * Math.min(devicePixelRatio, 2));
      // Setting a canvas's width clears it and its state, so it happens only when the size
      // changes.
      if (canvas.width !== side) canvas.width = canvas.height = side;
      const scale = side / (2 * REACH_MM);
      pen.setTransform(1, 0, 0, 1, 0, 0);
      pen.clearRect(0, 0, side, side);
      // From here on a unit is a millimetre from the board's centre: a side of 1020 pixels gives a
      // scale of 2. The clearing above needs plain pixels, so it comes first.
      pen.setTransform(scale, 0, 0, scale, side / 2, side / 2);
      drawSky(pen, studio.sky, studio.paint.crossed, now / 1000);
      sparks.draw(pen, seconds);
    });
    // Cancels the newest request, since draw replaces the handle on each frame.
    return () => cancelAnimationFrame(handle);
  }, []);
  const targets = studio.targets.value;
  return (
    <div class="bl-board">
      <div>
        <Dartboard fill={plainFill} wire="#b9a9d0" numberFill={(number) => numberFill(targets, number)} />
        <canvas ref={paint} class="bl-paint" width={PICTURE} height={PICTURE} />
        <svg class="bl-wires" viewBox="-204 -204 408 408" aria-hidden="true">
          <path d={WIRES} fill="none" stroke="#2a104a" stroke-opacity="0.28" />
        </svg>
        <canvas ref={sky} class="bl-sky" />
      </div>
    </div>
  );
}
