/*
 * Floats six note sprites up around a sleeper. play arms them, update ages and places them every
 * frame, and hush ends them by taking their remaining life.
 */
import { Group } from 'three';
import { range } from '../../../../common/numbers';
import { card, heavyText, tex } from '../../../scene/painting';
import { HEAP } from './layout';

const { sin, cos, PI } = Math;

/** Quavers that rise round a sleeper. */
export class MusicNotes extends Group {
  readonly #notes = range(0, 5).map((nth) => {
    const map = tex(96, 96, (pen) => heavyText(pen, nth % 2 ? '♫' : '♪', 48, 50, 72, '#fff3d6'));
    const sprite = card(map, 0.8, true);
    sprite.visible = false;
    this.add(sprite);
    return { sprite, lifeS: 0, fullS: 1, delayS: 0, angle: 0 };
  });

  play(): void {
    for (const [nth, note] of this.#notes.entries()) {
      // Starts are staggered by 0.16 s and directions by 1.05 radians, so six notes go once round
      // (6 * 1.05 is about 2 pi).
      note.lifeS = note.fullS = 2.2 + 0.12 * nth;
      note.angle = 1.05 * nth;
      note.delayS = 0.16 * nth;
    }
  }

  hush(): void {
    for (const note of this.#notes) note.lifeS = 0;
  }

  update(t: number, dt: number): void {
    for (const note of this.#notes) {
      const { sprite, angle } = note;
      // Life runs only after the delay is used up, so a late note still gets its full rise.
      if (note.delayS > 0) note.delayS -= dt;
      else note.lifeS -= dt;
      sprite.visible = note.lifeS > 0 && note.delayS <= 0;
      if (!sprite.visible) continue;
      const age = 1 - note.lifeS / note.fullS;
      const reach = 1.6 + age;
      sprite.position.set(reach * sin(angle), HEAP.height + 1.6 + 2.4 * age, 1.3 * cos(angle) + 0.6);
      sprite.material.opacity = sin(age * PI);
      sprite.material.rotation = 0.3 * sin(3 * t + angle);
      sprite.scale.setScalar(0.8 + 0.4 * age);
    }
  }
}
