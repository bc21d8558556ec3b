// The Add players window: the one set-up screen of every game.
import './window.css';
import './seats.css';
import { LayoutGrid, Play, X } from 'lucide';
import { hasService } from '../../../common/api';
import { isHomeEdition } from '../../../common/edition';
import { playedOnline } from '../../../host/game-table';
import { account, playerId } from '../../../service/account';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { artOf, X01 } from '../../catalogue/catalogue';
import type { GameChoice } from '../../catalogue/tiles';
import { lineup, setLineup } from '../../players/lineup';
import { addOpponent, minimumSeats } from '../../players/seats';
import { optionsOf, titleOf } from '../../settings/chosen';
import { closePick, pickGame, pickState } from '../navigation';
import { Segments } from '../parts';
import { GameSettings } from '../settings/setting-rows';
import { startGame } from '../start-game';
import { canJoin } from './join';
import { FriendAsk, JoinCard, QuickAdd } from './more-players';
import { SeatCards } from './seat-cards';

/**
 * The most rows of settings that still leave space for the picture below the header.
 */
const MOST_ROWS_UNDER_ART = 3;

/**
 * Value and text for `Segments`, in the order shown.
 */
const WHERE = [
  ['local', 'Local'],
  ['online', 'Online'],
] as const;

/**
 * Opens the host's own search for an opponent, and does nothing where `plixOnline` is missing. The
 * answer may come much later, so `addSeat` reads the line-up and the game's limit when it is
 * called. Values captured here could undo seats changed in the meantime or apply the wrong limit.
 */
function playOnline(game: GameChoice): void {
  window.plixOnline?.open({
    key: game.key,
    title: titleOf(game),
    // The host may have opened another game by the time of the answer.
    addSeat: (opponent) => setLineup(addOpponent(lineup.value, (pickGame.value ?? game).max, opponent, playerId())),
  });
}

/**
 * The first case is the opposite of `canJoin`: no join card is on show then, so the note must not
 * speak of scanning. After that it depends on whether somebody is signed in, and reading the
 * signal here makes the window follow a sign-in.
 */
function bottomNote(): string {
  if (!isHomeEdition() || !hasService()) return 'Tap a name to type your own. Add a guest for each extra player.';
  return account.value
    ? 'Friends scan the code to play as themselves. Guests’ match stats aren’t saved.'
    : 'Not signed in, so match stats aren’t saved. Profile → Sign up or log in to keep them.';
}

/**
 * The line-up is shared by all games and may be longer than this one allows. With five in it and a
 * `max` of four, `seats` has the first four and `waiting` is 1. Nobody is dropped, so the fifth is
 * back in a larger game.
 */
export function PlayersWindow({ game }: { game: GameChoice }) {
  const { max } = game;
  const title = titleOf(game);
  const seats = lineup.value.slice(0, max);
  const waiting = lineup.value.length - seats.length;
  // Made once and placed in one of two spots: among the settings when there is room, otherwise in
  // the header.
  const art = <i class="m-pick-art" style={{ background: artOf(game.key, title) }} />;
  // Three rows still leave the picture with the settings, and a fourth moves it to the header. X01
  // has it in the header however many rows it has.
  const roomForArt = game.key !== X01.key && optionsOf(game.key).rows.length <= MOST_ROWS_UNDER_ART;
  // The window stays drawn through "closing" so that its exit can play, and the timer in
  // `closePick` then ends it. Closing without an argument returns to the screen behind, while
  // "Change game" goes on to the games. The Local and Online switch is really a button: it stays
  // on Local, and choosing Online only opens the search. Start is faded below the minimum but can
  // still be tapped, so `startGame` has to deal with too few seats.
  return (
    <div class={classes('m-pick', pickState.value === 'closing' && 'closing')}>
      <div class="m-pick-backdrop" onClick={() => closePick()} />
      <section class="m-pick-window" role="dialog" aria-label="Add players">
        <header>
          {!roomForArt && art}
          <div class="m-pick-title">
            <p class="q-label">
              SET UP · {seats.length} of {max} players
            </p>
            <h2>{title}</h2>
          </div>
          {window.plixOnline && playedOnline(game.key) && (
            <Segments options={WHERE} current="local" set={(where) => where === 'online' && playOnline(game)} />
          )}
          <button type="button" class="pl-btn ghost" aria-label="Change game" onClick={() => closePick('games')}>
            <Icon of={LayoutGrid} />
            <span>Change game</span>
          </button>
          <button type="button" class="m-pick-close" aria-label="Close" data-close onClick={() => closePick()}>
            <Icon of={X} />
          </button>
        </header>
        <div class="m-pick-body">
          <div class="m-pick-players">
            <div class="m-pick-seats q-scroll">
              {waiting > 0 && <p class="m-pick-waiting">{waiting} more in your line-up, kept for the next game</p>}
              <SeatCards max={max} />
              {isHomeEdition() && <QuickAdd max={max} />}
            </div>
            <FriendAsk />
            {canJoin() && <JoinCard />}
          </div>
          <GameSettings game={game} seats={seats}>
            {roomForArt && art}
          </GameSettings>
          <footer>
            <small>{bottomNote()}</small>
            <button
              type="button"
              class={classes('pl-btn', seats.length < minimumSeats(max) && 'm-faded')}
              data-main
              onClick={() => startGame(game)}
            >
              <Icon of={Play} />
              Start {title}
            </button>
          </footer>
        </div>
      </section>
    </div>
  );
}
