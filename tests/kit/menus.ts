/*
 * Clicks a button of the Main navigation, and finds a tile by an exact text inside it.
 */
import type { Page } from '@playwright/test';

export const goTo = (page: Page, screen: string): Promise<void> =>
  page.getByRole('navigation', { name: 'Main' }).getByRole('button', { name: screen }).click();

export const tile = (page: Page, title: string) =>
  page.locator('.m-tile', { has: page.getByText(title, { exact: true }) });
