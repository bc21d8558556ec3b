import { type Signal, signal } from '@preact/signals';
import { sameOption } from '../../../common/option-rows';
import type { LaunchOptions } from '../../../contract/launch';

/** One thing that can be chosen for a game, on its setup screen or by the launch option of the same key. */
export class Choice<Value> {
  readonly chosen: Signal<Value>;

  constructor(
    readonly key: string,
    readonly values: readonly Value[],
    private readonly usual: Value,
  ) {
    this.chosen = signal(usual);
  }

  /** Options also come from another device: what nobody could choose here becomes the usual value. */
  take(options: LaunchOptions): void {
    const given = options[this.key];
    if (given == null || given === '') return;
    const known = this.values.findIndex((value) => sameOption(value, given));
    this.chosen.value = known < 0 ? this.usual : (this.values[known] as Value);
  }
}
