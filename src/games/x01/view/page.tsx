import './page.css';
import { Banner } from '../../../ui/banner';
import { match, settings } from '../controller';
import { legWon } from '../rules/match';
import { Result } from './result';
import { Scoreboard } from './scoreboard';
import { Setup } from './setup';

function Screen() {
  const now = match.value;
  if (!now) return <Setup />;
  const Showing = legWon(now) ? Result : Scoreboard;
  return <Showing settings={settings.value} match={now} />;
}

/** The stage of a career match. Its picture's path counts from the app's root, one folder up. */
function Stage() {
  const picture = settings.value.career?.bg;
  if (!picture) return null;
  return <div class="x01-stage" style={{ backgroundImage: `url(${JSON.stringify(`../${picture}`)})` }} />;
}

export function Page() {
  return (
    <>
      <Stage />
      <Screen />
      <Banner />
    </>
  );
}
