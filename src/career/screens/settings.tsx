/*
 * Lists the open career's settings as rows, each with a line of text and, where something can be
 * changed, a control. It draws nothing without a career. Everything is read from the career's
 * state at each render and nothing is written here: the switch and the buttons only name their
 * acts.
 */
import './start.css';
import type { ComponentChildren } from 'preact';
import { grouped } from '../../common/wording';
import { ASSIST_MAX, assistShift } from '../engine/player';
import { career } from './career';
import { Act, Body, TopBar } from './parts';
import { MODES } from './start';

interface RowProps {
  title: string;
  text: string;
  children?: ComponentChildren;
}

/**
 * The children are the control at the row's end. The rows for the mode and the coins have none, as
 * they only inform.
 */
const Row = ({ title, text, children }: RowProps) => (
  <li>
    <p>
      <b>{title}</b>
      {text}
    </p>
    {children}
  </li>
);

/**
 * Stands in for the mode's own line when the career is in real mode, while a quick one shows the
 * line from MODES.
 */
const REAL_LINE =
  'One event a week on a calendar shared by everyone (weeks start on Monday). Each event stays open for 7 days. Miss one and it counts as a withdrawal: no points, no relegation.';

export function SettingsScreen() {
  const state = career.value;
  if (!state) return null;
  // Without a song both the text and the button change, from naming it and 'Change' to an
  // invitation and 'Pick'.
  const { song } = state.me;
  // A shift in either direction counts as helping, and only exactly 0 means that opponents throw
  // their own average at this stage.
  const helping = assistShift(state, state.stage) !== 0;
  // The limit is taken from the engine's constant, so the text follows when that changes.
  const assist = `When your average is a long way from the stage’s, opponents throw up to ${ASSIST_MAX} avg closer to yours so matches stay winnable. Turn it off for real averages.`;
  return (
    <>
      <TopBar title="Settings" />
      <Body name="settings">
        <ul>
          <Row title="Assist" text={helping ? `${assist} It’s helping right now.` : assist}>
            <button
              type="button"
              class="rir-switch"
              role="switch"
              aria-label="Assist"
              aria-checked={state.assist}
              data-act="assist"
            />
          </Row>
          <Row title={MODES[state.mode].name} text={state.mode === 'real' ? REAL_LINE : MODES.quick.line} />
          <Row
            title="Walk-on song"
            text={
              song
                ? `${song.name} · ${song.artist}`
                : 'Pick a song to play as you walk on. Apple Music search or a Spotify link.'
            }
          >
            <Act act="song" kind="ghost">
              {song ? 'Change' : 'Pick'}
            </Act>
          </Row>
          <Row
            title="Coins"
            text={`${grouped(state.coins)} now · ${grouped(state.earned)} earned in this career. Play money only.`}
          />
          <Row title="Reset career" text="Start again from scratch. Your trophies, coins and story go.">
            <Act act="reset" kind="danger">
              Reset
            </Act>
          </Row>
        </ul>
        <p class="rir-note">
          Rud ir Izi is saved on this device, one career per profile. Every opponent, pub and sponsor is made up.
        </p>
      </Body>
    </>
  );
}
