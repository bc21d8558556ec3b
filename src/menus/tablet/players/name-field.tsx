import { useState } from 'preact/hooks';
import { playerId } from '../../../service/account';
import { selectAll } from '../../../ui/select-all';
import { lineup, setLineup, storedLineup } from '../../players/lineup';
import { type Lineup, type LineupSeat, NAME_LENGTH, typeName } from '../../players/seats';

export interface SeatProps {
  seat: LineupSeat;
  index: number;
  /** The game's most players. */
  max: number;
}

/** Whose seat each one was before names were typed over it. Its card stays, or the keyboard would go at a letter. */
export const typedOver = new WeakMap<LineupSeat, LineupSeat>();

/** The line-up with `person` back in a seat that names were typed over; null when there is none. */
export function withSeatBack(all: Lineup, max: number, person: LineupSeat): Lineup | null {
  for (const [index, seat] of all.slice(0, max).entries()) {
    const over = typedOver.get(seat);
    if (over?.player_id && over.player_id === person.player_id) return typeName(all, max, index, over, over.name);
  }
  return null;
}

const isFixed = ({ t, player_id }: LineupSeat): boolean =>
  t === 'online' || (t === 'linked' && player_id === playerId());

export function NameField({ seat, index, max, line }: SeatProps & { line: string }) {
  // Until the field is left or the line-up given up, it shows what was typed, whoever that makes of the seat.
  const [typed, setTyped] = useState<{ over: LineupSeat; name: string } | null>(null);
  const { over, name } = (storedLineup.value && typed) ?? { over: seat, name: seat.name };
  const fieldId = `seat-${index}`;
  function type(next: string): void {
    setTyped({ over, name: next });
    const before = lineup.value[index] ?? over;
    const first = typedOver.get(before) ?? over;
    // Half a name may have seated somebody who now waits again.
    typedOver.delete(before);
    setLineup(typeName(lineup.value, max, index, over, next));
    const now = lineup.value[index];
    if (now && now !== first) typedOver.set(now, first);
  }
  return (
    <label>
      <input
        id={fieldId}
        value={name}
        style={{ '--letters': Math.max(1, name.length) }}
        aria-label={`Name of player ${index + 1}`}
        placeholder={seat.t === 'linked' ? seat.name : 'Your name'}
        maxLength={NAME_LENGTH}
        readOnly={isFixed(over)}
        autocomplete="off"
        autocapitalize="words"
        enterkeyhint="done"
        // Enter has nothing to submit here: naming the field itself just puts the keyboard away.
        data-go={fieldId}
        onFocus={selectAll}
        onInput={(event) => type(event.currentTarget.value)}
        onBlur={() => setTyped(null)}
      />
      <small>{line}</small>
    </label>
  );
}
