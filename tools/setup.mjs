// Installs what is missing before a build. Plain JavaScript: it runs before any package is there.
import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';

const run = (line) => spawnSync(line, { shell: true, stdio: 'inherit' }).status === 0;
const changedAt = (path) => (existsSync(path) ? statSync(path).mtimeMs : 0);

// npm writes its own marker a moment before the lock file, hence the slack.
if (changedAt('node_modules/.package-lock.json') + 5000 < changedAt('package-lock.json')) {
  console.log('Installing packages…');
  if (!run('npm ci --no-audit --no-fund')) process.exit(1);
}

/** Debian's packages, where they can be installed. */
function install(packages) {
  const canUseApt = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  if (canUseApt) run(`apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y ${packages}`);
}

if (process.argv.includes('--browser')) {
  const { tsImport } = await import('tsx/esm/api');
  const { findChromium } = await tsImport('./chromium.ts', import.meta.url);
  if (!findChromium()) {
    console.log('Installing Chromium…');
    install('chromium');
    if (!findChromium()) run('npx playwright install chromium');
  }
  if (!findChromium()) {
    console.error('No Chromium found. Install one, or name it in PLIX_CHROMIUM.');
    process.exit(1);
  }
}

if (process.argv.includes('--webkit')) {
  const missing = () => ['WebKitWebDriver', 'Xvfb'].filter((name) => !run(`command -v ${name} > /dev/null`));
  if (missing().length) {
    console.log('Installing WebKit…');
    install('webkit2gtk-driver xvfb libgl1-mesa-dri gstreamer1.0-plugins-good gstreamer1.0-libav');
  }
  if (missing().length) {
    console.error(`Missing: ${missing().join(' and ')}. Debian has them in webkit2gtk-driver and xvfb.`);
    process.exit(1);
  }
}
