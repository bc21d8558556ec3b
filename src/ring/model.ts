// The ring's parts, from the model that the page carries.
import {
  Box3,
  BufferAttribute,
  type BufferGeometry,
  Color,
  type Group,
  Mesh,
  MeshStandardMaterial,
  Quaternion,
  Vector3,
} from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { range } from '../common/numbers';
import { namePlates } from './badge';
import { finishAt } from './finishes';
import type { Kind, PartPlace } from './shots';
import { inStudio } from './studio-light';

const KINDS: Kind[] = ['section', 'cover', 'inlay', 'pod', 'badge'];

/** Metal, glass and light on one body: each corner brings its own finish. */
function finished(): MeshStandardMaterial {
  const material = new MeshStandardMaterial({ vertexColors: true });
  // Swaps chunks of three.js's own shader, so that roughness, metalness and glow come from the
  // "surface" attribute. A replacement whose include is not found changes nothing and raises no
  // error, so the names must match three.js exactly. Glow also takes away from the diffuse colour,
  // so a fully glowing corner does not reflect it as well.
  material.onBeforeCompile = (shader) => {
    shader.vertexShader = shader.vertexShader
      .replace('#include <common>', '#include <common>\nattribute vec3 surface;\nvarying vec3 vSurface;')
      .replace('#include <begin_vertex>', '#include <begin_vertex>\nvSurface = surface;');
    shader.fragmentShader = shader.fragmentShader
      .replace('#include <common>', '#include <common>\nvarying vec3 vSurface;')
      .replace('#include <roughnessmap_fragment>', 'float roughnessFactor = vSurface.x;')
      .replace('#include <metalnessmap_fragment>', 'float metalnessFactor = vSurface.y;')
      .replace(
        '#include <emissivemap_fragment>',
        `#include <emissivemap_fragment>
        totalEmissiveRadiance *= mix(0.14, 1.5, vSurface.z);
        totalEmissiveRadiance += diffuseColor.rgb * vSurface.z;
        diffuseColor.rgb *= 1.0 - vSurface.z;`,
      );
  };
  return inStudio(material);
}

/**
 * Shared by three kinds, so a change to it shows on all of them. Pods and inlays have their own,
 * because the stage changes their light during the showcase.
 */
const body = finished();
export const MATERIALS: Record<Kind, MeshStandardMaterial> = {
  section: body,
  badge: body,
  cover: body,
  pod: finished(),
  inlay: finished(),
};
MATERIALS.inlay.emissive.set('#3d5a00');

/**
 * Turns each corner's place in the finish list into two attributes: its colour, and its roughness,
 * metalness and glow.
 */
function giveFinishes(geometry: BufferGeometry): void {
  const places = geometry.getAttribute('_finish');
  const finishes = range(0, places.count - 1).map((corner) => finishAt(places.getX(corner)));
  // Normalized bytes, which the shader reads as 0 to 1 again. Fractions are cut off: 0.25 * 255 =
  // 63.75 is stored as 63. Values above 1 would wrap round.
  const bytes = (parts: number[]) => new BufferAttribute(new Uint8Array(parts.map((part) => part * 255)), 3, true);
  geometry.setAttribute('color', bytes(finishes.flatMap(({ color }) => new Color(color).toArray())));
  geometry.setAttribute(
    'surface',
    bytes(finishes.flatMap(({ roughness, metalness, glow = 0 }) => [roughness, metalness, glow])),
  );
}

export interface Part extends PartPlace {
  mesh: Mesh;
  /** In the mesh's own frame. */
  centre: Vector3;
  /**
   * Where the part is now on its way, not where it is going: the stage moves it a little in every
   * frame.
   */
  offset: Vector3;
  /** How it hangs on the ring, and how far it has turned on its own middle from there. */
  hangs: Quaternion;
  turn: Quaternion;
}

function partOf(mesh: Mesh): Part {
  const { name, geometry } = mesh;
  const kind = KINDS.find((start) => name.startsWith(start)) ?? 'section';
  mesh.material = MATERIALS[kind];
  mesh.castShadow = true;
  mesh.receiveShadow = true;
  // Meshes can share a geometry, which needs its finishes only once.
  if (!geometry.hasAttribute('surface')) giveFinishes(geometry);
  // As children of the badge, the plates move and turn with it.
  if (kind === 'badge') mesh.add(...namePlates());
  const centre = new Box3()
    .setFromBufferAttribute(geometry.getAttribute('position') as BufferAttribute)
    .getCenter(new Vector3());
  // The direction in the ring's plane from the middle to the part, of length 1, so that offsets
  // can be given in millimetres.
  const outwards = centre.clone().applyQuaternion(mesh.quaternion).setZ(0).normalize();
  // A copy, since the stage overwrites the mesh's own rotation in every frame.
  const hangs = mesh.quaternion.clone();
  return { name, kind, mesh, centre, outwards, offset: new Vector3(), hangs, turn: new Quaternion() };
}

/** Fails when the page carries no sound model. */
export async function readModel(base64: string): Promise<{ model: Group; parts: Part[] }> {
  const bytes = Uint8Array.from(atob(base64.trim()), (letter) => letter.charCodeAt(0));
  const { scene } = await new GLTFLoader().parseAsync(bytes.buffer, '');
  // Collected before partOf runs, so the name plates it adds do not become parts themselves.
  const meshes: Mesh[] = [];
  scene.traverse((object) => void (object instanceof Mesh && meshes.push(object)));
  return { model: scene, parts: meshes.map(partOf) };
}
