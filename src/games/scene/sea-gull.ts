/*
 * Builds a low-poly gull from a lofted body and two flat wings, and moves it along a circle. The
 * caller passes the angle and time on each call; circling places and turns the bird, then sets the
 * wings through the flap.
 */
import { type BufferGeometry, DoubleSide, Group, Mesh, MeshLambertMaterial, PlaneGeometry, type Vector3 } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { loft, painted } from './loft';

const WHITE = '#fdf6ee';
const GREY = '#aab4c6';

const body = (): BufferGeometry =>
  loft([
    [0, 0.04, -0.42, 0.03, 0.015, '#2c3140'],
    [0, 0.03, -0.28, 0.08, 0.05, WHITE],
    [0, 0, -0.05, 0.13, 0.12, WHITE],
    [0, 0.03, 0.14, 0.11, 0.11, WHITE],
    [0, 0.14, 0.24, 0.075, 0.08, WHITE],
    [0, 0.16, 0.31, 0.05, 0.05, WHITE],
    [0, 0.14, 0.35, 0.022, 0.02, '#ffab2e'],
    [0, 0.12, 0.43, 0.008, 0.01, '#ff8a1f'],
  ]);

function wing(side: number): BufferGeometry {
  // Moving the panel out by half its width puts its inner edge at x = 0, so turning the mesh about
  // z hinges the wing at its root.
  const inner = new PlaneGeometry(0.45, 0.24).rotateX(-Math.PI / 2).translate(0.225 * side, 0, 0);
  const tip = new PlaneGeometry(0.42, 0.16)
    .rotateX(-Math.PI / 2)
    .rotateY(0.35 * side)
    .translate(0.62 * side, 0, -0.08);
  return mergeGeometries([painted(inner, GREY), painted(tip, '#555f74')]);
}

/** A gull that looks along +z, about 1.7 across its wings, which turn about their roots. */
export class SeaGull extends Group {
  /** To its left, then to its right. */
  readonly wings: readonly Mesh[];

  constructor() {
    super();
    const feathers = new MeshLambertMaterial({ vertexColors: true, side: DoubleSide, emissive: '#3a2a30' });
    this.wings = [1, -1].map((side) => {
      const mesh = new Mesh(wing(side), feathers);
      mesh.position.set(0.08 * side, 0.07, 0);
      return mesh;
    });
    this.add(new Mesh(body(), feathers), ...this.wings);
  }

  /** Round a point, as gulls do all day. */
  circle({ x, y, z }: Vector3, reach: number, angle: number, t: number): void {
    // At angle 0 the gull is at x + reach and faces +z, along the circle for a growing angle. The
    // roll of 0.2 banks it towards the centre, and `reach` shifts the wingbeat so that gulls on
    // different circles flap out of step.
    this.position.set(x + reach * Math.cos(angle), y + 0.3 * Math.sin(2 * angle), z + reach * Math.sin(angle));
    this.rotation.set(0, -angle, 0.2);
    this.flap(0.15 + 0.55 * Math.sin(7 * t + 2 * reach));
  }

  /** Its wings' turn upwards, in radians. */
  flap(turn: number): void {
    for (const [side, wing] of this.wings.entries()) wing.rotation.z = side ? -turn : turn;
  }
}
