/*
 * Draws the player's own screen: level, key figures, online figures and form for somebody signed
 * in, or an invitation to make an account for a guest, with the settings card below either.
 * YouScreen picks the branch from `account` and hands the stats down, while Form and keyFigures
 * also look at `me` themselves. Online figures come from window.plixOnline instead, which has to
 * be asked and then redrawn by hand.
 */
import './you.css';
import { AtSign, Trophy } from 'lucide';
import { useEffect, useReducer } from 'preact/hooks';
import { hasService } from '../../common/api';
import { initials } from '../../common/names';
import { mean } from '../../common/numbers';
import { readSkill } from '../../common/practice-store';
import { NO_FIGURE, percentText } from '../../common/wording';
import { account, signInNotice } from '../../service/account';
import { NO_SERVICE } from '../../service/failure';
import { type PlayerStats, parseStats } from '../../service/player-profile';
import { me } from '../../service/profile';
import { Icon } from '../../ui/icon';
import { playerLevel } from '../level';
import { gameAverage } from '../recent-game';
import { refreshed } from '../refreshed';
import { Row } from '../settings/device-rows';
import { practise } from './actions';
import { boardFacts, connectBoard } from './board';
import { PrivacyRow } from './settings/privacy';
import { signOut, toLogIn, toSignUp } from './sign-in/flow';
import { TopBar } from './top-bar';

const FORM_GAMES = 10;
/**
 * The smallest share of the chart's height a bar may have, so that a very low average still shows.
 */
const LEAST_BAR = 0.12;

/**
 * The notice and the sign-out row come and go with their signals; the board and privacy rows stay
 * for guests too.
 */
const SettingsCard = () => (
  <section class="p-card">
    {signInNotice.value && <Row title={signInNotice.value} press={toLogIn} />}
    <Row title="Board and scoring" line={boardFacts.value.line} press={connectBoard} />
    <PrivacyRow />
    {account.value && <Row title="Sign out" look="danger" press={signOut} />}
  </section>
);

const Guest = () => (
  <>
    <h1>You</h1>
    <section class="p-card p-guest">
      <span class="p-badge">G</span>
      <h2>Playing as a guest</h2>
      <p>
        {hasService()
          ? 'Your match stats aren’t saved. A free account keeps your averages, 180s and levels.'
          : NO_SERVICE}
      </p>
      {hasService() && (
        <>
          <button type="button" class="pl-btn" onClick={toSignUp}>
            Create a free account
          </button>
          <button type="button" class="pl-btn ghost" onClick={toLogIn}>
            I already have one
          </button>
        </>
      )}
    </section>
  </>
);

/**
 * The level is worked out from the stats handed in, but the skill is read from the practice store
 * at each render. It is no prop, so it is only as fresh as the last redraw.
 */
function Head({ name, stats }: { name: string; stats: PlayerStats }) {
  const { level, progress, needed } = playerLevel(stats);
  const skill = readSkill();
  return (
    <header class="p-you">
      <span class="p-ring" style={{ '--percent': `${progress}%` }}>
        <b>{initials(name)}</b>
        <small>LEVEL {level}</small>
      </span>
      <h1>{name}</h1>
      <p>
        {needed} XP to level {level + 1}
      </p>
      <button type="button" class="pl-chip" onClick={() => practise('leveltest')}>
        <Icon of={Trophy} />
        {skill ? `SKILL LEVEL ${skill.level} · ${skill.score} PTS` : 'TAKE THE LEVEL TEST'}
      </button>
    </header>
  );
}

/**
 * Labels serve as keys, so they must differ within one list.
 */
const Figures = ({ figures, look }: { figures: [value: string | number, label: string][]; look?: string }) => (
  <ul class={`p-figures ${look ?? ''}`}>
    {figures.map(([value, label]) => (
      <li key={label}>
        <b>{value}</b>
        {label}
      </li>
    ))}
  </ul>
);

function keyFigures(stats: PlayerStats): [string | number, string][] {
  // A 0 or a missing value falls through to the second field; if both are empty, the last figure
  // becomes games played.
  const bestLeg = stats.best_leg || stats.best_leg_darts;
  // Before the service has answered, "0 wins" would be wrong.
  const known = (figure: number) => (me.value ? figure : NO_FIGURE);
  // There are four figures whatever is known. An average of 0 shows as NO_FIGURE, and a checkout
  // rate of 0 gives its place to the wins.
  return [
    [stats.three_dart_avg ? stats.three_dart_avg.toFixed(1) : NO_FIGURE, '3-dart average'],
    stats.checkout_pct ? [percentText(stats.checkout_pct), 'Checkout rate'] : [known(stats.games_won), 'Wins'],
    [known(stats.one_eighties), '180s'],
    bestLeg ? [bestLeg, 'Best leg (darts)'] : [known(stats.games_played), 'Games played'],
  ];
}

function Online({ id }: { id: string }) {
  // What online.me() returns is not a signal, so counting up is what makes this component draw
  // again after a refresh or a new name.
  const [, redraw] = useReducer<number, void>((count) => count + 1, 0);
  const online = window.plixOnline;
  // Asked again after each game, and whenever the app comes back to the front.
  useEffect(
    () =>
      void online?.refresh().then(
        () => redraw(),
        () => {},
      ),
    [online, refreshed.value],
  );
  // Has to come after the hooks, which must run in the same order at each render.
  if (!online) return null;
  const profile = online.me();
  // A profile with another id than the signed-in account is ignored: the figures then show 0 and
  // the button asks for a username.
  const own = profile?.id === id ? profile : null;
  const { games = 0, wins = 0, darts = 0 } = own?.online ?? {};
  return (
    <section class="p-card p-online">
      <h2>Online</h2>
      <button type="button" class="pl-chip" onClick={() => online.pickName(() => redraw())}>
        <Icon of={AtSign} />
        {own?.username || 'Pick your @username'}
      </button>
      <Figures
        look="slim"
        figures={[
          [games, 'Online games'],
          [wins, 'Online wins'],
          [darts, 'Darts thrown'],
        ]}
      />
    </section>
  );
}

function Form() {
  // Games without darts go first, so they don't use up any of the ten places. The order is then
  // turned round, which makes the first entry of `recent` the last bar.
  const averages = (me.value?.recent ?? [])
    .filter(({ darts }) => darts > 0)
    .slice(0, FORM_GAMES)
    .map(gameAverage)
    .reverse();
  const few = averages.length < 2;
  // The 1 keeps the division below from being by zero when the averages are all 0. With a top of
  // 60, an average of 45 gets a share of 0.75, and one of 3 would get 0.05 but is raised to 0.12.
  const top = Math.max(...averages, 1);
  return (
    <section class="p-card p-chart">
      <h2>{few ? 'Form' : `Form · last ${averages.length} matches`}</h2>
      {few ? (
        <p>
          {averages.length === 1
            ? 'One game so far. Play one more to start your form chart.'
            : 'Play two games to start your form chart.'}
        </p>
      ) : (
        <div role="img" aria-label={`Your average over these matches is ${mean(averages).toFixed(1)}`}>
          {averages.map((average, index) => (
            <i key={index} style={{ '--share': Math.max(LEAST_BAR, average / top) }}>
              {Math.round(average)}
            </i>
          ))}
        </div>
      )}
    </section>
  );
}

export function YouScreen() {
  // Reading the signal is enough to subscribe, so the screen is drawn again, and the stored skill
  // read again, whenever it counts up.
  void refreshed.value;
  const player = account.value?.player;
  // Until `me` has a value the stats are those parsed from nothing, so the parts below need no
  // null checks.
  const stats = me.value?.stats ?? parseStats(null);
  return (
    <div class="p-scroll">
      <TopBar />
      <div class="p-page">
        {player ? (
          <>
            <Head name={player.name} stats={stats} />
            <Figures figures={keyFigures(stats)} />
            <Online id={player.id} />
            <Form />
          </>
        ) : (
          <Guest />
        )}
        <SettingsCard />
        <p class="p-version">{window.PLIX_VERSION}</p>
      </div>
    </div>
  );
}
