// Finding each other: usernames, friends and invitations.
import { expect, SCREENS } from './kit';
import { button, expectToast } from './kit/app';
import { goTo } from './kit/menus';
import { player, secondWindow, test } from './kit/online';

test('a newcomer picks a username, finds a friend by theirs and invites them', async ({ online }) => {
  const { ann, bob, service, realtime } = online;
  service.online.usernames.delete(ann.id);
  service.online.unfriend(ann.id, bob.id);
  await goTo(ann.page, 'Match');
  await button(ann.page, 'Choose players for 501').click();
  await button(ann.page, 'Online').click();

  const name = ann.page.getByLabel('Username', { exact: true });
  await expect(name).toBeFocused();
  await name.pressSequentially('@BoB');
  await expect(name).toHaveValue('bob');
  await expect(ann.page.getByText('@bob is taken')).toBeVisible();
  await expect(button(ann.page, 'Save')).toBeDisabled();
  await name.fill('ann_20');
  await expect(ann.page.getByText('@ann_20 is yours if you want it')).toBeVisible();
  await name.press('Enter');
  await expectToast(ann.page, 'You’re @ann_20');

  const search = ann.page.getByLabel('Their username');
  await expect(search).toBeFocused();
  const look = async (text: string) => {
    await search.fill(text);
    await search.press('Enter');
  };
  await look('bo');
  await expect(ann.page.getByText('Type their full @username.')).toBeVisible();
  await look('Nobody');
  await expect(ann.page.getByText('Nobody is @nobody.')).toBeVisible();
  await look('ann_20');
  await expect(ann.page.getByText('Nobody is @ann_20.')).toBeVisible();
  await look('@Bob');
  await button(ann.page, 'Add friend').click();
  await expectToast(ann.page, 'Bob added as a friend');
  // His phone sleeps through the first one.
  realtime.loses = ({ t }) => t === 'invite' && realtime.heard.filter(({ message }) => message.t === t).length === 1;
  await button(ann.page, 'Invite Bob').first().click();
  await expect(bob.page.getByRole('heading', { name: 'Ann wants to play 501' })).toBeVisible();
  await expect(ann.page.getByRole('heading', { name: 'Inviting Bob…' })).toBeVisible();
});

test('whoever is invited, refused, cancelled or answers late is told', async ({ online, browser }) => {
  const { ann, bob, realtime } = online;
  const card = bob.page.getByRole('heading', { name: 'Ann wants to play 501' });
  const invite = async () => {
    await button(ann.page, 'Online').click();
    await button(ann.page, 'Invite Bob').click();
    await expect(card).toBeVisible();
  };
  await goTo(ann.page, 'Match');
  await button(ann.page, 'Choose players for 501').click();
  await invite();
  await button(bob.page, 'Not now').click();
  await expectToast(ann.page, 'Bob can’t play right now');
  await expect(ann.page.locator('#onl-sheet')).toBeHidden();

  await invite();
  await button(ann.page, 'Cancel').click();
  await expectToast(bob.page, 'The invite was cancelled');
  await expect(card).toBeHidden();

  // On Bob's other device the card goes once he has answered on this one. Ann's other window knows nothing of the match,
  // and says so to nobody.
  const other = await player(browser, online, 'Bob', SCREENS.phone);
  await secondWindow(online, ann);
  // Ann is on Bob's channel too, to reach him, and he on hers.
  await expect.poll(() => realtime.on(`plix-u-${bob.id}`)).toBe(3);
  await expect.poll(() => realtime.on(`plix-u-${ann.id}`)).toBe(3);
  await invite();
  const otherCard = other.page.getByRole('heading', { name: 'Ann wants to play 501' });
  await expect(otherCard).toBeVisible();
  await button(bob.page, 'Accept').click();
  await expect(otherCard).toBeHidden();
  await expect(ann.page.getByText('Online · connected')).toBeVisible();
  await expect(bob.page.getByText('Ann is connected')).toBeVisible();
  // It lies where the card had Accept, and a quick second tap there is taken for the first one's.
  await bob.page.waitForTimeout(500);
  await button(bob.page, 'Set up board').click();
  await expect(bob.page.getByText('Ann is connected')).toBeHidden();
  await bob.page.keyboard.press('Escape');
  await expect(bob.page.getByText('Ann is connected')).toBeVisible();
  await other.page.context().close();
  await bob.page.reload();
  const back = () => realtime.heard.some(({ message }) => message.t === 'back');
  await expect.poll(back, { timeout: 20_000 }).toBe(true);
  await expect(bob.page.getByText('Ann is connected')).toBeVisible();

  await button(bob.page, 'Leave').click();
  await expectToast(ann.page, 'Bob left the game');
  await button(ann.page, 'Close').click();
  await goTo(ann.page, 'Home');
  await button(ann.page, 'Quick 501').click();
  await expectToast(ann.page, 'Bob isn’t connected yet');
  // The window has opened, where somebody else can be chosen.

  // Bob answers a card whose host has gone and come back.
  await invite();
  await ann.page.reload();
  await expect.poll(() => realtime.on(`plix-u-${ann.id}`), { timeout: 20_000 }).toBe(3);
  await button(bob.page, 'Accept').click();
  await expectToast(bob.page, 'The invite was cancelled');
  await expect(bob.page.getByText('You’re in!')).toBeHidden();
});
