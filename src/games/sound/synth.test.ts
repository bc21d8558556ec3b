/*
 * Plays recipes on a fake audio context and checks the notes that its nodes leave. withAudio
 * installs that context, imports the synth module and returns its exports with the call list, the
 * noise samples and allow. playSound returns before anything is scheduled, so a test must call
 * allow and run the fake timers before it looks at the calls.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { burst, fading, noise, tone, type Voice } from './recipe';

/** A context on which every call is noted, as "oscillator.start 10". It runs once `allow` is called. */
async function withAudio() {
  const calls: string[] = [];
  // Reading a member gives another recorder with a longer name, so setting gain.gain.value to 0 is
  // noted as "gain.gain.value 0". The target is a function because a proxy can be called only if
  // its target can.
  const noting = (name: string): unknown =>
    new Proxy(() => {}, {
      get: (_, member) => noting(`${name}.${String(member)}`),
      // The trap has to return true, or the assignment would throw in a module; push returns the
      // new length, which is above 0.
      set: (_, member, value) => calls.push(`${name}.${String(member)} ${typeof value === 'object' ? '' : value}`) > 0,
      apply(_, __, args) {
        if (typeof args[0] === 'string') calls.push(`into ${args[0]}`);
        if (name.endsWith('connect')) return args[0];
        calls.push(`${name} ${args.join(' ')}`);
      },
    });
  const samples = new Float32Array(100);
  let allow = () => {};
  const allowed = new Promise<void>((resolve) => (allow = resolve));
  vi.stubGlobal('document', { hidden: true });
  vi.stubGlobal(
    'AudioContext',
    class {
      currentTime = 10;
      resume = () => allowed;
      createOscillator = () => noting('oscillator');
      createGain = () => noting('gain');
      createBiquadFilter = () => noting('filter');
      createBufferSource = () => noting('source');
      createBuffer = () => ({ getChannelData: () => samples });
    },
  );
  return { ...(await import('./synth')), calls, samples, allow };
}

// The synth module keeps its context and noise buffer between calls, so without a reset a later
// test would write into an earlier test's list.
beforeEach(() => void vi.resetModules().useFakeTimers());
afterEach(() => void vi.unstubAllGlobals().useRealTimers());

it('schedules tones and noise on the context’s own clock, the noise silent until then', async () => {
  const { playSound, calls, samples, allow } = await withAudio();
  allow();
  // The clock stands at 10, so the tone runs from 11 to 11.5 and stops 0.02 later, while its glide
  // to 5 Hz is raised to 20.
  playSound([tone(90, 0.5, 'sine', 0.25, { at: 1, glideHz: 5 }), noise(0.5, 0.2)]);
  await vi.runAllTimersAsync();
  expect(calls).toEqual(
    expect.arrayContaining([
      'oscillator.frequency.exponentialRampToValueAtTime 20 11.5',
      'oscillator.start 11',
      'oscillator.stop 11.52',
      'filter.type lowpass',
      'filter.frequency.value 900',
      'gain.gain.value 0',
      expect.stringMatching(/^source.start 10 /),
      'source.stop 10.5',
    ]),
  );
  expect(samples.every((sample) => sample !== 0 && Math.abs(sample) <= 1)).toBe(true);
  const [levels = '', ...when] =
    calls
      .find((call) => call.startsWith('gain.gain.setValueCurve'))
      ?.split(' ')
      .slice(1) ?? [];
  const curve = levels.split(',').map(Number);
  expect([curve[0], curve.at(-1), ...when]).toEqual([0.2, 0, '10', '0.5']);
  expect(curve.every((level, i) => i === 0 || level < (curve[i - 1] ?? 0))).toBe(true);
});

it('lets tones and bursts die away to the volume asked for', async () => {
  const { playSound, calls, allow } = await withAudio();
  allow();
  playSound([tone(90, 1, 'sine', 1)]);
  playSound([tone(90, 2, 'sine', 1), burst(900, 3, 1)], 0.0001);
  await vi.runAllTimersAsync();
  const fades = calls.filter((call) => call.startsWith('gain.gain.exponentialRamp')).map((call) => call.split(' ')[1]);
  expect(fades).toEqual(['0.0008', '0.0001', '0.0001']);
});

it('drops the sounds that a browser held back for long', async () => {
  const { playSound, calls, allow } = await withAudio();
  playSound([tone(90, 1, 'sine', 1)]);
  // The sine has now waited 5000 ms, past the limit of 1000, and is dropped on waking. The square
  // is asked for after the wait, so it still plays.
  await vi.advanceTimersByTimeAsync(5000);
  playSound([tone(90, 1, 'square', 1)]);
  allow();
  await vi.runAllTimersAsync();
  expect(calls.filter((call) => call.includes('.type'))).toEqual(['oscillator.type square']);
});

it('sends every kind of sound through the page’s desk', async () => {
  const { playSound, calls, allow } = await withAudio();
  allow();
  const voice: Voice = (audio, _, out) => void audio.createGain().connect(out);
  const recipe = [tone(90, 1, 'sine', 1), noise(1, 1), burst(900, 1, 1), fading('lowpass', 900, 1, 1), voice];
  playSound(recipe, 0.001, () => 'the desk' as unknown as AudioNode);
  await vi.runAllTimersAsync();
  expect(calls.filter((call) => call === 'into the desk')).toHaveLength(recipe.length);
});
