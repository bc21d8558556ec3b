/*
 * Draws the round's layout as a list of rows, one for each treat and a last one for the Star, with
 * the icon and the numbers that show it. It keeps no state of its own: layout, colours and the
 * thrower's stock are read from the game state at every render. The round is the list's key, so a
 * new round mounts a fresh list.
 */
import { BULL } from '../../../../common/dart';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { skinOf, TREATS, treatAt } from '../logic';
import type { RidodezState, Treat } from '../state';
import { GOLD } from '../view';
import { Icon } from './icons';

/** What every number gives, by treat: for screens on which the wreath's numbers would be too small to read. */
export function TreatList({ state }: { state: RidodezState }) {
  const { skin, layout, players, cur, phase, round } = state;
  const { treats, colors } = skinOf(state);
  // The Star's number turns up in the Star's row alone, because treatAt hides the treat beneath
  // it.
  const numbersOf = (treat: Treat | 'star') => range(1, 20).filter((number) => treatAt(layout, number) === treat);
  return (
    <div class="sf-list" key={round}>
      {[...TREATS, 'star' as const].map((treat) => {
        const wild = treat === 'star';
        // Marks what the player at the board already has; nothing is marked outside normal play.
        const held = phase === 'play' && !wild && players[cur]?.stock[treat];
        return (
          <div
            key={treat}
            class={classes(wild && 'wild', held && 'held')}
            style={{ '--tint': wild ? GOLD : colors[treat] }}
            title={wild ? skinOf(state).wild : treats[treat]}
          >
            <svg viewBox="-36 -36 72 72" aria-hidden="true">
              <Icon skin={skin} treat={treat} />
            </svg>
            {numbersOf(treat).map((number) => (
              <b key={number} data-number={number}>
                {number}
              </b>
            ))}
            {wild && <b data-number={BULL}>BULL</b>}
          </div>
        );
      })}
    </div>
  );
}
