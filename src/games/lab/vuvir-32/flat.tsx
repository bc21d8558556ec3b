/*
 * Draws the 2D harbour: the lights board beside a sign and an SVG of the water. `Harbour` turns
 * scores into x positions with one scale, and the boats, posts, buoy and sandbank all use it, so a
 * boat on 40 lies at the post of 40. The Tide, Golds and lit posts come from the state, while
 * boats, gains and the winner come from the view, which the events move along. `FlatView` puts the
 * parts together and adds confetti for a winner.
 */
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Instant, Trailing } from '../../../ui/trailing';
import { Confetti } from '../kit/confetti';
import { classify, golds, litBerths, POINTS } from './berths';
import { LightsBoard } from './lights-board';
import { lightsShown } from './logic';
import type { Berth, HarbourState } from './state';
import { colorOf, type HarbourView, leftText, RESULT_COLOR } from './view';

/**
 * The even scores from 2 to 40 and 50, the same ones that `classify` counts as bronze or better.
 */
const BERTHS = [...range(1, 20).map((half) => 2 * half), 50];
/**
 * The one bronze berth that gets a tall post with its number.
 */
const NUMBERED = 50;
/** The strip goes from 0 on the left to a little beyond the Tide. */
const LEFT_EDGE = 40;
/**
 * With the left edge at 40 the scale ends at 560, inside the 600 units of the picture.
 */
const LENGTH = 520;
/**
 * A lower Tide does not stretch the scale further: a Tide of 59 is drawn on a span of 60 + 6 = 66.
 */
const LEAST_TIDE = 60;
/**
 * Keeps the buoy of the Tide clear of the right end.
 */
const BEYOND = 6;
/**
 * Where every boat aground lies, between the last lost score, 1, and the first berth, 2. A score
 * below zero needs such a place too.
 */
const SANDBANK = 1.5;
/** Each seat keeps to its own lane, the first nearest to the quay. */
const LANES = [238, 214, 193, 174];
/**
 * The height of the quay's edge. Posts, sand and stone all start from it, so they move together.
 */
const QUAY = 270;
const HORIZON = 118;

const WAVES = range(0, 4);
/**
 * One repeat is a crest and a trough, `width` units long, since `t` mirrors the curve before it.
 * Nearer rows have longer waves. The repeats fill the 3200 units from -1300 to 1900: row 0 is 26
 * wide and needs 124.
 */
const wave = (row: number): string => {
  const width = 26 + 9 * row;
  return `M-1300 0${`q${width / 4}-3.4 ${width / 2} 0t${width / 2} 0`.repeat(Math.ceil(3200 / width))}`;
};

const Gull = () => (
  <g class="gull">
    <path fill="#fff" stroke="#7d8794" stroke-width=".7" d="M-8 0q1-6 7-6 2-4 5-3.6 3 .4 3 3-0 5-6 7-6 1.6-11 1z" />
    <path fill="#f2a43a" d="M7-8l5 1.5-5 1.2z" />
    <circle cx="4.8" cy="-7.6" r=".8" fill="#1b1d24" />
    <path stroke="#f2a43a" stroke-width="1" d="M-2 1v3M2 .5v3.5" />
  </g>
);

/** Sails to the left, with its waterline on the origin. */
function Boat({ seat, smokes }: { seat: number; smokes: boolean }) {
  // Pennant, funnel and stripe carry the seat's colour, which tells the boats apart.
  const color = colorOf(seat);
  return (
    <g class="tug" stroke-linejoin="round">
      {smokes && (
        <g class="smoke">
          {range(0, 3).map((puff) => (
            <circle key={puff} cx="13" cy="-42" r="5" style={{ '--n': puff }} />
          ))}
        </g>
      )}
      <path stroke="#4a3a34" stroke-width="1.4" d="M27-12v-26" />
      <path class="pennant" fill={color} d="M27-38l19 6.5-19 6.5z" />
      <path fill="#e9dcc0" stroke="#6d5b4b" stroke-width=".8" d="M-13-11l2-17h20v17z" />
      <path fill="#a33f32" d="M-15-31h27l-1 4h-26z" />
      <path fill="#ffe08a" d="M-9.5-25h6v7h-6.6zM-.8-25h6.8v7h-6.8z" />
      <path fill={color} d="M11-40h7l1 29h-9z" />
      <path fill="#26222b" d="M10.5-42h8v6h-8z" />
      <path fill="#27344f" d="M-35-17C-33-4-27 5-20 8H25C31 4 34-5 35-14L18-10H-16z" />
      <path fill="none" stroke={color} stroke-width="3.6" stroke-linecap="round" d="M-34-16L-16-9.5H18L34-13.5" />
      {[-14, 0, 14].map((x) => (
        <circle key={x} cx={x} cy="-1.5" r="3.4" fill="none" stroke="#12141c" stroke-width="2.2" />
      ))}
    </g>
  );
}

interface PostProps {
  berth: number;
  result: Berth;
  x: number;
  lit: boolean;
  /** Units between two numbered berths. */
  room: number;
}

/**
 * Gold gets the highest post, silver and 50 a middling one, both with lamp and number. Other
 * bronze berths are bare stumps, as a number every two points would not fit.
 */
function Post({ berth, result, x, lit, room }: PostProps) {
  const tall = result !== 'bronze' || berth === NUMBERED;
  // Measured upwards from the quay, so it is negated wherever it becomes a y.
  const height = result === 'gold' ? 66 : tall ? 40 : 11;
  return (
    <g class={classes('post', result, lit && 'lit')} transform={`translate(${x} ${QUAY})`}>
      <path class="pole" d={`M0 6V${-height}`} />
      {tall && (
        <>
          <circle class="halo" cy={-height} r={result === 'gold' ? 17 : 10} />
          <circle class="lamp" cy={-height} r={result === 'gold' ? 7.5 : 4.5} />
          <text y={result === 'gold' ? 35 : 28} font-size={Math.min(34, room * (result === 'gold' ? 0.66 : 0.5))}>
            {berth}
          </text>
        </>
      )}
    </g>
  );
}

/** What has just come to rest tells its points over the boat. */
const Gain = ({ result }: { result: Berth }) => (
  <g class="gain" style={{ fill: RESULT_COLOR[result] }}>
    {result === 'gold' &&
      range(0, 11).map((ray) => <path key={ray} class="ray" d="M0-30V-44" transform={`rotate(${30 * ray})`} />)}
    <text class="lk-gain" y="-56">
      {POINTS[result] ? `+${POINTS[result]}` : '0'}
    </text>
  </g>
);

function Harbour({ state, view }: { state: HarbourState; view: HarbourView }) {
  const { tide } = state;
  const { sails: underWay, moored, arrival, winner } = view;
  // The scale depends on the Tide, so all posts shift when a new Tide comes.
  const span = Math.max(tide, LEAST_TIDE) + BEYOND;
  // Scores outside the span are held at its ends, so one below zero gives 40. On a span of 66, 32
  // lands on 292 and 40 on 355. That makes `room` 63, and a Gold's number gets the full size of
  // 34; a span of 106 leaves 39, and the number shrinks to about 26.
  const at = (score: number): number => Math.round(LEFT_EDGE + (LENGTH * Math.min(span, Math.max(0, score))) / span);
  const lit = !state.over && lightsShown(state) ? litBerths(state.rem, state.fav) : [];
  // SVG paints later elements on top. In reverse order the first seat, whose lane is nearest to
  // the quay, covers the boats behind it.
  const seats = state.players.map((_, seat) => seat).reverse();
  return (
    <svg class="vh-harbour" viewBox="0 0 600 316" role="img" aria-label="Harbour">
      <defs>
        <linearGradient id="vh-sky" x2="0" y2="1">
          <stop offset=".55" stop-color="#3a2450" />
          <stop offset=".8" stop-color="#b0486a" />
          <stop offset=".93" stop-color="#f58a4d" />
          <stop offset="1" stop-color="#ffd27a" />
        </linearGradient>
        <linearGradient id="vh-sea" x2="0" y2="1">
          <stop stop-color="#f0a060" />
          <stop offset=".1" stop-color="#8a5f78" />
          <stop offset=".45" stop-color="#235a74" />
          <stop offset="1" stop-color="#0e3a52" />
        </linearGradient>
        <pattern id="vh-stone" width="46" height="24" patternUnits="userSpaceOnUse" y={QUAY}>
          <path fill="#655a66" d="M0 0h46v24H0z" />
          <path fill="#73677099" d="M1.5 1.5h28v9.5h-28zM32 1.5h14v9.5H32zM-8 13h22v9.5H-8zM16 13h28v9.5H16z" />
        </pattern>
      </defs>
      <path fill="url(#vh-sky)" d={`M-1300-900H1900V${HORIZON + 1}H-1300z`} />
      <circle class="sun" cx="420" cy={HORIZON - 6} r="44" />
      <path
        fill="#5a3358"
        transform={`translate(0 ${HORIZON - 95})`}
        d="M-1300 96V84q220-30 430-8t420-10 330 14l60-8 70 14h60l40 10zM470 96l60-12 70-2 110-20 190 16 330-22 670 30v10z"
      />
      <path fill="url(#vh-sea)" d={`M-1300 ${HORIZON}H1900V900H-1300z`} />
      <g class="glitter">
        {range(0, 8).map((streak) => (
          <path
            key={streak}
            d={`M${376 + 3 * streak + ((streak * 17) % 13)} ${HORIZON + 5 + 10 * streak}h${84 - 5 * streak}`}
          />
        ))}
      </g>
      {WAVES.map((row) => (
        <g key={row} transform={`translate(0 ${HORIZON + 18 + 21 * row + 3 * row * row})`}>
          <path class="wave" style={{ '--n': row }} d={wave(row)} />
        </g>
      ))}
      <g key={tide} class="buoy" transform={`translate(${at(tide)} ${HORIZON + 34}) scale(1.35)`}>
        <g class="bobs">
          <path fill="#d8402f" d="M-13 4l6-26H7l6 26q-13 6-26 0z" />
          <path fill="#fff0d8" d="M-9.6-9l1.5-7H8l1.6 7z" />
          <circle cy="-35" r="16" fill="#fff4dc" stroke="#d8402f" stroke-width="3.5" />
          <text y="-29.5">{tide}</text>
        </g>
      </g>
      <path
        class="sand"
        d={`M-260 ${QUAY}Q-150 198-50 208Q20 214 ${at(SANDBANK)} 238Q${at(3)} 250 ${at(3)} ${QUAY}z`}
      />
      <path stroke="#c8322a" stroke-width="4" d="M14 222V146" />
      <path fill="#c8322a" d="M4 146h20l-10-17z" />
      {seats.map((seat) => {
        // A boat under way goes by `sails`, even if its seat has an entry in `moored`.
        const sails = seat === underWay?.seat;
        const rest = moored[seat];
        // With the sum hidden `rem` is null and the boat stays drawn at the Tide, so its place
        // does not give the score away.
        const spot = sails ? (underWay.rem ?? tide) : rest?.berth;
        // A boat still under way already counts as aground at 1 or less, so it heads for the
        // sandbank before its berth is told.
        const result = sails ? (spot !== undefined && spot <= 1 ? 'aground' : 'sails') : rest?.result;
        // A seat with neither a voyage nor a berth waits at 640, beyond the right edge of the 600
        // wide picture.
        const x = spot === undefined ? 640 : result === 'aground' ? at(SANDBANK) : at(spot);
        const look = classes('boat', result ?? 'away', winner === seat && 'wins');
        return (
          <g key={seat} class={look} style={{ transform: `translate(${x}px, ${LANES[seat]}px)` }}>
            <g class="bobs" style={{ '--n': seat }}>
              <Boat seat={seat} smokes={sails || winner === seat} />
              {result === 'open' && (
                <g transform="translate(-2 -36)">
                  <Gull />
                </g>
              )}
            </g>
            {arrival?.seat === seat && <Gain key={arrival.id} result={arrival.result} />}
          </g>
        );
      })}
      <path fill="url(#vh-stone)" d={`M-1300 ${QUAY}H1900V900H-1300z`} />
      <path fill="#a3948f" d={`M-1300 ${QUAY - 4}H1900v7H-1300z`} />
      {BERTHS.map((berth) => (
        <Post
          key={berth}
          berth={berth}
          result={classify(berth, state.fav)}
          x={at(berth)}
          lit={lit.includes(berth)}
          room={at(40) - at(32)}
        />
      ))}
    </svg>
  );
}

function Sign({ state, view }: { state: HarbourState; view: HarbourView }) {
  const { tide, fav, cur } = state;
  const berth = view.moored[cur];
  // Once moored, the berth is told in the colour of its result, also when the sum was hidden
  // during the visit.
  const left = berth ? String(berth.berth) : leftText(state, view);
  return (
    <div class="vh-sign">
      <div>
        <small>TIDE</small>
        <b key={tide}>{tide}</b>
      </div>
      <div class="left" style={{ '--tint': berth ? RESULT_COLOR[berth.result] : '#fff' }}>
        <small>{berth ? 'BERTH' : 'LEFT'}</small>
        <b>
          <Instant>{left}</Instant>
        </b>
      </div>
      <div class="gold">
        <small>GOLD</small>
        <b>{golds(fav).join(' · ')}</b>
      </div>
    </div>
  );
}

/**
 * The winner is a seat number, and seat 0 is falsy, so the confetti has to test for null.
 */
export function FlatView({ state, view }: { state: HarbourState; view: HarbourView }) {
  return (
    <div class="lk-duo vh-flat">
      <div class="vh-board">
        <Trailing>
          <LightsBoard state={state} />
        </Trailing>
      </div>
      <div class="vh-water">
        <Sign state={state} view={view} />
        <Trailing>
          <Harbour state={state} view={view} />
        </Trailing>
      </div>
      {view.winner !== null && <Confetti color={colorOf(view.winner)} />}
    </div>
  );
}
