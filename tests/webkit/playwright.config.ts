import { defineConfig } from '@playwright/test';

export default defineConfig({
  testMatch: '*.spec.ts',
  globalSetup: './set-up.ts',
  outputDir: '../../test-results/webkit',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // The browser's window now and then goes under without a graphics card.
  retries: 1,
  workers: '50%',
  timeout: 90_000,
  reporter: 'list',
});
