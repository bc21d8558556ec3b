import type { Object3D } from 'three';
import { Fitted, shadowed } from '../../../scene/shapes';

/** As the model has them, this far apart along x. */
const PROPS = ['shell', 'crown', 'pie', 'pail', 'ball'] as const;
const APART = 4;

/** One mesh of a model that has several. */
export function partOf(model: Object3D, name: string): Fitted {
  const mesh = model.getObjectByName(name);
  if (!mesh) throw new Error(`There is no ${name}`);
  return shadowed(new Fitted().add(mesh.clone()));
}

export function propOf(props: Object3D, name: (typeof PROPS)[number]): Fitted {
  const prop = partOf(props, name);
  for (const mesh of prop.children) mesh.position.x -= APART * PROPS.indexOf(name);
  return prop;
}
