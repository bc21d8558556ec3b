/*
 * Draws what surrounds the scroll on the flat page: the title, where the players are chosen, and
 * the panel beside the board during play. The title writes straight into the frame's line-up,
 * whose count marks the chosen tile, and its button starts the frame. The panel lays out the state
 * it is handed and asks the game itself just for the visit announced as near.
 */
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { NameFields, SheetButton } from '../../../../ui/sheet';
import { Trailing } from '../../../../ui/trailing';
import { Tools } from '../../frame/controls';
import type { Page } from '../../frame/roads';
import type { ShanghaiGame } from '../game';
import { LUCKY_ROUND, ROUNDS, type State } from '../state';
import { daylight, Lantern } from '../view/board';
import { Near, Player } from '../view/hud';
import { numeral } from '../words';

/**
 * Offers one tile for each player count that the page's seats allow: least 1 and most 4 make four
 * tiles. `range` includes its end, so `range(0, players - 1)` draws one lantern per player.
 * Default names serve as placeholders and are not written into the typed ones.
 */
export function Title({ page: { frame } }: { page: Page }) {
  const { lineUp, page } = frame;
  const { least, most } = page.seats;
  const count = lineUp.count.value;
  return (
    <section class="sf-title">
      <p class="sf-brand">PLIX GAMES</p>
      <div>
        <header>
          <i class="sg-seal">上海</i>
          <h1>SHANGHAI</h1>
          <p>SERPENTS &amp; BAMBOO LADDERS</p>
        </header>
        <strong>THROW TO START</strong>
        <div class="sf-tiles">
          {range(least, most).map((players) => (
            <button
              key={players}
              type="button"
              class={classes(players === count && 'on')}
              aria-pressed={players === count}
              onClick={() => (lineUp.count.value = players)}
            >
              <span>
                {range(0, players - 1).map((seat) => (
                  <Lantern key={seat} seat={seat} />
                ))}
              </span>
              {players === 1 ? '1 PLAYER' : `${players} PLAYERS`}
            </button>
          ))}
        </div>
        <NameFields
          names={lineUp.typed}
          rename={(seat, name) => lineUp.rename(seat, name)}
          placeholder={(seat) => lineUp.defaultName(seat)}
          maxLength={page.nameLength}
          badge={(seat) => <Lantern seat={seat} />}
        />
        <SheetButton label="START" onClick={() => frame.start()} />
        <p>Throw 1–4 to choose players · Bull to start</p>
      </div>
    </section>
  );
}

/**
 * The round being played is not among those left, so the last one shows "0 LEFT".
 */
const Round = ({ round }: { round: number }) => (
  <header class="pl-panel sf-round">
    <p>
      ROUND <span>{daylight(round).toUpperCase()}</span>
    </p>
    <b>
      {round}
      <i>{numeral(round)}</i>
    </b>
    <p>
      <strong>{round === LUCKY_ROUND ? 'LUCKY 8 · ×2' : `AIM FOR ${round}`}</strong>
      <span>{`${ROUNDS - round} LEFT`}</span>
    </p>
  </header>
);

interface PanelProps {
  page: Page;
  game: ShanghaiGame;
  /**
   * Expected to have passed through `game.seen`, so that stones match the lanterns on the scroll.
   */
  state: State;
  sponsor: string;
}

/** All that stands beside the scroll. */
export function Panel({ page, game, state, sponsor }: PanelProps) {
  // The near notice compares `darts` by identity, since `nearVisit` holds the very array of the
  // announced visit. `seen` copies the state but keeps that array; a copy of equal darts would not
  // count as announced.
  const { players, round } = state;
  return (
    <>
      <div class={classes('sf-panel', players.length > 2 && 'many')}>
        <Trailing>
          <Round round={round} />
        </Trailing>
        <ol class="sg-players">
          {players.map((_, seat) => (
            <Player key={seat} seat={seat} state={state} />
          ))}
        </ol>
        <Tools page={page} />
        <aside class="pl-panel">
          <small class="pl-label">SPONSORED</small>
          {sponsor}
        </aside>
      </div>
      <Trailing>
        <Near state={state} announced={game.nearVisit.value === state.darts} />
      </Trailing>
    </>
  );
}
