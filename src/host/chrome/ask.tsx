/*
 * Shows one question at a time as a card with a button for each answer. ask fills a signal shared
 * by the module, AskModal draws what it holds, and dismissing sets it back to null. Asking again
 * replaces an open question without running any of its answers.
 */
import { signal } from '@preact/signals';
import { classes } from '../../ui/classes';
import { coversGame } from '../covers';
import { gameReset } from '../session';
import { Layer } from './layer';

interface Answer {
  label: string;
  style: 'plain' | 'red' | 'gold';
  /** Where the remote's ring begins; else on the first. */
  main?: boolean;
  action?(): void;
}

const BUTTON_CLASS = { plain: 'pl-btn ghost', red: 'pl-btn danger', gold: 'pl-btn' };

const question = coversGame(signal<{ title: string; lines: string[]; answers: Answer[] } | null>(null));
const dismiss = (): void => void (question.value = null);
// A reset for any reason but "start" closes the question; one that is open when a game starts
// stays.
gameReset.on((why) => why !== 'start' && dismiss());

export const asking = (): boolean => question.value !== null;

/** Over a game or the menus. */
export function ask(title: string, text: string, answers: Answer[]): void {
  question.value = { title, lines: text.split('\n'), answers };
}

function choose({ action }: Answer): void {
  // Closing comes first, since the action may ask a further question, which a dismiss after it
  // would wipe out.
  dismiss();
  action?.();
}

export function AskModal() {
  if (!question.value) return null;
  const { title, lines, answers } = question.value;
  // Closing through the layer runs no answer's action.
  return (
    <Layer id="ch-modal" label={title} close={dismiss}>
      <h2 class={classes(answers.length > 1 && 'centred')}>{title}</h2>
      <div class={classes('ch-text', answers.length > 1 && 'centred')}>
        {lines.map((line) => (
          <p key={line}>{line}</p>
        ))}
      </div>
      <div class="ch-answers">
        {answers.map((answer) => (
          <button
            key={answer.label}
            type="button"
            class={BUTTON_CLASS[answer.style]}
            data-main={answer.main}
            onClick={() => choose(answer)}
          >
            {answer.label}
          </button>
        ))}
      </div>
    </Layer>
  );
}
