/*
 * Checks what the home sections and the career card say. Most tests go through one helper that
 * runs the real chain: a profile and device records become stats and a practice summary, a
 * registry becomes the list of games, and `sectionContent` joins them. The career card is tested
 * straight from a summary, without that chain.
 */
import { describe, expect, it } from 'vitest';
import type { SavedMatch } from '../../../common/saved-match';
import type { StartedCareer } from '../../../contract/career';
import type { LabEntry } from '../../../contract/lab';
import { gameName } from '../../../host/game-table';
import { careerCard } from './career';
import { type SectionContent, sectionContent } from './content';
import { daysAgo, device, go, played, profile } from './fixtures';
import { allGames, DRILLS } from './games';
import { practiceSummary } from './practice';
import { homeStats } from './stats';

/**
 * The key serves as title and names the picture too, so an expected "odd.jpg" points back to the
 * entry "odd".
 */
const lab = (key: string, cat: string, more: Partial<LabEntry> = {}) =>
  ({ key, cat, title: key, card: `${key}.jpg`, players: '2–4 players', ages: '', ...more }) as LabEntry;

/**
 * Each test gives just what it is about. `built` as null counts every game as built, while a list,
 * even an empty one, counts those in it and no others.
 */
function content({
  registry = [] as LabEntry[],
  recent = [] as object[],
  records = device(),
  built = null as string[] | null,
}) {
  const stats = homeStats(profile(recent), '', records);
  const games = allGames(registry, (key) => built?.includes(key) ?? true);
  return sectionContent({ stats, practice: practiceSummary(stats, records), device: records, games });
}

/**
 * A rail without items gives an empty string, which is how an empty rail shows in the
 * expectations.
 */
const keysByRail = ({ rails }: SectionContent) => rails.map(({ h, items }) => [h, items.map(({ v }) => v).join(' ')]);

describe('the games', () => {
  it('sorts lab games by their key, else by their category', () => {
    // Two keys override the category: "dazirererede" is filed under Party but expected in Team
    // games, and "vuvir-32" under Training but expected in Checkouts. An unknown category ends up
    // in Party, and "vididavad" right behind the game its `slotAfter` names.
    const { arcade, kids, training } = content({
      registry: [
        lab('dazirererede', 'Party'),
        lab('vididavad', 'Party', { slotAfter: 'captain' }),
        lab('odd', 'Unheard of'),
        lab('sums', 'Schools'),
        lab('vuvir-32', 'Training'),
        lab('rize-zev', 'Training'),
      ],
    });
    const rails = [
      ['Team games', 'dazirererede'],
      ['Party', 'steal derby odd'],
      ['Sports', 'duck golf cricket shanghai-classic'],
      ['Puzzle & quiz', 'connect'],
      ['Adventure', 'shanghai captain vididavad lava'],
    ];
    // Another game of ours may stand anywhere among them.
    const known = rails.flatMap(([, keys = '']) => keys.split(' '));
    // Drops games not listed above but keeps the order, so the order among the listed ones is
    // still checked.
    const items = arcade.rails.map((rail) => rail.items.filter(({ v = '' }) => known.includes(v)));
    expect(arcade.rails.map(({ h }, index) => [h, items[index]?.map(({ v }) => v).join(' ')])).toEqual(rails);
    // The count comes from the unfiltered rails, so it holds however many games there are.
    expect(arcade).toMatchObject({
      chip: `${arcade.rails.flatMap((rail) => rail.items).length} games`,
      thumbs: [expect.stringContaining('steal'), expect.any(String), 'odd.jpg'],
    });
    expect(kids.rails.map(({ items }) => items.map(({ meta }) => meta))).toEqual([
      ['Ages 5+ · 2 players'],
      ['Ages 6+ · 2–4 players'],
    ]);
    // The first two rails are left out of this check.
    expect(keysByRail(training).slice(2)).toEqual([
      ['Checkouts', 'climb randomco vuvir-32'],
      ['Other', 'bullrun pairs leveltest assessment practice rize-zev'],
    ]);
  });

  it('marks the newest additions in the arcade and among all games only', () => {
    // The toy is last in the registry, yet gets no mark: it belongs to the kids' section.
    const registry = [...Array.from({ length: 22 }, (_, index) => lab(`g${index}`, 'Co-op')), lab('toy', 'Kids')];
    const marked = Object.values(content({ registry })).flatMap(({ rails }) =>
      rails.flatMap(({ items }) => items.filter(({ badge }) => badge === 'NEW').map(({ v }) => v)),
    );
    // The same three appear twice because two sections show them. "g20" is already too old for a
    // mark.
    expect(marked).toEqual(['g21', 'steal', 'derby', 'g21', 'steal', 'derby']);
  });

  it('leads to what can be played while other games are still to come', () => {
    const built = ['shanghai-classic', 'connect', 'dazirererede'];
    const { arcade, kids, recent } = content({ registry: [lab('dazirererede', 'Party')], built });
    // A playable game moves to the head of its rail, as "shanghai-classic" does past "duck". Where
    // a rail has none, its usual first game stays in front, marked as coming.
    expect(arcade.rails.map(({ items: [first] }) => [first?.v, first?.coming])).toEqual([
      ['dazirererede', false],
      ['shanghai-classic', false],
      ['connect', false],
      ['steal', true],
      ['shanghai', true],
    ]);
    expect(arcade.thumbs).toEqual(['dazirererede.jpg', 'assets/cards/shanghai.svg', 'assets/phone/card-connect.webp']);
    expect(keysByRail(kids)[0]).toEqual(['For kids', 'connect balloon']);
    // "steal" is offered when everything is built; here playable games take its place.
    expect(keysByRail(recent)[1]).toEqual(['Good to start with', '501 connect dazirererede climb']);
  });
});

describe('recently played', () => {
  it('offers starters to somebody who has not played', () => {
    const { recent } = content({});
    expect(recent.chip).toBe('Start here');
    expect(keysByRail(recent).map(([, keys]) => keys)).toEqual(['', '501 steal climb']);
  });

  it('holds the newest of each game and drill, and the match in progress', () => {
    const summary = { title: '301', names: ['Ann', 'Bob'] };
    // The older golf game and the older climb give way to newer ones, and the keys "gone" and
    // "rizezev" leave no item. That makes four items, and the match in progress is the fifth.
    const { recent } = content({
      recent: [
        played({ key: 'golf', at: daysAgo(1), placed: 2 }),
        played({ key: 'gone' }),
        played({ key: 'golf', at: daysAgo(3) }),
        played({ title: '301', at: daysAgo(4) }),
        played({ key: 'clock', created_at: 'some day', stats: {} }),
      ],
      records: device({
        match: { at: daysAgo(0.5), progress: 0.9, summary } as SavedMatch,
        log: [go('climb', { at: daysAgo(5) }), go('climb', { at: daysAgo(2), result: 124 }), go('rizezev')],
      }),
    });
    expect(recent.chip).toBe('5 recent');
    // Newest first, with half a day worded as 12h. The date "some day" cannot be read, so that
    // game comes last and its line has no time.
    expect(recent.rails[0]?.items.map(({ title, meta, act, v }) => [title, meta, act, v])).toEqual([
      ['301 · Ann v Bob', 'In progress · 12h ago', 'resume', undefined],
      [gameName('golf'), 'Lost · Yesterday', 'game', 'golf'],
      ['Checkout Climb', '124 · 2 days ago', 'drill', 'climb'],
      ['301', 'Won · 4 days ago', 'match', '301'],
      ['Around the Clock', 'Solo', 'match', 'Clock'],
    ]);
  });

  it('keeps the newest twelve', () => {
    // The first drill is 13 days old and the thirteenth one day old, so the first is the one to
    // fall out. This needs at least 13 drills in the table.
    const log = DRILLS.slice(0, 13).map(({ key }, index) => go(key, { at: daysAgo(13 - index) }));
    const items = content({ records: device({ log }) }).recent.rails[0]?.items;
    expect(items?.map(({ v }) => v)).toEqual(
      log
        .slice(1)
        .map(({ game }) => game)
        .reverse(),
    );
  });
});

describe('the career card', () => {
  // Place 12 also guards the ordinal, which must be "12th" although the number ends in 2.
  const career: StartedCareer = {
    started: true,
    stage: 1,
    stageName: 'County',
    played: 3,
    total: 12,
    pos: 12,
    coins: 1500,
    assist: false,
    mode: 'real',
    champion: false,
    next: '',
    trophies: 1,
    name: 'Ann',
    nick: '',
  };

  // 3 of 12 played is 25 per cent. Before the first match the place is left out and the bar keeps
  // its least 2 per cent; a champion gets 100 whatever the count played.
  it.each([
    [{}, '3 of 12 played · 12th place', 25, 'Continue career'],
    [{ played: 0 }, '0 of 12 played', 2, 'Continue career'],
    [{ champion: true }, 'You won The Big One', 100, 'Open career'],
  ])('words a career with %o', (change, standing, progress, button) => {
    const detail = `${standing} · 1,500 coins · 1 of 5 trophies`;
    expect(careerCard({ ...career, ...change })).toMatchObject({ detail, progress, button });
  });

  it('suggests where to start from the average', () => {
    // `tier` counts from zero, so 1 is the second stage. 61.25 is an exact binary number, and
    // `toFixed` rounds such a tie up to 61.3.
    expect(careerCard({ started: false, avg: 61.25, tier: 1 }).detail).toContain(
      'Your 61.3 average suggests starting in County.',
    );
  });
});
