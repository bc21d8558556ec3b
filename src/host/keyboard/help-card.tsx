/*
 * Shows which keys score, for visit totals or single darts, whichever is being entered. Both ways
 * out, the layer's close and the button, call the `hide` passed in.
 */
import './help-card.css';
import { Keyboard } from 'lucide';
import { Icon } from '../../ui/icon';
import { Layer } from '../chrome/layer';
import { totalsMode } from '../pad/state';

/**
 * Keys are listed in the order they are pressed. Within one row they must differ, since each also
 * serves as its element's key: T, 1, 1 would clash.
 */
const TOTAL_KEYS = {
  'Type the visit total': ['6', '0'],
  'Score it': ['Enter'],
  'Delete a digit': ['⌫'],
  Clear: ['Esc'],
};
const DART_KEYS = {
  'Treble 20': ['T', '2', '0'],
  'Double 16': ['D', '1', '6'],
  'Single 5': ['5'],
  'Outer bull': ['2', '5'],
  Bull: ['B'],
  Miss: ['M'],
  'Score the dart': ['Enter'],
};

export function HelpCard({ hide }: { hide(): void }) {
  return (
    <Layer id="kbd-help" label="Type your scores" close={hide}>
      <h2>
        <Icon of={Keyboard} />
        Type your scores
      </h2>
      <dl>
        {Object.entries(totalsMode.value ? TOTAL_KEYS : DART_KEYS).map(([meaning, keys]) => (
          <div key={meaning}>
            <dt>{meaning}</dt>
            <dd>
              {keys.map((key) => (
                <kbd key={key}>{key}</kbd>
              ))}
            </dd>
          </div>
        ))}
      </dl>
      <button type="button" class="pl-btn" onClick={hide}>
        Got it
      </button>
    </Layer>
  );
}
