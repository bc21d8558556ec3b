/*
 * Builds the champion's belt from a leather band, gold trimmings and a plate painted on a canvas.
 * There is one belt that moves between parents: `putOn` paints it in the winner's colour, hangs it
 * on the body and restarts its growth, and `update` has to run each frame to finish that.
 * `takeOff` hides it and parks it in another group.
 */
import {
  CircleGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshLambertMaterial,
  MeshStandardMaterial,
  type Texture,
  TorusGeometry,
} from 'three';
import { range } from '../../../../common/numbers';
import { Painting, type Pen, trace } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import type { Wrestler } from './wrestler';

const WAIST = 0.25;
const GROWS_PER_S = 2.5;

function star(pen: Pen, middle: number, outer: number, inner: number): void {
  // Corners 0 to 10 make eleven, the last falling on the first to close the outline. Even ones are
  // points, odd ones notches, and the quarter turn back puts the first point at the top.
  const corners = range(0, 10).flatMap((corner) => {
    const angle = (corner * Math.PI) / 5 - Math.PI / 2;
    const reach = corner % 2 ? inner : outer;
    return [middle + reach * Math.cos(angle), middle + reach * Math.sin(angle)];
  });
  trace(pen, corners);
}

function drawPlate(pen: Pen, size: number, color: string): void {
  const middle = size / 2;
  const disc = (radius: number, fill: string, line: number) => {
    pen.beginPath();
    pen.arc(middle, middle, radius, 0, 2 * Math.PI);
    pen.fillStyle = fill;
    pen.fill();
    pen.lineWidth = line;
    pen.strokeStyle = '#a87400';
    // Canvas ignores a `lineWidth` of 0 and would stroke with the former width, hence the test.
    if (line) pen.stroke();
  };
  disc(120, '#ffd24a', 10);
  // 24 studs, 15 degrees apart, on the band between the inner disc's 86 and the rim's 120.
  for (const stud of range(0, 23)) {
    const angle = (stud * Math.PI) / 12;
    pen.beginPath();
    pen.arc(middle + 106 * Math.cos(angle), middle + 106 * Math.sin(angle), 6, 0, 2 * Math.PI);
    pen.fillStyle = '#fff3b0';
    pen.fill();
  }
  disc(86, color, 8);
  star(pen, middle, 64, 26);
  pen.fillStyle = '#fffdf0';
  pen.fill();
  pen.lineWidth = 5;
  // Strokes in the dark gold that `disc` left as `strokeStyle`.
  pen.stroke();
}

/** The champion's. */
export class Belt extends Group {
  readonly #painting = new Painting(256, 256);
  /**
   * From 0 to 1; at 1 `update` has nothing to do.
   */
  #grown = 1;

  constructor(shine: Texture) {
    super();
    const gold = new MeshStandardMaterial({
      color: '#ffc93c',
      metalness: 0.85,
      roughness: 0.28,
      envMap: shine,
      side: DoubleSide,
    });
    const leather = new MeshLambertMaterial({ color: '#2a1834', side: DoubleSide });
    // The painting also serves as the glow, so the plate stays readable in dim light.
    const face = new MeshLambertMaterial({ map: this.#painting, emissiveMap: this.#painting, emissive: '#fff' });
    face.emissiveIntensity = 0.35;
    const rim = (y: number) => new TorusGeometry(WAIST, 0.012, 6, 40).rotateX(Math.PI / 2).translate(0, y, 0);
    // Moved out to the leather first and turned afterwards, which carries it round the waist; the
    // other way round it would leave the band.
    const stud = (turn: number) => new CircleGeometry(0.07, 20).translate(0, 0, WAIST + 0.012).rotateY(turn);
    this.add(
      merged([new CylinderGeometry(WAIST, WAIST, 0.11, 32, 1, true)], leather),
      merged([rim(0.055), rim(-0.055), stud(0.9), stud(-0.9)], gold),
      placed(new Mesh(new CircleGeometry(0.15, 32), face), 0, 0, WAIST + 0.025),
    );
    this.visible = false;
  }

  putOn({ character, color }: Wrestler): void {
    const css = `#${color.getHexString()}`;
    this.#painting.show(css, (pen, size) => drawPlate(pen, size, css));
    // Adding it to a new parent also takes it from the old one.
    character.body.add(this);
    this.position.set(0, character.rig.hipsRestW.y + 0.06, 0.005);
    this.visible = true;
    this.#grown = 0;
  }

  takeOff(into: Group): void {
    this.visible = false;
    into.add(this);
  }

  update(dt: number): void {
    if (!this.visible || this.#grown >= 1) return;
    this.#grown = Math.min(1, this.#grown + GROWS_PER_S * dt);
    const share = 1 - (1 - this.#grown) ** 3;
    // Swells past full size and settles at 1 after 0.4 s. Halfway, the share is 0.875 and the
    // bulge 1.25, which gives about 1.1.
    this.scale.setScalar((0.01 + 0.99 * share) * (1 + 0.25 * Math.sin(Math.PI * this.#grown)));
  }
}
