/*
 * Builds the phone's settings out of rows that are made afresh at each drawing. The groups for the
 * account, the camera team and the computer leave themselves out when they have nothing to offer,
 * the last two depending on objects that may be absent from `window`. SettingsScreen reads
 * `refreshed`, so counting it up draws the rows again with their present values.
 */
import { hasService } from '../../../common/api';
import { setting } from '../../../common/settings';
import { account, signInNotice } from '../../../service/account';
import { refreshed } from '../../refreshed';
import { Group, Row, Rows } from '../../settings/device-rows';
import {
  announcerSetting,
  byHandSetting,
  cameraSetting,
  soundSetting,
  takeoutSetting,
  voiceSetting,
  webSetting,
} from '../../settings/device-settings';
import { boardFacts } from '../board';
import { enter, go } from '../navigation';
import { SubPage } from '../parts';
import { signOut, toSignUp } from '../sign-in/flow';
import { PrivacyRow } from './privacy';

/**
 * A signed-in player gets the profile even without a service. Signed out, the group offers an
 * account if there is a service and is left out if there is none. A notice about signing in takes
 * the place of name and address.
 */
function Account() {
  const signedIn = account.value;
  if (!signedIn && !hasService()) return null;
  return (
    <Group title="ACCOUNT">
      {signedIn ? (
        <Row
          title="Profile"
          line={signInNotice.value ?? `${signedIn.player.name} · ${signedIn.email}`}
          press={() => go('profile')}
        />
      ) : (
        <Row title="Create an account" line="Save your stats on any board" press={toSignUp} />
      )}
    </Group>
  );
}

function CameraTeam() {
  const training = window.plixTraining;
  if (!training?.member()) return null;
  // With no photos sent yet, the count of 0 gives way to the line that explains the capture.
  const sent = training.sent();
  // Wraps an action so that the screen is drawn after it and on() and board() are asked again.
  const changing = (action: () => void) => () => {
    action();
    refreshed.value++;
  };
  function nameBoard(): void {
    const question = 'Name this board (where it is and which board), e.g. Jory’s office Winmau';
    const name = prompt(question, training?.board());
    // Cancelling gives null and keeps the name, whereas an empty answer is passed on as an empty
    // name.
    if (name !== null) training?.setBoard(name.trim());
  }
  return (
    <Group title="CAMERA TEAM">
      <Row
        title="Training capture"
        line={sent ? `${sent} photos sent this session` : 'A photo after every dart while the camera is on'}
        on={training.on()}
        press={changing(() => training.set(!training.on()))}
      />
      <Row
        title="This board"
        line={training.board() || 'Name it, e.g. “Jory’s office Winmau”'}
        press={changing(nameBoard)}
      />
    </Group>
  );
}

function WebMode() {
  // The empty object stands in when there is no status, leaving the three values undefined instead
  // of throwing.
  const { url, code, clients } = window.plixWeb?.status ?? {};
  const row = webSetting('Sharing · keep this screen on');
  const page = setting('PLIX_WEB_PAGE');
  if (!row) return null;
  return (
    <Group title="PLAY ON A COMPUTER">
      <Row {...row} />
      {row.on && url && (
        <div class="p-web">
          <p>On the computer, open</p>
          <strong>{url.replace(/^\w+:\/\//, '')}</strong>
          {code && page && (
            <p>
              or go to {page.replace(/^\w+:\/\//, '')} and enter <b>{code}</b>
            </p>
          )}
          <p class={clients ? 'on' : ''}>{clients ? '● A computer is connected' : 'Waiting for a computer…'}</p>
        </div>
      )}
    </Group>
  );
}

export function SettingsScreen() {
  // Subscribes the screen, so that a change to a setting that is no signal can still have it drawn
  // again.
  void refreshed.value;
  const announcer = announcerSetting();
  return (
    <SubPage title="Settings">
      <Account />
      <Group title="BOARD & SCORING">
        <Row title="Board & scoring" line={boardFacts.value.line} press={() => enter('boardset')} />
        <Rows of={[byHandSetting(), cameraSetting('501, 301 and Practice: prop your iPhone facing the board')]} />
      </Group>
      <CameraTeam />
      <Group title="GAME">
        <Rows
          of={[
            { ...announcer, title: 'Caller voice', line: 'Calls every score' },
            soundSetting(),
            takeoutSetting(),
            announcer,
            voiceSetting(),
          ]}
        />
      </Group>
      <WebMode />
      {setting('PLIX_PRIVACY_URL') && (
        <Group title="PRIVACY">
          <PrivacyRow line="How we use your data" />
        </Group>
      )}
      <Group title="ABOUT">
        <Row title="Help & support" line="Boards, scoring and your account" press={() => enter('help')} />
        {account.value && <Row title="Sign out" look="danger" press={signOut} />}
      </Group>
      <p class="p-version">{window.PLIX_VERSION}</p>
    </SubPage>
  );
}
