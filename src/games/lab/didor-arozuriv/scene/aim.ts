import { AdditiveBlending, Group, Mesh, MeshBasicMaterial, RingGeometry } from 'three';
import { angleOf, BED_RADIANS, REGULATION_MM } from '../../../../common/board';
import { parseSeg } from '../darts';
import { BOARD, MM } from './layout';

const { bull, outerBull, innerSingle, treble, outerSingle, double } = REGULATION_MM;
const BEDS = {
  treble: [innerSingle, treble],
  single: [treble, outerSingle],
  double: [outerSingle, double],
  outer: [bull, outerBull],
  bull: [0, bull],
} as const;

/** Lights up the bed to throw at. */
export class Aim extends Group {
  readonly #paint = new MeshBasicMaterial({
    ...{ color: '#ffd24a', blending: AdditiveBlending, transparent: true, depthWrite: false, toneMapped: false },
  });
  readonly #beds = Object.entries(BEDS).map(([ring, [inner, outer]]) => {
    const whole = ring === 'outer' || ring === 'bull';
    const length = whole ? 2 * Math.PI : BED_RADIANS;
    const shape = new RingGeometry(inner * MM, outer * MM, whole ? 24 : 6, 1, Math.PI / 2 - length / 2, length);
    const bed = new Mesh(shape, this.#paint);
    bed.name = ring;
    return bed;
  });

  constructor() {
    super();
    this.position.set(BOARD.x, BOARD.y, BOARD.z + 0.002);
    this.add(...this.#beds);
    this.at(null);
  }

  at(code: string | null): void {
    const { ring, n } = parseSeg(code);
    for (const bed of this.#beds) bed.visible = bed.name === ring;
    this.rotation.z = ring === 'outer' || ring === 'bull' ? 0 : -angleOf(n);
  }

  update(t: number): void {
    this.#paint.opacity = 0.55 + 0.4 * Math.sin(5 * t);
  }
}
