import type { Frame, Locator } from '@playwright/test';
import { expect } from '../kit';
import { button, nextFrame } from '../kit/app';
import { PAD, type Reading } from './goes';

export const END_DELAY_MS = 700;

/** Runs in the page: each part's text as it is read out, with a space between blocks and no board numbers. */
function textsOf(selectors: string[]): string[] {
  const read = (node: Node | null): string => {
    if (!(node instanceof Element)) return node?.textContent ?? '';
    if (node.matches('svg, [aria-hidden="true"], .drill-board, .pl-slot.empty')) return '';
    const text = [...node.childNodes].map(read).join('');
    return node.matches('p *') ? text : ` ${text} `;
  };
  return selectors.map((selector) => read(document.querySelector(selector)).replace(/\s+/g, ' ').trim());
}

export const matching = (text: string | RegExp) => (typeof text === 'string' ? text : expect.stringMatching(text));

/** The hub and the drills in the app's game frame. The page's clock must be installed. */
export class DrillsPage {
  constructor(readonly frame: Frame) {}

  button(name: string): Locator {
    return button(this.frame, name);
  }

  tile(name: string): Locator {
    return this.frame.locator('.hub-tile', { has: this.frame.getByAltText(name, { exact: true }) });
  }

  async open(name: string): Promise<void> {
    await this.tile(name).click();
    await expect(this.frame.locator('.drill h1')).toHaveText(name);
  }

  /** Forced only to skip the wait for frames: the click still lands on whatever lies on top. */
  press(text: string | RegExp): Promise<void> {
    return this.frame.locator('.drill-keys').getByText(text, { exact: true }).click({ force: true });
  }

  /** A shot label on the by-hand buttons, or ">" for Next visit. */
  async tap(word: string): Promise<void> {
    if (word === '>' || word === 'MISS') return this.press(word === '>' ? 'Next visit' : word);
    const ring = { D: 'Double', T: 'Treble' }[word.charAt(0)];
    const pad = await this.frame.locator('.drill-keys.pad').count();
    if (pad && ring) await this.press(ring);
    return this.press(pad ? word.replace(/^S/, '') : new RegExp(`^(HIT )?${word}$`));
  }

  /** A script's words; "TRY" is read off the card when its turn comes. */
  async play(script: string, enter = (word: string) => this.tap(word)): Promise<void> {
    for (const word of script.split(' ').filter(Boolean)) {
      if (word !== 'TRY') await enter(word);
      else await this.play(await this.#route(), enter);
    }
  }

  async #route(): Promise<string> {
    await nextFrame(this.frame.page());
    return (await this.frame.locator('.drill-pill b').innerText()).replaceAll('·', '');
  }

  go(): Promise<{ darts: number; inVisit: number; over: boolean }> {
    return this.frame.evaluate(() => {
      const { darts, visit, over } = Reflect.get(window, 'plixPracticeDebug').state();
      return { darts, inVisit: visit.length, over };
    });
  }

  async read(): Promise<Required<Record<keyof Reading, string>>> {
    await nextFrame(this.frame.page());
    const parts = ['hgroup p', '.drill-card', '.drill-visit', '.drill-progress', '.drill-stats', '.drill-keys'];
    const [tag = '', card = '', visit = '', progress = '', stats = '', keys = ''] = await this.frame.evaluate(
      textsOf,
      parts,
    );
    const byHand = keys.startsWith('Single Double Treble 1 2 3') ? PAD : keys.replace(' Undo Next visit', '');
    return { tag, card, visit, progress, stats, keys: byHand };
  }

  async expectToRead(reading: Reading): Promise<void> {
    const wanted = Object.fromEntries(Object.entries(reading).map(([part, text]) => [part, matching(text)]));
    await expect.poll(() => this.read()).toMatchObject(wanted);
  }

  async backToHub(button = 'Back to practice'): Promise<void> {
    await this.button(button).click();
    await expect(this.frame.locator('.hub')).toBeVisible();
  }

  async endScreen(): Promise<string> {
    await this.frame.page().clock.fastForward(END_DELAY_MS);
    await expect(this.frame.locator('.drill-end')).toBeVisible();
    return (await this.frame.evaluate(textsOf, ['.drill-end'])).join();
  }
}
