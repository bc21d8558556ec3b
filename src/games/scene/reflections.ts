import { EquirectangularReflectionMapping, PMREMGenerator, type Texture, type WebGLRenderer } from 'three';
import { type Pen, tex } from './painting';

const SIZE = { width: 256, height: 128 };

/** What polished metal mirrors: a painted panorama, 256 × 128, whose middle is what lies along +x. */
export function reflections(renderer: WebGLRenderer, draw: (pen: Pen, width: number, height: number) => void): Texture {
  const panorama = tex(SIZE.width, SIZE.height, draw);
  panorama.mapping = EquirectangularReflectionMapping;
  const generator = new PMREMGenerator(renderer);
  const { texture } = generator.fromEquirectangular(panorama);
  generator.dispose();
  panorama.dispose();
  return texture;
}
