/*
 * Holds the help card's module while the card is shown, and null while it is hidden.
 */
import { signal } from '@preact/signals';
import { coversGame } from '../covers';
import { gameClosed } from '../session';

/** Loaded when first asked for. */
const card = coversGame(signal<typeof import('./help-card') | null>(null));
const hide = (): void => void (card.value = null);
gameClosed.on(hide);

/**
 * Asked for again, the import gives the module already loaded.
 */
export const showKeyboardHelp = (): void => void import('./help-card').then((loaded) => (card.value = loaded));

export const KeyboardHelp = () => card.value && <card.value.HelpCard hide={hide} />;
