/*
 * Draws one game of the catalogue as a button in the tile's own colours and hands a tap to
 * `pickTile`.
 */
import './games.css';
import { Play } from 'lucide';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { isPlayable } from '../../catalogue/catalogue';
import type { Tile } from '../../catalogue/tiles';
import { pickTile } from '../start-game';

export function GameTile({ tile }: { tile: Tile }) {
  // Decides the look and the wording only. The button is not disabled, so a tap on a "Coming soon"
  // tile reaches `pickTile` as well, which has to cope with it.
  const playable = isPlayable(tile.key);
  return (
    <button
      type="button"
      class={classes('m-tile', !playable && 'soon')}
      style={{ background: `rgb(${tile.rgb})` }}
      onClick={() => pickTile(tile)}
    >
      <i class="m-tile-art" style={{ background: tile.bg }} />
      <span class="m-tile-tag" style={{ background: tile.accent, color: tile.ink }}>
        {tile.tag}
      </span>
      <b>{tile.title}</b>
      <small>
        {tile.players} · {tile.time}
      </small>
      <span class="m-tile-play">
        {playable && <Icon of={Play} />}
        {playable ? 'Play' : 'Coming soon'}
      </span>
    </button>
  );
}
