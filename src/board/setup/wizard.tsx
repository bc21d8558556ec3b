/*
 * Shows the setup wizard as a dialog, one page at a time. The wizard signal decides everything:
 * while it is null nothing is drawn, and otherwise pageOf turns its step into title, text, body
 * and the way back. Buttons in the pages call goTo, which writes the signal and so draws the next
 * page. The frame around the page adds the progress dots, the back button and the way out to
 * scoring by hand.
 */
import { Check, ChevronLeft, type IconNode, Unlink, Wifi } from 'lucide';
import type { ComponentChildren } from 'preact';
import { boardBrand, boardName } from '../../host/board-state';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { ChooseStep } from './choose-step';
import { ConfigureStep } from './configure-step';
import { Button, Link } from './parts';
import { SearchStep } from './search-step';
import { anyTime, closeWizard, goTo, scoreByHand, type WizardStep, wizard } from './state';

/**
 * The order gives the step numbers and the dots. Steps left out of it, 'choose' and 'done', show
 * neither these nor the skip link. The label says "OF 4" as fixed text, so it has to change along
 * with this list.
 */
const NUMBERED: readonly WizardStep[] = ['wifi', 'disconnect', 'search', 'configure'];

interface StepPage {
  title: string;
  text: ComponentChildren;
  body: ComponentChildren;
  /** Where the top-left button leads; without one it closes the wizard. */
  previous?: WizardStep;
}

function Picture({ of, done }: { of: IconNode; done?: boolean }) {
  return (
    <div class={classes('bs-picture', done && 'done')}>
      <Icon of={of} />
    </div>
  );
}

/**
 * Runs on each render of the wizard, so the board's name and brand are read afresh. There is no
 * default case: a new WizardStep without a page shows up as a type error.
 */
function pageOf(step: WizardStep): StepPage {
  const name = boardName();
  const doza = boardBrand() === 'doza';
  switch (step) {
    case 'choose':
      return {
        title: 'What auto scorer do you want to connect?',
        text: `You can change this ${anyTime()}.`,
        body: <ChooseStep />,
      };
    case 'wifi':
      // The shorter side decides, so turning the device changes nothing: 844 × 390 gives 390, a
      // phone, and 1180 × 820 gives 820, a tablet.
      return {
        title: 'Same Wi-Fi as the board',
        text: (
          <>
            Connect this {Math.min(screen.width, screen.height) < 500 ? 'phone' : 'tablet'} to the{' '}
            <b>same Wi-Fi network as your {name}</b>. Guest networks and mobile data won’t work: the board talks to the
            app over your home Wi-Fi.
          </>
        ),
        body: (
          <>
            <Picture of={Wifi} />
            <Button label="It’s on the same Wi-Fi" onClick={() => goTo(doza ? 'disconnect' : 'search')} />
          </>
        ),
        previous: 'choose',
      };
    case 'disconnect':
      return {
        title: 'Disconnect other apps',
        text: (
          <>
            The {name} can only talk to one app at a time. If it’s connected in <b>another app</b> or PLIX on another
            phone, tablet or PC, open that app and <b>disconnect the board</b> there first.
          </>
        ),
        body: (
          <>
            <Picture of={Unlink} />
            <p class="bs-chip">Dart Counter → Settings → Disconnect</p>
            <div class="bs-actions">
              <Button ghost label="Back" onClick={() => goTo('wifi')} />
              <Button label="Done, it’s disconnected" onClick={() => goTo('search')} />
            </div>
          </>
        ),
        previous: 'wifi',
      };
    // The previous step follows the fork on the Wi-Fi page, where only a 'doza' board is sent
    // through 'disconnect'.
    case 'search':
      return {
        title: 'Finding your board',
        text: `Make sure the ${name} is switched on with its ring light on.`,
        body: <SearchStep />,
        previous: doza ? 'disconnect' : 'wifi',
      };
    case 'configure':
      return {
        title: 'Auto-configure',
        text: 'Take all darts out of the board and keep the ring light on. The board checks each of its 4 cameras.',
        body: <ConfigureStep />,
        previous: 'search',
      };
    // No previous step, so the top-left button closes the wizard just as "Let's play" does.
    case 'done':
      return {
        title: 'Board ready',
        text: `Your ${name} is connected and calibrated. Darts score by themselves now, and the top right shows the board’s status.`,
        body: (
          <>
            <Picture of={Check} done />
            <Button label="Let’s play" onClick={closeWizard} />
          </>
        ),
      };
  }
}

export function Wizard() {
  if (!wizard.value) return null;
  // The run serves as key for the page and the back button: a new one mounts both afresh, even
  // when the step stays the same, which ends the old page's effects.
  const { step, entry, run } = wizard.value;
  const { title, text, body, previous } = pageOf(step);
  // For 'search' the index 2 gives number 3, so the first three dots are reached and the third is
  // also the current one. A step that isn't listed gives -1 + 1 = 0.
  const number = NUMBERED.indexOf(step) + 1;
  // Back never leads past the step where the wizard was opened. Entered at 'disconnect' and now on
  // 'search', a 'doza' board's first press returns to 'disconnect' and the second closes the
  // wizard.
  const back = () => (previous && step !== entry ? goTo(previous) : closeWizard());
  return (
    <div id="qwiz" role="dialog" aria-modal="true" aria-label={title}>
      <button
        key={`back-${run}`}
        type="button"
        class="pl-round bs-round"
        aria-label="Go back"
        data-close
        onClick={back}
      >
        <Icon of={ChevronLeft} />
      </button>
      <div key={run} class="bs-step">
        {number > 0 && (
          <>
            <div class="bs-dots">
              {NUMBERED.map((each, index) => (
                <i key={each} class={classes(index < number && 'reached', each === step && 'now')} />
              ))}
            </div>
            <p class="q-label">AUTO SCORER SETUP · STEP {number} OF 4</p>
          </>
        )}
        <h1>{title}</h1>
        <p class="bs-text">{text}</p>
        {body}
        {number > 0 && <Link label="Skip, I’ll type scores in for now" onClick={scoreByHand} />}
      </div>
    </div>
  );
}
