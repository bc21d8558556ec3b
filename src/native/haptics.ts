import { attempt } from '../common/guard';

export const vibrate = (ms: number | number[]): void => void attempt(() => navigator.vibrate?.(ms));
