/*
 * Draws the small board with the lit zone and lays the ball over it in a second SVG. The board
 * part is kept between renders as long as target and width stay the same, while the ball moves
 * with each change of the view. Without a ball the board is plain and the ball sits in the middle.
 */
import { useMemo } from 'preact/hooks';
import { angleOf, BOARD_ORDER, pointAt } from '../../../common/board';
import { classes } from '../../../ui/classes';
import { BoardSVG } from '../kit/board-svg';
import type { Ball } from './state';
import type { CourtView } from './view';

const LIT = { target: '#fff27a', zone: '#e9c732' };
/**
 * Neighbours on the board take turns between the two greens, by their position in the board order
 * and not by their number.
 */
const GRASS = ['#1d4a23', '#2a6130'] as const;
const RIM = '#12301a';
/** Over the outer singles, in the board's units. */
const BALL_RADIUS = 71;

function Court({ ball }: { ball: Ball | null }) {
  if (!ball) return <BoardSVG rim={RIM} />;
  const { T, zone } = ball;
  return (
    <BoardSVG
      rim={RIM}
      cell={(number) => {
        // The target is part of its own zone, so it has to be tested before the zone or it would
        // get the weaker colour.
        if (number === T) return { fill: LIT.target, stroke: '#fffef0', sw: 2.4 };
        if (zone.includes(number)) return { fill: LIT.zone, stroke: '#fff8c8', sw: 1.2 };
        return { fill: GRASS[BOARD_ORDER.indexOf(number) % 2] };
      }}
      num={(number) => {
        if (number === T) return { color: '#fff27a', size: 24 };
        return zone.includes(number) ? { color: '#ffe14a', size: 18 } : { color: 'rgb(255 255 255 / .45)', size: 15 };
      }}
      bull={(ring) => (ring === 'OB' ? { fill: '#b9d84a' } : undefined)}
    />
  );
}

/** The board as a court: the zone to hit, and the ball on its number. */
export function Ring({ view }: { view: CourtView }) {
  const { ball, shot, shaken } = view;
  // Target and width settle the zone, so they are enough as keys. A copied state brings a new ball
  // object, which would needlessly redraw the board.
  const court = useMemo(() => <Court ball={ball} />, [ball?.T, ball?.w]);
  const { x, y } = ball ? pointAt(BALL_RADIUS, angleOf(ball.T)) : { x: 0, y: 0 };
  // Y is negated because SVG counts downwards. The shot number as key gives a fresh inner group
  // for each shot, while the outer one stays and only shifts.
  return (
    <div class="lk-layers">
      {court}
      <svg viewBox="-120 -120 240 240" aria-hidden="true">
        <g class="cc-ball" style={{ transform: `translate(${x.toFixed(1)}px, ${(-y).toFixed(1)}px)` }}>
          <g key={shot} class={classes('hop', !ball && 'held', shaken && 'shaken')}>
            <ellipse cx="2" cy="5" rx="10" ry="7" />
            <g>
              <circle r="10" />
              <path d="M-8.6-5Q-1.5 0-8.6 5M8.6-5Q1.5 0 8.6 5" />
            </g>
          </g>
        </g>
      </svg>
    </div>
  );
}
