import { attempt } from '../common/guard';

export const vibrate = (ms: number): void => void attempt(() => navigator.vibrate?.(ms));
