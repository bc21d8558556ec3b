import type { ComponentChildren } from 'preact';
import { BULLSEYE, MISS, OUTER_BULL } from '../../common/dart';
import type { Dart } from '../../contract/dart';
import { classes } from '../../ui/classes';
import { undoable, undoDart } from '../fix/undo';
import { manualDart } from './entry';
import { chosenMultiplier, keepPadOpen } from './state';

interface KeyProps {
  class?: string;
  /** For a key that shows only a symbol. */
  label?: string;
  /** Where the remote's ring begins. */
  main?: boolean;
  press(): void;
  children: ComponentChildren;
}

/** Acts as the finger goes down: scoring should not wait for it to lift. */
export function Key({ class: look, label, main, press, children }: KeyProps) {
  const down = (event: PointerEvent) => {
    event.preventDefault();
    press();
  };
  return (
    <button
      type="button"
      class={classes('qm-key', look)}
      aria-label={label}
      data-main={main || undefined}
      onPointerDown={down}
    >
      {children}
    </button>
  );
}

export function enterDart(dart: Dart): void {
  manualDart(dart);
  chosenMultiplier.value = 1;
}

/** Dimmed where the game can't go back, which the game itself explains to whoever presses it. */
export function UndoKey({ label, children }: Pick<KeyProps, 'label' | 'children'>) {
  const press = () => {
    keepPadOpen();
    undoDart();
  };
  return (
    <Key class={classes('qm-undo', !undoable.value && 'idle')} label={label} press={press}>
      {children}
    </Key>
  );
}

/** The two bulls and the miss, then any key of the caller's. */
export function QuickDarts({ miss = 'MISS', children }: { miss?: string; children?: ComponentChildren }) {
  return (
    <div class="qm-row qm-quick">
      <Key class="outer-bull" press={() => enterDart(OUTER_BULL)}>
        25
      </Key>
      <Key class="bull" press={() => enterDart(BULLSEYE)}>
        BULL
      </Key>
      <Key press={() => enterDart(MISS)}>{miss}</Key>
      {children}
    </div>
  );
}
