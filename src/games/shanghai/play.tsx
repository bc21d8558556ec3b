/*
 * Draws the Shanghai game's screen from a `ShanghaiState`, without changing it or scoring
 * anything. `Play` passes the newest state through `useCalled` and takes the round, the visit and
 * the beds still missing from the result, so the board, the lanterns and the cards agree on one
 * state. `Cards` puts that state through `useTrailing` once more for what surrounds the scores.
 * The rules stay in `logic`; the lanterns, for instance, are only the reverse of `bedsMissing`.
 */
import './shanghai.css';
import { Star } from 'lucide';
import type { ComponentChildren } from 'preact';
import { angleOf, BED_RADIANS, type Bed, sectorPath } from '../../common/board';
import { shotLabel } from '../../common/dart';
import { hyphenated } from '../../common/names';
import { range } from '../../common/numbers';
import { classes } from '../../ui/classes';
import { bedColour, Dartboard } from '../../ui/dartboard';
import { Icon } from '../../ui/icon';
import { Score, Trailing, useTrailing } from '../../ui/trailing';
import { VisitSlots } from '../../ui/visit-slots';
import { useCalled } from '../classic/called';
import { bedsMissing, LUCKY_ROUND, ROUNDS, type ShanghaiState, thrower, visitTotal } from './logic';

/**
 * In order of multiplier: `Play` takes index + 1 as the multiplier, so a new order would light the
 * wrong lantern.
 */
const BED_NAMES = ['SINGLE', 'DOUBLE', 'TREBLE'];
const BOARD = { bull: 4, outerBull: 9, innerSingle: 46, treble: 54, outerSingle: 76, double: 84 };
const BOARD_RIM = 104;

const litColour = ({ multiplier }: Bed) => (multiplier === 1 ? '#ffe3a1' : '#f0362f');
/**
 * The added `30` is a hex alpha, 48 of 255 or about 19%, which needs `bedColour` to give a
 * six-digit hex colour.
 */
const dimColour = (bed: Bed) => `${bedColour(bed)}30`;

/** The board in the dark, with a beam on the number to hit. */
function Target({ round }: { round: number }) {
  // Singles, doubles and trebles of the round's number all light up, since each of them counts as
  // a hit. The beam is drawn centred on angle zero and then turned to the number.
  const fill = (bed: Bed) => (bed.segment === round ? litColour(bed) : dimColour(bed));
  return (
    <Dartboard class="sh-board" radii={BOARD} rim={BOARD_RIM} fill={fill} wire="#070303">
      <path
        class="sh-beam"
        d={sectorPath(BOARD.outerBull, BOARD_RIM - 1, -BED_RADIANS / 2, BED_RADIANS / 2)}
        style={{ rotate: `${angleOf(round)}rad` }}
      />
    </Dartboard>
  );
}

/**
 * In round 8 the numbers 1 to 7 are `done`, 8 is `now`, and later ones have no class. The last
 * round stays `now` when the game is over, as the rules don't count beyond it.
 */
function Rounds({ round }: { round: number }) {
  const lucky = round === LUCKY_ROUND;
  return (
    <>
      <header class="sh-top">
        <p class="pl-kicker">{lucky ? 'SHANGHAI · LUCKY 8 · DOUBLE POINTS' : 'SHANGHAI'}</p>
        <h1>
          Round {round} <small>of {ROUNDS}</small>
        </h1>
      </header>
      <ol class="sh-rounds">
        {range(1, ROUNDS).map((number) => (
          <li key={number} class={classes(number < round && 'done', number === round && 'now')}>
            {number}
          </li>
        ))}
      </ol>
    </>
  );
}

/**
 * Without children there is no label, as in `Street`; the drawing itself is hidden from screen
 * readers.
 */
function Lantern({ lit, children }: { lit: boolean; children?: ComponentChildren }) {
  return (
    <li class={classes('sh-lantern', lit && 'lit')}>
      <svg viewBox="0 0 100 124" aria-hidden="true">
        <path class="cord" d="M50 0V14M50 100V108M45 122L48 108H52L55 122M50 108V124" />
        <ellipse class="paper" cx="50" cy="57" rx="48" ry="39" />
        <path
          class="ribs"
          d="M40 19C4 36 4 78 40 95M60 19C96 36 96 78 60 95M45 18C26 38 26 76 45 96M55 18C74 38 74 76 55 96"
        />
        <path class="caps" d="M34 13H66V22H34ZM34 92H66V101H34Z" />
      </svg>
      {children && <span>{children}</span>}
    </li>
  );
}

/** The street on the night of a win. */
export const Street = () => (
  <ul class="sh-street">
    {range(1, 4).map((number) => (
      <Lantern key={number} lit />
    ))}
  </ul>
);

function Cards({ state }: { state: ShanghaiState }) {
  const painted = useTrailing(state);
  // Every player level at the top gets a star, but nobody does while the best score is 0.
  const top = Math.max(...painted.players.map(({ score }) => score));
  return (
    <div class={classes('sh-cards', state.players.length > 4 && 'tight')}>
      {painted.players.map(({ name, score, darts, rounds }, seat) => {
        const up = seat === painted.cur;
        // A visit joins `rounds` only with its last dart, so the thrower's points come from the
        // visit in play. In round 3 with seat 1 up, seat 0 has an entry at index 2, while seat 2
        // has just two entries and shows its darts instead. A visit worth nothing is 0, not
        // undefined, and reads +0.
        const thisRound = up ? visitTotal(painted) : rounds[painted.round - 1];
        // Keyed by seat, because two players may share a name. The score comes from `state` rather
        // than `painted`, hence the `?.` for a seat that only `painted` has.
        return (
          <div key={seat} class={classes('pl-panel sh-card', up && 'up')}>
            <h2>
              <span>{hyphenated(name)}</span>
              {score === top && top > 0 && <Icon of={Star} />}
            </h2>
            <Score value={state.players[seat]?.score} />
            <p class="pl-label">{thisRound === undefined ? `${darts} DARTS` : `+${thisRound} THIS ROUND`}</p>
          </div>
        );
      })}
    </div>
  );
}

export function Play({ state: newest, children }: { state: ShanghaiState; children: ComponentChildren }) {
  const state = useCalled(newest);
  const { round, visit } = state;
  const lucky = round === LUCKY_ROUND;
  // With the single and treble hit this is [2], which leaves only DOUBLE dark. A finished visit
  // empties `visit` and darkens all three, but a Shanghai keeps its visit, so they stay lit.
  const missing = bedsMissing(state);
  return (
    <main class={classes('pl-hud sh', lucky && 'lucky')}>
      <Trailing>
        <Rounds round={round} />
      </Trailing>
      <div class="sh-stage">
        <div class="sh-scene">
          <Trailing>
            <Target round={round} />
          </Trailing>
          <div class="sh-aim">
            <Trailing>
              <p>{`${thrower(state).name.toUpperCase()} · AIM FOR${lucky ? ' · DOUBLE POINTS' : ''}`}</p>
              <strong key={round}>{round}</strong>
            </Trailing>
            <VisitSlots darts={visit.map(({ d, hit }) => ({ label: shotLabel(d), look: hit ? 'hit' : 'miss' }))} />
          </div>
          <ul class="sh-lanterns">
            <Trailing>
              {BED_NAMES.map((name, index) => (
                <Lantern key={name} lit={!missing.includes(index + 1)}>
                  {name} <b>{round}</b>
                </Lantern>
              ))}
            </Trailing>
          </ul>
        </div>
      </div>
      <Cards state={state} />
      {children}
    </main>
  );
}
