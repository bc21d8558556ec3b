/*
 * Draws the pictures of the flat road as SVG: vehicles, train, log, plants and hedgehog. They are
 * built once when the module loads, partly from helpers for wheels, carriages and spines, and
 * gathered under their names in one table. `SPRITE_SHEET` turns that table into symbols without
 * taking up room itself, and `Sprite` refers to one by its id. The sheet therefore has to be on
 * the page for a sprite to show. Within a picture the order of the shapes matters, as later ones
 * cover earlier ones.
 */
import { range } from '../../../../common/numbers';

/** A cell is 100 wide. Each picture stands on 0, 0 and drives to the right. */
const wheel = (x: number, r: number, hub = '#d8dde2') => (
  <g>
    <circle cx={x} cy={-r} r={r} fill="#23252b" />
    <circle cx={x} cy={-r} r={r * 0.5} fill={hub} />
  </g>
);

/**
 * Six bottles, since `range` includes both ends. They stand 10.5 apart from x -40 to 12.5, which
 * keeps them between the outer posts of the milk float, and their feet are at y -28, where its
 * body begins. Caps alternate between gold and red.
 */
const Bottles = () => (
  <g>
    {range(0, 5).map((bottle) => (
      <g key={bottle} transform={`translate(${-40 + 10.5 * bottle} -28)`}>
        <path fill="#fff" d="M-3.6 0v-13q0-3 2-5v-4h3.2v4q2 2 2 5V0z" />
        <path fill={bottle % 2 ? '#e3342f' : '#c9a227'} d="M-2.2-24h4.4v3.4h-4.4z" />
      </g>
    ))}
  </g>
);

/**
 * The glass and posts come before the bottles, and the body and wheels after them. The caps reach
 * y -52, so the roof, which ends at -64, leaves them in sight.
 */
const MILKFLOAT = (
  <>
    <path fill="#b9d9ee" d="M-45-62h62v36h-62z" opacity=".35" />
    <path stroke="#f7f4ea" stroke-width="4" d="M-45-66v40M-14-66v40M17-66v40" />
    <Bottles />
    <path fill="#f7f4ea" d="M-50-74h72q6 0 6 5v5h-78z" />
    <path fill="#2c7fd6" d="M15-70h14q12 2 16 26l4 10v22H15z" />
    <path fill="#d5f1ff" d="M22-62h8q7 2 9 21H22z" />
    <path fill="#2c7fd6" d="M-50-28h98v16h-98z" />
    <path fill="#f7f4ea" d="M-50-22h99v4h-99z" />
    <circle cx="45" cy="-28" r="4.5" fill="#ffe27a" />
    {wheel(-30, 10)}
    {wheel(30, 10)}
  </>
);

/**
 * One path draws an upper and a lower window at a time. They start at x -44, -22, 0 and 22 and are
 * 18 wide, which leaves gaps of 4. The last ends at 40, before the separate front window at 45.
 */
const BUS = (
  <>
    <path fill="#e2342d" d="M-50-84q0-8 8-8h82q10 0 10 12v70h-100z" />
    <path fill="#fbf1d8" d="M-50-52h100v6h-100z" />
    {range(0, 3).map((pane) => (
      <path key={pane} fill="#cfeeff" d={`M${-44 + 22 * pane}-84h18v22h-18zM${-44 + 22 * pane}-41h18v17h-18z`} />
    ))}
    <path fill="#cfeeff" d="M45-84h5v22h-5zM45-41h5v17h-5z" />
    <circle cx="47" cy="-16" r="4" fill="#ffe27a" />
    {wheel(-28, 11, '#fbf1d8')}
    {wheel(29, 11, '#fbf1d8')}
  </>
);

/**
 * `wheel` puts the centre at its own radius above 0, so the big rear wheel and the small front one
 * stand on the same ground.
 */
const TRACTOR = (
  <>
    <path stroke="#4a4d55" stroke-width="5" d="M26-46v-24" />
    <path fill="#37a34a" d="M-2-50h40q10 2 10 14v18H-6z" />
    <path fill="#2b8a3c" d="M4-40h40v4H4zM4-32h42v4H4z" />
    <path fill="#37a34a" d="M-36-82h38v8l4 40h-42z" />
    <path fill="#d5f1ff" d="M-30-72h26l3 24h-29z" />
    <path fill="#2b8a3c" d="M-40-84h46v7h-46z" />
    {wheel(-20, 23, '#ffd22e')}
    {wheel(32, 14, '#ffd22e')}
  </>
);

/**
 * Reaches from y -16 to 8, so a third of it lies below the line on which the vehicles stand.
 */
const LOG = (
  <>
    <path fill="#7a4a26" d="M-46-16h92q8 11 0 24h-92q-8-12 0-24z" />
    <path fill="#94602f" d="M-46-16h92q3 4 4 8H-49q1-5 3-8z" />
    <path stroke="#5b3519" stroke-width="2.5" d="M-34-2h22M-4-5h30M-22 3h16M8 3h24" />
    <ellipse cx="46" cy="-4" rx="7" ry="12" fill="#e0b27a" />
    <ellipse cx="46" cy="-4" rx="3.4" ry="6.5" fill="none" stroke="#a8733c" stroke-width="2" />
  </>
);

/**
 * The bar between carriages reaches 76 to either side of `x`. Two carriages whose centres are 152
 * apart just touch, as -170 and -18 do: both bars end at -94. The windows and wheels are measured
 * from the same centre.
 */
const carriage = (x: number, color: string) => (
  <g transform={`translate(${x} 0)`}>
    <path stroke="#23252b" stroke-width="6" d="M-76-16H76" />
    <path fill={color} d="M-66-74h132v60H-66z" />
    <path fill="#fbf1d8" d="M-70-82q70-12 140 0v9H-70z" />
    {range(0, 2).map((pane) => (
      <path key={pane} fill="#fff3b0" d={`M${-56 + 40 * pane}-62h30v24h-30z`} />
    ))}
    {wheel(-42, 13, '#ffd22e')}
    {wheel(42, 13, '#ffd22e')}
  </g>
);

/**
 * Spans about x -246 to 248, nearly five cells, with its middle close to 0. That lets it be placed
 * by its centre like the narrower pictures. The engine is on the right, the way it drives.
 */
const TRAIN = (
  <>
    {carriage(-170, '#3fa05a')}
    {carriage(-18, '#2c7fd6')}
    <g transform="translate(148 0)">
      <path fill="#e2342d" d="M-74-92h50v78h-50z" />
      <path fill="#fff3b0" d="M-64-80h28v26h-28z" />
      <path fill="#8f1f1b" d="M-80-98h62v9h-62z" />
      <path fill="#e2342d" d="M-28-64h98v50h-98z" />
      <path fill="#ffd22e" d="M-4-64h7v50h-7zM36-64h7v50h-7z" />
      <path fill="#23252b" d="M42-64l-4-30h26l-4 30z" />
      <circle cx="72" cy="-40" r="25" fill="#f7f4ea" />
      <circle cx="66" cy="-46" r="4" fill="#23252b" />
      <circle cx="82" cy="-46" r="4" fill="#23252b" />
      <path stroke="#23252b" stroke-width="3.5" stroke-linecap="round" fill="none" d="M63-34q11 10 22 0" />
      <path fill="#8f1f1b" d="M66-14h24l10 14H60z" />
      {wheel(-46, 20, '#ffd22e')}
      {wheel(4, 14, '#ffd22e')}
      {wheel(40, 14, '#ffd22e')}
    </g>
  </>
);

const BUSH = (
  <>
    <circle cx="-24" cy="-18" r="22" fill="#2f8f3a" />
    <circle cx="24" cy="-16" r="20" fill="#2f8f3a" />
    <circle cy="-30" r="30" fill="#45a83f" />
    <path fill="#6fca53" d="M-18-46q18-18 34-4-18-3-34 4z" />
  </>
);

/**
 * Its crown reaches y -140, above the box of 100 that a sprite has. Symbols clip by default, so
 * the sheet makes their overflow visible; without that, everything at negative coordinates would
 * be cut off.
 */
const TREE = (
  <>
    <path fill="#8a5a34" d="M-8-50h16l4 50h-24z" />
    <circle cx="-26" cy="-78" r="30" fill="#2f8f3a" />
    <circle cx="28" cy="-74" r="28" fill="#3a9a3c" />
    <circle cy="-104" r="36" fill="#4fb345" />
    <path fill="#7fd45e" d="M-22-124q22-22 42-4-22-4-42 4z" />
  </>
);

/** Fixed points of a hedgehog's coat. */
function spines(points: number, tip: number, root: number): string {
  // Tips and roots take turns, so there are two corners to a point: 17 points give corners 0 to
  // 33.
  const corners = range(0, 2 * points - 1).map((corner) => {
    // Measured clockwise from straight up. With 17 points a corner comes about every 10.6 degrees.
    const angle = (Math.PI * corner) / points;
    const radius = corner % 2 ? root : tip;
    // The coat is centred on 0, -44. Corner 0 with a tip of 40 gives "0.0 -84.0", the spine at the
    // very top.
    return `${(radius * Math.sin(angle)).toFixed(1)} ${(-44 - radius * Math.cos(angle)).toFixed(1)}`;
  });
  return `M${corners.join('L')}z`;
}

/** Looks at the players, in a hat of its own colour. */
const HEDGEHOG = (
  <>
    <path fill="#5a3720" d={spines(19, 47, 38)} />
    <path fill="#8a5a34" d={spines(17, 40, 33)} />
    <ellipse cx="-13" cy="-4" rx="10" ry="5.5" fill="#d39a68" />
    <ellipse cx="13" cy="-4" rx="10" ry="5.5" fill="#d39a68" />
    <ellipse cy="-25" rx="25" ry="22" fill="#f8e3bd" />
    <circle cx="-25" cy="-60" r="7.5" fill="#d39a68" />
    <circle cx="25" cy="-60" r="7.5" fill="#d39a68" />
    <ellipse cy="-46" rx="28" ry="22" fill="#f8e3bd" />
    <g fill="#20140e">
      <ellipse cx="-11" cy="-50" rx="5" ry="6.6" />
      <ellipse cx="11" cy="-50" rx="5" ry="6.6" />
      <ellipse cy="-42" rx="5.6" ry="4.4" />
    </g>
    <g fill="#fff">
      <circle cx="-9.4" cy="-52.6" r="2" />
      <circle cx="12.6" cy="-52.6" r="2" />
    </g>
    <g fill="#ff9a8a" opacity=".75">
      <circle cx="-20" cy="-41" r="4.4" />
      <circle cx="20" cy="-41" r="4.4" />
    </g>
    <path stroke="#20140e" stroke-width="2.4" stroke-linecap="round" fill="none" d="M-7-35q7 6 14 0" />
    <path fill="var(--tint)" d="M-28-64q0-32 28-33 28 1 28 33z" />
    <path fill="#fff" opacity=".28" d="M-20-66q0-24 18-27-10 8-10 27z" />
    <rect x="-31" y="-70" width="62" height="12" rx="6" fill="var(--tint)" />
    <rect x="-31" y="-70" width="62" height="12" rx="6" fill="#fff" opacity=".45" />
    <circle cy="-99" r="9" fill="#fff" />
  </>
);

/**
 * Each key becomes the id of a symbol and a name that `Sprite` accepts, so a new picture needs
 * only an entry here, and a misspelt name does not compile.
 */
const SPRITES = {
  milkfloat: MILKFLOAT,
  bus: BUS,
  tractor: TRACTOR,
  log: LOG,
  train: TRAIN,
  bush: BUSH,
  tree: TREE,
  hedgehog: HEDGEHOG,
};
export type SpriteName = keyof typeof SPRITES;

/** Drawn once; each `Sprite` is a copy. */
export const SPRITE_SHEET = (
  <svg width="0" height="0" aria-hidden="true">
    {Object.entries(SPRITES).map(([name, picture]) => (
      <symbol key={name} id={`za-${name}`} overflow="visible">
        {picture}
      </symbol>
    ))}
  </svg>
);

/**
 * The box puts the point 0, 0 in the middle of its bottom edge, where the pictures stand. Custom
 * properties are inherited into the copy, so a `--tint` set around a sprite colours the hedgehog's
 * hat.
 */
export const Sprite = ({ name }: { name: SpriteName }) => (
  <svg class={`za-sprite ${name}`} viewBox="-50 -100 100 100" aria-hidden="true">
    <use href={`#za-${name}`} />
  </svg>
);
