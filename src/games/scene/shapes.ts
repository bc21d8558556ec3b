import {
  Box3,
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  Group,
  InstancedMesh,
  type Material,
  Matrix4,
  Mesh,
  type MeshStandardMaterial,
  type Object3D,
  Quaternion,
  Raycaster,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';

type ModelMesh = Mesh<BufferGeometry, MeshStandardMaterial>;

export function firstMesh(object: Object3D): ModelMesh {
  const found = object.getObjectByProperty('isMesh', true);
  if (!(found instanceof Mesh)) throw new Error('The model has no mesh');
  return found;
}

/** A model at its size in the world: centred over its origin and standing on y = 0. */
export class Fitted extends Group {
  readonly size = new Vector3();
}

interface Fitting {
  /** The axis along which the model measures `size`. */
  along?: 'x' | 'y';
  /** Stretches the depth after sizing. */
  depth?: number;
}

/** Measures through the nodes, because quantised positions only get their size from them. */
export function fit(model: Object3D, size: number, { along = 'x', depth = 1 }: Fitting = {}): Fitted {
  const copy = model.clone();
  const fitted = new Fitted().add(copy);
  const box = new Box3().setFromObject(fitted);
  copy.scale.multiplyScalar(size / box.getSize(fitted.size)[along]);
  copy.scale.z *= depth;
  box.setFromObject(fitted).getSize(fitted.size);
  copy.position.sub(box.getCenter(new Vector3()).setY(box.min.y));
  return shadowed(fitted);
}

/** Whatever casts a shadow is drawn twice, so scenery whose shadow nobody would see only receives. */
export function shadowed<T extends Object3D>(object: T, casts = true): T {
  object.traverse((part) => {
    part.castShadow = casts;
    part.receiveShadow = true;
  });
  return object;
}

export function placed<T extends Object3D>(object: T, x: number, y: number, z: number, yaw = 0): T {
  object.position.set(x, y, z);
  object.rotation.y = yaw;
  return object;
}

/** Many still shapes of one material, drawn in one call. */
export function merged<M extends Material>(shapes: BufferGeometry[], material: M): Mesh<BufferGeometry, M> {
  const loose = shapes.map((shape) => (shape.index ? shape.toNonIndexed() : shape));
  return shadowed(new Mesh(mergeGeometries(loose), material));
}

interface CopyLook {
  /** Radians about the vertical. */
  yaw?: number;
  size?: number;
  color?: ColorRepresentation;
}

const UP = new Vector3(0, 1, 0);
const turn = new Quaternion();
const sizes = new Vector3();
const matrix = new Matrix4();
const paint = new Color();

/** Copies of a one-mesh model, drawn in one call. */
export class Copies extends InstancedMesh {
  readonly #toFitted: Matrix4;

  constructor(fitted: Fitted, capacity: number) {
    const mesh = firstMesh(fitted);
    super(mesh.geometry, mesh.material, capacity);
    fitted.updateMatrixWorld(true);
    this.#toFitted = mesh.matrixWorld.clone();
    shadowed(this);
  }

  /** Gives every copy a colour of its own, through the model's `Tint`. Call it before the scene is first drawn. */
  colored(color: ColorRepresentation = '#fff'): this {
    for (let index = 0; index < this.instanceMatrix.count; index++) this.setColorAt(index, paint.set(color));
    return this;
  }

  /** Places one copy. Those that move must not be culled by where they first stood. */
  place(index: number, at: Vector3, { yaw = 0, size = 1, color }: CopyLook = {}): void {
    matrix.compose(at, turn.setFromAxisAngle(UP, yaw), sizes.setScalar(size)).multiply(this.#toFitted);
    this.setMatrixAt(index, matrix);
    this.instanceMatrix.needsUpdate = true;
    if (color === undefined) return;
    this.setColorAt(index, paint.set(color));
    if (this.instanceColor) this.instanceColor.needsUpdate = true;
  }

  /** Puts one copy wherever an object of the scene is, with all its turns and sizes. */
  follow(index: number, leader: Object3D): void {
    leader.updateWorldMatrix(true, false);
    this.setMatrixAt(index, matrix.multiplyMatrices(leader.matrixWorld, this.#toFitted));
    this.instanceMatrix.needsUpdate = true;
  }

  standAt(places: readonly Vector3[]): void {
    for (const [index, place] of places.entries()) {
      this.setMatrixAt(index, new Matrix4().makeTranslation(place).multiply(this.#toFitted));
    }
    this.count = places.length;
    this.instanceMatrix.needsUpdate = true;
    this.computeBoundingSphere();
  }
}

/** How far forward a fitted model's surface stands on its centre line at this height; 0 where it has none. */
export function frontAt(fitted: Fitted, y: number): number {
  fitted.updateMatrixWorld(true);
  const ray = new Raycaster(new Vector3(0, y, fitted.size.z), new Vector3(0, 0, -1));
  return ray.intersectObject(fitted)[0]?.point.z ?? 0;
}
