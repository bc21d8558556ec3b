// Online play itself, loaded once somebody is signed in who could be invited.
import { computed, effect } from '@preact/signals';
import type { OptionalHooks } from '../contract/hooks';
import { coversGame } from '../host/covers';
import { gameTurn, onGameMessage } from '../host/frame';
import { gameSend } from '../host/gate';
import { liveMatch, onlineMatch, onlRemote } from '../host/online';
import { gameResult } from '../host/result';
import { inGame, running } from '../host/session';
import { keepAwake } from '../native/keep-awake';
import { playerId } from '../service/account';
import { mount } from '../ui/mount';
import { Invitations, invitations, inviting, waitingFor } from './invitations';
import { type LinkSettings, RealtimeLink } from './link';
import { Match, matchTopic } from './match';
import { dropResult, keepResult, ownResult, releaseResult, startResults } from './result';
import { OnlineScreens } from './screens';
import { hideSheet, sheet } from './screens/sheet';
import { nameWindow } from './window-id';

type OnlineHooks = NonNullable<OptionalHooks['plixOnline']>;

/**
 * Lets a running match catch up when its topic is joined again, and has the link checked when the
 * page comes back into sight or the network returns. The listeners are never removed, so this is
 * meant for one link per page.
 */
function keepLinkAlive(link: RealtimeLink): void {
  link.onJoined = (topic) => {
    const match = onlineMatch.peek();
    if (match instanceof Match && matchTopic(match.id) === topic) match.rejoined();
  };
  // A phone that slept may hold a socket that died meanwhile.
  const check = () => document.hidden || link.check();
  document.addEventListener('visibilitychange', check);
  window.addEventListener('online', check);
}

function followGames(): void {
  onGameMessage('plix:act', ({ act }) => {
    // An act counts only in a live match with a game on, and not while a remote seat is up.
    // Without a known turn the seat is -1.
    if (!liveMatch() || !inGame() || onlRemote(gameTurn()?.seat ?? -1)) return;
    // The act travels as a dart of segment 0 and multiplier 0, so it takes the same way into the
    // game as a throw.
    gameSend({ type: 'dart', dart: { segment: 0, multiplier: 0, act }, src: 'act' });
  });
  // A result is kept when the news brings figures for this player, released once it stands and
  // dropped if it is undone.
  gameResult.on((news) => {
    const match = liveMatch();
    const game = running.value;
    if (news === 'stands') releaseResult();
    else if (news === 'undone') dropResult();
    else if (match instanceof Match && game) {
      const figures = ownResult(news, game.roster, match.role, playerId());
      if (figures) keepResult({ match: match.id, key: game.key, opponent_id: match.peer.id, ...figures });
    }
  });
  startResults();
}

/** Answers what opens the two sheets. */
export async function startCore(settings: LinkSettings): Promise<Pick<OnlineHooks, 'open' | 'pickName'>> {
  const link = new RealtimeLink(settings);
  keepLinkAlive(link);
  followGames();
  // The first of these that is there covers the game: an open sheet, then the wait for a match to
  // start, then the first invitation.
  coversGame(computed(() => sheet.value ?? waitingFor.value ?? invitations.value[0]));
  // The sheet about an invitation closes by itself once there is no invitation of one's own left.
  effect(() => {
    if (sheet.value?.at === 'inviting' && !inviting.value) hideSheet();
  });
  effect(() => keepAwake('online', onlineMatch.value !== null));
  // The window has its name before the invitations are set up and before the caller gets the
  // hooks.
  await nameWindow();
  mount(<OnlineScreens play={new Invitations(link)} />);
  return {
    open: (game) => void (sheet.value = { at: 'main', game }),
    pickName: (then) => void (sheet.value = { at: 'name', saved: then }),
  };
}
