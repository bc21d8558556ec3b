import { classes } from '../../../../ui/classes';
import type { Question } from '../state';
import { missingAt } from '../view';

/** The question in large print, a box where its number is missing. Once it is solved, the answer stands in the box. */
export function Sign({ q, solved }: { q: Question | null; solved: boolean }) {
  if (!q) return <div class="tm-sign over">TOP OF THE TABLE</div>;
  const missing = missingAt(q.text);
  return (
    <div class={classes('tm-sign lk-said', solved && 'solved')} key={`${q.text} ${solved}`}>
      {(solved ? q.fact : q.text).split(' ').map((word, index) => (
        <span key={index} class={index === missing ? 'box' : /\D/.test(word) ? 'by' : ''}>
          {word}
        </span>
      ))}
    </div>
  );
}
