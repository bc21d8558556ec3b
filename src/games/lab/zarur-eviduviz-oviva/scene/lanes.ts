/*
 * Works out where the goats can stand on the rock, and builds the stones and number plates for
 * those places. A build first sets the height and sizes, then one list of spots per team, and only
 * then the meshes, which read all of these. The same spots place the stones and, moved forward
 * afterwards, are what callers ask for. The face supplies the rock's width and front, so the lanes
 * follow its surface.
 */
import {
  Color,
  CylinderGeometry,
  Group,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  MeshLambertMaterial,
  PlaneGeometry,
  Quaternion,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { at } from '../../../../common/lists';
import { clamp, range } from '../../../../common/numbers';
import { discard } from '../../../scene/game-scene';
import { lumpy, painted } from '../../../scene/loft';
import { heavyText, tex } from '../../../scene/painting';
import { shadowed } from '../../../scene/shapes';
import { type Face, TOP, widthAt } from './face';

const DEPTH = 1.25;
const ZIGZAG = [0, 1, 0, -1];
const PLATES_EVERY = 5;
const PLATE = { width: 1.75, height: 1.15, inwards: 0.7, before: 0.35 };
const UP = new Vector3(0, 1, 0);

/** A slab of rock under turf, one unit wide and deep, its upper side on y = 0. */
function slab(thick: number) {
  // The rock starts at y = -0.24 and the turf ends at -0.1. The team's band, from -0.09 to -0.26,
  // closes the gap between them.
  const rock = lumpy(new CylinderGeometry(0.5, 0.3, thick, 8).translate(0, -0.24 - thick / 2, 0), 0.05);
  return mergeGeometries(
    [
      painted(rock, '#7d7788', '#c9bdb0'),
      painted(new CylinderGeometry(0.52, 0.58, 0.1, 10).translate(0, -0.05, 0), '#4fae25', '#8be046'),
    ].map((shape) => shape.toNonIndexed()),
  );
}

const plate = (ledge: number) =>
  tex(128, 84, (pen, width, height) => {
    pen.fillStyle = '#7a4a1e';
    pen.beginPath();
    pen.roundRect(0, 0, width, height, 16);
    pen.fill();
    pen.fillStyle = '#f6e3b4';
    pen.beginPath();
    pen.roundRect(7, 7, width - 14, height - 14, 10);
    pen.fill();
    heavyText(pen, String(ledge), width / 2, height / 2 + 4, 62, '#3a2a1c', false);
  });

/** Each team's ledges up the rock. */
export class Lanes extends Group {
  /** By team and ledge, the summit last. */
  spots: Vector3[][] = [];
  ledgeWidth = 1;
  goatHeight = 2;
  height = 0;
  #built = '';

  constructor(private readonly face: Face) {
    super();
  }

  /** Answers false where they stand already. */
  build(colors: readonly string[], height: number): boolean {
    const built = `${colors.join()} ${height}`;
    if (built === this.#built) return false;
    this.#built = built;
    for (const part of this.children.filter((part) => part instanceof InstancedMesh)) {
      part.geometry.dispose();
      discard(part);
    }
    const lane = (widthAt(TOP) - 2.4) / colors.length;
    this.height = height;
    this.ledgeWidth = clamp(0.48 * lane, 0.95, 1.95);
    // The goats shrink as the ledges get closer: 4 at height 15 (4.27 before the clamp), 3.7 at 20
    // and about 3.02 at 30. The 0.7 for more than four teams comes after the clamp, so the result
    // may fall below 2.9.
    this.goatHeight = clamp(3.7 * Math.sqrt(20 / height), 2.9, 4) * (colors.length > 4 ? 0.7 : 1);
    // Teams are centred in equal shares of the width: four of them get -0.375, -0.125, 0.125 and
    // 0.375.
    this.spots = colors.map((_, team) => this.#laneOf((team + 0.5) / colors.length - 0.5, lane));
    this.#layStones(colors);
    this.#hangPlates();
    // Must follow #layStones, which has copied the positions into its matrices: the goats' places
    // move 0.325 forward while the stones stay put. The slice leaves out the foot and the summit.
    for (const spot of this.spots.flatMap((spots) => spots.slice(1, -1))) spot.z += 0.26 * DEPTH;
    return true;
  }

  spot(team: number, ledge: number): Vector3 {
    // Ledges beyond the summit answer the summit: 23 at height 20 gives spot 20.
    return at(at(this.spots, team), clamp(Math.round(ledge), 0, this.height));
  }

  #laneOf(side: number, lane: number): Vector3[] {
    const { face, height } = this;
    const step = TOP / height;
    const zigzag = clamp(0.17 * lane, 0.26, 0.6);
    const spots = range(0, height).map((ledge) => {
      const y = ledge * step;
      if (ledge === height) {
        const x = side * (widthAt(TOP) - 2.4);
        return new Vector3(x, TOP, face.frontAt(x, TOP - 0.7) - 0.75);
      }
      if (!ledge) {
        const x = 0.86 * side * widthAt(0.4);
        return new Vector3(x, 0.16, face.frontAt(x, 0.5) + 1);
      }
      // Ledges 1 to 4 are shifted by 0, 1, 0 and -1 times the zigzag, then it repeats.
      const x = 0.84 * side * widthAt(y) + zigzag * at(ZIGZAG, (ledge + 3) % ZIGZAG.length);
      return new Vector3(x, y, face.frontAt(x, y) + 0.22 * DEPTH);
    });
    // None lies deep behind its neighbours, and each a little in front of the one above.
    for (let pass = 0; pass < 2; pass++) {
      // With neighbours at z = 3 and 2, a ledge at 1 comes forward to 1.65. A ledge that moves
      // changes the limit for the ones beside it, hence the second pass.
      for (let ledge = 2; ledge < height - 1; ledge++) {
        const spot = at(spots, ledge);
        spot.z = Math.max(spot.z, Math.min(at(spots, ledge - 1).z, at(spots, ledge + 1).z) - 0.35);
      }
    }
    // Runs from the top down, so that each ledge is measured against the final place of the one
    // above. With that one at 2, a ledge at 1.5 moves to 2.04, but one at 1 only to 1.9, since 0.9
    // is the furthest it may go.
    for (let ledge = height - 2; ledge > 0; ledge--) {
      const spot = at(spots, ledge);
      spot.z = Math.min(Math.max(spot.z, at(spots, ledge + 1).z + 0.04), spot.z + 0.9);
    }
    return spots;
  }

  #layStones(colors: readonly string[]): void {
    const { height, ledgeWidth } = this;
    const count = colors.length * height;
    const stones = new InstancedMesh(
      slab(clamp((0.72 * TOP) / height, 0.2, 0.42)),
      new MeshLambertMaterial({ vertexColors: true, flatShading: true }),
      count,
    );
    const bands = new InstancedMesh(
      new CylinderGeometry(0.585, 0.56, 0.17, 10).translate(0, -0.175, 0),
      new MeshLambertMaterial({ flatShading: true }),
      count,
    );
    const [place, turn, color] = [new Matrix4(), new Quaternion(), new Color()];
    for (const [team, spots] of this.spots.entries()) {
      for (const [ledge, spot] of spots.slice(0, -1).entries()) {
        // The summit gets no stone, so a team fills exactly `height` places: at height 20, team
        // 2's ledge 3 is number 43.
        const index = team * height + ledge;
        const wide = ledge ? 1 + 0.05 * ((5 * ledge + team) % 3) : 1.25;
        turn.setFromAxisAngle(UP, ((7 * team + 13 * ledge) % 10) * 0.6);
        // Turned first and stretched after, so that all lie along the face.
        place.makeRotationFromQuaternion(turn).premultiply(new Matrix4().makeScale(wide * ledgeWidth, 1, DEPTH));
        // Comes after the stretching, which would otherwise scale the position as well.
        place.setPosition(spot);
        stones.setMatrixAt(index, place);
        bands.setMatrixAt(index, place);
        bands.setColorAt(index, color.set(at(colors, team)));
      }
    }
    this.add(shadowed(stones), shadowed(bands, false));
  }

  /** On both edges of the rock, for all lanes at once: a goat may hide one. */
  #hangPlates(): void {
    const middle = new Matrix4();
    for (let ledge = PLATES_EVERY; ledge < this.height; ledge += PLATES_EVERY) {
      const paint = new MeshBasicMaterial({ map: plate(ledge), transparent: true, toneMapped: false });
      const plates = new InstancedMesh(new PlaneGeometry(PLATE.width, PLATE.height), paint, 2);
      const y = (ledge * TOP) / this.height;
      for (const [index, side] of [-1, 1].entries()) {
        const x = side * (widthAt(y) / 2 - PLATE.inwards);
        plates.setMatrixAt(index, middle.makeTranslation(x, y, this.face.frontAt(x, y) + PLATE.before));
      }
      this.add(plates);
    }
  }
}
