/*
 * Shows two brief rewards over the beach: a win's stars, and a rod through two crabs. Both are
 * built once, kept invisible, and brought to life by tweens on the caller's clock. Stars need
 * hide() before a new award(), as a star already visible doesn't call `shines` again. The rod
 * hides itself when its tween ends.
 */
import { CylinderGeometry, Group, Mesh, MeshBasicMaterial, Quaternion, type Sprite, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { card, star, tex } from '../../../scene/painting';
import type { SceneClock } from '../../../scene/timers';
import { CASTLE } from './layout';

const APART = 1.35;
const HEIGHT = 1.25;
const UP = new Vector3(0, 1, 0);

const goldStar = () =>
  tex(128, 128, (pen) => {
    star(pen, 64, 68, 56);
    pen.lineJoin = 'round';
    pen.lineWidth = 12;
    pen.strokeStyle = '#a5560a';
    pen.stroke();
    pen.fillStyle = '#ffd21a';
    pen.fill();
    star(pen, 58, 60, 22);
    pen.fillStyle = '#fff3b0';
    pen.fill();
  });

/** A win's stars, which appear over the castle one by one. */
export class Stars extends Group {
  readonly #stars: readonly Sprite[];

  constructor() {
    super();
    const map = goldStar();
    this.#stars = range(0, 2).map(() => card(map, HEIGHT, true));
    this.add(...this.#stars);
    this.hide();
  }

  hide(): void {
    for (const one of this.#stars) one.visible = false;
  }

  award(clock: SceneClock, count: number, shines: (at: Vector3) => void): void {
    for (const [place, one] of this.#stars.entries()) {
      if (place >= count) continue;
      const middle = count === 3 && place === 1;
      // The row is centred for the count given: two stars stand at -0.675 and 0.675 from the
      // castle's x, three at -1.35, 0 and 1.35, the middle one higher.
      one.position.set(CASTLE.x + (place - (count - 1) / 2) * APART, middle ? 4.05 : 3.7, CASTLE.z + 0.4);
      clock.tween({
        delayS: 0.8 + 0.45 * place,
        seconds: 0.4,
        step: (share) => {
          if (!one.visible) shines(one.position);
          one.visible = true;
          // Overshoots before it settles: half way the factor is 0.5 + 0.6 = 1.1, at the end 1.
          // The floor of 0.01 keeps the scale from zero.
          one.scale.setScalar(HEIGHT * Math.max(0.01, share + 0.6 * Math.sin(Math.PI * share)));
        },
      });
    }
  }
}

/** What two crabs hang on when one dart gets them both. */
export class Skewer extends Mesh<CylinderGeometry, MeshBasicMaterial> {
  constructor() {
    super(
      new CylinderGeometry(0.075, 0.03, 1, 8),
      new MeshBasicMaterial({ color: '#fff3a8', transparent: true, depthWrite: false, toneMapped: false }),
    );
    this.visible = false;
  }

  run(clock: SceneClock, from: Vector3, to: Vector3): void {
    const way = to.clone().sub(from);
    this.position.copy(from).addScaledVector(way, 0.5);
    // The cylinder is 1 long, so its scale is its length, here 0.8 beyond either end. It must be
    // measured before normalize() below, which changes `way` itself.
    this.scale.y = way.length() + 1.6;
    this.quaternion.copy(new Quaternion().setFromUnitVectors(UP, way.normalize()));
    this.visible = true;
    clock.tween({
      seconds: 1,
      step: (share) => (this.material.opacity = Math.min(1, 2 - 2 * share)),
      end: () => (this.visible = false),
    });
  }
}
