export interface GameRow {
  key: string;
  title: string;
  /** The document's address, relative to the app's root and not yet URI-encoded. */
  file: string;
  /** Its code, below src/games. A row whose folder has no entry yet is "Coming soon". */
  folder: string;
  /** Draws its own top bar, menu and by-hand buttons. */
  drill?: boolean;
  /** Shows `assets/hero-<key>.jpg` on its loading cover. */
  cover?: boolean;
  /** A phone is held upright for it; every other game is played sideways there. */
  upright?: boolean;
  /** A tap on a menu card with this title launches it. */
  card?: boolean;
  /** Two devices can't share it. */
  localOnly?: boolean;
}

const page = (key: string, title: string, document = title): GameRow => ({
  key,
  title,
  file: `games/${document}.dc.html`,
  folder: `page/${key}`,
  cover: true,
  card: true,
});

const drill = (key: string, title: string, g = key): GameRow => ({
  key,
  title,
  file: `games/Drills.html?g=${g}`,
  folder: 'drills',
  drill: true,
  upright: true,
  localOnly: true,
});

/** Every game outside the lab. The build makes its documents from these rows, the host its game table. */
export const GAME_ROWS: readonly GameRow[] = [
  { key: 'x01', title: '501', file: 'games/x01.html', folder: 'x01', upright: true },
  {
    key: 'clock',
    title: 'Around the Clock',
    file: 'games/Around the Clock.html',
    folder: 'clock',
    upright: true,
  },
  { key: 'practice', title: 'Practice', file: 'games/Practice.html', folder: 'practice', localOnly: true },
  page('derby', 'Duvid Ade'),
  page('duck', 'Vizo Zezuz'),
  page('golf', 'Vade Zari'),
  page('shanghai', 'Direzive Zeduzavo', 'Direzive Zeduzavo 3D'),
  { ...page('balloon', 'Zevuruv Avavo'), localOnly: true },
  page('captain', 'Vuvevov Ururodid'),
  page('lava', 'Ravov iz Ezud'),
  page('cricket', 'Zizo Vovurad'),
  { ...page('connect', 'Connect Four'), cover: false },
  { key: 'shanghai-classic', title: 'Shanghai', file: 'games/Shanghai.html', folder: 'shanghai', card: true },
  {
    key: 'steal',
    title: 'Raruz ov Ad Uraze',
    file: 'games/Raruz ov Ad Uraze.html',
    folder: 'page/steal',
    cover: true,
    card: true,
  },
  drill('practice-hub', 'Practice', 'hub'),
  drill('lockdown', 'Lockdown'),
  drill('climb', 'Checkout Climb'),
  drill('bullrun', 'Bull Run'),
  drill('powerplay', 'Power Play'),
  drill('pairs', 'Pairs'),
  drill('leveltest', 'Level Test'),
  drill('bobs27', "Bob's 27"),
  drill('bigdoubles', 'Big Doubles'),
  drill('switchblade', 'Alternative Targets'),
  drill('highscore', 'High Score'),
  drill('target99', '33 / 66 / 99'),
  drill('trebles', 'Trebles Practice'),
  drill('randomco', 'Random Checkout'),
  drill('assessment', 'Assessment'),
];
