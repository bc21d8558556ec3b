import type { KitScene, LabDebug, LabState } from '../kit/types';
import type { Runner } from './runner';

/** Also for lobbies that show people before anybody has been named. */
const DEMO_NAMES = [
  ...['Maya', 'Tom', 'Priya', 'Joe', 'Nell', 'Omar', 'Rosie', 'Finn'],
  ...['Maya B', 'Tom B', 'Priya B', 'Joe B'],
];
const DEMO_AFTER_MS = 400;

/** Fills the setup screen with the demo roster and, for "game" and "over", lets the game play its demo. */
export async function stageScreenshot<State extends LabState, Scene extends KitScene, View>(
  runner: Runner<State, Scene, View>,
  debug: LabDebug<State>,
): Promise<void> {
  const { game, setup, ctx } = runner;
  setup.takeRoster(DEMO_NAMES.map((name) => ({ name })));
  setup.setCount(game.shotPlayers ?? 2);
  setup.setOptions(game.shotOpts);
  if (ctx.shot !== 'game' && ctx.shot !== 'over') return;
  await ctx.ready;
  runner.start();
  await ctx.wait(DEMO_AFTER_MS);
  await game.demo?.(debug, ctx.shot);
}
