/*
 * Draws the five steps of setting up a career. StartScreen picks the screen for the current step
 * and puts the progress marks above it and the buttons below. The steps read the draft through
 * setup() and keep no state of their own; what the player presses is only named, as acts such as
 * st:tier:2 or st:next. Choosing and moving on change the draft in setup.ts, and that redraws the
 * screen.
 */
import './start.css';
import { Check } from 'lucide';
import type { ComponentChildren } from 'preact';
import { oneDecimal } from '../../common/wording';
import type { CareerMode } from '../../contract/career';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { selectAll } from '../../ui/select-all';
import { suggestTier } from '../engine/create';
import { TIER_NAMES } from '../engine/stages';
import { profile } from './career';
import { playerTitle } from './names';
import { Act, Body, picture, TopBar } from './parts';
import { KEY_ART } from './pictures';
import { chosenNick, nickOffers, STEPS, setup } from './setup';

/**
 * As a Record it needs an entry for each CareerMode, so a new mode won't compile without its
 * texts. The last step shows the name again.
 */
export const MODES: Record<CareerMode, { name: string; line: string }> = {
  quick: {
    name: 'Quick Career',
    line: 'Play matches whenever you like. About 36 matches from the pub to champion.',
  },
  real: {
    name: 'Real Career',
    line: 'The same stages over 12 months. A new event opens every Monday with a 7-day window to play it. Miss one and it’s a withdrawal: no points, no relegation.',
  },
};

/**
 * Shared by the name field's data-go and the button that moves on, so the two must stay the same.
 */
const NEXT_ID = 'rir-next';

/**
 * Indexed by tier, in step with TIER_NAMES. The number of lines also sets how many tiers are
 * offered as a start: 0 to 3.
 */
const TIERS = [
  'Under 45 average · finish top 4 of 8',
  '45–60 · win the county title',
  '60–75 · top 2 earn a Tour Card',
  'Over 75 · make the top 8',
];

/**
 * A chip may be false so that a condition can be passed straight in, as TierStep does.
 */
interface ChoiceProps {
  act: string;
  on: boolean;
  title: string;
  chip?: string | false;
  children?: ComponentChildren;
}

/**
 * A button that looks and reads as chosen or not by what it is told; it remembers nothing. The
 * story's cards use it too, for their offers.
 */
export function Choice({ act, on, title, chip, children }: ChoiceProps) {
  return (
    <button type="button" class={classes('rir-choice', on && 'on')} aria-pressed={on} data-act={act}>
      <span>
        <b>
          {title}
          {chip && <em>{chip}</em>}
        </b>
        {children}
      </span>
      <i>{on && <Icon of={Check} />}</i>
    </button>
  );
}

/**
 * The mark follows the draft, so before anything is pressed 'quick' is lit, the mode that setup()
 * starts with.
 */
function ModeStep() {
  return (
    <>
      <h2>How do you want to play?</h2>
      <p>You can’t change this later without starting again.</p>
      {(['quick', 'real'] as const).map((mode) => (
        <Choice key={mode} act={`st:mode:${mode}`} on={setup().mode === mode} title={MODES[mode].name}>
          {MODES[mode].line}
        </Choice>
      ))}
    </>
  );
}

function TierStep() {
  const { avg, player_id } = profile.value;
  // Worked out anew from the profile, not taken from the draft, so the chip stays on the suggested
  // tier when the player picks another.
  const suggested = suggestTier(avg);
  // An average of null or zero counts as none. The text then depends on the player's id: a guest
  // isn't told to play for a suggestion, as no average would come of it.
  return (
    <>
      <h2>Where do you start?</h2>
      <p>
        {avg ? (
          <>
            Your 3-dart average is <b>{oneDecimal(avg)}</b>, so we suggest {TIER_NAMES[suggested]}.
          </>
        ) : player_id === null ? (
          // A guest's games make no average.
          'The Pub League is a good start.'
        ) : (
          'Play a few 501s and we’ll suggest a tier from your average. Until then, the Pub League is a good start.'
        )}{' '}
        Starting higher skips the earlier stages, their story and their trophies.
      </p>
      {TIERS.map((line, tier) => (
        <Choice
          key={tier}
          act={`st:tier:${tier}`}
          on={setup().tier === tier}
          title={TIER_NAMES[tier] ?? ''}
          chip={tier === suggested && 'Suggested'}
        >
          {line}
        </Choice>
      ))}
    </>
  );
}

/**
 * The field shows the draft's name and has no input handler here. stepOn looks at the draft, not
 * at the field, so typed text must have reached the draft before the step is left.
 */
function NameStep() {
  return (
    <>
      <h2>What do they call you?</h2>
      <p>This is the name on the scoreboard and in the papers.</p>
      <input
        name="name"
        class="rir-field"
        aria-label="Your name"
        placeholder="Your name"
        maxLength={24}
        autocomplete="off"
        value={setup().name}
        data-go={NEXT_ID}
        onFocus={selectAll}
      />
    </>
  );
}

function NickStep() {
  const now = setup();
  // Goes through chosenNick and not now.nick, which is null before a choice and may belong to an
  // earlier name. That way one of the offers is always lit, and it is the one the career will get.
  const chosen = chosenNick(now);
  return (
    <>
      <h2>Pick a nickname</h2>
      <p>Every darts player needs one. More unlock as you climb.</p>
      {nickOffers(now.name).map((nick) => (
        <Choice key={nick} act={`st:nick:${nick}`} on={nick === chosen} title={`‘${nick}’`}>
          {playerTitle(now.name, nick)}
        </Choice>
      ))}
    </>
  );
}

/**
 * A summary only: begin builds the career from the same draft and the same chosenNick, so what is
 * listed here is what is created.
 */
function ReadyStep() {
  const now = setup();
  const rows = [
    ['Player', playerTitle(now.name, chosenNick(now))],
    ['Mode', MODES[now.mode].name],
    ['Start', TIER_NAMES[now.tier]],
    ['Assist', 'On (change in Settings)'],
  ];
  return (
    <>
      <h2>Your career</h2>
      <dl class="rir-facts">
        {rows.map(([name, value]) => (
          <div key={name}>
            <dt>{name}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      <p class="rir-note">
        Prize money and sponsor money are in-game coins: play money only. They can’t be bought, cashed out or swapped
        for prizes, and only buy looks (card frames, walk-ons, nickname flair). Every opponent is made up.
      </p>
    </>
  );
}

/**
 * In the order of STEPS, which also gives the headings. Step 2 must stay NameStep, since stepOn
 * asks for a name at that index.
 */
const STEP_SCREENS = [ModeStep, TierStep, NameStep, NickStep, ReadyStep];

export function StartScreen() {
  const { step } = setup();
  // An index outside the list falls back to the first screen. The name needs its capital, as JSX
  // would take a lower-case one for an HTML tag.
  const Step = STEP_SCREENS[step] ?? ModeStep;
  // Marks are lit up to and including the current step: at step 2 of 0 to 4, three of five. The
  // step's number is also the key of its panel, which is therefore built anew on each move, and
  // Back is left out on the first step.
  return (
    <>
      <TopBar title="New career" back="close" />
      <Body name="start">
        <div class="rir-art" style={{ backgroundImage: picture(KEY_ART) }} />
        <section class="rir-setup">
          <div class="rir-steps">
            {STEPS.map((name, index) => (
              <i key={name} class={classes(index <= step && 'on')} />
            ))}
          </div>
          <p class="rir-eyebrow">
            Step {step + 1} of {STEPS.length} · {STEPS[step]}
          </p>
          <div key={step} class="rir-step">
            <Step />
          </div>
          {/* New for each step: a quick second press on the last one's means nothing here. */}
          <footer key={`press-${step}`}>
            {step > 0 && (
              <Act act="st:back" kind="ghost">
                Back
              </Act>
            )}
            <Act id={NEXT_ID} act="st:next">
              {step === STEPS.length - 1 ? 'Start my career' : 'Next'}
            </Act>
          </footer>
        </section>
      </Body>
    </>
  );
}
