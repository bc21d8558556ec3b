import type { LabEntry } from '../../../contract/lab';
import { GAMES } from '../../../host/game-table';

export type SectionId = 'arcade' | 'recent' | 'kids' | 'training' | 'career' | 'games';

export interface HomeSection {
  id: SectionId;
  name: string;
  /** The card's title, a line each. */
  lines: [string, string];
  /** The outlined word behind the cards. */
  ghost: string;
  accent: string;
  picture: string;
  /** The point that a crop keeps, in per cent across and down. */
  focus: [number, number];
  /** The picture's left half holds lettering, which a banner must cover. */
  lettered?: boolean;
  blurb: string;
}

/** A page of its own that has no card. */
export const ALL_GAMES: HomeSection = {
  id: 'games',
  name: 'All Games',
  lines: ['All', 'Games'],
  ghost: 'Games',
  accent: '#f2c14e',
  picture: 'assets/phone/hero-lava.jpg',
  focus: [50, 30],
  blurb: 'Every game, every dart scored for you',
};

/** In carousel order. */
export const homeSections = (lab: readonly LabEntry[]): HomeSection[] => [
  {
    id: 'arcade',
    name: 'Arcade Games',
    lines: ['Arcade', 'Games'],
    ghost: 'Arcade',
    accent: '#ff6b5e',
    picture: 'assets/phone/hero-lava.jpg',
    focus: [50, 30],
    blurb: 'Family fun for the whole room',
  },
  {
    id: 'recent',
    name: 'Recently Played',
    lines: ['Recently', 'Played'],
    ghost: 'Recent',
    accent: '#f2c14e',
    picture: 'assets/cards/card-501.jpg',
    focus: [82, 40],
    lettered: true,
    blurb: 'Back to the games you play',
  },
  {
    id: 'kids',
    name: 'Kids Games',
    lines: ['Kids', 'Games'],
    ghost: 'Kids',
    accent: '#ff8fd0',
    picture: lab.find(({ key }) => key === 'zedodod-azor')?.hero ?? GAMES.get('balloon')?.hero ?? '',
    focus: [40, 30],
    blurb: 'Bright, simple, safe to share',
  },
  {
    id: 'training',
    name: 'Training Zone',
    lines: ['Training', 'Zone'],
    ghost: 'Training',
    accent: '#3ddc84',
    picture: 'assets/cards/card-practice.jpg',
    focus: [88, 40],
    lettered: true,
    blurb: 'Drills, Level Test, your stats',
  },
  {
    id: 'career',
    name: 'Rud ir Izi',
    lines: ['Pub to', 'Pro'],
    ghost: 'Pub',
    accent: '#33b4ff',
    picture: 'assets/rud-ir-izi/pub-league.jpg',
    focus: [50, 40],
    blurb: 'From the local to the big stage',
  },
];
