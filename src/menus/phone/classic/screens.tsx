// Home, Games and Practice as they were before Ziro r3, for the `oldhome` parameter.
import './classic.css';
import { signal } from '@preact/signals';
import { Flame, Play } from 'lucide';
import { setNoBoard } from '../../../board/link';
import { hasService } from '../../../common/api';
import { firstName } from '../../../common/names';
import { counted, dotted, grouped, NO_FIGURE, percentText } from '../../../common/wording';
import { account } from '../../../service/account';
import { Chips } from '../../../ui/chips';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { PARTY } from '../../catalogue/catalogue';
import type { HomeAction } from '../../home/adapter';
import { ago } from '../../home/data/ago';
import { DRILL_NAME, DRILLS, FREE_THROW } from '../../home/data/games';
import { bestLine } from '../../home/data/practice';
import { Change, ProgressRing, pictureStyle } from '../../home/parts';
import { RailRow } from '../../home/section/rail';
import { LevelCard } from '../../home/section/training';
import { FormChart } from '../../home/stats-bar';
import { gameAverage, playedAt } from '../../recent-game';
import { refreshed } from '../../refreshed';
import { openGame, openMatch, practise } from '../actions';
import { byHand } from '../board';
import { gamePage } from '../games';
import type { MatchMode } from '../match';
import { go } from '../navigation';
import { Segments } from '../parts';
import { toSignUp } from '../sign-in/flow';
import { TopBar } from '../top-bar';
import { ziro } from '../ziro';
import { newestFirst, practiceActivity, practiceWeek, sparkline } from './practice-facts';
import { classicRows } from './rows';

/**
 * Practice opens this app's own practice screen; the other actions pass through to the shared
 * adapter.
 */
function act(action: HomeAction): void {
  if (action.act === 'practice') go('practice');
  else ziro.adapter.act(action);
}

/**
 * A copy of the shared adapter with `act` replaced, so the rows on this Home go through the
 * function above while other users of the adapter are unaffected.
 */
const ROW_ADAPTER = { ...ziro.adapter, act };

/**
 * Without a service there is nothing to sign up to, so the card stays as a plain greeting: the
 * button is disabled, and the invitation is left out.
 */
function GuestCard() {
  const { part } = ziro.data.value.stats;
  return (
    <button type="button" class="p-card c-player" onClick={toSignUp} disabled={!hasService()}>
      <small>{part}</small>
      <b>Playing as a guest</b>
      {hasService() && <span>Sign up free to save your averages, 180s and levels</span>}
      {hasService() && <span class="pl-btn">Sign up</span>}
    </button>
  );
}

/**
 * The whole card is one button that leads to the profile. A change in the average below 0.1 is not
 * shown, the form chart needs at least two averages, and a missing average reads as the usual
 * placeholder. The ring shows a skill or an ordinary level, depending on `skill`.
 */
function PlayerCard() {
  const { stats } = ziro.data.value;
  const { part, name, streak, avg, avgs, delta, skill, level, pct, checkout, m180, last10, lastN } = stats;
  const month = new Date().toLocaleDateString('en-GB', { month: 'short' });
  // Only the tile for 180s is always there. A checkout rate of null and an empty `last10` leave
  // their tiles out, so the row has one to three tiles. A checkout rate of 0 still gets its tile,
  // because the test is for null.
  const tiles = [
    ...(checkout === null ? [] : [['Checkout', percentText(checkout)]]),
    [`180s · ${month}`, String(m180)],
    ...(last10 ? [[`Last ${lastN}`, last10]] : []),
  ];
  return (
    <button type="button" class="p-card c-player" onClick={() => go('profile')}>
      <small>
        {part}, {firstName(name)}
      </small>
      <b>Ready to throw?</b>
      {streak > 0 && (
        <span class="c-streak">
          <Icon of={Flame} />
          {counted(streak, 'day')}
        </span>
      )}
      <span class="c-average">
        <span>
          <small>3-DART AVERAGE · LAST {avgs.length || 10}</small>
          <strong>{avg ? avg.toFixed(1) : NO_FIGURE}</strong>
          {delta !== null && Math.abs(delta) >= 0.1 && <Change by={delta} text={Math.abs(delta).toFixed(1)} />}
        </span>
        <ProgressRing percent={pct}>
          {level}
          <small>{`${skill ? 'SKILL' : 'LEVEL'} · ${pct}%`}</small>
        </ProgressRing>
      </span>
      {avgs.length > 1 && <FormChart {...stats} />}
      <span class="c-tiles">
        {tiles.map(([label, value]) => (
          <span key={label}>
            <strong>{value}</strong>
            {label}
          </span>
        ))}
      </span>
    </button>
  );
}

/**
 * Shows the player's card when somebody is signed in and the guest card otherwise, above the rows
 * from `classicRows`.
 */
export function ClassicHome() {
  // Reading the signal is what subscribes this component, so a bump of `refreshed` draws it again.
  // The value itself is not needed.
  void refreshed.value;
  const { stats, device } = ziro.data.value;
  return (
    <div class="p-scroll">
      <TopBar />
      <div class="z-home z-embedded phone">
        <div class="p-page">{account.value ? <PlayerCard /> : <GuestCard />}</div>
        <div class="z-body">
          {classicRows(stats.recent, device).map((rail) => (
            <RailRow key={rail.h} rail={rail} hidden={false} adapter={ROW_ADAPTER} />
          ))}
        </div>
      </div>
    </div>
  );
}

const FILTERS = [
  ['All', 'All'],
  ['Party', 'Party'],
  ['Standard', 'Standard'],
  ['1 v 1', '1 v 1'],
] as const;
/**
 * Lives outside the component, so the chosen filter is still set when the player leaves Games and
 * comes back.
 */
const filter = signal<(typeof FILTERS)[number][0]>('All');

/**
 * Each entry is the mode to open, then the title, the line below it and the picture. The mode is
 * handed to `openMatch`, so it has to be a valid match mode, while the title is free text: "Clock"
 * is shown as "Around the Clock".
 */
const FORMATS: [MatchMode, string, string, string][] = [
  ['501', '501', '1–12 players · 20 min', 'assets/cards/card-501.jpg'],
  ['301', '301', '1–12 players · 15 min', 'assets/cards/card-301.jpg'],
  ['Clock', 'Around the Clock', '1–8 players · 10 min', 'assets/cards/clock.svg'],
];

/**
 * Shared by the match formats and the party games, which differ only in what `open` does.
 */
const GameCard = ({ title, line, picture, open }: { title: string; line: string; picture: string; open(): void }) => (
  <button type="button" class="p-card c-game" onClick={open}>
    <i style={pictureStyle(picture)}>
      <span class="pl-btn">
        <Icon of={Play} />
        Play
      </span>
    </i>
    <b>{title}</b>
    <small>{line}</small>
  </button>
);

/**
 * The match formats come first and lead to `openMatch`; the party games follow and lead to
 * `openGame`, which may answer with a message instead of a screen. The number of games in the
 * heading counts everything, whatever the filter.
 */
export function ClassicGames() {
  // Translates the chip into the catalogue's own mode: "1 v 1" looks for "vs", and Standard for
  // games with an empty mode. All has no entry in that table, so it has to be tested first.
  const games = PARTY.filter(
    ({ mode }) => filter.value === 'All' || mode === { Party: 'party', '1 v 1': 'vs', Standard: '' }[filter.value],
  );
  // The three match formats count as Standard, so they disappear under Party and 1 v 1.
  const formats = filter.value === 'All' || filter.value === 'Standard' ? FORMATS : [];
  return (
    <div class="p-scroll">
      <TopBar />
      <div class="p-page">
        <header>
          <h1>Games</h1>
          <p>{PARTY.length + FORMATS.length} games · every dart scored for you</p>
        </header>
        <Chips options={FILTERS} current={filter.value} set={(next) => (filter.value = next)} />
        {formats.map(([mode, title, line, picture]) => (
          <GameCard key={mode} title={title} line={line} picture={picture} open={() => openMatch(mode)} />
        ))}
        {games.map(({ key, title, players, time }) => (
          <GameCard
            key={key}
            title={title}
            line={dotted(players.toLowerCase(), time.toLowerCase())}
            picture={gamePage(key)?.picture ?? ''}
            open={() => openGame(key)}
          />
        ))}
      </div>
    </div>
  );
}

/**
 * The values are answers to "is there no board?", so they fit both `byHand` for the current choice
 * and `setNoBoard` for a new one.
 */
const MODES = [
  [false, 'Board'],
  [true, 'By hand'],
] as const;
/**
 * A later entry replaces an earlier one with the same key, so Lockdown gets this name here
 * whatever `DRILL_NAME` says.
 */
const NAMES = new Map([...DRILL_NAME, ['lockdown', 'Lockdown']]);

/**
 * Draws what `practiceWeek` works out. The comparison with last week is left out when it is null,
 * as there was nothing to compare with. The days come Monday first, which is what lets their index
 * pick the letter from "MTWTFSS", and a share of 0.04 becomes a column 4% high.
 */
function Week() {
  const { log, now } = ziro.data.value.device;
  const { streak, darts, change, bests, line, days } = practiceWeek(log, now);
  return (
    <>
      <ul class="p-card c-week">
        <li>
          <b>{streak}</b>day streak
          {streak > 0 ? <em class="z-rise">● keep it up</em> : <em>start today</em>}
        </li>
        <li>
          <b>{grouped(darts)}</b>darts this week
          {change !== null && <Change by={change} text={`${Math.abs(change)}%`} />}
        </li>
        <li>
          <b>{bests}</b>personal bests<em>this week</em>
        </li>
      </ul>
      <section class="p-card c-days">
        <h2>
          This week <small>{line}</small>
        </h2>
        <div>
          {days.map(({ share, today }, day) => (
            <span key={day} class={classes(today && 'on')}>
              <i style={{ height: `${share * 100}%` }} />
              {'MTWTFSS'[day]}
            </span>
          ))}
        </div>
      </section>
    </>
  );
}

/**
 * Mixes drills from the device's log with finished games into one list. Both are brought into the
 * same shape first, with a time in `at`, so that `newestFirst` can sort them together.
 */
function LastActivity() {
  const { device, stats } = ziro.data.value;
  // Games without any darts are left out before the cut to six, so they don't use up places. The
  // title comes from the game's page if it has one, then from the session, and is "501" if both
  // are missing. Personal bests are marked for drills only.
  const games = stats.recent
    .filter(({ darts }) => darts > 0)
    .slice(0, 6)
    .map((game) => ({
      title: gamePage(game.game_sessions.game_key)?.title ?? (game.game_sessions.game_title || '501'),
      line: dotted(ago(playedAt(game), device.now), game.placed === 1 && 'won'),
      figure: gameAverage(game).toFixed(1),
      unit: 'avg',
      pb: false,
      at: playedAt(game),
    }));
  // Up to 12 drill entries and 6 games go in, and at most five rows come out.
  const rows = newestFirst([...practiceActivity(device.log, NAMES, device.now), ...games]);
  // Leaves out the heading too when there is nothing to list.
  if (rows.length === 0) return null;
  return (
    <section>
      <h2>Last activity</h2>
      <ul class="p-card c-activity">
        {rows.map(({ title, line, figure, unit, pb }, index) => (
          <li key={index}>
            <span>
              <b>
                {title} {pb && <em>PB</em>}
              </b>
              {line}
            </span>
            <span>
              <strong>{figure}</strong>
              {unit}
            </span>
          </li>
        ))}
      </ul>
    </section>
  );
}

/**
 * The label above a drill's name, by its key. A drill that is not listed here is labelled SCORING.
 */
const TAGS = new Map(
  Object.entries({
    climb: 'FINISHING',
    randomco: 'CHECKOUTS',
    pairs: 'GROUPING',
    bullrun: 'BULL',
    assessment: 'ASSESSMENT',
    lockdown: 'DOUBLES',
    bobs27: 'DOUBLES',
    bigdoubles: 'DOUBLES',
  }),
);

/**
 * Called as a plain function and not as a tag, because Preact keeps `key` out of a component's
 * props. The button sets the key itself for the list it stands in. A hook used in here would
 * belong to `ClassicPractice`, not to the single drill.
 */
function Drill({ key, title }: { key: string; title: string }) {
  const { device } = ziro.data.value;
  // Shares from 0.2 to 1, oldest first, for at most six goes. The list is empty for a drill that
  // was never played, and the card then says so in words.
  const bars = sparkline(key, device.log);
  return (
    <button key={key} type="button" class="p-card" onClick={() => practise(key)}>
      <i class="q-label">{TAGS.get(key) ?? 'SCORING'}</i>
      <b>{title}</b>
      <span class="c-spark">
        {bars.length > 0
          ? bars.map((share, index) => <i key={index} style={{ height: `${share * 100}%` }} />)
          : 'No results yet'}
      </span>
      <small>{bestLine(key, device)}</small>
    </button>
  );
}

export function ClassicPractice() {
  // Subscribes this screen to `refreshed`, as on Home.
  void refreshed.value;
  // The Level Test and free throw have cards of their own after the drills, so they are taken out
  // here. Free throw is compared as an object, so this works only while `DRILLS` holds the very
  // same `FREE_THROW` and not a copy.
  const drills = DRILLS.filter((drill) => drill.key !== 'leveltest' && drill !== FREE_THROW);
  const { device } = ziro.data.value;
  // Empty until a Level Test has counted; its card then reads "Not taken" instead of a level and
  // its age.
  const { skill } = device;
  // Looked up here because this drill has its own card with a hit rate in per cent, while the
  // cards made by `Drill` get their line from `bestLine`.
  const mostHits = device.bests.get('rizezev');
  return (
    <div class="p-scroll">
      <TopBar />
      <div class="p-page z-home z-embedded phone">
        <header>
          <p>Your practice</p>
          <h1>Practice</h1>
        </header>
        <Segments label="Scoring mode" options={MODES} current={byHand()} set={setNoBoard} />
        <LevelCard ziro={ziro} />
        <Week />
        <LastActivity />
        <section>
          <h2>Drills</h2>
          <div class="c-drills">
            {drills.map(({ key, title }) => Drill({ key, title: NAMES.get(key) ?? title }))}
            <button type="button" class="p-card" onClick={() => practise('leveltest')}>
              <i class="q-label">WEEKLY</i>
              <b>Level Test</b>
              <span>3 parts · 20 min. Sets your Skill level.</span>
              <small>{skill ? dotted(`Level ${skill.level}`, ago(skill.counted, device.now)) : 'Not taken'}</small>
            </button>
            <button type="button" class="p-card" onClick={() => practise('rizezev')}>
              <i class="q-label">RIVARE VEZARIV</i>
              <b>{DRILL_NAME.get('rizezev')}</b>
              <span>Hit the target that’s called. Records your hit %.</span>
              <small>{mostHits ? `Best ${mostHits.value}% hit` : 'No best yet'}</small>
            </button>
            <button type="button" class="p-card" onClick={() => practise('practice')}>
              <i class="q-label">FREE</i>
              <b>Free throw</b>
              <span>Just throw. Daily log and grouping.</span>
            </button>
          </div>
        </section>
      </div>
    </div>
  );
}
