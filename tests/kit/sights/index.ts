// Plays a 3D game with its painting stopped, and looks at its scene through every window that people have.
import { existsSync, readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { build, type Rolldown } from 'vite';
import { readGames } from '../../../tools/build/games';
import { readLabRegistry } from '../../../tools/build/lab-registry';
import type { Game } from '../game';
import { hostGame } from '../index';
import { stopPainting } from '../lab';
import type { Finding } from './look';
import type {} from './page';

/** What the app leaves a game on each screen: its width and height, and how high letters must be to be read. */
export const WINDOWS = {
  'tablet-pad': [672, 820, 14],
  tablet: [1116, 820, 14],
  'upright-pad': [820, 755, 14],
  upright: [820, 1122, 14],
  'phone-pad': [390, 419, 10],
  phone: [390, 791, 10],
  sideways: [844, 390, 10],
  'tv-pad': [1159, 1080, 14],
  tv: [1836, 1080, 14],
} as const;
type WindowName = keyof typeof WINDOWS;
const ALL = Object.keys(WINDOWS) as WindowName[];

const NAMES = 'Christopher Ann Bob Priya Maximilian Joe Nell Omar Rosie Finn Maya Tom'.split(' ');
const SEED = 11;
const MOST_STEPS = 800;
const SHOW_MS = 12_000;

interface SceneGame {
  key: string;
  folder: string;
  /** The fewest and the most. */
  players: readonly [number, number];
}

/** Every game that has a 3D scene. */
export function sceneGames(): SceneGame[] {
  const lab = readLabRegistry().map((game) => ({ ...game, folder: `lab/${game.slug}` }));
  return [...lab, ...readGames()]
    .map(({ key, folder, min, max }): SceneGame => ({ key, folder: `src/games/${folder}`, players: [min, max] }))
    .filter(({ folder }) => existsSync(`${folder}/scene.ts`) || existsSync(`${folder}/scene`));
}

let script: Promise<string> | undefined;

/** What looks at the page from within, as one script. */
const pageScript = (): Promise<string> =>
  (script ??= (async () => {
    const entry = new URL('page.ts', import.meta.url).pathname;
    const built = await build({
      configFile: false,
      logLevel: 'error',
      build: { write: false, minify: false, lib: { entry, formats: ['iife'], name: 'sights' } },
    });
    const [{ output }] = built as [Rolldown.RolldownOutput];
    return `if (window !== window.top) { ${output[0].code} }`;
  })());

export interface Seen extends Finding {
  moment: string;
  window: WindowName;
}

interface Options {
  windows?: readonly WindowName[];
  /** Draws the scene, and is given each window with findings to photograph. */
  photograph?(moment: string, window: WindowName): Promise<unknown>;
}

class Tour {
  readonly seen: Seen[] = [];

  constructor(
    private readonly game: Game,
    private readonly options: Options,
  ) {}

  pass(ms: number): Promise<void> {
    return this.game.frame.evaluate((time) => window.plixSights.pass(time), ms);
  }

  /** Looks through every window. While a show is on, what is written may be hidden for a moment. */
  async look(moment: string, scope: 'all' | 'named'): Promise<void> {
    const { page, frame } = this.game;
    for (const name of this.options.windows ?? ALL) {
      const [width, height, leastPx] = WINDOWS[name];
      await page.locator('#gframe').evaluate((element, size) => Object.assign(element.style, size), {
        width: `${width}px`,
        height: `${height}px`,
        clipPath: this.options.photograph ? '' : 'inset(100%)',
      });
      const findings = await frame.evaluate(([what, px]) => window.plixSights.look(what, px), [
        scope,
        leastPx,
      ] as const);
      this.seen.push(...findings.map((finding) => ({ ...finding, moment, window: name })));
      if (!this.options.photograph) continue;
      await frame.evaluate((found) => window.plixSights.draw(found), findings);
      await this.options.photograph(moment, name);
    }
  }

  /** So many darts, mostly well aimed, and whatever else the game waits for; fewer if it ends. */
  play(most: number): Promise<void> {
    return this.game.frame.evaluate(async (steps) => {
      const { plixLabDebug: lab, plixSights: sights } = window;
      const recorded = () => window.parent.heard.some(({ type }) => type === 'plix:record');
      const over = () => lab?.state()?.over ?? recorded();
      let taken = 0;
      for (let wait = 0; taken < steps && wait < 400 && !over(); ) {
        const before = lab?.state();
        const turn = window.plixTurn?.();
        // Those who never miss would draw for ever.
        const aim = taken % 3 < 2 && turn?.aim;
        if (lab || turn) window.onDart?.(aim || { segment: 1 + ((7 * taken) % 20), multiplier: 1 });
        const [action] = lab?.offers() ?? [];
        if (lab && lab.state() === before && action) lab.act(action);
        const took = lab ? lab.state() !== before : !!turn;
        if (took) taken++;
        wait = took ? 0 : wait + 1;
        if (!lab && !took) document.querySelector<HTMLElement>('.pl-sheet .pl-btn')?.click();
        await sights.pass(took ? 0 : 100);
      }
    }, most);
  }

  /** Takes the last step back, and with it the game's end. */
  async undo(): Promise<boolean> {
    const undone = await this.game.undo();
    if (undone) await this.game.page.evaluate(() => (window.heard = []));
    return undone;
  }
}

/** From the start over a hit and the last dart to the results. */
export async function tour(page: Page, key: string, players: number, options: Options = {}): Promise<Seen[]> {
  await page.setViewportSize({ width: 1836, height: 1080 });
  await page.addInitScript(await pageScript());
  if (!options.photograph) await page.addInitScript(stopPainting);
  const game = await hostGame(page, key, NAMES.slice(0, players), {}, { globals: { plixOnlineSeed: SEED } });
  await game.frame.evaluate(() => window.plixSights.ready);
  const visit = new Tour(game, options);
  await visit.pass(SHOW_MS);
  await visit.look('start', 'all');
  await visit.play(1);
  await visit.pass(1000);
  await visit.look('hit', 'named');
  await visit.play(MOST_STEPS);
  if (await visit.undo()) {
    await visit.pass(SHOW_MS / 3);
    await visit.look('late', 'all');
    await visit.play(1);
    await visit.pass(1000);
    await visit.look('last', 'named');
    await visit.pass(1500);
    await visit.look('best', 'named');
  }
  await visit.pass(SHOW_MS);
  await visit.look('results', 'named');
  return visit.seen;
}

/** A pattern over a finding's line, and why that may be so. */
type Allowed = Readonly<Record<string, string>>;

const line = ({ sight, window, moment, fault }: Seen): string => `${sight}, ${window}, ${moment}: ${fault}`;

/** What the game's own `sights.json` doesn't allow. */
export function faultsIn({ folder }: SceneGame, seen: readonly Seen[]): Seen[] {
  const file = `${folder}/sights.json`;
  const allowed: Allowed = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
  const patterns = Object.keys(allowed).map((pattern) => new RegExp(pattern));
  return seen.filter((finding) => !patterns.some((pattern) => pattern.test(line(finding))));
}

function grouped<T>(all: readonly T[], keyOf: (one: T) => string): T[][] {
  const groups = new Map<string, T[]>();
  for (const one of all) groups.set(keyOf(one), [...(groups.get(keyOf(one)) ?? []), one]);
  return [...groups.values()];
}

const listed = (texts: readonly string[], most = texts.length): string => [...new Set(texts)].slice(0, most).join(' ');

const KINDS = ['outside', 'under', 'behind', 'too small'];
const kindOf = ({ fault }: Seen): number => KINDS.findIndex((kind) => fault.startsWith(kind));

function summary(all: readonly Seen[]) {
  const [{ sight = '' } = {}] = all;
  const windows = ALL.filter((name) => all.some(({ window }) => window === name));
  const where = windows.length === ALL.length ? 'everywhere' : windows.join(' ');
  return { all, sight: `"${sight}"`, where: `${where} (${listed(all.map(({ moment }) => moment))})` };
}

/** A line for all that is hidden in the same way, in the same windows and moments. The worst come first. */
export function report(seen: readonly Seen[]): string {
  const kinds = KINDS.flatMap((kind, at) => {
    const sights = grouped(
      seen.filter((one) => kindOf(one) === at),
      ({ sight }) => sight,
    ).map(summary);
    return grouped(sights, ({ where }) => where).map((alike) => {
      const how = alike.flatMap(({ all }) => all.map(({ fault }) => fault));
      const sightNames = listed(alike.map(({ sight }) => sight));
      return `  ${kind === 'too small' ? kind : listed(how, 3)}: ${sightNames} in ${alike[0]?.where}`;
    });
  });
  return kinds.join('\n');
}
