/*
 * Shows the pad's keys, either for a whole visit's total or for single darts. `Keypad` picks one
 * of the two from the pad's shared signals, and both come in an upright form with fewer parts and
 * a fuller one with a heading. Totals leave through `sendVisit` and darts through `enterDart`,
 * which may both still be refused there, for instance during a break. The digits typed and the
 * multiplier chosen live in the pad's state, so opening the pad or resetting the game can clear
 * them.
 */
import { ChevronRight, Keyboard, Undo2 } from 'lucide';
import { typeDigit } from '../../common/dart';
import { range } from '../../common/numbers';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { pill } from '../computer/loop';
import { ComputerPill } from '../computer/pill';
import { askGame, gameTurn } from '../frame';
import { showKeyboardHelp } from '../keyboard/help';
import { dartKeys, keyboardInUse } from '../keyboard/scoring';
import { keyed } from '../keyed';
import { isPhone, portraitGame } from '../layout';
import { turn } from '../router/router';
import { dartsInTurn } from '../router/rules';
import { gameEntry } from '../session';
import { sendVisit } from './entry';
import { enterDart, Key, QuickDarts, UndoKey } from './key';
import { chosenMultiplier, gameButton, setManual, takesTotals, totalsMode, typedTotal } from './state';
import { useThrower } from './use-thrower';

const QUICK_TOTALS = [26, 41, 45, 60, 100];
const USUAL_TOTAL = 60;
const MULTIPLIERS = ['Single', 'Double', 'Treble'];

/**
 * The typed digits go first, whether a quick total or OK was pressed, so none are left over for
 * the next visit. They are gone even if `sendVisit` then refuses the total.
 */
function enterTotal(total: number): void {
  typedTotal.value = '';
  sendVisit(total);
}

function Head({ title, hint, keyboardHint }: { title: string; hint: string; keyboardHint: string }) {
  // On a phone the pad covers the game's own button. Up here it moves no other key as it comes and goes.
  const button = isPhone.value && !pill.value && gameButton.value;
  // The hint gives way to the game's button or to the notice about the computer. Its wording
  // follows whether a keyboard is in use. Keys typed for a dart are echoed only outside totals
  // mode, where the total has its own display.
  return (
    <header class="qm-head">
      <div>
        <h2>{title}</h2>
        <ComputerPill inPad />
        {!button && !pill.value && <p class="qm-hint">{keyboardInUse.value ? keyboardHint : hint}</p>}
      </div>
      {button && (
        <Key class="on qm-game" press={() => askGame((game) => game.plixPress?.())}>
          {button}
        </Key>
      )}
      {!totalsMode.value && dartKeys.value && <output id="kbd-buf">{dartKeys}</output>}
      {keyboardInUse.value && (
        <button
          type="button"
          class="qm-key"
          aria-label="Keyboard shortcuts"
          title="Type with your keyboard"
          onClick={showKeyboardHelp}
        >
          <Icon of={Keyboard} />
        </button>
      )}
      <Key label="Tuck the pad away" press={() => setManual(false)}>
        <Icon of={ChevronRight} />
      </Key>
    </header>
  );
}

function Digit({ digit }: { digit: number }) {
  return <Key press={() => (typedTotal.value = typeDigit(typedTotal.value, String(digit)))}>{digit}</Key>;
}

function TotalHead() {
  const name = useThrower();
  return <Head title={name ? `${name}’s visit` : 'Visit'} hint="TYPE THE TOTAL" keyboardHint="TYPE IT · ENTER" />;
}

/**
 * Upright, the heading and the quick totals are left out, and the computer's notice takes the
 * place of the label. OK ignores an empty entry, but the text '0' is not empty, so a visit of 0
 * can be sent.
 */
function TotalKeys({ upright }: { upright: boolean }) {
  return (
    <>
      {!upright && <TotalHead />}
      <div class="qm-total">
        {upright && pill.value ? <ComputerPill inPad /> : <span>{upright ? 'Type a score' : 'VISIT SCORE'}</span>}
        <output id="kp-val" class={classes(!typedTotal.value && 'empty')}>
          {typedTotal.value || '0'}
        </output>
      </div>
      {!upright && (
        <div class="qm-row qm-totals">
          {QUICK_TOTALS.map((total) => (
            <Key key={total} main={total === USUAL_TOTAL} press={() => enterTotal(total)}>
              {total}
            </Key>
          ))}
        </div>
      )}
      <div class="qm-digits">
        {range(1, 9).map((digit) => (
          <Digit key={digit} digit={digit} />
        ))}
        <Key label="Delete" press={() => (typedTotal.value = typedTotal.value.slice(0, -1))}>
          ⌫
        </Key>
        <Digit digit={0} />
        <Key class="on" press={() => typedTotal.value && enterTotal(Number(typedTotal.value))}>
          OK
        </Key>
      </div>
    </>
  );
}

function DartHead() {
  // A game that pauses offers to go on: its button comes and goes with the pause.
  if (gameButton.value && gameTurn()?.pause) {
    // During the game's pause the dart's number would mislead, so the heading asks for the darts
    // to be pulled instead.
    return <Head title="Pull your darts" hint="NO DART COUNTS YET" keyboardHint="NO DART COUNTS YET" />;
  }
  // The number is that of the dart to come: with two thrown in this turn, it reads 'Dart 3'.
  return (
    <Head
      title={`Dart ${dartsInTurn(turn.value) + 1}`}
      hint="TAP WHERE IT LANDED"
      keyboardHint="TAP OR TYPE (T20, D16, B, M)"
    />
  );
}

function DartKeys({ upright }: { upright: boolean }) {
  const multiplier = chosenMultiplier.value;
  // Multipliers run from 1 to 3 and the list from 0, so a treble takes entry 2 and the key for 20
  // reads T20. Upright, the keys show the bare number.
  const prefix = upright ? '' : ['', 'D', 'T'][multiplier - 1];
  const enter = (segment: number) => {
    // Read at the press: a quick second finger can land before the keys are redrawn.
    const chosen = chosenMultiplier.value;
    // A single is sent as the outer bed, and `keyed` drops that ring again where the game's page
    // lets the player choose. For 20 that means either 20 with 'outer' or 20 with no ring at all.
    // Doubles and trebles carry no ring. `enterDart` then sets the multiplier back to 1, so a
    // choice of Double holds for one dart.
    enterDart(keyed({ segment, multiplier: chosen, ring: chosen === 1 ? 'outer' : undefined }));
  };
  return (
    <>
      {!upright && <DartHead />}
      <div class="qm-row qm-switch">
        {MULTIPLIERS.map((name, index) => (
          <Key
            key={name}
            class={classes(index + 1 === multiplier && 'on')}
            press={() => (chosenMultiplier.value = index + 1)}
          >
            {upright ? name.toUpperCase() : name}
          </Key>
        ))}
      </div>
      <div class={classes('qm-numbers', multiplier > 1 && 'multiple')}>
        {range(1, 20).map((segment) => (
          <Key key={segment} main={segment === 1} press={() => enter(segment)}>
            {prefix}
            {segment}
          </Key>
        ))}
      </div>
      <QuickDarts miss={upright ? 'MISS' : 'Miss'}>
        {!upright && (
          <UndoKey label="Undo">
            <Icon of={Undo2} />
          </UndoKey>
        )}
      </QuickDarts>
      {!upright && gameEntry.value?.padNote && <p class="qm-note">{gameEntry.value.padNote}</p>}
    </>
  );
}

export function Keypad() {
  const upright = portraitGame.value;
  // Upright, totals are offered whenever the game takes them, even if the player has asked for
  // single darts. Otherwise `totalsMode` respects that wish. Both are false outside 501/301, and
  // also while a visit is partly entered dart by dart.
  const totals = (upright ? takesTotals : totalsMode).value;
  return <div id="qm-pane-keys">{totals ? <TotalKeys upright={upright} /> : <DartKeys upright={upright} />}</div>;
}
