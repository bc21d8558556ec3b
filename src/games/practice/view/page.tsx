/*
 * Lays out the practice screen: a header of mode switches with today's clock, a body of cards,
 * board and figure panels, and a row of correction tools. The components take no props from here;
 * they read shared signals, and their buttons either call imported actions or write a signal.
 * Opening a log or sight sheet sets its signal, which makes the main area inert. The sheets and
 * the toast are therefore siblings of that area rather than children, or they would be inert as
 * well.
 */
import './page.css';
import './board.css';
import './panels.css';
import './cards.css';
import './dialogs.css';
import { computed } from '@preact/signals';
import { Tool } from '../../../ui/tool';
import { canSpeak } from '../../sound/speech';
import { startTrainer, stopTrainer, trainerOn } from '../checkouts/controller';
import { toggleVisitCoach, toggleVoice, visitCoachOn, voiceOn } from '../coach/visit-coach';
import { bounceOut, didNotRegister, undo, wrongRead } from '../intake';
import { timeText } from '../log/figures';
import { runOn, sightSheet, startTest, stopRun } from '../sight/controller';
import { figuresToday, logSheet, playerName } from '../state';
import { Toast } from '../toast';
import { CheckoutCard, SightCard, VisitCard } from './cards';
import { CoachPanel } from './coach-panel';
import { HealthPanel } from './health-panel';
import { LogSheets } from './log-sheets';
import { AimPanel, GroupingPanel, HitsPanel, LastDartsPanel, TodayPanel } from './panels';
import { Toggle } from './parts';
import { SightSheets } from './sight-sheets';
import { BoardNote, LastVisit, Thrown } from './thrown';

const clock = computed(() => timeText(figuresToday.value.ms));
/**
 * Passed to the inert attribute as a signal, so opening a sheet updates that attribute without
 * Page reading a value. Either sheet being non-null is enough to block the screen behind it.
 */
const sheetOpen = computed(() => logSheet.value !== null || sightSheet.value !== null);

/**
 * The first two toggles pick their handler from the current state, so one button both starts and
 * stops a mode. An empty player name is falsy after upper-casing and gives way to JUST THROW.
 */
function Header() {
  return (
    <header class="pr-head">
      <div class="pr-title">
        <h1>PRACTICE</h1>
        <p class="pl-kicker">
          {playerName.value.toUpperCase() || 'JUST THROW'}
          <span> · EVERY DART IS LOGGED</span>
        </p>
      </div>
      <div class="pl-chips">
        <Toggle label="SIGHT TEST" on={runOn.value} onClick={runOn.value ? stopRun : startTest} />
        <Toggle label="CHECKOUTS" on={trainerOn.value} onClick={trainerOn.value ? stopTrainer : startTrainer} />
        <Toggle label="3 DART COACH" on={visitCoachOn.value} onClick={toggleVisitCoach} />
        {visitCoachOn.value && canSpeak() && <Toggle label="VOICE" on={voiceOn.value} onClick={toggleVoice} />}
      </div>
      <p class="pr-clock">
        <span class="pl-label">TODAY</span> <b>{clock}</b>
      </p>
    </header>
  );
}

/**
 * The last two tools open a log sheet by writing its kind to logSheet, which also turns this
 * footer inert until the signal is null again.
 */
function Foot() {
  return (
    <footer class="pr-foot">
      <Tool label="BOUNCE-OUT" look="red" onClick={bounceOut} />
      <Tool label="DIDN'T REGISTER" look="red" onClick={didNotRegister} />
      <Tool label="WRONG READ" look="red" onClick={wrongRead} />
      <Tool label="UNDO" onClick={undo} />
      <Tool label="DAILY LOG" onClick={() => (logSheet.value = 'days')} />
      <Tool label="BOARD DATA" onClick={() => (logSheet.value = 'board')} />
    </footer>
  );
}

export function Page() {
  return (
    <>
      <main class="pr-page" inert={sheetOpen}>
        <Header />
        <div class="pr-body">
          <div class="pr-calls">
            <SightCard />
            <CheckoutCard />
          </div>
          <Thrown />
          <BoardNote />
          <LastVisit />
          <VisitCard />
          <div class="pr-panels">
            <TodayPanel />
            <AimPanel />
            <GroupingPanel />
            <CoachPanel />
            <HealthPanel />
            <HitsPanel />
            <LastDartsPanel />
          </div>
        </div>
        <Foot />
      </main>
      <SightSheets />
      <LogSheets />
      <Toast />
    </>
  );
}
