// Who may import whom. A new folder is held to it without being named.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path/posix';
import { expect, it } from 'vitest';

/** What each folder may import besides itself: the first line that fits. */
const FLOORS: [folder: RegExp, below: RegExp][] = [
  [/^contract$/, /^$/],
  [/^common$/, /^contract$/],
  [/^(ui|native)$/, /^(contract|common)$/],
  [/^service$/, /^(contract|common|ui|native)$/],
  [/^host$/, /^(contract|common|ui|native|service)$/],
  [/^games\/(bridge|scene|show|sound)$/, /^(contract|common|ui|games\/(scene|show|sound))$/],
  [/^games\/lab\/engine$/, /^(contract|common|ui|games\/(bridge|scene|show|sound|lab\/kit))$/],
  [/^games\/lab\//, /^(contract|common|ui|games\/(bridge|scene|show|sound|lab\/kit))$/],
  [/^games\/page\//, /^(contract|common|ui|games\/(bridge|scene|show|sound|page\/frame))$/],
  [/^games\//, /^(contract|common|ui|games\/(bridge|show|sound|classic))$/],
  [/^ring$/, /^(common|ui|games\/scene)$/],
  [/./, /^(?!games\/|ring$)/],
];

/** A lab game's page hands its hooks to the engine, and so do the lab's tests. */
const TO_ENGINE = /^games\/lab\/([^/]+\/index\.tsx|kit\/test-bench\.ts)$/;

/**
 * Gives the unit that the rules speak of: "games/lab/vuvir-32/hud.tsx" becomes
 * "games/lab/vuvir-32", "games/x01/index.tsx" becomes "games/x01" and "host/voice/glow" becomes
 * "host". A path that fits no pattern, such as one leading out of src, stands for itself.
 */
const folderOf = (path: string) => /^games\/(lab|page)\/[^/]+|^games\/[^/]+|^[^/.]+/.exec(path)?.[0] ?? path;

/**
 * Files of one folder may import each other freely, and the engine exception looks at the file
 * itself, because its folder alone would not tell index.tsx from game.tsx.
 */
function allows(file: string, imported: string): boolean {
  const [from, to] = [folderOf(file), folderOf(imported)];
  if (from === to || (to === 'games/lab/engine' && TO_ENGINE.test(file))) return true;
  // Only the first row that fits counts, so the narrow rows for the engine and the lab must stay
  // above the general one for games.
  return FLOORS.find(([folder]) => folder.test(from))?.[1].test(to) ?? false;
}

/**
 * Returns paths relative to src, without resolving extensions or index files; the folder is all
 * that is needed.
 */
function importsOf(file: string): string[] {
  // Lines that are wholly a comment go first, so an import that is commented out does not count.
  const code = readFileSync(`src/${file}`, 'utf8').replace(/^\s*\/\/.*/gm, '');
  // Takes static, side-effect and dynamic imports, but only with a relative path in single quotes;
  // packages are left out.
  const imports = code.matchAll(/\b(?:from|import)\s*\(?\s*'(\.[^']+)'/g);
  // From "host/voice/scoring.ts", "../frame" becomes "host/frame".
  return [...imports].map(([, path = '']) => join(dirname(file), path));
}

it('imports go down, and no game reaches another game or the app', () => {
  // Test files are exempt, as they may reach across folders.
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) =>
    /(?<!\.test)\.tsx?$/.test(file),
  );
  // Without this, a walk that found no files would pass, having no crossings.
  expect(files.length).toBeGreaterThan(1000);
  const crossings = files.flatMap((file) => importsOf(file).map((path) => [file, path] as const));
  // Comparing with an empty list makes a failure print the offending pairs.
  expect(crossings.filter(([file, path]) => !allows(file, path))).toEqual([]);
});

// Shows that the rules do refuse something. The game.tsx row, for one, fails where an index.tsx in
// the same folder would pass.
it.each([
  ['games/lab/vuvir-32/hud.tsx', 'games/lab/zuz-arored/logic'],
  ['games/lab/vuvir-32/game.tsx', 'games/lab/engine/runner'],
  ['games/lab/vuvir-32/index.tsx', 'online/match'],
  ['games/page/connect/page.ts', 'games/page/derby/logic'],
  ['games/x01/index.tsx', 'host/gate'],
  ['online/match.ts', 'games/x01/logic'],
  ['host/game-bar.tsx', 'camera/index'],
  ['service/friends.ts', 'host/session'],
  ['menus/index.tsx', 'games/lab/kit/types'],
  ['common/dart.ts', 'ui/chips'],
])('%s may not import %s', (file, path) => expect(allows(file, path)).toBe(false));
