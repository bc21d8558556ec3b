import type { Mesh, MeshStandardMaterial, Texture } from 'three';
import { Tint } from '../../../scene/materials';
import { type Pen, softDisc, withStops } from '../../../scene/painting';
import { firstMesh } from '../../../scene/shapes';

const GLOW = 0.16;

/** What the bay looks like in polished gold: dark below, a pale band at eye height, and a few coloured lamps. */
export function paintBay(pen: Pen, width: number, height: number): void {
  pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
    [0, '#273457'],
    [0.34, '#a9b8d8'],
    [0.46, '#fff6e0'],
    [0.54, '#8a6a44'],
    [1, '#140d0a'],
  ]);
  pen.fillRect(0, 0, width, height);
  softDisc(pen, 0.75 * width, 0.3 * height, 30, '255, 255, 255');
  softDisc(pen, 0.6 * width, 0.2 * height, 16, '255, 255, 255');
  softDisc(pen, 0.95 * width, 0.42 * height, 14, '255, 90, 70', 0.9);
  softDisc(pen, 0.52 * width, 0.42 * height, 14, '255, 90, 70', 0.9);
  softDisc(pen, 0.25 * width, 0.4 * height, 26, '120, 170, 255', 0.9);
}

/** Dyes a suit. With `mirrored` its cloth is polished metal, while face and gloves stay as they are. */
export function dress(model: Mesh, color: string, mirrored?: Texture): void {
  new Tint(color, GLOW).applyTo(model);
  if (!mirrored) return;
  const material: MeshStandardMaterial = firstMesh(model).material;
  const dye = material.onBeforeCompile;
  material.envMap = mirrored;
  material.onBeforeCompile = (shader, renderer) => {
    dye.call(material, shader, renderer);
    shader.fragmentShader = shader.fragmentShader
      .replace(
        '#include <roughnessmap_fragment>',
        '#include <roughnessmap_fragment>\nroughnessFactor = mix(roughnessFactor, 0.34, marked);',
      )
      .replace(
        '#include <metalnessmap_fragment>',
        '#include <metalnessmap_fragment>\nmetalnessFactor = mix(0.0, 0.8, marked);',
      );
  };
}
