// The backs of a cheering crowd, in front of the stage.
import { range } from '../../common/numbers';
import { mulberry32 } from '../../common/random';

/**
 * Units of the drawing's viewBox, not pixels. Fans are placed in them and the SVG scales the
 * whole.
 */
const WIDTH = 1200;
const HEIGHT = 260;

interface Fan {
  x: number;
  /** The head's middle. */
  y: number;
  size: number;
  /** Which arms are up: neither, one or both. */
  arms: number[];
}

/**
 * Spreads the fans evenly and then nudges each by up to 15 units sideways. The seed fixes every
 * draw, so a row looks the same each time; adding or reordering calls to `random` changes the
 * whole row.
 */
function row(count: number, seed: number, top: number, size: number): Fan[] {
  const random = mulberry32(seed);
  return range(0, count).map((place) => {
    // One draw decides the arms: above 0.62 both go up, from there down to 0.46 the right one,
    // down to 0.3 the left, and below that neither.
    const cheer = random();
    return {
      x: (place / count) * WIDTH + (random() - 0.5) * 30,
      y: top + random() * 26,
      size: size * (0.85 + random() * 0.3),
      arms: cheer > 0.62 ? [-1, 1] : cheer > 0.3 ? [cheer > 0.46 ? 1 : -1] : [],
    };
  });
}

const ROWS = [
  { name: 'far', fans: row(19, 5, 120, 21) },
  { name: 'near', fans: row(12, 8, 172, 33) },
];

/**
 * Everything is measured in head sizes, so far and near fans share one shape. The body runs 40
 * units past the bottom of the viewBox to hide its lower edge, and `side` as -1 or 1 mirrors an
 * arm.
 */
function Figure({ x, y, size, arms }: Fan) {
  const shoulder = y + size * 1.9;
  return (
    <g>
      <circle cx={x} cy={y} r={size} />
      <path
        d={`M${x - size * 2.1} ${HEIGHT + 40} Q${x - size * 2} ${y + size * 1.1} ${x} ${y + size} T${x + size * 2.1} ${HEIGHT + 40}Z`}
      />
      {arms.map((side) => (
        <path
          key={side}
          class="arm"
          stroke-width={size * 0.62}
          d={`M${x + side * size * 1.5} ${shoulder} L${x + side * size * 2.1} ${y - size * 0.4} L${x + side * size * 1.7} ${y - size * 2.4}`}
        />
      ))}
    </g>
  );
}

/**
 * A fan's x can serve as key: places in a row are at least 63 units apart, more than two nudges
 * can close.
 */
export const Crowd = () => (
  <div class="crowd">
    {ROWS.map(({ name, fans }) => (
      <svg
        key={name}
        class={name}
        viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
        preserveAspectRatio="xMidYMax slice"
        aria-hidden="true"
      >
        {fans.map((fan) => (
          <Figure key={fan.x} {...fan} />
        ))}
      </svg>
    ))}
  </div>
);
