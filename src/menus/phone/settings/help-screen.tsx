/*
 * Shows fixed questions with their answers, one card for each, and below them a link for writing
 * to support if an address is set.
 */
import { Mail } from 'lucide';
import { setting } from '../../../common/settings';
import { Icon } from '../../../ui/icon';
import { SubPage } from '../parts';

/**
 * Each entry is a question and its answer. The question is also the key of its card, so no two may
 * be alike.
 */
const ANSWERS = [
  [
    'Board not showing up?',
    'Put your phone on the same Wi-Fi as the board (not a guest network or mobile data). Close any other app that is connected to the board, then Board & scoring → Connect a board.',
  ],
  [
    'Darts scoring wrong?',
    'In a game, open the menu and tap Calibrate board. If one camera shows red, check nothing is blocking it.',
  ],
  ['No board at all?', 'Switch to By hand: every game shows a score pad and works on any dartboard.'],
];

export function HelpScreen() {
  // Without an address the link is left out, as it would open a message to nobody.
  const support = setting('PLIX_SUPPORT_EMAIL');
  return (
    <SubPage title="Help & support">
      {ANSWERS.map(([question, answer]) => (
        <section key={question} class="p-card p-answer">
          <h2>{question}</h2>
          <p>{answer}</p>
        </section>
      ))}
      {support && (
        <a class="pl-btn ghost" href={`mailto:${support}`}>
          <Icon of={Mail} />
          Email PLIX support
        </a>
      )}
    </SubPage>
  );
}
