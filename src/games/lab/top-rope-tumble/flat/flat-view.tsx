/*
 * Draws the ring as a flat SVG picture, with the dartboard and a line of counts beside it. Places,
 * figures and the current feat come from the view, which follows the events; names, colours and
 * whose turn it is come from the state. The drawing order makes the depth: the back of the ring,
 * the wrestlers inside, the near ropes, and then everybody outside.
 */
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { colorOf, nameOf } from '../../kit/players';
import { Corners } from '../corners';
import type { RingState } from '../state';
import { type RingView, shortName } from '../view';
import { MAT, onMat, PICTURE, spots } from './places';
import { Wrestler } from './wrestler';

const MIDDLE = PICTURE.width / 2;
/**
 * Heights above the mat at the back edge. The near side multiplies them by 1.15, so the top rope
 * hangs 68 up at the back and 78.2 in front.
 */
const ROPES = [24, 46, 68];
const APRON_Y = 372;
/**
 * The strips are scattered by remainders and not by chance, so a new render leaves each one where
 * it was. Strip 3 has 111 % 40 = 31 and so a delay of -3.1 s; being negative, it starts the
 * animation partway through.
 */
const CONFETTI = range(0, 35);
/** With more of them, whole names would lie on each other and on the faces. */
const MOST_NAMED = 4;
/** The picture without its empty edges. */
const VISIBLE = `24 24 ${PICTURE.width - 48} ${PICTURE.height - 24}`;

function RingBehind() {
  const { backY, frontY, backHalf, frontHalf } = MAT;
  // Gives both ends of a horizontal edge as x, y, x, y. The callers drop the last y, as it equals
  // the first.
  const edge = (half: number, y: number) => [MIDDLE - half, y, MIDDLE + half, y];
  const [left, top, right] = edge(backHalf + 18, backY - 8);
  const [frontLeft, front, frontRight] = edge(frontHalf + 22, frontY + 12);
  const mat = `M${left} ${top} H${right} L${frontRight} ${front} H${frontLeft} z`;
  return (
    <>
      {[-1, 1].map((side) => (
        <rect key={side} x={MIDDLE + side * (backHalf + 14) - 5} y={backY - 92} width="10" height="90" class="post" />
      ))}
      {ROPES.map((up) => (
        <path key={up} class="rope" d={`M${left} ${backY - up} H${right}`} />
      ))}
      <path d={mat} class="mat" />
      <ellipse cx={MIDDLE} cy={(backY + frontY) / 2 + 4} rx="118" ry="34" class="emblem" />
      <path class="apron" d={`M${frontLeft} ${front} H${frontRight} V${APRON_Y + 22} H${frontLeft} z`} />
      {range(-2, 2).map((star) => (
        <path key={star} class="star" transform={`translate(${MIDDLE + star * 108} ${APRON_Y - 14})`} d={STAR} />
      ))}
    </>
  );
}

/**
 * A separate layer from `RingBehind`, because the wrestlers in the ring have to be painted between
 * the two.
 */
function RingInFront() {
  const { frontY, frontHalf, backHalf, backY } = MAT;
  const x = frontHalf + 18;
  return (
    <g class="tr-front">
      {ROPES.map((up) => (
        <g key={up}>
          {[-1, 1].map((side) => (
            <path
              key={side}
              class="rope"
              d={`M${MIDDLE + side * (backHalf + 14)} ${backY - up} L${MIDDLE + side * x} ${frontY + 4 - 1.15 * up}`}
            />
          ))}
          <path class="rope near" d={`M${MIDDLE - x} ${frontY + 4 - 1.15 * up} H${MIDDLE + x}`} />
        </g>
      ))}
      {[-1, 1].map((side) => (
        <rect key={side} x={MIDDLE + side * x - 7} y={frontY - 96} width="14" height="112" class="post" />
      ))}
    </g>
  );
}

/**
 * Ten corners, 36 degrees apart, alternate between reach 17 and 7 and so give five points. The
 * first is at `0.0 -17.0`, straight up. `RingBehind` stands above this constant but reads it only
 * when it renders, after the module has loaded.
 */
const STAR = range(0, 9)
  .map((corner) => {
    const angle = (corner * Math.PI) / 5 - Math.PI / 2;
    const reach = corner % 2 ? 7 : 17;
    return `${corner ? 'L' : 'M'}${(reach * Math.cos(angle)).toFixed(1)} ${(reach * Math.sin(angle)).toFixed(1)}`;
  })
  .join(' ');

/** The ring from the front, and the board in its owners' colours beside it. */
export function FlatView({ state, view }: { state: RingState; view: RingView }) {
  const { feat, winner, w } = view;
  const places = spots(view);
  const count = (where: string) => w.filter((one) => one.where === where).length;
  // A splash aims at a fixed spot on the mat, any other feat at its last victim. With no feat or
  // no victims the index is -1 and the target stays undefined.
  const target = feat?.kind === 'splash' ? onMat(0, 0.5) : places[feat?.victims.at(-1) ?? -1];
  // Whoever is nearer covers whoever is farther; the keys keep each figure's own element.
  const order = [...w.keys()].sort((a, b) => (places[a]?.y ?? 0) - (places[b]?.y ?? 0));
  const figure = (seat: number) => {
    const spot = places[seat];
    // With five or more wrestlers only one keeps the whole name: the winner, or until there is
    // one, whoever is throwing.
    const named = w.length <= MOST_NAMED || seat === (winner ?? state.cur);
    const { where = 'ring', rungs = 0 } = w[seat] ?? {};
    const look = classes(
      winner === seat && 'wins',
      winner !== null && winner !== seat && 'claps',
      winner === null && !state.over && state.cur === seat && 'up',
    );
    // A seat without a place draws nothing.
    return (
      spot && (
        <Wrestler
          key={seat}
          name={named ? nameOf(state, seat) : shortName(state, seat)}
          color={colorOf(state, seat)}
          {...{ spot, where, rungs, feat, seat, target, look }}
        />
      )
    );
  };
  // `order` is already sorted from far to near, and filtering keeps that, so both groups overlap
  // correctly among themselves.
  const inside = order.filter((seat) => w[seat]?.where === 'ring');
  return (
    <div class={classes('lk-duo board-last tr-flat', view.sd && 'death')}>
      <img class="tr-hall" src="./top-rope-tumble-assets/backdrop.webp" alt="" />
      <svg class="tr-ring" viewBox={VISIBLE} role="img" aria-label="The ring">
        <RingBehind />
        {inside.map(figure)}
        <RingInFront />
        {order.filter((seat) => w[seat]?.where !== 'ring').map(figure)}
        {winner !== null &&
          CONFETTI.map((strip) => (
            <rect
              key={strip}
              class="tr-strip"
              x={(strip * 97) % PICTURE.width}
              width="5"
              height="10"
              style={{
                animationDelay: `${-((strip * 37) % 40) / 10}s`,
                fill: ['#ffd400', '#ff2f8f', '#fff', '#4fb4ff'][strip % 4],
              }}
            />
          ))}
      </svg>
      <div class="tr-aside">
        <Corners state={state} big />
        <p class="lk-said tr-key">
          <span>
            {count('ring')} in the ring{count('side') > 0 && ` · ${count('side')} ringside`}
          </span>
          <b class="ropes">ROPES</b>
          <b class="line">25 CLOTHESLINE</b>
          <b class="splash">BULL BODY SPLASH</b>
        </p>
      </div>
    </div>
  );
}
