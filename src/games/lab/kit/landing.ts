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
