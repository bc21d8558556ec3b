import { expect, type Frame, type Page } from '@playwright/test';
import type { Dart } from '../../src/contract/dart';
import type { TurnHint } from '../../src/contract/launch';
import type { GameMessage, HostMessage, MessageOf } from '../../src/contract/messages';
import type { GameRecord } from '../../src/contract/record';
import { darts } from './darts';

declare global {
  interface Window {
    /** Every message that the game frame has posted. */
    heard: GameMessage[];
  }
}

/** A game in the frame of the fake host or of the real app. */
export class Game {
  private constructor(
    readonly page: Page,
    /** The game's document: `game.frame.getByText(…)`. */
    readonly frame: Frame,
  ) {}

  /** Runs `open`, which loads a game, and waits until it has drawn. */
  static async open(page: Page, open: () => Promise<unknown>): Promise<Game> {
    await page.evaluate(() => {
      if (!window.heard) {
        window.addEventListener('message', ({ source, data }) => source !== window && window.heard.push(data));
      }
      window.heard = [];
    });
    await open();
    await page.waitForFunction(() => window.heard.some(({ type }) => type === 'plix:painted'), null, { polling: 30 });
    // Without a graphics card, a scene's first pictures hold the page up.
    const frame = await (await page.locator('#gframe').elementHandle({ timeout: 60_000 }))?.contentFrame();
    if (!frame) throw new Error('No game frame');
    return new Game(page, frame);
  }

  /** Posts to the game as the host would (past the real app's gate), and waits until its replies are back. */
  async send(...messages: HostMessage[]): Promise<void> {
    await this.page.evaluate(async (all) => {
      const game = document.querySelector<HTMLIFrameElement>('#gframe')?.contentWindow;
      const delivered = () =>
        new Promise((resolve) => {
          window.addEventListener('message', function mine({ data }) {
            if (data !== 'delivered') return;
            window.removeEventListener('message', mine);
            resolve(null);
          });
          window.postMessage('delivered');
        });
      for (const message of all) {
        game?.postMessage(message, '/');
        await delivered();
        await delivered();
      }
    }, messages);
  }

  /** Shot labels ("T20 S5 BULL MISS") or darts. */
  throw(shots: string | Dart[]): Promise<void> {
    const all = typeof shots === 'string' ? darts(shots) : shots;
    return this.send(...all.map((dart) => ({ type: 'dart' as const, dart })));
  }

  visit(total: number): Promise<void> {
    return this.send({ type: 'visit', total });
  }

  /** Whether the game said that it could. */
  async undo(): Promise<boolean> {
    await this.send({ type: 'plix:undo-request', edit: false });
    return (await this.heard('plix:undo-done')).at(-1)?.ok ?? false;
  }

  /** Closes the game from within, in the real app. */
  async leave(): Promise<void> {
    await this.frame.evaluate(() => parent.postMessage({ type: 'plix:close' }));
    await expect(this.page.locator('#gover')).toBeHidden();
  }

  turn(): Promise<TurnHint | null> {
    return this.frame.evaluate(() => window.plixTurn?.() ?? null);
  }

  /** Waits until this seat is to throw, in 501/301 with `rem` points left. */
  expectUp(seat: number, rem?: number): Promise<void> {
    return expect.poll(() => this.turn()).toMatchObject(rem === undefined ? { seat } : { seat, rem });
  }

  messages(): Promise<GameMessage[]> {
    return this.page.evaluate(() => window.heard);
  }

  async heard<Type extends GameMessage['type']>(type: Type): Promise<MessageOf<GameMessage, Type>[]> {
    const found = await this.page.evaluate((wanted) => window.heard.filter((m) => m.type === wanted), type);
    return found as MessageOf<GameMessage, Type>[];
  }

  /** Waits for the game's newest record. */
  async record(): Promise<GameRecord> {
    await expect.poll(async () => (await this.heard('plix:record')).length).toBeGreaterThan(0);
    return (await this.heard('plix:record')).at(-1)?.record as GameRecord;
  }
}
