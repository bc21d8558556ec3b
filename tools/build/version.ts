import type { Plugin } from 'vite';

/**
 * Names the build, by its own time unless PLIX_VERSION does: live updates tell one from another by it. It stands in the
 * app's document alone, so that building the same code again gives the same bundles.
 */
export function version(): Plugin {
  let name = '';
  return {
    name: 'plix-version',
    apply: 'build',
    configResolved({ env, logger }) {
      const now = new Date().toISOString();
      name = env.PLIX_VERSION || now.slice(0, 19).replace(/[-:]/g, '').replace('T', '-');
      logger.info(`PLIX_VERSION is ${name}`);
    },
    transformIndexHtml: (_, { path }) =>
      path === '/index.html'
        ? [{ tag: 'script', children: `window.PLIX_VERSION ??= ${JSON.stringify(name)}` }]
        : undefined,
  };
}
