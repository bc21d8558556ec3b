// The Settings panel: what a tablet, TV or browser keeps of the player, the board and the games.
import './panel.css';
import { signal } from '@preact/signals';
import { hasService } from '../../../common/api';
import { setting } from '../../../common/settings';
import { counted, dotted, grouped } from '../../../common/wording';
import { boardConnected, boardName, boardScreens } from '../../../host/board-state';
import { Panel } from '../../../host/panel';
import { account, playerId, signInNotice } from '../../../service/account';
import { mount } from '../../../ui/mount';
import { refreshed } from '../../refreshed';
import { Group, Row, Rows } from '../../settings/device-rows';
import {
  announcerSetting,
  byHandSetting,
  cameraSetting,
  type DeviceSetting,
  soundSetting,
  takeoutSetting,
  voiceSetting,
  webSetting,
} from '../../settings/device-settings';
import { show } from '../navigation';

/**
 * Module state rather than component state, so openSettings can set it from anywhere;
 * SettingsPanel draws nothing while it is false.
 */
const isOpen = signal(false);
/** Whose online profile has been looked for. */
let onlineAsked: string | undefined;

const close = (): void => void (isOpen.value = false);

/** Leaves the panel for another screen. */
const leaveFor = (action: () => void) => (): void => {
  // Closing comes first, so that an action which opens the panel again, as pickName may through
  // its openSettings callback, is not undone by a close that runs after it.
  close();
  action();
};

/**
 * Shows the panel at once with what is already cached and looks for the online profile in the
 * background. A guest has no player id, so nothing is asked for them. Once a refresh has
 * succeeded, opening the panel again for the same player asks no more.
 */
export function openSettings(): void {
  isOpen.value = true;
  const id = playerId();
  if (!id || onlineAsked === id) return;
  // Where window.plixOnline is not set, the whole chain is skipped and onlineAsked stays as it
  // was, so a later opening tries again. The same goes for a refresh that fails, which the empty
  // handler passes over in silence.
  window.plixOnline?.refresh().then(
    () => {
      // Records the id from the moment of asking. If somebody else has signed in meanwhile, their
      // id differs and their own profile is still looked for.
      onlineAsked = id;
      // SettingsPanel reads this counter, so raising it redraws an open panel and onlineSetting
      // calls online.me() anew.
      refreshed.value++;
    },
    () => {},
  );
}

/**
 * Gives null, and so no row, without the online part or a signed-in player.
 */
function onlineSetting(): DeviceSetting | null {
  const online = window.plixOnline;
  if (!online || !account.value) return null;
  const cached = online.me();
  // A cached profile counts only if it belongs to the player now signed in. With player A cached
  // and player B signed in, the comparison gives false, the empty object steps in, and the row
  // offers B a username instead of showing A's.
  const { username = '', online: figures } = (cached?.id === account.value.player.id && cached) || {};
  const played = figures && [
    counted(figures.games, 'online game'),
    counted(figures.wins, 'win'),
    `${grouped(figures.darts)} darts thrown`,
  ];
  // The name is picked outside this panel, and openSettings is handed over as the way back. The
  // figures appear only when there is both a username and an online record.
  return {
    title: username ? `Online as @${username}` : 'Pick your @username',
    line: username && played ? dotted(...played) : 'Needed to play friends online',
    press: leaveFor(() => online.pickName(openSettings)),
  };
}

/**
 * The second line goes by rank: a sign-in notice first, then the player's email, then "Signed in"
 * where the email is empty, and for a guest a text that depends on whether there is a service.
 */
function accountSetting(): DeviceSetting {
  const signedIn = account.value;
  const toGuest = hasService() ? 'Save your stats, play online, friends' : 'This copy of the app has no accounts';
  return {
    title: signedIn?.player.name ?? (hasService() ? 'Sign in or create an account' : 'Playing as a guest'),
    line: signInNotice.value ?? (signedIn ? signedIn.email || 'Signed in' : toGuest),
    press: leaveFor(() => show('profile')),
  };
}

/**
 * The press reads boardConnected again when tapped, so it follows the state at that moment and not
 * the one the row was drawn with.
 */
const boardSetting = (): DeviceSetting => ({
  title: boardConnected.value ? `${boardName()} connected` : 'Set up an auto-scorer',
  line: boardConnected.value ? 'Tap to calibrate or change board' : 'PLIX Games ring or Target Doza',
  press: leaveFor(() => (boardConnected.value ? boardScreens.open() : window.plixBoardWizard?.())),
});

const cameraLine = (): string =>
  `501, 301 and Practice: ${
    window.plixCamera?.mac()
      ? 'a USB camera (or the Mac’s) facing the board'
      : 'stand the tablet with its back camera facing the board'
  }`;

/** Null where there is nothing to choose from. */
function cameraChoice(): DeviceSetting | null {
  const camera = window.plixCamera;
  if (!camera?.available() || camera.list().length < 2) return null;
  return {
    title: 'Which camera',
    line: 'Tap to switch',
    value: camera.name(),
    press() {
      camera.next();
      // The new camera's name reaches the row by a redraw, which this triggers.
      refreshed.value++;
    },
  };
}

/**
 * Addresses are shown without their scheme, to be shorter to type. The second way in, page plus
 * code, is offered only when both are known.
 */
function sharingLine(): string {
  const { url = '', code } = window.plixWeb?.status ?? {};
  const bare = (address: string) => address.replace(/^\w+:\/\//, '');
  const page = setting('PLIX_WEB_PAGE');
  return dotted(`On a computer on this Wi-Fi open ${bare(url)}`, code && page && `or ${bare(page)} code ${code}`);
}

function SettingsPanel() {
  // Read only to subscribe the component: the online profile and the camera come from plain calls
  // on window objects, and raising this counter is how this module gets them read again.
  void refreshed.value;
  // Leaves before any row is built, so a closed panel doesn't question the camera, the board or
  // the online part.
  if (!isOpen.value) return null;
  const privacy = setting('PLIX_PRIVACY_URL');
  const web = webSetting(sharingLine());
  return (
    <Panel id="qset" title="Settings" close={close}>
      <Group title="ACCOUNT">
        <Rows of={[accountSetting(), onlineSetting()]} />
      </Group>
      <Group title="BOARD & SCORING">
        <Rows of={[boardSetting(), byHandSetting()]} />
      </Group>
      <Group title="GAME">
        <Rows
          of={[
            cameraSetting(cameraLine()),
            cameraChoice(),
            takeoutSetting(),
            announcerSetting(),
            voiceSetting(),
            soundSetting(),
          ]}
        />
      </Group>
      {web && (
        <Group title="PLAY ON A COMPUTER">
          <Row {...web} />
        </Group>
      )}
      <Group title="ABOUT">
        {privacy && (
          <Row title="Privacy" line="How we use your data" press={() => window.open(privacy, '_blank', 'noopener')} />
        )}
        <p class="s-row">
          <b>Version</b>
          <small>{window.PLIX_VERSION ?? 'built-in'}</small>
        </p>
      </Group>
    </Panel>
  );
}

mount(<SettingsPanel />);
