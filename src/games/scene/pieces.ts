import {
  type BufferGeometry,
  Color,
  DynamicDrawUsage,
  Euler,
  InstancedMesh,
  type Material,
  Matrix4,
  Quaternion,
  Vector3,
} from 'three';

export class Piece {
  readonly position = new Vector3();
  readonly velocity = new Vector3();
  readonly rotation = new Euler();
  /** Radians a second about each axis. */
  readonly spin = new Vector3();
  readonly scale = new Vector3(1, 1, 1);
  readonly color = new Color();
  lifeS = 0;
  /** Stays in sight, unmoving, once its life has ended. */
  lingers = false;
}

const matrix = new Matrix4();
const turn = new Quaternion();

/** Small solid things, such as debris and confetti, drawn in one call. `steer` gives them their forces. */
export class PiecePool extends InstancedMesh {
  readonly #pieces: Piece[];
  readonly #steer: (piece: Piece, dt: number) => void;
  #changed = true;
  #next = 0;

  constructor(shape: BufferGeometry, material: Material, capacity: number, steer: (piece: Piece, dt: number) => void) {
    super(shape, material, capacity);
    this.#pieces = Array.from({ length: capacity }, () => new Piece());
    this.#steer = steer;
    this.instanceMatrix.setUsage(DynamicDrawUsage);
    // The colours must exist when the shader is compiled.
    this.setColorAt(0, new Color());
    this.frustumCulled = false;
  }

  /** A free piece for the caller to set up, if there is one. */
  take(lifeS: number): Piece | undefined {
    for (const piece of this.#pieces) {
      if (piece.lifeS > 0 || piece.lingers) continue;
      piece.lifeS = lifeS;
      this.#changed = true;
      return piece;
    }
    return undefined;
  }

  /** The next piece in turn, free or not: a full pool overwrites its oldest. */
  takeOldest(lifeS: number): Piece {
    const piece = this.#pieces[this.#next] as Piece;
    this.#next = (this.#next + 1) % this.#pieces.length;
    piece.lifeS = lifeS;
    piece.lingers = false;
    this.#changed = true;
    return piece;
  }

  removeAll(): void {
    for (const piece of this.#pieces) {
      piece.lifeS = 0;
      piece.lingers = false;
    }
    this.#changed = true;
  }

  step(dt: number): void {
    if (!this.#changed) return;
    this.#changed = false;
    this.count = 0;
    for (const piece of this.#pieces) {
      if (piece.lifeS > 0) this.#move(piece, dt);
      if (piece.lifeS <= 0 && !piece.lingers) continue;
      this.setMatrixAt(this.count, matrix.compose(piece.position, turn.setFromEuler(piece.rotation), piece.scale));
      this.setColorAt(this.count++, piece.color);
    }
    this.visible = this.count > 0;
    this.instanceMatrix.needsUpdate = true;
    if (this.instanceColor) this.instanceColor.needsUpdate = true;
  }

  #move(piece: Piece, dt: number): void {
    const { rotation, spin } = piece;
    piece.lifeS -= dt;
    piece.position.addScaledVector(piece.velocity, dt);
    rotation.set(rotation.x + spin.x * dt, rotation.y + spin.y * dt, rotation.z + spin.z * dt);
    this.#steer(piece, dt);
    this.#changed = true;
  }
}
