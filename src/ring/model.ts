// The ring's parts, from the model that the page carries.
import { Box3, BufferAttribute, type Group, Mesh, MeshStandardMaterial, Vector3 } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { namePlate } from './badge';
import type { Kind, PartPlace } from './shots';

const KINDS: Kind[] = ['section', 'cover', 'inlay', 'pod', 'badge'];

const body = new MeshStandardMaterial({ color: '#2a2d32', roughness: 0.55, metalness: 0.08, vertexColors: true });
export const MATERIALS: Record<Kind, MeshStandardMaterial> = {
  section: body,
  badge: body,
  cover: new MeshStandardMaterial({ color: '#3c4048', roughness: 0.65, metalness: 0.06, vertexColors: true }),
  pod: new MeshStandardMaterial({ color: '#24272b', roughness: 0.5, metalness: 0.1, vertexColors: true }),
  inlay: new MeshStandardMaterial({ color: '#a4e400', roughness: 0.4, emissive: '#3d5a00', vertexColors: true }),
};

export interface Part extends PartPlace {
  mesh: Mesh;
  centre: Vector3;
  offset: Vector3;
}

function partOf(mesh: Mesh): Part {
  const { name, geometry } = mesh;
  const kind = KINDS.find((start) => name.startsWith(start)) ?? 'section';
  mesh.material = MATERIALS[kind];
  if (!geometry.getAttribute('color')) {
    const { count } = geometry.getAttribute('position');
    geometry.setAttribute('color', new BufferAttribute(new Float32Array(count * 3).fill(1), 3));
  }
  if (kind === 'badge') mesh.add(namePlate());
  const centre = new Box3()
    .setFromBufferAttribute(geometry.getAttribute('position') as BufferAttribute)
    .getCenter(new Vector3());
  const outwards = centre.clone().setZ(0).normalize();
  return { name, kind, mesh, centre, outwards, offset: new Vector3() };
}

/** Fails when the page carries no sound model. */
export async function readModel(base64: string): Promise<{ model: Group; parts: Part[] }> {
  const bytes = Uint8Array.from(atob(base64.trim()), (letter) => letter.charCodeAt(0));
  const { scene } = await new GLTFLoader().parseAsync(bytes.buffer, '');
  const meshes: Mesh[] = [];
  scene.traverse((object) => void (object instanceof Mesh && meshes.push(object)));
  return { model: scene, parts: meshes.map(partOf) };
}
