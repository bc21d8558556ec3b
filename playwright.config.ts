/*
 * Sets up the Playwright specs under tests to run in parallel on half of the CPU cores, after one
 * global setup; PLIX_RUN gives a run its own results folder.
 */
import { defineConfig } from '@playwright/test';
import { launchOptions } from './tools/chromium';

export default defineConfig({
  testDir: 'tests',
  testMatch: '**/*.spec.ts',
  // Has a configuration of its own.
  testIgnore: 'webkit/**',
  globalSetup: './tests/kit/site-setup.ts',
  outputDir: `test-results/${process.env.PLIX_RUN ?? 'last'}`,
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers: '50%',
  timeout: 120_000,
  expect: { timeout: 15_000 },
  reporter: 'list',
  use: { launchOptions, viewport: { width: 1180, height: 820 }, locale: 'en-GB', actionTimeout: 20_000 },
});
