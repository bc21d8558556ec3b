/*
 * Lays out the panels around the board during play: the score with its bar, the gust's notice, a
 * card for each player and the test board. Two sources feed it: the game's state gives names,
 * rounds and darts, and the studio's signals give what changes between darts, such as the share of
 * paint. The board itself is passed in, so the same panels serve the flat and the 3D view.
 */
import type { ComponentChildren } from 'preact';
import { VISIT_DARTS } from '../../../../common/dart';
import { classes } from '../../../../ui/classes';
import type { Page } from '../../frame';
import { TestBoard } from '../../frame/controls';
import { PlayerCard } from '../../frame/duel';
import { SIDES } from '../look';
import meta from '../meta.json';
import { SEATS, type Seat, type State } from '../state';
import type { Studio } from '../studio';
import { numberFill, testBedFill } from './board';

/**
 * Keeps one decimal even for whole numbers, so 12 reads 12.0%.
 */
export const share = (percent: number): string => `${percent.toFixed(1)}%`;

/**
 * Takes a plain number, and treats whatever isn't 0 as seat 1.
 */
export const Swatch = ({ seat }: { seat: number }) => (
  <svg class="bl-swatch" viewBox="0 0 20 27" aria-hidden="true">
    <path d="M10 21Q1 16 1 9.5A9 9 0 0 1 19 9.5Q19 16 10 21L13 25H7Z" fill={SIDES[seat ? 1 : 0].colour} />
    <path d="M4.5 10A6 6 0 0 1 8 4.5" fill="none" stroke="#fff" stroke-width="2" stroke-linecap="round" />
  </svg>
);

function Player({ seat, state, percent }: { seat: Seat; state: State; percent: number }) {
  const { turn, darts, names } = state;
  // Only the player who is up gets the darts of the visit. Their status counts the next dart, so
  // with one thrown it says DART 2, and once the visit is full it shows the share as the waiting
  // player's does.
  const up = seat === turn;
  return (
    <PlayerCard
      seat={seat}
      name={names[seat] ?? ''}
      shades={SIDES[seat]}
      badge={<Swatch seat={seat} />}
      up={up}
      waiting={!up}
      darts={up ? darts : []}
      status={
        up && darts.length < VISIT_DARTS
          ? `THROWING · DART ${darts.length + 1} OF ${VISIT_DARTS}`
          : `${share(percent)} OF THE BOARD`
      }
    />
  );
}

interface HudProps {
  page: Page;
  state: State;
  studio: Studio;
  /** The board, or the room for it in the 3D view. */
  board: ComponentChildren;
}

export function Hud({ page, state, studio, board }: HudProps) {
  // Reading the signals here makes the panels render again when the studio sets them. This
  // coverage is the running count, not the final one in the state.
  const coverage = studio.coverage.value;
  const targets = studio.targets.value;
  const gust = studio.gust.value;
  // The round shown is held to the number of rounds, in case the state counts one further.
  const { round, rounds, names } = state;
  return (
    <div class={classes('pl-hud bl-hud', state.revealing && 'revealing')}>
      <header class="pl-panel bl-score">
        <p class="pl-kicker">{`${meta.title} · Round ${Math.min(round, rounds)} / ${rounds}`}</p>
        {SEATS.map((seat) => (
          <div key={seat} class={`bl-share side${seat}`} style={{ color: SIDES[seat].colour }}>
            <b>{share(coverage[seat])}</b>
            <span>{names[seat]?.toUpperCase()}</span>
          </div>
        ))}
        <div class="bl-bar">
          {SEATS.map((seat) => (
            <i key={seat} style={{ width: `${coverage[seat]}%`, background: SIDES[seat].colour }} />
          ))}
        </div>
      </header>
      {board}
      {gust !== 0 && <p class="bl-gust">{gust > 0 ? 'GUST OF WIND  →→→' : '←←←  GUST OF WIND'}</p>}
      {SEATS.map((seat) => (
        <Player key={seat} seat={seat} state={state} percent={coverage[seat]} />
      ))}
      <TestBoard
        page={page}
        fill={(bed) => testBedFill(targets, bed)}
        numberFill={(number) => numberFill(targets, number)}
      />
    </div>
  );
}
