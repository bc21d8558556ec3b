/*
 * Shows a calibration as it runs: four camera lights, a message and, once the fallback is offered,
 * buttons to try again or carry on. The component owns the `Calibration`, and while it is mounted
 * it takes test darts from the router's port.
 */
import { Camera } from 'lucide';
import { useLayoutEffect, useMemo } from 'preact/hooks';
import { boardPort } from '../../host/router/router';
import { Dartboard } from '../../ui/dartboard';
import { Icon } from '../../ui/icon';
import { board } from '../link';
import { Calibration, type CameraLight } from './calibration';
import { Button } from './parts';
import { goTo } from './state';

/**
 * A camera without word reads 'asking', while 'wait' passes through as its own class.
 */
const lookOf = (light: CameraLight): string =>
  light === true ? 'ready' : light === false ? 'blind' : (light ?? 'asking');

export function ConfigureStep() {
  // Creating the object already asks the board to calibrate, so it must happen once per mount and
  // not at every render.
  const calibration = useMemo(() => new Calibration(board, () => goTo('done')), []);
  useLayoutEffect(() => {
    boardPort.onTestDart = (dart) => {
      calibration.testDart(dart);
      // Left in the board's count, it would be made up with misses when it is pulled out.
      board.startGame();
    };
    // Without this a run left behind could still move the wizard to 'done'.
    return () => {
      boardPort.onTestDart = null;
      calibration.stop();
    };
  }, [calibration]);
  const fallback = calibration.fallback.value;
  // Decides which button stands out: trying again after a lost link, carrying on otherwise.
  const lost = fallback === 'lost';
  return (
    <>
      <div class="bs-cams">
        <Dartboard class="bs-board" />
        {calibration.cams.value.map((light, index) => (
          <p key={index} class={`bs-cam ${lookOf(light)}`} style={{ '--cam': index }}>
            <Icon of={Camera} />
            CAM {index + 1}
            {light === true && ' ✓'}
          </p>
        ))}
      </div>
      <p class="bs-message" role="status">
        {calibration.message.value}
      </p>
      <div class="bs-actions">
        {fallback ? (
          <>
            <Button ghost={!lost} label="Try again" onClick={() => goTo('configure')} />
            <Button ghost={lost} label={lost ? 'Carry on anyway' : 'Carry on'} onClick={() => goTo('done')} />
          </>
        ) : (
          <Button label="Calibrating…" />
        )}
      </div>
    </>
  );
}
