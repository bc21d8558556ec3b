import { type MomentSounds, playSounds } from './sounds';

/**
 * Plays a moment for as long as it says. What has happened shows when the moment has got there and calls `land`, at the
 * latest when its time is up, and once.
 */
export async function landing(
  ctx: { wait(ms: number): Promise<void> },
  play: (land: () => void) => number,
  lands: () => void,
): Promise<void> {
  let landed = false;
  const land = () => {
    if (!landed) lands();
    landed = true;
  };
  await ctx.wait(play(land));
  land();
}

export interface Moment<Scene> {
  /** Answers how long it takes, and says when what has happened may show. */
  scene(scene: Scene, lands: () => void): number;
  /** The same in the 2D view, where it shows at once unless told. */
  flat: { ms: number; sounds?: MomentSounds; landsMs?: number };
  /** Shows what has happened. */
  lands(): void;
}

type Stage<Scene> = Parameters<typeof landing>[0] & Parameters<typeof playSounds>[0] & { readonly scene: Scene | null };

export const moment = <Scene>(ctx: Stage<Scene>, { scene, flat, lands }: Moment<Scene>): Promise<void> =>
  landing(
    ctx,
    (land) => {
      if (ctx.scene) return scene(ctx.scene, land);
      const { ms, sounds = [], landsMs = 0 } = flat;
      playSounds(ctx, sounds);
      if (landsMs) ctx.later(landsMs, land);
      else land();
      return ms;
    },
    lands,
  );
