/*
 * Makes things of light, and marks on the ground, from soft textures and one small shader. Apart
 * from the marks, they blend additively and write no depth, so they brighten what lies behind them
 * and don't hide one another. A `Flash` needs `update` every frame after a `burst`, whereas a
 * `LightBeam` changes only when it is aimed or its colour or strength is set.
 */
import {
  AdditiveBlending,
  type Color,
  type ColorRepresentation,
  CylinderGeometry,
  DoubleSide,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  ShaderMaterial,
  Sprite,
  SpriteMaterial,
  Color as ThreeColor,
  Vector3,
} from 'three';
import { type Painting, softDisc, tex } from './painting';
import { PiecePool } from './pieces';

/**
 * White, so that the material's colour alone decides the tint.
 */
const softGlow = (): Painting => tex(128, 128, (pen) => softDisc(pen, 64, 64, 64, '255, 255, 255'));

/** A soft light that faces the camera: a lamp, a halo, a flare. Set `material.opacity` and `scale` to make it live. */
export function glow(color: ColorRepresentation, size: number, opacity = 1): Sprite {
  const light = { map: softGlow(), color, opacity, blending: AdditiveBlending, transparent: true, depthWrite: false };
  const sprite = new Sprite(new SpriteMaterial({ ...light, fog: false }));
  sprite.scale.setScalar(size);
  return sprite;
}

/** A burst of light that swells as it fades. */
export class Flash extends Sprite {
  /** From 1 to nothing. */
  level = 0;

  /** `reach` is how far it swells. */
  constructor(
    color: ColorRepresentation = '#fff3c8',
    private readonly reach = 7,
  ) {
    // Only the material of this helper sprite is kept.
    super(glow(color, 1, 0).material);
    this.visible = false;
  }

  burst(at: Vector3, strength = 1): void {
    this.position.copy(at);
    // A weaker burst during a stronger one moves the light but doesn't dim it. The sprite shows
    // from the next `update`.
    this.level = Math.max(this.level, strength);
  }

  update(dt: number): void {
    // Exponential, so the frame rate doesn't matter: from 1 it falls below 0.02, and hides, after
    // about 1.2 s.
    this.level *= Math.exp(-3.2 * dt);
    this.visible = this.level > 0.02;
    this.material.opacity = Math.min(1, 1.25 * this.level);
    // With a reach of 7 the size goes from 1.4 at level 1 to nearly 8.4 as the level nears 0.
    this.scale.setScalar(this.reach * (1.2 - this.level));
  }
}

/** A pool of light on the ground. */
export function lightPool(
  color: ColorRepresentation,
  radius: number,
  opacity = 1,
): Mesh<PlaneGeometry, MeshBasicMaterial> {
  const light = { map: softGlow(), color, opacity, blending: AdditiveBlending, transparent: true, depthWrite: false };
  return new Mesh(new PlaneGeometry(2 * radius, 2 * radius).rotateX(-Math.PI / 2), new MeshBasicMaterial(light));
}

/**
 * `vAlong` runs from 0 at the lamp to 1 at the far end, and `vSeen` points from the surface to the
 * camera.
 */
const BEAM_VERTEX = `
varying float vAlong;
varying vec3 vNormal;
varying vec3 vSeen;
void main() {
  vAlong = 1.0 - uv.y;
  vNormal = normalize(normalMatrix * normal);
  vec4 seen = modelViewMatrix * vec4(position, 1.0);
  vSeen = normalize(-seen.xyz);
  gl_Position = projectionMatrix * seen;
}`;

/**
 * Brightest where the surface faces the viewer and gone at the outline, which hides the cone's
 * hard edge. `abs` lets the inner side shine too. Along the beam it fades in over the first 12%
 * and ends at 30% of its strength.
 */
const BEAM_FRAGMENT = `
uniform vec3 color;
uniform float strength;
varying float vAlong;
varying vec3 vNormal;
varying vec3 vSeen;
void main() {
  float middle = pow(abs(dot(normalize(vNormal), vSeen)), 1.3);
  gl_FragColor = vec4(color, middle * (1.0 - 0.7 * vAlong) * smoothstep(0.0, 0.12, vAlong) * strength);
  #include <colorspace_fragment>
}`;

const DOWN = new Vector3(0, -1, 0);
const way = new Vector3();

/** A cone of light from a lamp to whatever it is aimed at. */
export class LightBeam extends Mesh<CylinderGeometry, ShaderMaterial> {
  /**
   * The very object the shader reads: change it in place, as a replacement would not reach the
   * uniform.
   */
  readonly color: Color;
  readonly strength = { value: 0.4 };

  constructor(color: ColorRepresentation, { lamp = 0.12, spot = 1.25 } = {}) {
    const paint = new ThreeColor(color);
    super(
      new CylinderGeometry(lamp, spot, 1, 28, 1, true).translate(0, -0.5, 0),
      new ShaderMaterial({
        vertexShader: BEAM_VERTEX,
        fragmentShader: BEAM_FRAGMENT,
        transparent: true,
        blending: AdditiveBlending,
        depthWrite: false,
        side: DoubleSide,
      }),
    );
    this.color = paint;
    this.material.uniforms.color = { value: paint };
    this.material.uniforms.strength = this.strength;
    this.frustumCulled = false;
    this.renderOrder = 9;
  }

  /** Both in the beam's parent's frame. */
  aim(from: Vector3, to: Vector3): void {
    // `way` is shared, and `normalize` below alters it in place, so its length must be read first.
    way.subVectors(to, from);
    this.position.copy(from);
    this.scale.set(1, way.length(), 1);
    this.quaternion.setFromUnitVectors(DOWN, way.normalize());
  }
}

/** Stains, footprints and scorches on the ground. A full set overwrites its oldest. */
export class FloorMarks extends PiecePool {
  constructor(capacity: number, map: Painting) {
    // The polygon offset draws marks slightly nearer in depth, so they don't flicker against the
    // ground they lie on.
    const paint = new MeshBasicMaterial({ map, transparent: true, depthWrite: false, polygonOffset: true });
    paint.polygonOffsetFactor = -1;
    super(new PlaneGeometry().rotateX(-Math.PI / 2), paint, capacity, () => {});
  }

  mark(at: Vector3, size: number, color: ColorRepresentation = '#fff', yaw = 0): void {
    const piece = this.takeOldest(0);
    piece.lingers = true;
    piece.position.copy(at);
    piece.rotation.set(0, yaw, 0);
    piece.scale.setScalar(size);
    piece.color.set(color);
  }
}
