/*
 * Draws the settings of one game as labelled rows of chips, with a summary in words below. The
 * game's key decides the source: x01 reads and writes the shared match settings, while any other
 * game goes through its own options. Both end in the same row component, which keeps no state: a
 * tapped chip hands its change to the setter, and the lit chips come from the stored values at the
 * next drawing.
 */
import './settings.css';
import type { ComponentChildren } from 'preact';
import type { GameChoice } from '../../catalogue/tiles';
import type { Lineup } from '../../players/seats';
import { gameOpts, match, optionsOf, setGameOpts, setMatch } from '../../settings/chosen';
import { matchSummary } from '../../settings/match';
import { type ChipRow, matchRows, optionRows, optionsSummary } from '../../settings/rows';
import { Segments } from '../parts';

/**
 * Works for both kinds of settings because each chip carries its own change. Labels serve as keys,
 * so they must differ within one list. When several chips are lit the first counts, and when none
 * is, current is undefined.
 */
export function SettingRows<Change>(props: { rows: ChipRow<Change>[]; set(change: Change): void }) {
  return (
    <div class="m-rows">
      {props.rows.map(({ label, chips }) => (
        <fieldset key={label} class="m-row" aria-label={label}>
          <span>{label}</span>
          <Segments
            options={chips.map((chip) => [chip, chip.text] as const)}
            current={chips.find(({ lit }) => lit)}
            set={({ change }) => props.set(change)}
          />
        </fieldset>
      ))}
    </div>
  );
}

interface GameSettingsProps {
  game: GameChoice;
  seats: Lineup;
  /** Stands above the settings. */
  children: ComponentChildren;
}

/** The right column of the Add players window. */
export function GameSettings({ game: { key, title }, seats, children }: GameSettingsProps) {
  const { about, rows } = optionsOf(key);
  const values = gameOpts(key);
  const isMatch = key === 'x01';
  return (
    <aside class="m-settings q-scroll">
      {children}
      <p class="q-label">GAME SETTINGS</p>
      <p class="m-about">{about}</p>
      {isMatch ? (
        <SettingRows rows={matchRows(match.value, seats.length)} set={setMatch} />
      ) : (
        <SettingRows rows={optionRows(rows, values, seats)} set={(change) => setGameOpts(key, change)} />
      )}
      <p class="m-summary">
        {isMatch ? matchSummary(match.value, seats.length) : optionsSummary(title, rows, values, seats)}
      </p>
    </aside>
  );
}
