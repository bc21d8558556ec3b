/*
 * Draws one player's card: the container with the treats held, the name, score and needs, and a
 * row of slots for the treats. `state` gives the players, skin and turn, while `view` gives the
 * stocks, scores and the passing moment to show. The treats are painted between the container's
 * back and front, so they seem to look out of it. An unpainted mark with `data-seat` inside the
 * container is what a flying treat measures to find its target.
 */
import { cutName } from '../../../../common/names';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { nameOf } from '../../kit/players';
import { SIZE_NAME, skinOf, TREATS } from '../logic';
import type { RidodezState } from '../state';
import { colorOf, GOLD, type RidodezView } from '../view';
import { CONTAINERS } from './containers';
import { Icon } from './icons';

const NAME_LETTERS = 12;
const NAME_WIDTH = 138;
/**
 * An estimated letter width as a share of the font size, used to fit the name without measuring
 * it.
 */
const LETTER_WIDTH = 0.74;
const LARGEST_NAME = 23;
/**
 * The sparks all sit at one point here and differ only in `--n`, which is left to the stylesheet.
 */
const SPARKS = range(0, 11).map((spark) => <circle key={spark} r="5" style={{ '--n': spark }} />);
/**
 * Twelve wedges, 30 degrees apart, that begin 34 from the middle and end at 110.
 */
const RAYS = range(0, 11).map((ray) => <path key={ray} d="M-8-34L0-110 8-34z" transform={`rotate(${30 * ray})`} />);
/**
 * Gives the corners of a star, outer and inner by turns, beginning straight up. For 5 points, 14
 * and 25 the list starts with `0.0 -25.0` and `8.2 -11.3`. There is no leading `M` or closing `z`,
 * so whoever uses it must add both.
 */
const burst = (points: number, inner: number, outer: number): string =>
  range(0, 2 * points - 1)
    .map((point) => {
      const radius = point % 2 ? inner : outer;
      const angle = (point * Math.PI) / points;
      return `${(radius * Math.sin(angle)).toFixed(1)} ${(-radius * Math.cos(angle)).toFixed(1)}`;
    })
    .join('L');
const BADGE = burst(12, 26, 34);
const STAR = burst(5, 14, 25);
/** Beside the star that counts full stockings, a score of three figures needs to be smaller. */
const SCORE = { alone: 62, besideStar: 46 };

/** What a player has collected, and what is still to come. */
export function Card({ state, view, seat }: { state: RidodezState; view: RidodezView; seat: number }) {
  const { skin, players, over, winner, cur } = state;
  const { treats, colors } = skinOf(state);
  const color = colorOf(state, seat);
  // The fallbacks here and below keep the card drawable when a seat has no entry.
  const held = view.stocks[seat] ?? [];
  const size = players[seat]?.size ?? 4;
  const name = cutName(nameOf(state, seat), NAME_LETTERS);
  // Eight letters still get the full 23, nine get about 20.7 and twelve about 15.5. An empty name
  // divides by zero, but the minimum then gives 23.
  const nameSize = Math.min(LARGEST_NAME, NAME_WIDTH / (LETTER_WIDTH * name.length));
  // The view holds one moment at a time, so only the card of its own seat reacts.
  const moment = view.moment?.seat === seat ? view.moment : null;
  const won = view.won && seat === winner;
  const fulls = view.fulls[seat] ?? 0;
  const score = view.scores[seat] ?? 0;
  const { back, front } = CONTAINERS[skin];
  // The turn mark goes when `state.over` is set, while winning and losing wait for `view.won`.
  const look = classes(
    'sf-card',
    moment?.kind,
    seat === cur && !over && 'up',
    won && 'won',
    view.won && !won && 'lost',
  );
  // Keying the container and the sparks by the moment's id builds them anew for each moment, so
  // their animations start from the beginning. Held treats fan out round the middle: three stand
  // at -20, 0 and 20, turned by -14, 0 and 14 degrees. The label keeps the uncut name.
  return (
    <svg class={look} viewBox="-3 -3 276 216" role="img" aria-label={nameOf(state, seat)} style={{ '--tint': color }}>
      <rect class="plate" width="270" height="210" rx="20" />
      {(moment?.kind === 'full' || won) && (
        <g class="rays" transform="translate(62 92)">
          <g>{RAYS}</g>
        </g>
      )}
      <g transform="translate(62 54) scale(0.84)">
        <g class="vessel" key={moment?.id} stroke="#1d0d10" stroke-width="3.5" stroke-linejoin="round">
          {back}
          {held.map((treat, place) => (
            <g
              key={treat}
              transform={`translate(${(place - (held.length - 1) / 2) * 20} ${place % 2 ? -16 : -10}) scale(0.82) rotate(${(place - (held.length - 1) / 2) * 14})`}
            >
              <Icon skin={skin} treat={treat} />
            </g>
          ))}
          {front}
          <g data-seat={seat}>
            <rect x="-2" y="-6" width="4" height="4" fill="none" stroke="none" />
          </g>
        </g>
      </g>
      {won && (
        <path
          class="crown"
          fill={GOLD}
          stroke="#7a4a00"
          stroke-width="4"
          stroke-linejoin="round"
          d="M30 34l-6-34 20 15L62-10l18 25 20-15-6 34z"
        />
      )}
      <text class="name" x="128" y="36" font-size={nameSize} fill={color}>
        {name}
      </text>
      <text class="score" x="126" y="95" font-size={fulls && score > 99 ? SCORE.besideStar : SCORE.alone}>
        {score}
      </text>
      {fulls > 0 && (
        <g class="fulls" transform="translate(238 68)">
          <path fill={GOLD} stroke="#7a4a00" stroke-width="3" stroke-linejoin="round" d={`M${STAR}z`} />
          <text y="8">{fulls}</text>
          <text class="word" y="37">
            full
          </text>
        </g>
      )}
      <text class="needs" x="128" y="121">
        needs <tspan fill={GOLD}>{size - held.length}</tspan>
      </text>
      <text class="size" x="128" y="142">
        {SIZE_NAME[size]}
      </text>
      {TREATS.map((treat) => (
        <g
          key={treat}
          class={classes('slot', held.includes(treat) && 'in')}
          transform={`translate(${33 + 51 * treat} 181)`}
        >
          <title>{treats[treat]}</title>
          <circle r="21.5" stroke={colors[treat]} />
          <g transform="scale(0.6)">
            <Icon skin={skin} treat={treat} />
          </g>
        </g>
      ))}
      {moment && (
        <g key={moment.id} class="sparks" transform="translate(62 50)">
          {SPARKS}
        </g>
      )}
      {moment?.prize && (
        <g transform="translate(92 70)">
          <g class="prize">
            <path fill={GOLD} stroke="#7a3c08" stroke-width="4" d={`M${BADGE}z`} />
            <text y="10">+{moment.prize}</text>
          </g>
        </g>
      )}
    </svg>
  );
}
