// Two people, each with a device of their own, on one test service and one test realtime server.
import { type Browser, expect, type Page } from '@playwright/test';
import { TestRealtime } from '../realtime/test-realtime';
import { TestService } from '../service/test-service';
import { button } from './app';
import { Game } from './game';
import { test as base, GUEST, openApp, SCREENS } from './index';
import { hurry, refuse3D } from './lab';

export class Player {
  game!: Game;

  constructor(
    readonly page: Page,
    readonly name: string,
    readonly id: string,
  ) {}

  /** Types a dart ("T20", "M") or a visit's total, as the keyboard scores it. */
  async type(score: string | number): Promise<void> {
    await this.page.keyboard.type(`${score}\n`);
  }

  /** The app is closed and opened again in the middle of a game. */
  async restart(): Promise<void> {
    await this.page.addInitScript(() => {
      if (window !== window.top) return;
      window.heard = [];
      window.addEventListener('message', ({ source, data }) => source !== window && window.heard.push(data));
    });
    await this.follow(() => this.page.reload());
  }

  async follow(open: () => Promise<unknown>): Promise<void> {
    this.game = await Game.open(this.page, open);
    await hurry(this.game);
  }
}

export interface Online {
  service: TestService;
  realtime: TestRealtime;
  ann: Player;
  bob: Player;
}

type Lines = Pick<Online, 'service' | 'realtime'>;

async function openOnline(page: Page, { service, realtime }: Lines, stored = {}, query?: string): Promise<void> {
  // Two 3D scenes without a graphics card would take all the time there is.
  await page.addInitScript(refuse3D);
  const globals = { PLIX_API: service.api, PLIX_REALTIME_URL: realtime.url, PLIX_REALTIME_KEY: 'public' };
  await openApp(page, { stored, globals, query });
}

/** The app once more on somebody's device, beside the one that is open. */
export async function secondWindow(online: Lines, { page }: Player): Promise<Page> {
  const another = await page.context().newPage();
  await openOnline(another, online);
  return another;
}

/** Signs somebody in on a device of their own, or on a further one. A small one has the phone's menus. */
export async function player(
  browser: Browser,
  online: Lines,
  name: string,
  size: (typeof SCREENS)[keyof typeof SCREENS],
): Promise<Player> {
  const { service } = online;
  const account = service.signIn(`${name.toLowerCase()}@example.com`, name);
  service.online.usernames.set(account.player.id, name.toLowerCase());
  const context = await browser.newContext({ viewport: size, reducedMotion: 'reduce' });
  const page = await context.newPage();
  page.on('pageerror', (error) => console.log(`${name}: ${error}`));
  const query = Math.min(size.width, size.height) < 500 ? 'portrait=1' : undefined;
  await openOnline(page, online, { ...GUEST, 'plix-account': JSON.stringify(account) }, query);
  return new Player(page, name, account.player.id);
}

export const test = base.extend<{ online: Online }>({
  online: async ({ browser }, use) => {
    const service = await new TestService().listen();
    const realtime = await new TestRealtime().listen();
    const ann = await player(browser, { service, realtime }, 'Ann', SCREENS.tablet);
    const bob = await player(browser, { service, realtime }, 'Bob', SCREENS.sideways);
    service.online.befriend(ann.id, bob.id);
    await expect.poll(() => realtime.on(`plix-u-${bob.id}`), { timeout: 15_000 }).toBe(1);
    await use({ service, realtime, ann, bob });
    await ann.page.context().close();
    await bob.page.context().close();
    await realtime.close();
    await service.close();
  },
});

/** With Ann in a game's set-up window: she invites, Bob accepts, she starts. */
export async function meetAndStart({ ann, bob }: Online, start: string): Promise<void> {
  await button(ann.page, 'Online').click();
  await button(ann.page, 'Invite Bob').click();
  await button(bob.page, 'Accept').click();
  await expect(ann.page.getByText('Online · connected')).toBeVisible();
  await Promise.all([bob.follow(async () => {}), ann.follow(() => button(ann.page, start).click())]);
}
