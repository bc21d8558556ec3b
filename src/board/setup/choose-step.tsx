/*
 * Offers the ways of scoring as cards, built from one list. Two of them lead on, to the Wi-Fi step
 * or to scoring by hand; the two marked 'soon' only show a toast and leave the wizard where it is.
 */
import { CircleDot, Hand, type IconNode, Target, Webcam } from 'lucide';
import { setBoardBrand } from '../../host/board-state';
import { toast } from '../../host/toast';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { board, setNoBoard } from '../link';
import { goTo, scoreByHand } from './state';

/**
 * Drops the present link and clears hand scoring before the Wi-Fi step, so that setup starts from
 * an idle board.
 */
function setUpDoza(): void {
  setBoardBrand('doza');
  board.disconnect();
  setNoBoard(false);
  goTo('wifi');
}

/**
 * Months count from 0, so 11 is December: the named month lasts until its first midnight, local
 * time.
 */
const KIVO_MONTH_ENDS = new Date(2026, 11).getTime();
const kivoComes = (): string => (Date.now() < KIVO_MONTH_ENDS ? 'November 2026' : 'soon');

/**
 * `look` is a CSS class, and 'soon' also keeps a card from being marked as a main choice.
 */
interface Scorer {
  icon: IconNode;
  title: string;
  line: string;
  tag: string;
  look: string;
  choose(): void;
}

/**
 * A function, so that the KIVO text follows the clock at each render.
 */
const scorers = (): Scorer[] => [
  {
    icon: CircleDot,
    title: 'Plix Games ring',
    line: 'Our auto-scoring ring scores every dart for you.',
    tag: 'COMING SOON',
    look: 'soon',
    choose: () => toast('The Plix Games ring is coming soon'),
  },
  {
    icon: Webcam,
    title: 'KIVO',
    line: 'The camera auto scorer.',
    tag: `COMING ${kivoComes().toUpperCase()}`,
    look: 'soon',
    // Gives "coming in November…"; "soon" has no capital N and stays as it is.
    choose: () => toast(`KIVO support is coming ${kivoComes().replace('N', 'in N')}`),
  },
  {
    icon: Target,
    title: 'Target Doza',
    line: 'Already have a Doza? Set it up in 2 minutes.',
    tag: 'SET UP NOW · 2 MINUTES',
    look: 'board',
    choose: setUpDoza,
  },
  {
    icon: Hand,
    title: 'Manual',
    line: 'Type scores in: tap where each dart landed. Any dartboard.',
    tag: 'START PLAYING',
    look: 'hand',
    choose: scoreByHand,
  },
];

export function ChooseStep() {
  return (
    <div class="bs-cards">
      {scorers().map(({ icon, title, line, tag, look, choose }) => (
        <button
          key={title}
          type="button"
          class={classes('bs-card', look)}
          data-main={look !== 'soon' || undefined}
          onClick={choose}
        >
          <Icon of={icon} />
          <b>{title}</b>
          <span>{line}</span>
          <small>{tag}</small>
        </button>
      ))}
    </div>
  );
}
