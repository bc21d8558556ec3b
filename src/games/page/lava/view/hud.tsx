/*
 * Lays out the screen during play: heading, the numbers to avoid, the board, both player cards,
 * and the tools with a test board. State comes in from the top, and the cards, the avoid panel and
 * the lava board each pass it through the trailing hook. The heading reads the state directly, so
 * the two can differ for a moment.
 */
import { VISIT_DARTS } from '../../../../common/dart';
import { Trailing, useTrailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard, Tools } from '../../frame/controls';
import { PlayerCard, shaded } from '../../frame/duel';
import { avoidedBy, countText } from '../logic';
import { SIDES } from '../look';
import meta from '../meta.json';
import { other, SEATS, type Seat, type State } from '../state';
import { LavaBoard, numberFill, testBedFill } from './board';
import { Gem, Lives } from './gem';

/**
 * The state holds the darts of the current visit alone, so the seat that is not up has none.
 */
const dartsOf = (seat: Seat, { turn, darts }: State) => (seat === turn ? darts : []);

/**
 * Throwing comes first, so a player on the last life sees the dart count while darts remain: with
 * one thrown, it reads dart 2. A thrower with several lives and no darts left gets false, which
 * renders nothing.
 */
function statusOf(seat: Seat, { turn, darts, lives }: State) {
  if (seat === turn && darts.length < VISIT_DARTS) return `THROWING · DART ${darts.length + 1} OF ${VISIT_DARTS}`;
  return lives[seat] === 1 ? <b class="lv-last">LAST LIFE</b> : seat !== turn && 'WAITING';
}

function Player({ seat, state }: { seat: Seat; state: State }) {
  // The card is drawn from the trailing state, except for the newest darts, which come from the
  // current one.
  const painted = useTrailing(state);
  return (
    <PlayerCard
      seat={seat}
      name={painted.names[seat] ?? ''}
      shades={SIDES[seat]}
      badge={<Gem seat={seat} />}
      up={seat === painted.turn}
      waiting={seat !== painted.turn}
      darts={dartsOf(seat, painted)}
      newest={dartsOf(seat, state)}
      status={statusOf(seat, painted)}
    >
      <Lives seat={seat} left={painted.lives[seat]} most={painted.house.lives} />
    </PlayerCard>
  );
}

function Avoid({ state }: { state: State }) {
  const { turn, lava, names } = useTrailing(state);
  // These are the opponent's numbers, so the tiles take the other seat's colours while the heading
  // keeps those of the player up.
  const numbers = avoidedBy(turn, lava);
  return (
    <section class="pl-panel lv-avoid" style={shaded(SIDES[turn])}>
      <h2>
        <span>{names[turn]?.toUpperCase()}</span> AVOID <small>Opponent’s lava</small>
      </h2>
      {numbers.length ? (
        <ul style={{ ...shaded(SIDES[other(turn)]), '--tiles': Math.max(4, numbers.length) }}>
          {numbers.map((number) => (
            <li key={number}>
              {number}
              <i>{countText(lava[number]?.left ?? 0)}</i>
            </li>
          ))}
        </ul>
      ) : (
        <p>No lava · free throw</p>
      )}
    </section>
  );
}

/**
 * When flat is false an empty room element stands where the flat board would be.
 */
export function Hud({ page, state, flat }: { page: Page; state: State; flat: boolean }) {
  const { round, suddenDeath, lava } = state;
  return (
    <div class="pl-hud lv-hud">
      <header class="lv-head">
        <p class="pl-kicker">{meta.title}</p>
        <h1>{`ROUND ${round}`}</h1>
        {suddenDeath && <b class="lv-pill">SUDDEN DEATH</b>}
      </header>
      <Avoid state={state} />
      {flat ? <LavaBoard state={state} /> : <div class="lv-room scene-room" />}
      {SEATS.map((seat) => (
        <Player key={seat} seat={seat} state={state} />
      ))}
      <Tools page={page} />
      <Trailing>
        <TestBoard
          page={page}
          fill={(bed) => testBedFill(lava, bed)}
          numberFill={(number) => numberFill(lava, number, '#ffffffb0')}
        />
      </Trailing>
    </div>
  );
}
