import { Color, type ColorRepresentation, type Material, Mesh, type Object3D } from 'three';
import { firstMesh } from './shapes';

/**
 * Colours the areas of a model that its maker left pale for the purpose. They are marked by half alpha in its picture:
 * guessing them from their greyness would also dye eyes and steel, and miss the shaded folds.
 * On `Copies`, each copy's own colour takes the tint's place.
 */
export class Tint {
  readonly color: Color;
  readonly darkness = { value: 0 };
  /** 1 for whoever is out of the game. */
  readonly grey = { value: 0 };
  /** Light added all over, for whoever has just been hit. */
  readonly flash = { value: 0 };

  /** `glow` is the share of its own colour that the model shows unlit, which lifts people off a busy ground. */
  constructor(
    color: ColorRepresentation,
    private readonly glow = 0,
  ) {
    this.color = new Color(color);
  }

  applyTo(model: Object3D): void {
    const material = firstMesh(model).material.clone();
    material.onBeforeCompile = (shader) => {
      shader.uniforms.tint = { value: this.color };
      shader.uniforms.darkness = this.darkness;
      shader.uniforms.glow = { value: this.glow };
      shader.uniforms.grey = this.grey;
      shader.uniforms.flash = this.flash;
      shader.fragmentShader = `uniform vec3 tint;\nuniform float darkness, glow, grey, flash;\n${shader.fragmentShader}`
        .replace(
          '#include <map_fragment>',
          `#include <map_fragment>
          #ifdef USE_COLOR
            vec3 dye = vColor.rgb;
          #else
            vec3 dye = tint;
          #endif
          float brightest = max(diffuseColor.r, max(diffuseColor.g, diffuseColor.b));
          float marked = clamp(2.0 - 2.0 * diffuseColor.a, 0.0, 1.0);
          diffuseColor.rgb = mix(diffuseColor.rgb, dye * (0.3 + 0.9 * brightest), marked) * (1.0 - darkness);
          diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.55 * dot(diffuseColor.rgb, vec3(0.3, 0.59, 0.11))), grey);
          totalEmissiveRadiance += glow * diffuseColor.rgb + flash;`,
        )
        .replace('#include <color_fragment>', '');
    };
    model.traverse((part) => {
      if (part instanceof Mesh) part.material = material;
    });
  }
}

/** Fades a surface into the fog's colour from one height of its own geometry down to another. */
export function sunkInMist<M extends Material>(material: M, clearY: number, goneY: number): M {
  material.onBeforeCompile = (shader) => {
    shader.uniforms.mistSpan = { value: [clearY, goneY] };
    shader.vertexShader = `uniform vec2 mistSpan;\nvarying float vSunk;\n${shader.vertexShader}`.replace(
      '#include <fog_vertex>',
      '#include <fog_vertex>\nvSunk = (position.y - mistSpan.x) / (mistSpan.y - mistSpan.x);',
    );
    shader.fragmentShader = `varying float vSunk;\n${shader.fragmentShader}`.replace(
      '#include <fog_fragment>',
      `#include <fog_fragment>
      gl_FragColor.rgb = mix(fogColor, gl_FragColor.rgb, pow(1.0 - clamp(vSunk, 0.0, 0.999), 2.0));`,
    );
  };
  return material;
}

/** Ripples cloth that hangs from its upper edge. */
export class Breeze {
  readonly time = { value: 0 };

  stir<M extends Material>(cloth: M): M {
    cloth.onBeforeCompile = (shader) => {
      shader.uniforms.time = this.time;
      shader.vertexShader = `uniform float time;\n${shader.vertexShader}`
        .replace(
          '#include <beginnormal_vertex>',
          `#include <beginnormal_vertex>
          float ripple = position.x * 3.1 + position.y * 1.6 + time * 3.2;
          float slack = 1.0 - uv.y;
          objectNormal.x -= cos(ripple) * 0.5 * slack;`,
        )
        .replace('#include <begin_vertex>', '#include <begin_vertex>\ntransformed.z += sin(ripple) * 0.11 * slack;');
    };
    return cloth;
  }
}
