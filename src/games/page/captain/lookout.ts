import { signal } from '@preact/signals';
import type { Frame } from '../frame/frame';
import { FLIGHT_MS } from './logic';
import { BROADSIDE } from './show';
import type { Boat, Event, State } from './state';

/** When the Kraken's arms have a boat, counted from their first stir. */
const TAKEN_MS = 1600;

/** The fleets as they are seen: what has hit a boat is told once its ball has landed. */
export class Lookout {
  /** Boats that still look as they did. */
  readonly #before = signal<readonly Boat[]>([]);
  /** Balls in the air. */
  readonly firing = signal(0);
  #ships: readonly Boat[] = [];

  constructor(private readonly frame: Pick<Frame<State, Event>, 'onShown' | 'onInterrupted' | 'screen' | 'later'>) {
    frame.onShown((event) => this.#watch(event));
    frame.screen.subscribe(({ ships }) => (this.#ships = ships));
    frame.onInterrupted(() => {
      this.#before.value = [];
      this.firing.value = 0;
    });
  }

  seen(ships: readonly Boat[]): readonly Boat[] {
    return ships.map((boat) => this.#before.value.find(({ id }) => id === boat.id) ?? boat);
  }

  #watch(event: Event): void {
    if (event.type === 'treasure') {
      for (const [index, id] of event.boats.entries()) {
        this.#hold(id, BROADSIDE.firstMs + BROADSIDE.gapMs * index + FLIGHT_MS);
      }
    } else if (event.type === 'kraken') {
      for (const id of event.boats) this.#hold(id, TAKEN_MS);
    } else if (event.type === 'hit' || event.type === 'splash') {
      this.firing.value++;
      this.frame.later(FLIGHT_MS, () => this.firing.value--);
      if (event.type === 'hit') this.#hold(event.target.boat, FLIGHT_MS);
    }
  }

  #hold(id: number, ms: number): void {
    const boat = this.seen(this.#ships).find((one) => one.id === id);
    if (!boat) return;
    const look = { ...boat };
    const others = () => this.#before.value.filter((one) => one !== look);
    this.#before.value = [...others().filter((one) => one.id !== id), look];
    this.frame.later(ms, () => (this.#before.value = others()));
  }
}
