/*
 * Raises and lowers a big lid. Callers set `raised` and call `ring` for a blow, and `update` turns
 * both into size, place and wobble. `settle` clears the two levels, which shows from the next
 * `update` on.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { approach } from '../../../scene/easing';
import { fit } from '../../../scene/shapes';

const SIZE = 6.4;

/** One enormous dustbin lid, between the beastie and the village. */
export class Shield extends Group {
  readonly middle = new Vector3();
  raised = false;
  #level = 0;
  /** Still rings from the blow. */
  #ring = 0;

  constructor(model: Object3D | undefined) {
    super();
    if (!model) return;
    const lid = fit(model, 1);
    lid.position.y -= lid.size.y / 2;
    this.add(lid);
  }

  ring(): void {
    this.#ring = 1;
  }

  settle(): void {
    this.raised = false;
    this.#level = this.#ring = 0;
  }

  update(dt: number): void {
    this.#level = approach(this.#level, Number(this.raised), 12, dt);
    this.#ring *= Math.exp(-6 * dt);
    const ring = this.#ring;
    this.visible = this.#level > 0.02;
    this.scale.setScalar(SIZE * (this.#level + 0.15 * ring) + 0.001);
    // Height follows size: fully raised and still, the scale is 6.401 and the middle sits at about
    // 3.1.
    this.position.set(0, this.scale.y / 2 - 0.1, 6.2);
    this.rotation.set(0, 0.2 * ring * Math.sin(30 * ring), 0.15 * ring * Math.sin(40 * ring));
    this.middle.copy(this.position);
  }
}
