/*
 * Draws the 2D screen: the ship on one side and a row for each player on the other. Texts and
 * darts come from the public view of the state, while puffs, notes and unmasked Fizzlers come from
 * the view that follows the events. The rows switch between the crew and the review board, and the
 * heading gives way to the notes while a tally or a review is up.
 */
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { useTrailing } from '../../../../ui/trailing';
import { Confetti } from '../../kit/confetti';
import { colorOf } from '../../kit/players';
import { Notes } from '../notes';
import type { ReviewRow, ShipState } from '../state';
import { type ShipView, TEAL } from '../view';
import { type PublicView, publicView, roundText } from '../views';
import { Ship } from './ship';

interface RowProps {
  name: string;
  color: string;
  darts: readonly string[];
  look?: string;
  children: preact.ComponentChildren;
}

const Row = ({ name, color, darts, look, children }: RowProps) => (
  <div class={classes('dz-row', look)} style={{ '--player': color }}>
    <Fit>{name}</Fit>
    <small>{darts.join(' ')}</small>
    <strong>{children}</strong>
  </div>
);

/** Everybody's round beside their own warm-up. */
const Review = ({ rows, names, colors }: { rows: readonly ReviewRow[]; names: string[]; colors: string[] }) => (
  <>
    {rows.map(({ id, darts, total, usual, ok }) => (
      <Row key={id} name={names[id] ?? ''} color={colors[id] ?? TEAL} darts={darts}>
        {total} <small>/ usual {usual}</small> <i class={classes(ok && 'ok')}>{ok ? '✓' : '?'}</i>
      </Row>
    ))}
  </>
);

/**
 * Takes the public view rather than the state, so a Fizzler shows up here through the view's
 * unmasked list alone, which is filled at the finale.
 */
function Crew({ shown, view, colors }: { shown: PublicView; view: ShipView; colors: string[] }) {
  const { names, roundDarts, phase, cur, sitOut } = shown;
  const throwing = phase === 'throw';
  return (
    <>
      {names.map((name, seat) => {
        // Outside the throwing phase nobody is marked as sitting out, even if the state already
        // names somebody for the next round.
        const sits = throwing && seat === sitOut;
        // An unmasked player's leak number takes the place of their darts in the row.
        const fizzler = view.unmasked.find(({ id }) => id === seat);
        return (
          <Row
            key={seat}
            name={sits ? `${name} · deckchair` : name}
            color={colors[seat] ?? TEAL}
            darts={fizzler ? [`FIZZLER · ${fizzler.leak}`] : (roundDarts[seat] ?? [])}
            look={classes(throwing && seat === cur && 'up', sits && 'out', fizzler && 'fizzler')}
          >
            {view.byPlayer[seat]}
          </Row>
        );
      })}
    </>
  );
}

/** A frame behind the dart, whose own has only its label to show. */
export function FlatView({ state, view: newest }: { state: ShipState; view: ShipView }) {
  const view = useTrailing(newest);
  const shown = publicView(state);
  const { names, review, n } = shown;
  // The range includes its end: four players give the seats 0 to 3.
  const colors = range(0, n - 1).map((seat) => colorOf(state, seat));
  // Needs both: the view says that the board's moment has come, and the public view has the rows
  // to fill it.
  const voting = view.reviews && review;
  return (
    <div class="lk-duo dz-flat">
      <i class="dz-cloud" />
      <i class="dz-cloud" />
      <i class="dz-cloud" />
      <Ship state={state} view={view} />
      <div class={classes('dz-rows lk-said', n > 4 && 'many')}>
        {view.tally || voting ? <Notes state={state} view={view} /> : <h2 class="lk-fk">{roundText(shown)}</h2>}
        {voting ? (
          <Review rows={review} names={names} colors={colors} />
        ) : (
          <Crew shown={shown} view={view} colors={colors} />
        )}
      </div>
      {view.act?.t === 'launch' && <Confetti color={TEAL} />}
    </div>
  );
}
