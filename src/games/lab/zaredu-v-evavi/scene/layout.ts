// The fete's measures, in units of which a child is some 1.65 tall. The rope runs along x, the Smalls at -x.
import type { ByTeam, Team } from '../state';

export const SKY_PICTURE = 'sky_fete.webp';
export const SKY = '#4aa3ef';
export const TEAM_COLORS: ByTeam<string> = ['#2f8fe6', '#f2a51a'];
export const RED = '#e3342f';
export const CUSTARD = '#ffd034';

export const POOL = { radius: 1.3, height: 0.6, inner: 1.04, surface: 0.535 };
/** From the middle of the rope to the one who throws. */
export const FRONT = POOL.radius + 0.26 + 1.3;
/** A team never spreads further behind its front place. */
export const TEAM_DEPTH = 2.5;
export const HEIGHT: ByTeam<number> = [1.65, 2.75];
/** Where each team holds the rope. */
export const GRIP_Y: ByTeam<number> = [1.0, 1.47];
export const ROPE_Z = 0.3;
export const PEGS_Z = POOL.radius + 0.42;

/** The side of the pool that a team stands on. */
export const sideOf = (team: Team): number => (team ? 1 : -1);
/** How far the rope's middle moves for one step of the marker. */
export const stepFor = (ropeEnd: number): number => POOL.radius / ropeEnd;
