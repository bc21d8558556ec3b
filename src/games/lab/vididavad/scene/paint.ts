import { BufferAttribute, type BufferGeometry, Color, type ColorRepresentation } from 'three';

/** Colours a whole shape, so that many of different colours can be one mesh. */
export function painted(shape: BufferGeometry, color: ColorRepresentation): BufferGeometry {
  const { r, g, b } = new Color(color);
  const count = shape.getAttribute('position').count;
  const colors = new Float32Array(count * 3);
  for (let i = 0; i < count; i++) colors.set([r, g, b], 3 * i);
  return shape.setAttribute('color', new BufferAttribute(colors, 3));
}
