/*
 * Lists the games as tiles under a row of filter chips, with the playable ones put first.
 */
import { signal } from '@preact/signals';
import { Chips } from '../../../ui/chips';
import { PARTY, playableFirst } from '../../catalogue/catalogue';
import { MATCH_TILES } from '../../catalogue/tiles';
import { ScreenHead } from '../parts';
import { GameTile } from './game-tile';

const FILTERS = [
  ['all', 'All'],
  ['party', '1–8 players'],
  ['vs', '1 v 1'],
] as const;

/**
 * Lives outside the component, so the chosen filter is still there when the screen is left and
 * opened again.
 */
const filter = signal<(typeof FILTERS)[number][0]>('all');

export function GamesScreen() {
  // The 501/301 tiles show under All alone; the other filters search the party games by `mode`.
  const tiles = filter.value === 'all' ? [...MATCH_TILES, ...PARTY] : PARTY.filter(({ mode }) => mode === filter.value);
  return (
    <section class="m-page q-scroll">
      <ScreenHead kicker="PARTY GAMES" title="All games">
        <Chips options={FILTERS} current={filter.value} set={(next) => (filter.value = next)} />
      </ScreenHead>
      <div class="m-tiles">
        {playableFirst(tiles).map((tile) => (
          <GameTile key={tile.title} tile={tile} />
        ))}
      </div>
    </section>
  );
}
