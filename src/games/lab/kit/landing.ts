import { VISIT_DARTS } from '../../../common/dart';
import { type MomentSounds, playSounds } from './sounds';
import type { LabState, Showing } from './types';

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

type Caller<State> = { call(state: State): void; wait(ms: number): Promise<void> };

/** A dart's news is out. Within a visit the next dart is called at once; else people have a moment to read it. */
export function told<State extends LabState>(ctx: Caller<State>, state: State, readingMs: number): Showing {
  const { visitDart = VISIT_DARTS - (state.dartsLeft ?? VISIT_DARTS) } = state;
  if (state.over || !visitDart) return ctx.wait(readingMs);
  ctx.call(state);
}
