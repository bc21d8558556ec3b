import { Mesh, type Object3D } from 'three';
import { firstMesh } from '../../../scene/shapes';

/** How brightly people's windows are lit. */
export interface Windows {
  value: number;
}

/** Lights the panes of a model, which its maker has marked by half alpha. */
export function litWindows(model: Object3D, windows: Windows): Object3D {
  const material = firstMesh(model).material.clone();
  material.onBeforeCompile = (shader) => {
    shader.uniforms.windows = windows;
    shader.fragmentShader = `uniform float windows;\n${shader.fragmentShader}`.replace(
      '#include <map_fragment>',
      `#include <map_fragment>
      float pane = clamp(2.0 - 2.0 * diffuseColor.a, 0.0, 1.0);
      diffuseColor = vec4(mix(diffuseColor.rgb, vec3(0.25, 0.16, 0.08), pane), 1.0);
      totalEmissiveRadiance += pane * windows * vec3(1.0, 0.52, 0.13);`,
    );
  };
  model.traverse((part) => {
    if (part instanceof Mesh) part.material = material;
  });
  return model;
}
