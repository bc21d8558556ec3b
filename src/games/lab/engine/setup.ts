/*
 * Keeps the choices for the next game in one signal, which the setup screen and the host's roster
 * both change. Each change goes through one private merge, and the player list is worked out from
 * the signal only when asked for.
 */
import { type Signal, signal } from '@preact/signals';
import { seatName } from '../../../common/names';
import { clamp, range } from '../../../common/numbers';
import { matchChoice, optionDefaults } from '../../../common/option-rows';
import type { OptionRow } from '../../../contract/lab';
import type { LaunchOptions, RosterEntry } from '../../../contract/launch';
import { playerColor } from '../kit/players';
import type { GameOptions, LabGame, LabPlayer, LabState, SetupChoices } from '../kit/types';

type Limits = Pick<LabGame<LabState>, 'meta' | 'minPlayers' | 'maxPlayers' | 'defaultPlayers'>;

/** Who plays the next game and with which options, from the setup screen or from the host. */
export class Setup {
  readonly min: number;
  readonly max: number;
  readonly rows: readonly OptionRow[];
  readonly choices: Signal<SetupChoices>;

  constructor({ meta, minPlayers = meta.min, maxPlayers = meta.max, defaultPlayers = meta.def }: Limits) {
    this.min = minPlayers;
    this.max = maxPlayers;
    this.rows = meta.opts as OptionRow[];
    // A default below the minimum is raised to it: minimum 3 and default 2 give 3.
    const n = Math.max(minPlayers, defaultPlayers);
    this.choices = signal<SetupChoices>({ n, names: [], cpu: [], accounts: [], opts: optionDefaults(this.rows) });
  }

  /**
   * Names past the new count stay stored, so raising it again brings them back.
   */
  setCount(n: number): void {
    this.#change({ n: clamp(n, this.min, this.max) });
  }

  rename(seat: number, name: string): void {
    const { names, cpu, accounts } = this.choices.value;
    // A name typed over the computer's makes the seat a person's, and over an account's a guest's.
    this.#change({
      names: Object.assign([...names], { [seat]: name }),
      cpu: Object.assign([...cpu], { [seat]: null }),
      accounts: Object.assign([...accounts], { [seat]: false }),
    });
  }

  setOptions(values: GameOptions = {}): void {
    this.#change({ opts: { ...this.choices.value.opts, ...values } });
  }

  /**
   * An empty roster leaves the seats alone, but the options still apply.
   */
  takeRoster(roster: readonly RosterEntry[], options: LaunchOptions = {}): void {
    if (roster.length) {
      const seated = roster.slice(0, this.max);
      this.#change({
        names: seated.map(({ name }) => name),
        cpu: seated.map(({ cpu }) => cpu),
        accounts: seated.map(({ player_id }) => !!player_id),
      });
      // The count is clamped at both ends: with a maximum of 4, six entries seat 4; with a minimum
      // of 2, one entry leaves seat 1 without a name.
      this.setCount(roster.length);
    }
    for (const row of this.rows) {
      const [, key] = row;
      // Only keys that have a row are taken, and 0 or false still counts as a value.
      if (options[key] != null) this.setOptions({ [key]: matchChoice(row, options[key]) });
    }
  }

  players(): LabPlayer[] {
    const { n, names, cpu, accounts } = this.choices.value;
    return range(0, n - 1).map((seat) => ({
      name: seatName(names[seat], seat),
      color: playerColor(seat),
      cpu: cpu[seat] ?? null,
      account: accounts[seat] || undefined,
    }));
  }

  /**
   * The signal compares by identity, so subscribers hear of a change only because a new object
   * replaces the old.
   */
  #change(changes: Partial<SetupChoices>): void {
    this.choices.value = { ...this.choices.value, ...changes };
  }
}
