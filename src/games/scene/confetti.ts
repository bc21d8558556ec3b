import { type ColorRepresentation, DoubleSide, MeshBasicMaterial, PlaneGeometry, type Vector3 } from 'three';
import { luck, randomAround, randomIn } from './easing';
import { type Piece, PiecePool } from './pieces';

export interface ConfettiOptions {
  colors: readonly ColorRepresentation[];
  /** Of one strip, in units. */
  size?: { width: number; height: number };
  /** The ground under a point, where strips come to lie. */
  floorAt?: (x: number, z: number) => number;
}

interface Volley {
  speed: number;
  /** How far strips stray from the way, as a share of it. */
  spread: number;
  lifeS?: number;
}

const FALL = { drag: 2.2, gravity: 5, mostSpeed: 1.1, sway: 0.6 };
const SHRINKS_S = 0.7;

/** Paper strips that rain or are shot from cannons, flutter down and lie for a while. The oldest give way. */
export class Confetti extends PiecePool {
  /** Those that strips take from now on. */
  colors: readonly ColorRepresentation[];

  constructor(capacity: number, { colors, size = { width: 0.07, height: 0.13 }, floorAt = () => 0 }: ConfettiOptions) {
    const paper = new MeshBasicMaterial({ side: DoubleSide, toneMapped: false });
    super(new PlaneGeometry(size.width, size.height), paper, capacity, (piece, dt) => flutter(piece, dt, floorAt));
    this.colors = colors;
  }

  cannon(from: Vector3, way: Vector3, count: number, { speed, spread, lifeS = 5.5 }: Volley): void {
    for (let i = 0; i < count; i++) {
      const piece = this.#strip(lifeS * randomIn(0.8, 1.2));
      piece.position.copy(from);
      piece.velocity.set(randomAround(spread / 2), randomAround(spread / 2), randomAround(spread / 2)).add(way);
      piece.velocity.multiplyScalar(speed * randomIn(0.6, 1.2));
    }
  }

  /** Lets strips fall from `at`, up to `reach` away from it. */
  rain(at: Vector3, reach: number, count: number, lifeS = 6): void {
    for (let i = 0; i < count; i++) {
      const piece = this.#strip(lifeS);
      piece.position.set(randomAround(reach), randomIn(0, reach / 2), randomAround(reach)).add(at);
      piece.velocity.set(0, -0.8, 0);
    }
  }

  #strip(lifeS: number): Piece {
    const piece = this.takeOldest(lifeS);
    piece.color.set(this.colors[Math.floor(luck() * this.colors.length)] ?? '#fff');
    piece.rotation.set(randomIn(0, 6), randomIn(0, 6), randomIn(0, 6));
    piece.spin.set(randomAround(7), randomAround(7), randomAround(7));
    return piece;
  }
}

function flutter(piece: Piece, dt: number, floorAt: (x: number, z: number) => number): void {
  const { position, velocity, spin, rotation, lifeS } = piece;
  piece.scale.setScalar(Math.min(1, lifeS / SHRINKS_S));
  const floorY = floorAt(position.x, position.z) + 0.01;
  if (position.y <= floorY) {
    position.y = floorY;
    rotation.set(Math.PI / 2, rotation.y, 0);
    velocity.set(0, 0, 0);
    spin.set(0, 0, 0);
    return;
  }
  const kept = Math.exp(-FALL.drag * dt);
  velocity.x = velocity.x * kept + FALL.sway * Math.sin(3 * lifeS + spin.x) * dt;
  velocity.y = Math.max(-FALL.mostSpeed, velocity.y * kept - FALL.gravity * dt);
  velocity.z = velocity.z * kept + FALL.sway * Math.cos(2.6 * lifeS + spin.z) * dt;
}
