// Opening and closing a section: its card's picture flies up into the banner, and back.
import { batch, signal } from '@preact/signals';
import { Emitter } from '../../../common/emitter';
import { Timer } from '../../../common/time';
import type { HomeSection } from '../data/sections';
import { reducedMotion } from '../switches';

/** When the copy has landed, and how long it then takes to fade. The movement itself is in section.css. */
const UP = { landsMs: 640, fadesMs: 320 };
const DOWN = { landsMs: 520, fadesMs: 220 };

export interface FlyingCopy {
  section: HomeSection;
  way: 'up' | 'down';
  landed: boolean;
  /** How far the section screen was scrolled, in px. */
  scrolled: number;
}

export class Flight {
  /** The section whose screen shows. */
  readonly screen = signal<HomeSection | null>(null);
  /** While there is one, nothing else opens or closes. */
  readonly copy = signal<FlyingCopy | null>(null);
  /** A section has been left by its own Back button. */
  readonly left = new Emitter('[home] left');
  readonly #timer = new Timer();

  open(section: HomeSection): void {
    if (reducedMotion.value) this.screen.value = section;
    else this.#fly({ section, way: 'up', landed: false, scrolled: 0 });
  }

  close(scrolled: number): void {
    const section = this.screen.value;
    if (!section || this.copy.value) return;
    if (reducedMotion.value) this.closeNow();
    else this.#fly({ section, way: 'down', landed: false, scrolled });
    this.left.emit();
  }

  closeNow(): void {
    this.#timer.cancel();
    this.#show(null, null);
  }

  #fly(copy: FlyingCopy): void {
    const { landsMs, fadesMs } = copy.way === 'up' ? UP : DOWN;
    this.#show(null, copy);
    this.#timer.start(landsMs, () => {
      this.#show(copy.way === 'up' ? copy.section : null, { ...copy, landed: true });
      this.#timer.start(fadesMs, () => (this.copy.value = null));
    });
  }

  #show(screen: HomeSection | null, copy: FlyingCopy | null): void {
    batch(() => {
      this.screen.value = screen;
      this.copy.value = copy;
    });
  }
}
