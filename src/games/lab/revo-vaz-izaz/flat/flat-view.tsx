/*
 * Puts the whole flat picture together: backdrop, stall with menu, baker, queue and box, then the
 * dartboard and, after a win, confetti. The state and the moving view are merged once by
 * shownStall, and the parts that change draw from that result. Parts that don't change are made
 * once at module level, and Preact skips an element it is handed again unchanged. Within the
 * stall, order in the markup is depth, so the counter hides the baker's lower half and the box
 * stands before the queue.
 */
import { useMemo } from 'preact/hooks';
import { range, sum } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { LabCommon } from '../../../show/common';
import { BoardSVG } from '../../kit/board-svg';
import { Confetti } from '../../kit/confetti';
import { colorOf, nameOf } from '../../kit/players';
import type { StallState } from '../state';
import { answerShown, type ShownStall, type StallView, shownStall } from '../view';
import { Baker } from './baker';
import { Box } from './box';
import { CUSTOMERS, Customer } from './customer';
import { Fete } from './fete';
import { MenuBoard } from './menu-board';

/**
 * Twelve stripes of 63.4 from x = 20 end at about 781, as does the shadow under them.
 */
const STRIPES = range(0, 11);
const FETE = <Fete />;
/**
 * FlatView wraps him in a group keyed by the bustle's id, so a new id builds his elements afresh
 * even though this one stays the same.
 */
const BAKER = <Baker />;
/**
 * Indexed by look, not by place: a customer keeps the same drawing while moving up.
 */
const QUEUE = range(0, CUSTOMERS - 1).map((look) => <Customer key={look} look={look} />);
/** Where they wait, the first in front of the box. */
const PLACES = [
  { x: 632, y: 548, size: 1.2 },
  { x: 728, y: 520, size: 1.02 },
  { x: 800, y: 500, size: 0.88 },
];

/** What never changes is made once, and a dart's frame need not look at it. */
const AWNING = (
  <g class="ll-awning">
    {STRIPES.map((stripe) => (
      <path
        key={stripe}
        fill={stripe % 2 ? '#fdf1d8' : '#dd3d45'}
        d={`M${20 + stripe * 63.4} 0h63.4v52a31.7 26 0 0 1-63.4 0z`}
      />
    ))}
    <path fill="#0002" d="M20 46h761v8H20z" />
  </g>
);

/** Once a dart has shown it, the one-part number stands out. */
function Board({ view }: { view: ShownStall }) {
  // Undefined until revealed, and no number on the board equals undefined, so nothing is lit too
  // early.
  const part = view.revealed ? view.order?.u : undefined;
  // Rebuilt only when the lit number changes; other changes to the view reuse the finished board.
  const board = useMemo(
    () => (
      <BoardSVG
        rim="#3a1626"
        cell={(number) => {
          if (number === part) return { fill: '#ff6fa5', look: 'll-lit' };
          // Even and odd positions alternate dark and light.
          return { fill: LabCommon.idx(number) % 2 ? '#5a3a46' : '#f6e7d3' };
        }}
        num={(number) => (number === part ? { color: '#ff8fc0', size: 19 } : { color: '#f6e7d3', size: 13 })}
        bull={(ring) => ({ fill: ring === 'B' ? '#ff4f8b' : '#86d6b2' })}
      />
    ),
    [part],
  );
  return (
    <div class="ll-board">
      {board}
      {view.order && (
        <p>
          1 part = <b key={part}>{part ?? '?'}</b>
        </p>
      )}
    </div>
  );
}

export function FlatView({ state, view: moving }: { state: StallState; view: StallView }) {
  // Everything below should read from this, not from moving, or parts of the picture could
  // disagree about the same dart.
  const view = shownStall(state, moving);
  const { won, bustle, done, order, box } = view;
  // On a shared win the first winner alone lends the colour, while the name lists them all.
  const seat = won?.[0] ?? view.team;
  const name = won ? won.map((winner) => nameOf(state, winner)).join(' & ') : nameOf(state, seat);
  // While done is true the customer just served is not yet counted as gone and stays in front.
  // With 4 served, gone is 3 and look 0 is first; once done clears, gone is 4 and look 1 moves up.
  // The serve must be in served by then, as a sum of 0 would give -1.
  const gone = sum(view.served) - Number(done);
  return (
    <div class={classes('lk-duo board-last ll-flat', won && 'won', done && 'done', bustle?.kind)}>
      {FETE}
      <svg class="ll-stall" viewBox="0 0 850 560" preserveAspectRatio="xMaxYMid" aria-hidden="true">
        <defs>
          <pattern id="ll-cloth" width="36" height="36" patternUnits="userSpaceOnUse">
            <path fill="#fff6ea" d="M0 0h36v36H0z" />
            <path fill="#d6343c" opacity=".5" d="M0 0h18v36H0zM0 0h36v18H0z" />
          </pattern>
        </defs>
        <path fill="#9bdcbc" d="M36 40h728v390H36z" />
        <path stroke="#86d3ae" stroke-width="14" d="M36 30v530M764 30v410" />
        <MenuBoard view={view} name={name} color={colorOf(state, seat)} />
        <g key={`baker ${bustle?.id}`} transform="translate(158 442) scale(.8)">
          {BAKER}
        </g>
        <path fill="#c99a66" d="M14 436h772v14H14z" />
        <path fill="url(#ll-cloth)" d="M14 450h772v110H14z" />
        <path fill="#0001" d="M14 450h772v12H14z" />
        {AWNING}
        {PLACES.map(({ x, y, size }, place) => {
          // As there are as many places as looks, each look shows up once and can be the key. The
          // element then survives a move and only its transform changes. The list is reversed
          // afterwards so that the nearest customer is painted last.
          const look = (gone + place) % CUSTOMERS;
          return (
            <g
              key={look}
              class={classes('ll-place', place === 0 && 'first')}
              style={{ transform: `translate(${x}px, ${y}px) scale(${size})` }}
            >
              {QUEUE[look]}
            </g>
          );
        }).reverse()}
        <g transform="translate(392 440)">
          <Box view={view} />
        </g>
        {order && (
          <g class="ll-count" transform="translate(392 506)">
            <rect x="-122" y="-32" width="244" height="66" rx="16" />
            <text class="k" y="-11">
              In the box
            </text>
            <text class="v" y="25">
              {box} / {answerShown(view)}
            </text>
          </g>
        )}
      </svg>
      <Board view={view} />
      {won && <Confetti color={colorOf(state, seat)} />}
    </div>
  );
}
