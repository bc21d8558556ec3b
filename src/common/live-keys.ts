// Where a game in progress is kept. A career's match has a place of its own: neither it nor the ordinary match costs the
// other. `career` is the storage key of the career's save.
import { LIVE_RECORD_PREFIX } from '../contract/record';
import { X01_LIVE_KEY } from '../contract/x01';

const beside = (key: string, career = ''): string => (career ? `${key}:${career}` : key);

export const liveMatchKey = (career?: string): string => beside(X01_LIVE_KEY, career);
export const liveRecordKey = (game: string, career?: string): string => beside(LIVE_RECORD_PREFIX + game, career);
