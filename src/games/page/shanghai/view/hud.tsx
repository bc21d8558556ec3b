/*
 * Lays a Shanghai game out as a head-up display: the number to aim for, a card for each player,
 * the tools, a test board and the notice that one dart would win at once. Hud takes the newest
 * state and wraps the aim, the test board and the notice in Trailing. Each card instead compares
 * that state with a trailing copy of its own, so one card draws on two moments of the game. In
 * flat mode the painted board from the game's scroll fills the middle.
 */
import type { Bed } from '../../../../common/board';
import { VISIT_DARTS } from '../../../../common/dart';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { Instant, Trailing, useTrailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard, Tools } from '../../frame/controls';
import type { ShanghaiGame } from '../game';
import { missingBed } from '../logic';
import { LUCKY_ROUND, ROUNDS, type State, TEMPLE } from '../state';
import { numeral } from '../words';
import { Board, daylight, Lantern } from './board';

const GOLD = '#f2c14e';
/**
 * Indexed by multiplier from 1 to 3; the blank entry only fills place 0.
 */
const BED_NAMES = ['', 'a single', 'a double', 'a treble'];

/** One dart from a Shanghai, once the board has caught up, and as long as the visit stands so. */
export function Near({ state, announced }: { state: State; announced: boolean }) {
  // The result serves as a multiplier from 1 to 3: it is matched with index + 1 in the list and
  // picks the name from BED_NAMES. With 2 missing, D is marked NEEDED while S and T read HIT.
  const missing = missingBed(state);
  if (!missing || !announced) return null;
  const { round } = state;
  const name = state.players[state.turn]?.name.toUpperCase();
  return (
    <div class="sg-near" role="status">
      <div>
        <small>One dart from</small>
        <b>SHANGHAI</b>
        <ol>
          {['S', 'D', 'T'].map((bed, index) => (
            <li key={bed} class={classes(index + 1 === missing && 'needed')}>
              <b>{`${bed}${round}`}</b>
              {index + 1 === missing ? 'NEEDED' : 'HIT'}
            </li>
          ))}
        </ol>
        <span>{`${name} needs ${BED_NAMES[missing]} ${round} to win instantly`}</span>
      </div>
    </div>
  );
}

/**
 * Being up outranks the position. Otherwise a player three stones short of the temple reads "3 TO
 * GO".
 */
function statusOf(stone: number, up: boolean): string {
  if (up) return 'THROWING';
  return stone === TEMPLE ? 'AT THE TEMPLE' : `${TEMPLE - stone} TO GO`;
}

export function Player({ seat, state }: { seat: number; state: State }) {
  // Highlights, status and hit colours follow this trailing copy, while the stone number and the
  // dart labels are read from the newest state. Mixing the two up would change what appears early
  // and what waits.
  const painted = useTrailing(state);
  const up = seat === painted.turn;
  // After the last dart of a visit the card stays marked as up, but its status goes back to the
  // distance left.
  const throwing = up && painted.darts.length < VISIT_DARTS;
  const alone = painted.players.length === 1;
  // Whoever throws alone still sees the last visit when it is their turn again.
  const shownIn = ({ players, turn, darts }: State) =>
    seat === turn && !(alone && !darts.length) ? darts : (players[seat]?.last ?? []);
  // Four or more cards are narrow, so a miss shrinks to one letter. Hud sets its "many" class at
  // the same count.
  const labelOf = (label?: string) => (label === 'MISS' && painted.players.length > 3 ? 'M' : label);
  // Marks the seat before the one that is up, wrapping round: with four players and turn 0, (0 ||
  // 4) - 1 gives seat 3. A lone player would match too, which the check on up prevents.
  const threw = !up && seat === (painted.turn || painted.players.length) - 1;
  const player = painted.players[seat];
  // The trailing copy may not know this seat. The return has to stay below useTrailing, since
  // hooks must run in the same order on every render.
  if (!player) return null;
  return (
    <li class={classes('pl-panel', up && 'up', threw && 'threw')}>
      <Lantern seat={seat} />
      <span>
        <Fit>{player.name.toUpperCase()}</Fit>
        <small>{statusOf(player.stone, throwing)}</small>
      </span>
      <p>
        <small>Stone</small>
        <b>
          <Instant>{state.players[seat]?.stone || '—'}</Instant>
        </b>
      </p>
      <ol>
        {range(0, VISIT_DARTS - 1).map((place) => (
          <li key={place} class={classes(!!shownIn(painted)[place]?.hit && 'hit')}>
            <Instant>
              {labelOf(shownIn(state)[place]?.label) ?? (up && place === shownIn(state).length ? '•' : '')}
            </Instant>
          </li>
        ))}
      </ol>
    </li>
  );
}

function Aim({ round }: { round: number }) {
  const part = daylight(round).toUpperCase();
  return (
    <header class="pl-panel sg-aim">
      <i>
        {round}
        <small>{numeral(round)}</small>
      </i>
      <div>
        <p class="pl-kicker">
          {round === LUCKY_ROUND ? 'LUCKY 8 · DOUBLE MOVES' : `ROUND ${round} OF ${ROUNDS} · ${part}`}
        </p>
        <h1>{`AIM FOR ${round}`}</h1>
        <small>Single ×1 · Double ×2 · Treble ×3 · Miss all three and the serpent strikes</small>
      </div>
    </header>
  );
}

/** How the test board shows the round's number. */
export const targetLook = (round: number) => ({
  // Bed and number use the same comparison, so in round 7 both the beds of 7 and its numeral turn
  // gold.
  fill: ({ segment, dark }: Bed) => (segment === round ? GOLD : dark ? '#1a1114' : '#2b1c20'),
  numberFill: (segment: number) => (segment === round ? GOLD : '#ffffff60'),
});

interface HudProps {
  page: Page;
  game: ShanghaiGame;
  state: State;
  sponsor: string;
  /** No 3D valley lies behind. */
  flat: boolean;
}

/**
 * The notice counts as announced only while nearVisit holds the very array in state.darts. The
 * comparison is by identity, so an equal copy of the darts would not show it.
 */
export function Hud({ page, game, state, sponsor, flat }: HudProps) {
  const { round, players } = state;
  return (
    <div class={classes('pl-hud sg-hud', flat && 'flat')}>
      <Trailing>
        <Aim round={round} />
      </Trailing>
      <div class="sg-room scene-room">
        {flat && <Board scroll={game.scroll} names={players.map(({ name }) => name)} />}
      </div>
      <ol class={classes('sg-players', players.length > 3 && 'many')} style={{ '--cards': players.length }}>
        {players.map((_, seat) => (
          <Player key={seat} seat={seat} state={state} />
        ))}
      </ol>
      <div class="sg-more">
        {sponsor && (
          <aside class="pl-panel sg-sponsor">
            <small class="pl-label">Sponsored</small>
            {sponsor}
          </aside>
        )}
        <Tools page={page} />
      </div>
      <Trailing>
        <TestBoard page={page} {...targetLook(round)} />
      </Trailing>
      <Trailing>
        <Near state={state} announced={game.nearVisit.value === state.darts} />
      </Trailing>
    </div>
  );
}
