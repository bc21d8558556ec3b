import { threeDartAverage } from '../common/dart';
import type { RecentGame } from '../service/player-profile';

/** The three-dart average; 0 without darts. */
export const gameAverage = ({ points, darts }: RecentGame): number => threeDartAverage(points, darts);

/** In ms; 0 when the time cannot be read. */
export const playedAt = (game: RecentGame): number => Date.parse(game.created_at) || 0;
