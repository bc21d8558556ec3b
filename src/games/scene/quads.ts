import {
  type BufferGeometry,
  DynamicDrawUsage,
  InstancedBufferAttribute,
  InstancedBufferGeometry,
  PlaneGeometry,
} from 'three';

/** Floats for each square, rewritten as they change. */
export const perQuad = (capacity: number, floats: number): InstancedBufferAttribute =>
  new InstancedBufferAttribute(new Float32Array(capacity * floats), floats).setUsage(DynamicDrawUsage);

/** Many unit squares in one call, which a shader puts in their places by the attributes that each has of its own. */
export function quads(own: Record<string, InstancedBufferAttribute>, square: BufferGeometry = new PlaneGeometry()) {
  const many = new InstancedBufferGeometry().setIndex(square.index);
  many.setAttribute('position', square.getAttribute('position')).setAttribute('uv', square.getAttribute('uv'));
  for (const [name, attribute] of Object.entries(own)) many.setAttribute(name, attribute);
  return many;
}
