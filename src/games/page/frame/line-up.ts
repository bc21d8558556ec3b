/*
 * Keeps the number of seats and the typed names in two separate signals, and derives the names to
 * show and to play under from both. Screens that read them follow each change, whether it comes
 * from a name field or from a roster.
 */
import { signal } from '@preact/signals';
import { seatName } from '../../../common/names';
import { clamp, range } from '../../../common/numbers';
import type { RosterEntry } from '../../../contract/launch';
import type { PageSettings } from './pages';

/** Who is to play the next game, as typed on the setup screen or sent by the app. */
export class LineUp {
  readonly count;
  readonly #typed = signal<readonly string[]>([]);

  constructor(
    private readonly seats: PageSettings['seats'],
    private readonly defaultNames: readonly string[] = [],
  ) {
    this.count = signal(seats.usual);
  }

  /**
   * Cut or padded to the count: with three names and a count of two the third is hidden, not lost,
   * and returns at three.
   */
  get typed(): string[] {
    return range(0, this.count.value - 1).map((seat) => this.#typed.value[seat] ?? '');
  }

  get names(): string[] {
    return this.typed.map((name, seat) => name.trim() || this.defaultName(seat));
  }

  defaultName(seat: number): string {
    return seatName(this.defaultNames[seat], seat);
  }

  /**
   * Assigns into a copy, since a signal reports a change only for a new value. A seat past the end
   * leaves gaps, which `typed` reads as empty.
   */
  rename(seat: number, name: string): void {
    this.#typed.value = Object.assign([...this.#typed.value], { [seat]: name });
  }

  take(roster: readonly RosterEntry[]): void {
    this.count.value = clamp(roster.length, this.seats.least, this.seats.most);
    this.#typed.value = roster.map(({ name }) => name);
  }
}
