// The photographer's studio round the ring: its lamps, the light's own glow, and the stand.
import {
  AdditiveBlending,
  CircleGeometry,
  DirectionalLight,
  DoubleSide,
  Group,
  HemisphereLight,
  LatheGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  MeshStandardMaterial,
  RingGeometry,
  ShaderMaterial,
  TorusGeometry,
  Vector2,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { Reflector } from 'three/addons/objects/Reflector.js';
import { toCreasedNormals } from 'three/addons/utils/BufferGeometryUtils.js';
import { inStudio } from './studio-light';

export function lamps(): (DirectionalLight | HemisphereLight)[] {
  const lamp = (color: string, intensity: number, x: number, y: number, z: number) => {
    // Three's diffuse shading divides by π, which this factor cancels.
    const light = new DirectionalLight(color, intensity * Math.PI);
    light.position.set(x, y, z);
    return light;
  };
  const key = lamp('#fff', 0.8, 700, 1500, 1100);
  key.castShadow = true;
  key.shadow.mapSize.set(1024, 1024);
  key.shadow.radius = 6;
  key.shadow.normalBias = 2;
  // The box is centred on the line from the lamp to the origin, which lies about 1990 away, so
  // shadows reach some 1390 towards the lamp and 1210 beyond. A wider box would spread the same
  // 1024 texels thinner; now each covers about 1.3 units.
  Object.assign(key.shadow.camera, { left: -650, right: 650, top: 650, bottom: -650, near: 600, far: 3200 });
  return [
    new HemisphereLight('#dfe6ff', '#1a1c20', 0.3),
    key,
    lamp('#c8ff60', 0.35, -1200, -400, -900),
    lamp('#fff', 0.4, 700, 900, -1300),
  ];
}

/**
 * The halo's material holds this very object as its uniform, so setting `value` changes the glow
 * at the next draw.
 */
export const haloStrength = { value: 1 };

/** What the light's line throws on the air around it. */
export function halo(): Mesh<RingGeometry, ShaderMaterial> {
  // Opacity peaks at 0.34 + 0.16 = 0.5 on radius 323 and falls off to both sides, steeply at
  // first, then in a wide faint skirt.
  const material = new ShaderMaterial({
    uniforms: { strength: haloStrength },
    vertexShader: `
varying float vOut;
void main() {
  vOut = length(position.xy);
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
}`,
    fragmentShader: `
uniform float strength;
varying float vOut;
void main() {
  float off = abs(vOut - 323.0);
  float light = strength * (0.34 * exp(-off / 8.0) + 0.16 * exp(-off / 34.0)) * (1.0 - smoothstep(60.0, 100.0, off));
  gl_FragColor = vec4(0.64, 0.89, 0.0, light);
}`,
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
  });
  // Reaches 100 to either side of radius 323, just where the shader's fade comes to zero, so that
  // the mesh's edge doesn't show.
  const mesh = new Mesh(new RingGeometry(223, 423, 96, 1), material);
  mesh.position.z = 36;
  return mesh;
}

/**
 * Height 0 is the plinth's upper face; the body hangs below it, down to -34.
 */
const STAND = { radius: 300, tall: 34 };

/**
 * Reflector fills these three uniforms by name, so the names must stay. The shader averages 3 × 5
 * samples, hence the 15, and blurs more along the picture's height than across it.
 */
const MIRROR = {
  name: 'stand',
  uniforms: { color: { value: null }, tDiffuse: { value: null }, textureMatrix: { value: null } },
  vertexShader: `
uniform mat4 textureMatrix;
varying vec4 vSeen;
void main() {
  vSeen = textureMatrix * vec4(position, 1.0);
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
}`,
  fragmentShader: `
uniform vec3 color;
uniform sampler2D tDiffuse;
varying vec4 vSeen;
void main() {
  vec2 at = vSeen.xy / vSeen.w;
  vec3 seen = vec3(0.0);
  for (int x = -1; x <= 1; x++)
    for (int y = -2; y <= 2; y++) seen += texture2D(tDiffuse, at + vec2(x, y) * 0.0018).rgb;
  gl_FragColor = vec4(color * seen / 15.0, 1.0);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`,
};

/** What the ring stands on: a low, round plinth whose top mirrors it. */
export function stand(mirrors: boolean): Group {
  const { radius, tall } = STAND;
  const outline = [
    [0, 0],
    [radius - 14, 0],
    [radius - 5, -2],
    [radius, -8],
    [radius, -tall + 6],
    [radius - 8, -tall],
  ].map(([x = 0, y = 0]) => new Vector2(x, y));
  // The lathe's faces look outward only when the points run upwards, so the outline is reversed.
  // Bends under 0.5 radians (29°) are smoothed: the first, about 13°, is, while the next, about
  // 38°, stays a sharp edge.
  const shape = toCreasedNormals(new LatheGeometry(outline.reverse(), 96), 0.5);
  const metal = inStudio(new MeshStandardMaterial({ color: '#3a3e44', roughness: 0.3, metalness: 1 }));
  const body = new Mesh(shape, metal);
  // Lies 0.4 above the metal and 0.4 below the mirror, as faces at one height would flicker
  // through each other.
  const top = new Mesh(
    new CircleGeometry(radius - 13, 96).rotateX(-Math.PI / 2).translate(0, 0.4, 0),
    new MeshLambertMaterial({ color: '#14171b' }),
  );
  top.receiveShadow = true;
  const line = new Mesh(
    new TorusGeometry(radius + 0.4, 1.6, 6, 120).rotateX(Math.PI / 2).translate(0, -tall + 10, 0),
    new MeshBasicMaterial({ color: '#a4e400' }),
  );
  // The foot that holds the ring upright.
  const foot = new Mesh(new RoundedBoxGeometry(150, 16, 64, 3, 5).translate(0, 3, 17), metal);
  foot.castShadow = true;
  foot.receiveShadow = true;
  const group = new Group().add(body, top, line, foot);
  if (mirrors) {
    const mirror = new Reflector(new CircleGeometry(radius - 14, 96), {
      color: '#6c6c6c',
      shader: MIRROR,
      textureWidth: 512,
      textureHeight: 512,
      multisample: 0,
    });
    // Added to the dark top, the reflection only brightens it: black adds nothing, and the shadows
    // beneath stay visible.
    Object.assign(mirror.material, { transparent: true, blending: AdditiveBlending, depthWrite: false });
    // Reflector takes its plane from the object's own rotation, so the mesh is turned here, not
    // its geometry as for the top.
    mirror.rotation.x = -Math.PI / 2;
    mirror.position.y = 0.8;
    group.add(mirror);
  }
  return group;
}
