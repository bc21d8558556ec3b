import { Mesh, MeshBasicMaterial, MirroredRepeatWrapping, PlaneGeometry, type Texture } from 'three';

export type Backdrop = Mesh<PlaneGeometry, MeshBasicMaterial>;

/**
 * A picture behind a world, drawn before all else. For screens that see more it goes on beyond its edges: mirrored to
 * both sides, and its last row above and below.
 */
export function backdrop(map: Texture, size: { width: number } | { height: number }, taller = 1): Backdrop {
  const image = map.image as { width: number; height: number };
  const ratio = (image.width || 1) / (image.height || 1);
  const { width, height } =
    'width' in size
      ? { width: size.width, height: size.width / ratio }
      : { width: size.height * ratio, height: size.height };
  map.wrapS = MirroredRepeatWrapping;
  map.repeat.set(3, taller);
  map.offset.set(-1, (1 - taller) / 2);
  const paint = new MeshBasicMaterial({ map, fog: false, toneMapped: false, depthWrite: false });
  const mesh = new Mesh(new PlaneGeometry(3 * width, taller * height), paint);
  mesh.renderOrder = -2;
  return mesh;
}
