import type { Page } from '@playwright/test';

export const storedJson = (page: Page, key: string): Promise<unknown> =>
  page.evaluate((name) => JSON.parse(localStorage.getItem(name) ?? 'null'), key);

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

export const goTo = (page: Page, screen: string): Promise<void> =>
  page.getByRole('navigation', { name: 'Main' }).getByRole('button', { name: screen }).click();

export const tile = (page: Page, title: string) => page.locator('.m-tile', { hasText: title });
