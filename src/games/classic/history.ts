import { appended } from '../../common/lists';

const UNDO_DEPTH = 150;

/** The undo stack with one more step, less its oldest once it is full. */
export const remember = <Step>(history: readonly Step[], step: Step): Step[] => appended(history, step, UNDO_DEPTH);
