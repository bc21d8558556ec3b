import type { ComponentChildren } from 'preact';
import { useEffect, useRef } from 'preact/hooks';
import { MAY_USE_3D } from '../../scene/device';
import type { Stage } from '../../show/stage';
import type { KitScene } from '../../show/types';

interface WorldProps<Scene extends KitScene> {
  stage: Stage<Scene>;
  /** Loads the scene's module and makes it. */
  open(mount: HTMLElement): Promise<Scene>;
  /** The 2D view, until there is a scene and wherever there is to be none. */
  children: ComponentChildren;
}

/** The page's background: its 3D scene, or its 2D view. */
export function World<Scene extends KitScene>({ stage, open, children }: WorldProps<Scene>) {
  const mount = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const element = mount.current;
    if (element && MAY_USE_3D) void stage.load(() => open(element), true);
    else stage.goFlat();
  }, []);
  return (
    <>
      <div ref={mount} class="pg-world" />
      {!stage.scene.value && children}
    </>
  );
}
