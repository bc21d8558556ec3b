import { render } from 'preact';
import { FILE, gameName } from '../host/game-table';
import { launch } from '../host/launch';

export function startMenus(stage: HTMLElement): void {
  render(
    <nav class="pl-chips" style="padding: 40px">
      {[...FILE.keys()].map((key) => (
        <button key={key} type="button" class="pl-btn" onClick={() => launch(key)}>
          {gameName(key)}
        </button>
      ))}
    </nav>,
    stage,
  );
}
