/*
 * Marks one target on the board with a pulsing gold bed and soft glows. The five ring shapes are
 * built once around straight up; at() shows the one whose name matches the parsed ring, then turns
 * the whole group to the number. update() pulses the brightness through one material shared by the
 * beds.
 */
import { AdditiveBlending, Group, Mesh, MeshBasicMaterial, RingGeometry } from 'three';
import { angleOf, BED_RADIANS, REGULATION_MM } from '../../../../common/board';
import { glow } from '../../../scene/glow';
import { parseSeg, segPoint } from '../darts';
import { BOARD, MM } from './layout';

const { bull, outerBull, innerSingle, treble, outerSingle, double } = REGULATION_MM;
const BEDS = {
  treble: [innerSingle, treble],
  single: [treble, outerSingle],
  double: [outerSingle, double],
  outer: [bull, outerBull],
  bull: [0, bull],
} as const;

const NUMBERS_MM = 198;

/** Lights up the bed to throw at. */
export class Aim extends Group {
  readonly #paint = new MeshBasicMaterial({
    color: '#ffd24a',
    blending: AdditiveBlending,
    transparent: true,
    depthWrite: false,
    toneMapped: false,
  });
  readonly #beds = Object.entries(BEDS).map(([ring, [inner, outer]]) => {
    const whole = ring === 'outer' || ring === 'bull';
    const length = whole ? 2 * Math.PI : BED_RADIANS;
    // The wedge is centred on straight up, so turning the group by -angleOf(n) brings it to its
    // number; the bulls are full circles and need no turn.
    const shape = new RingGeometry(inner * MM, outer * MM, whole ? 24 : 6, 1, Math.PI / 2 - length / 2, length);
    const bed = new Mesh(shape, this.#paint);
    bed.name = ring;
    return bed;
  });

  /** On the bed and on its number: the bed alone is too thin to be seen from across a room. */
  readonly #spots = [glow('#ffc02e', 0.2), glow('#ffc02e', 0.16)] as const;

  constructor() {
    super();
    this.position.set(BOARD.x, BOARD.y, BOARD.z + 0.002);
    this.add(...this.#beds, ...this.#spots);
    this.at(null);
  }

  at(code: string | null): void {
    const { ring, n } = parseSeg(code);
    const whole = ring === 'outer' || ring === 'bull';
    const [bed, number] = this.#spots;
    for (const each of this.#beds) each.visible = each.name === ring;
    this.rotation.z = whole ? 0 : -angleOf(n);
    bed.visible = ring !== 'miss';
    number.visible = bed.visible && !whole;
    // Only the distance from the centre matters here, because the group's rotation already
    // supplies the direction.
    const { x, y } = segPoint(code, 0);
    bed.position.set(0, whole ? 0 : MM * Math.hypot(x, y), 0.01);
    number.position.set(0, MM * NUMBERS_MM, 0.01);
  }

  update(t: number): void {
    // Swings between 0.2 and 1, so the spots go from 0.18 to 0.9.
    const light = 0.6 + 0.4 * Math.sin(5 * t);
    this.#paint.opacity = light;
    for (const spot of this.#spots) spot.material.opacity = 0.9 * light;
  }
}
