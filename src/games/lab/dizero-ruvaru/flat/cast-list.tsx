/*
 * Shows the numbers on the board with rank, team and value, or a line of text while there are
 * none. The rows keep the order and the ranks they arrive with, so sorting and ties must be
 * settled before the view is set.
 */
import { tint } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { colorOf } from '../../kit/players';
import type { PlacesState } from '../state';
import { type StageView, teamLabel } from '../view';

/** The round's numbers so far. */
export function CastList({ state, view }: { state: PlacesState; view: StageView }) {
  return (
    <section class="pp-cast">
      <h3>CAST LIST</h3>
      {view.board.length ? (
        <ol>
          {view.board.map(({ team, value, rank }) => (
            <li key={team} style={tint(colorOf(state, team))}>
              <i>{rank}</i>
              <span>
                <Fit>{teamLabel(state, team)}</Fit>
              </span>
              <strong>{value}</strong>
            </li>
          ))}
        </ol>
      ) : (
        <p>No numbers pinned yet</p>
      )}
    </section>
  );
}
