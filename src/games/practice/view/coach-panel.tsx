/*
 * Shows advice from two sources in one panel. The live tips are worked out on the page from the
 * darts at the current target, and follow the signals they read. The debrief and the answers to
 * typed questions are asked for through the account module and come back through coachSays, whose
 * shape decides how they are drawn. The question box keeps its text in the input element itself,
 * so typing does not redraw the panel.
 */
import { useRef } from 'preact/hooks';
import { Chips } from '../../../ui/chips';
import { Tool } from '../../../ui/tool';
import { ask, coachSays, debrief } from '../coach/account';
import type { Debrief } from '../coach/service';
import { coachTips, type Tip } from '../coach/tips';
import { isMeasured } from '../geometry';
import { choose, dartsAtTarget, groupAtTarget, habitsAtTarget, hand, target } from '../state';
import { Panel } from './parts';

const QUESTION_LENGTH = 300;
const HANDS = [
  ['right', 'RIGHT-HANDED'],
  ['left', 'LEFT-HANDED'],
] as const;

/**
 * Keyed by position, since two tips may share a title. The paragraphs hold no state, so reusing
 * them for other tips is harmless.
 */
function Tips({ of }: { of: readonly Tip[] }) {
  return (
    <>
      {of.map(({ title, body }, index) => (
        <p key={index} class="pr-line pr-tip">
          <b>{title}</b>
          {body}
        </p>
      ))}
    </>
  );
}

/**
 * Reading the signals here, and not in CoachPanel, keeps a new dart from redrawing the question
 * box. One measured dart at the target is enough to set the measured flag.
 */
function LiveTips() {
  const tips = coachTips({
    target: target.value,
    hand: hand.value,
    group: groupAtTarget.value,
    habits: habitsAtTarget.value,
    measured: dartsAtTarget.value.some(isMeasured),
  });
  return <Tips of={tips} />;
}

function DebriefText({ headline, text, trend, tips, drill }: Debrief) {
  return (
    <>
      <h3>{headline}</h3>
      <p class="pr-line">
        {text} {trend && <b>{trend}</b>}
      </p>
      <Tips of={tips} />
      {drill && (
        <div class="pr-drill">
          <b>Next session · {drill.title}</b>
          {drill.steps.map((step, index) => (
            <p key={index} class="pr-line">{`${index + 1}. ${step}`}</p>
          ))}
        </div>
      )}
    </>
  );
}

function CoachMessage() {
  const says = coachSays.value;
  if (says === null) return null;
  // Plain strings have to be dealt with first, because the "in" test below throws on a string.
  // What has a "q" is an answered question, and the rest is a debrief.
  if (typeof says === 'string') return <p class="pr-line">{says}</p>;
  return 'q' in says ? <Tips of={[{ title: says.q, body: says.a }]} /> : <DebriefText {...says} />;
}

function QuestionBox() {
  const box = useRef<HTMLInputElement>(null);
  function send(): void {
    const question = box.current?.value.trim();
    // A question of nothing but spaces trims to an empty string and is not sent; the box then
    // keeps its focus.
    if (!box.current || !question) return;
    box.current.value = '';
    // Giving up the focus puts away the on-screen keyboard, which would otherwise cover the answer
    // on a phone.
    box.current.blur();
    void ask(question);
  }
  function onKey(event: KeyboardEvent): void {
    // Typed keys stop here, so that key handlers further up the page do not take them for
    // commands.
    event.stopPropagation();
    if (event.key === 'Enter') send();
  }
  return (
    <div class="pr-ask">
      <input
        ref={box}
        maxLength={QUESTION_LENGTH}
        placeholder="Ask the coach, e.g. why do I miss low?"
        aria-label="Ask the coach"
        enterkeyhint="send"
        onKeyDown={onKey}
      />
      <Tool label="ASK" onClick={send} />
    </div>
  );
}

/**
 * The live region is there before any message is, so that screen readers announce the answer when
 * it arrives.
 */
export function CoachPanel() {
  return (
    <Panel title="Coach">
      <LiveTips />
      <div class="pr-coach-row">
        <Chips options={HANDS} current={hand.value} set={(side) => choose('hand', side)} />
        <Tool label="AI DEBRIEF" onClick={debrief} />
      </div>
      <QuestionBox />
      <div class="pr-ai" aria-live="polite">
        <CoachMessage />
      </div>
    </Panel>
  );
}
