import { Color, type ColorRepresentation, MeshStandardMaterial, type Texture, type Vector3, type Vector4 } from 'three';

/** The wobble of the body's own points, in its own frame: the higher, the more. The shader below does the same. */
export function wobbleAt(out: Vector3, at: Vector3, { time, amplitude, height }: Jelly): Vector3 {
  const up = Math.max(0, at.y / height.value);
  const w = up * up * amplitude.value * height.value;
  const t = time.value;
  return out.set(
    Math.sin(t + 3.2 * up) * 2 * w + Math.sin(1.7 * t + at.z) * 0.5 * w,
    Math.sin(1.3 * t + at.x) * 0.5 * w,
    Math.cos(0.83 * t + 2.6 * up) * 1.4 * w,
  );
}

const WOBBLE = `
vec3 at = jellyFrame.xyz + jellyFrame.w * transformed;
float up = max(0.0, at.y / height);
float w = up * up * amplitude * height;
transformed += vec3(
  sin(time + 3.2 * up) * 2.0 * w + sin(1.7 * time + at.z) * 0.5 * w,
  sin(1.3 * time + at.x) * 0.5 * w,
  cos(0.83 * time + 2.6 * up) * 1.4 * w
) / jellyFrame.w;`;

// Only what is green takes the beastie's own colour, so eyes, mouth and belly stay.
const COLOUR = `
float green = smoothstep(0.02, 0.2, diffuseColor.g - max(diffuseColor.r, 1.7 * diffuseColor.b));
float light = dot(diffuseColor.rgb, vec3(0.3, 0.6, 0.1));
diffuseColor.rgb = mix(diffuseColor.rgb, skin * (0.25 + 2.1 * light), green * dyed);
vec3 hot = vec3(1.6 * light + 0.08, 0.3 * light, 0.14 * light);
diffuseColor.rgb = mix(diffuseColor.rgb, hot, 0.85 * rage * max(green, dyed * smoothstep(0.1, 0.3, green)));`;

/** Light comes through its edges, as through a jelly on a plate. */
const GLOW = `
float rim = pow(1.0 - abs(dot(normalize(vViewPosition), normal)), 2.2);
totalEmissiveRadiance += diffuseColor.rgb * (0.04 + 0.5 * rim) + flash;`;

/** What the beastie is made of. */
export class Jelly {
  readonly time = { value: 0 };
  readonly amplitude = { value: 0.02 };
  readonly rage = { value: 0 };
  readonly flash = { value: 0 };
  readonly height = { value: 5 };
  readonly skin = new Color('#6fd03a');
  readonly #dyed = { value: 0 };

  /** Its own green without a colour. */
  dye(color: ColorRepresentation | null): void {
    this.#dyed.value = color === null ? 0 : 1;
    if (color !== null) this.skin.set(color);
  }

  /** `frame` is the mesh's own place and size in the body: models keep their points within one unit. */
  materialOf(map: Texture | null, frame: Vector4, shine: Texture): MeshStandardMaterial {
    const material = new MeshStandardMaterial({ map, roughness: 0.24, envMap: shine, envMapIntensity: 0.4 });
    const { time, amplitude, rage, flash, height, skin } = this;
    material.onBeforeCompile = (shader) => {
      const own = { jellyFrame: { value: frame }, skin: { value: skin }, dyed: this.#dyed };
      Object.assign(shader.uniforms, { time, amplitude, rage, flash, height, ...own });
      shader.vertexShader =
        `uniform float time, amplitude, height;\nuniform vec4 jellyFrame;\n${shader.vertexShader}`.replace(
          '#include <begin_vertex>',
          `#include <begin_vertex>\n${WOBBLE}`,
        );
      shader.fragmentShader = `uniform float rage, flash, dyed;\nuniform vec3 skin;\n${shader.fragmentShader}`
        .replace('#include <map_fragment>', `#include <map_fragment>\n${COLOUR}`)
        .replace('#include <emissivemap_fragment>', `#include <emissivemap_fragment>\n${GLOW}`);
    };
    return material;
  }
}
