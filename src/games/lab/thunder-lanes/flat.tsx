/*
 * Draws the lane from above as SVG, with the score strip and the pin board beside it. `state`
 * supplies whose turn it is, the colours and the options, while `view` supplies what the show has
 * reached: the ball, the standing pins and the current party. Pin positions all come from `spot`,
 * which the ball's target and the flight of the pins use too, so the three stay in line. Movement
 * is passed on as CSS custom properties and class names, and nothing here keeps time.
 */
import { clamp, range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Trailing } from '../../../ui/trailing';
import { Confetti } from '../kit/confetti';
import { colorOf } from '../kit/players';
import { Key, PinBoard, Strip } from './panels';
import { ALL, numbersFor, ROWS } from './pins';
import type { LanesState, Pin } from './state';
import { turkey } from './turkey';
import type { Ball, LanesView } from './view';

interface Props {
  state: LanesState;
  view: LanesView;
}

/**
 * Left of the wood, which starts at x = 14.
 */
const GUTTER_X = 7;
/**
 * The front pin, in viewBox units. Rows further back have a smaller y.
 */
const FIRST = { x: 100, y: 168 };
const GAP = { x: 46, y: 44 };
/** The strike's lightning, from the far end of the lane. */
const BOLTS = [
  'M34-6L58 46 40 52 76 118 58 122 92 196',
  'M172-6L146 40 164 50 122 108 140 116 106 190',
  'M98-6L114 60 92 66 104 150',
];

/**
 * Each row back moves half a gap to the left, which centres it on the front pin. The first pin of
 * the row with index 3 is at x = 100 - 1.5 * 46 = 31 and y = 168 - 3 * 44 = 36.
 */
function spot(pin: Pin) {
  const row = ROWS.findIndex((pins) => pins.includes(pin));
  const place = ROWS[row]?.indexOf(pin) ?? 0;
  return { x: FIRST.x + (place - row / 2) * GAP.x, y: FIRST.y - row * GAP.y };
}

/** Away from the ball, and up the lane. */
function flight(pin: Pin, ball: Ball | null) {
  // Without a ball, or with one in the gutter, the distances are measured from pin 1.
  const from = spot(ball && ball.aim !== 'gutter' ? ball.aim : 1);
  const { x, y } = spot(pin);
  // A pin straight behind the target has no sideways distance, so odd numbers get 12 to the right
  // and even ones 12 to the left. Otherwise it would neither drift nor turn.
  const aside = x - from.x || (pin % 2 ? 12 : -12);
  // Delay grows with distance, so the fall spreads out from the target: a pin 23 aside and 44
  // behind is about 49.6 away and starts after some 55 ms. Only the drift is limited: 92 aside
  // gives 101.2, which becomes 90, while the turn still uses the full 92.
  return {
    '--dx': `${clamp(aside * 1.1, -90, 90)}px`,
    '--dy': `${-46 - Math.abs(y - from.y) * 0.2}px`,
    '--turn': `${aside * 5}deg`,
    '--late': `${Math.hypot(x - from.x, y - from.y) * 1.1}ms`,
  };
}

function PinDisc({ pin, up, ball, second }: { pin: Pin; up: boolean; ball: Ball | null; second: boolean }) {
  // The position is set on the outer group, so the styles for `up` and `down` on the inner group
  // can move the disc without losing its place. The spot's own circle is outside the inner group
  // and stays when the pin falls.
  const { x, y } = spot(pin);
  // The first number moves up from y = 7 to 2.5 when the second is shown below it.
  const [number, again] = numbersFor(pin);
  return (
    <g class="tl-pin" transform={`translate(${x} ${y})`} style={flight(pin, ball)}>
      <circle class="place" r="17" />
      <g class={up ? 'up' : classes('down', ball && 'struck')}>
        <ellipse cx="3" cy="5" rx="20" ry="19" fill="#0006" />
        <circle r="19.5" fill="var(--tint)" />
        <circle r="17.4" fill="url(#tl-white)" />
        <circle r="15.4" fill="none" stroke="#e3213c" stroke-width="1.7" />
        <text class="number" y={second ? 2.5 : 7}>
          {number}
        </text>
        {second && (
          <text class="again" y="12">
            {again}
          </text>
        )}
      </g>
    </g>
  );
}

function RollingBall({ aim, lucky, color }: Ball) {
  const gutter = aim === 'gutter';
  // A gutter ball runs to y = -30. With a radius of 14 it ends wholly above the picture's top edge
  // at -4.
  const to = gutter ? { x: GUTTER_X, y: -30 } : spot(aim);
  // Stops 20 short of the pin and 4 to the right, so that the ball does not cover the number: pin
  // 1 at (100, 168) has the ball at (104, 188).
  const look = { '--x': `${to.x + (gutter ? 0 : 4)}px`, '--y': `${to.y + (gutter ? 0 : 20)}px`, '--ball': color };
  return (
    <g class={classes('tl-ball', gutter && 'gutter', lucky && 'lucky')} style={look}>
      <g class="spin">
        <circle r="14" fill="var(--ball)" />
        <circle r="14" fill="url(#tl-shine)" />
        <path fill="#12061f" d="M-5-5a2 2 0 1 0 .1 0M1-8a2 2 0 1 0 .1 0M2-1a2 2 0 1 0 .1 0" />
      </g>
    </g>
  );
}

function Lane({ state, view }: Props) {
  const { ball, standing, party } = view;
  // A lucky ball brings out the rails even when the seat in `cur` has no bumpers.
  const bumpers = ball?.lucky || state.players[state.cur]?.bumpers;
  // SVG paints in document order, so the ball passes under the pins and the lightning lies over
  // everything. `slice` with `YMin` fills the box and cuts any excess height off the near end,
  // which keeps the pins in sight.
  return (
    <svg
      class="tl-lane"
      viewBox="-4 -4 208 256"
      preserveAspectRatio="xMidYMin slice"
      aria-hidden="true"
      style={{ '--tint': colorOf(state, state.cur) }}
    >
      <defs>
        <linearGradient id="tl-wood" x2="0" y2="1">
          <stop stop-color="#f2b877" />
          <stop offset="0.5" stop-color="#d98f4c" />
          <stop offset="1" stop-color="#a9612e" />
        </linearGradient>
        <radialGradient id="tl-white" cx="0.38" cy="0.3">
          <stop stop-color="#fff" />
          <stop offset="0.75" stop-color="#f1ecf7" />
          <stop offset="1" stop-color="#c7bcd9" />
        </radialGradient>
        <radialGradient id="tl-shine" cx="0.34" cy="0.28" r="0.8">
          <stop stop-color="#fffc" />
          <stop offset="0.3" stop-color="#fff0" />
          <stop offset="1" stop-color="#000a" />
        </radialGradient>
      </defs>
      <rect x="-2" y="-4" width="204" height="256" rx="5" fill="#120726" />
      <rect x="14" y="-4" width="172" height="256" fill="url(#tl-wood)" />
      {range(1, 12).map((board) => (
        <path key={board} d={`M${14 + board * 13.2}-4v256`} stroke="#6a3412" stroke-opacity="0.3" stroke-width="0.6" />
      ))}
      {range(-3, 3).map((arrow) => (
        <path key={arrow} fill="#3a1236" d={`M${100 + arrow * 21} ${208 + Math.abs(arrow) * 5}l4 13h-8z`} />
      ))}
      <path class="edge" d="M14-4v256M186-4v256" />
      {bumpers && <path stroke="#ffd23f" stroke-width="5" stroke-linecap="round" d="M14 0v246M186 0v246" />}
      {ball && <RollingBall key={ball.id} {...ball} />}
      {ALL.map((pin) => (
        <PinDisc key={pin} pin={pin} up={standing.includes(pin)} ball={ball} second={state.pinNumbers} />
      ))}
      {party === 'strike' && (
        <g class="tl-bolts">
          <rect x="-4" y="-4" width="208" height="256" fill="#dff0ff" />
          {BOLTS.map((d) => (
            <path key={d} d={d} />
          ))}
        </g>
      )}
    </svg>
  );
}

/**
 * Both strides are in the page together, told apart by class. Each line is drawn twice, wide in
 * its colour and then thin in white, which makes it look like a neon tube.
 */
const Turkey = () => (
  <div class="tl-turkey">
    <svg viewBox="20 60 440 440" aria-hidden="true">
      {([0, 1] as const).map((stride) => (
        <g key={stride} class={`stride${stride}`} stroke-linecap="round" stroke-linejoin="round">
          {turkey(stride).map(({ d, color, width, filled }, part) => (
            <g key={part} fill={filled ? '#28063ce6' : 'none'}>
              <path d={d} stroke={color} stroke-width={width * 2.2} />
              <path d={d} stroke="#fff" stroke-width={width * 0.6} />
            </g>
          ))}
        </g>
      ))}
    </svg>
  </div>
);

/** The lane from above, with the score and the board beside it. */
export function FlatView({ state, view }: Props) {
  // The lane goes dark by the phase in `state`, while the turkey and the confetti follow
  // `view.party`, which holds one party at a time.
  return (
    <Trailing>
      <div class={classes('tl-flat', state.phase === 'rolloff' && 'dark')}>
        <Lane state={state} view={view} />
        <Strip state={state} view={view} />
        <div class="tl-help">
          <Key />
          <PinBoard state={state} />
        </div>
        {view.party === 'turkey' && <Turkey />}
        {view.party === 'win' && <Confetti color={colorOf(state, state.winner ?? 0)} />}
      </div>
    </Trailing>
  );
}
