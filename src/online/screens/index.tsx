// Everything that online play shows: the sheet, the invitation card and the waiting sheet.
import { boardConnected, boardScreens, boardSetupOpen } from '../../host/board-state';
import { toast } from '../../host/toast';
import { artOf } from '../../menus/catalogue/catalogue';
import type { OnlinePerson } from '../../service/online-profile';
import { type GameToPlay, type Invitations, invitations, inviting, onlMe, waitingFor } from '../invitations';
import { Badge, Between, Layer } from './layer';
import { PlayOnlineSheet } from './play-online';
import { hideSheet, sheet } from './sheet';
import { UsernameSheet } from './username';

/**
 * Falls back to an empty string while there is no profile, so the badge in Between still gets a
 * string.
 */
const myName = (): string => onlMe()?.name ?? '';

/**
 * Needs two things at once: OnlineScreens mounts it while the sheet is at 'inviting', and it draws
 * only while the inviting signal holds something. When that signal empties, the card goes even
 * though the sheet signal still says 'inviting'.
 */
function InvitingSheet() {
  if (!inviting.value) return null;
  const { person, again, cancel } = inviting.value;
  const sendAgain = () => {
    again();
    toast('Invite sent again');
  };
  // The close button and a tap beside the card only hide this sheet. The invitation's own cancel
  // runs from the Cancel button alone.
  return (
    <Layer id="onl-sheet" title={`Inviting ${person.name}…`} close={hideSheet}>
      <Between me={myName()} peer={person.name} there={false} />
      <p class="onl-text">
        They’ll see your invite if PLIX is open on their phone or tablet. When they accept they’re added to your
        players, then tap Start.
      </p>
      <div class="onl-answers">
        <button type="button" class="pl-btn ghost" onClick={cancel}>
          Cancel
        </button>
        <button type="button" class="pl-btn ghost" onClick={sendAgain}>
          Send again
        </button>
      </div>
    </Layer>
  );
}

function InvitationCard({ play }: { play: Invitations }) {
  // One invitation is shown at a time, the first in the list. Any others wait until it leaves the
  // list, and the key made from its match then gives the next one a fresh card.
  const invitation = invitations.value[0];
  if (!invitation) return null;
  const { from, key, title } = invitation;
  return (
    <Layer id="onl-invite" key={invitation.match} kicker="ONLINE INVITE" title={`${from.name} wants to play ${title}`}>
      <div class="onl-art" style={{ background: artOf(key, title) }}>
        <Badge name={from.name} tone="gold" waiting />
      </div>
      <p class="onl-text">You play on your own board (or by hand); every dart shows up on both screens.</p>
      <div class="onl-answers">
        <button type="button" class="pl-btn ghost" data-close onClick={() => play.decline(invitation)}>
          Not now
        </button>
        <button type="button" class="pl-btn main" onClick={() => play.accept(invitation)}>
          Accept
        </button>
      </div>
    </Layer>
  );
}

/** Makes way for the board's set-up, which it recommends, and comes back after it. */
function WaitingSheet() {
  if (!waitingFor.value || boardSetupOpen.value) return null;
  const match = waitingFor.value;
  const { name } = match.peer;
  // No close is passed, so a tap beside the card does nothing. Leave is the button that calls
  // quit.
  return (
    <Layer id="onl-wait" title="You’re in!">
      <Between me={myName()} peer={name} there={match.peerPresent} />
      <p class="onl-text">
        Waiting for {name} to start {match.title}… Set up your board or score by hand while you wait.
      </p>
      <p class={`onl-status ${match.peerPresent ? 'good' : ''}`} role="status">
        {match.peerPresent ? `${name} is connected` : `Looking for ${name}…`}
      </p>
      <div class="onl-answers">
        <button type="button" class="pl-btn ghost" data-close onClick={() => match.quit()}>
          Leave
        </button>
        {!boardConnected.value && (
          <button type="button" class="pl-btn ghost" onClick={() => boardScreens.open()}>
            Set up board
          </button>
        )}
      </div>
    </Layer>
  );
}

/**
 * The sheet signal picks at most one of the first three. The waiting sheet and the invitation card
 * follow signals of their own, so either can appear whatever the sheet signal says.
 */
export function OnlineScreens({ play }: { play: Invitations }) {
  const shown = sheet.value;
  // Takes the game first and the person later: the game is fixed when the sheet is drawn, and the
  // row that is tapped supplies the person.
  const invite = (game: GameToPlay) => (person: OnlinePerson) => {
    play.onlInvite(person, game);
    sheet.value = { at: 'inviting' };
  };
  return (
    <>
      {shown?.at === 'main' && <PlayOnlineSheet game={shown.game} invite={invite(shown.game)} />}
      {shown?.at === 'name' && <UsernameSheet saved={shown.saved} />}
      {shown?.at === 'inviting' && <InvitingSheet />}
      <WaitingSheet />
      <InvitationCard play={play} />
    </>
  );
}
