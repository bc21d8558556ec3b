// The classic Home's rows of games.
import { SlidersHorizontal } from 'lucide';
import type { ComponentChildren } from 'preact';
import { isHomeEdition } from '../../../common/edition';
import { shortName } from '../../../common/names';
import { Icon } from '../../../ui/icon';
import { isPlayable, PARTY, playableFirst, X01 } from '../../catalogue/catalogue';
import { lineup } from '../../players/lineup';
import { GameTile } from '../games/game-tile';
import { go, type Screen } from '../navigation';
import { choosePlayers, lastGame, setUpGame, startGame } from '../start-game';
import { type QuickGame, quickGames, VENUE_MATCHES } from './quick-games';

const PARTY_SHOWN = 5;
/**
 * Worked out once, when the module loads, so the order stays the same for as long as the app runs.
 */
const PLAYABLE_FIRST = playableFirst(PARTY);

export const lineupNames = (): string[] => lineup.value.map(({ name }) => shortName(name));

/**
 * Choosing players needs a game to choose them for: the last one played, or `X01` before there is
 * any. An empty lineup joins to an empty string, which `||` replaces with words.
 */
const LineupButton = () => (
  <button type="button" class="h-link" onClick={() => choosePlayers(lastGame()?.game ?? X01)}>
    <span>Playing: {lineupNames().join(', ') || 'No players yet'}</span> Edit
  </button>
);

const LinkTo = ({ screen, label }: { screen: Screen; label: string }) => (
  <button type="button" class="h-link" onClick={() => go(screen)}>
    {label}
  </button>
);

function Shelf(props: {
  title: string;
  links: ComponentChildren;
  /**
   * Becomes a class on the section, so the stylesheet decides by screen height which shelves are
   * seen. Left out, the shelf is not tied to either.
   */
  screens?: 'tall' | 'short';
  children: ComponentChildren;
}) {
  return (
    <section class={`h-shelf ${props.screens ?? ''}`} aria-label={props.title}>
      <header>
        <h2>{props.title}</h2>
        {props.links}
      </header>
      <div>{props.children}</div>
    </section>
  );
}

/**
 * Knows nothing of games: what a tap does is up to the caller, who starts a game, asks for players
 * or opens a screen.
 */
const SmallTile = (props: { title: string; line: string; bg?: string; tap(): void }) => (
  <button type="button" class="h-tile" onClick={props.tap}>
    <i style={{ background: props.bg }} />
    <span class="h-text">
      <b>{props.title}</b>
      {props.line}
    </span>
  </button>
);

/**
 * The settings button sits beside the tile and not inside it, since HTML does not allow a button
 * within a button. Both pass the same `over`, so tuning 301 begins from 301. Its presence also
 * picks the tag: 501 and 301 say "QUICK MATCH", the clock and practice "QUICK START".
 */
const QuickTile = ({ game }: { game: QuickGame }) => (
  <div class="h-quick">
    <SmallTile title={game.title} line={game.line} bg={game.bg} tap={() => startGame(game, game.over)} />
    <span class="m-tile-tag">{game.over ? 'QUICK MATCH' : 'QUICK START'}</span>
    <button
      type="button"
      class="h-tune"
      aria-label={`${game.title} settings`}
      onClick={() => setUpGame(game, game.over)}
    >
      <Icon of={SlidersHorizontal} />
    </button>
  </div>
);

/**
 * Keyed by title, because 501 and 301 share one game key.
 */
export const VenueMatches = () => (
  <Shelf title="Match" links={<LinkTo screen="match" label="See all" />}>
    {VENUE_MATCHES.map((game) => (
      <SmallTile
        key={game.title}
        title={game.title}
        line={game.line}
        bg={game.bg}
        tap={() => choosePlayers(game, game.over)}
      />
    ))}
  </Shelf>
);

/** A short screen has one long row in place of two. */
export function GameShelves() {
  // Empty outside the home edition, which also takes away the quick shelf and the lineup button,
  // both of which test its length.
  const quick = isHomeEdition() ? quickGames() : [];
  // A function, so that the tall and the short shelf each get elements of their own instead of
  // sharing one set.
  const quickTiles = () => quick.map((game) => <QuickTile key={game.title} game={game} />);
  const shortLinks = (
    <>
      {quick.length > 0 && <LineupButton />}
      <LinkTo screen="games" label="All games" />
    </>
  );
  // Shelves for both screen heights are rendered together and told apart by class. On the tall
  // party shelf a tap opens the games screen and starts nothing, so a tile that is still to come
  // can be tapped as well. The short shelf runs quick games and party games together, and so
  // leaves out party tiles whose key is among the quick ones; otherwise a game would appear twice
  // in one row.
  return (
    <>
      {quick.length > 0 && (
        <Shelf title="Quick start" screens="tall" links={<LineupButton />}>
          {quickTiles()}
        </Shelf>
      )}
      <Shelf title="Party games" screens="tall" links={<LinkTo screen="games" label={`All ${PARTY.length}`} />}>
        {PLAYABLE_FIRST.slice(0, PARTY_SHOWN).map(({ key, title, players, bg }) => (
          <SmallTile
            key={key}
            title={title}
            line={isPlayable(key) ? players : 'Coming soon'}
            bg={bg}
            tap={() => go('games')}
          />
        ))}
      </Shelf>
      <Shelf title="Play" screens="short" links={shortLinks}>
        {quickTiles()}
        {PLAYABLE_FIRST.filter(({ key }) => !quick.some((game) => game.key === key)).map((tile) => (
          <GameTile key={tile.key} tile={tile} />
        ))}
      </Shelf>
    </>
  );
}
