// Records the announcer's clips into public/audio/announcer and checks each. Needs flite and ffmpeg.
//   npx tsx tools/announcer/make.ts [pattern over the clip names]
import { execFile } from 'node:child_process';
import { mkdir, mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { CALLS, type Call } from './calls';

const PACK = 'public/audio/announcer';
const TARGET_LUFS = -16;
const TOLERANCE_LU = 0.5;
const MOST_PEAK_DBTP = -1;
const LENGTH_S = { least: 0.25, most: 4 };
const LEVELLING_TRIES = 6;
const JOIN_S = 0.012;
const AT_ONCE = 3;

const TRIM_START = 'silenceremove=start_periods=1:start_threshold=-46dB:start_silence=0.02,afade=t=in:d=0.01';
/** Trimmed at both ends, less boxy, more present, evened out. */
const SHAPE = [
  'aresample=44100,aformat=sample_fmts=flt,highpass=70',
  'equalizer=f=380:t=o:w=1.2:g=-2.5,equalizer=f=2900:t=o:w=1.4:g=4,treble=f=5500:g=3',
  'acompressor=threshold=-20dB:ratio=2.5:attack=6:release=90',
  `${TRIM_START},areverse,${TRIM_START},areverse`,
].join(',');

const run = promisify(execFile);
const ffmpeg = (...args: string[]) => run('ffmpeg', ['-hide_banner', '-nostats', '-y', ...args]);

/** Speaks the call into `file`; answers when its held vowel begins and ends, in seconds. */
async function speak({ name, text, pitchHz, swingHz, hold }: Call, stretch: number, file: string) {
  const features = { int_f0_target_mean: pitchHz, int_f0_target_stddev: swingHz, duration_stretch: stretch };
  const settings = Object.entries(features).flatMap(([feature, value]) => ['--setf', `${feature}=${value}`]);
  const { stdout } = await run('flite', ['-voice', 'awb', ...settings, '-psdur', '-t', text, '-o', file]);
  if (!hold) return null;
  const vowel = [...stdout.matchAll(new RegExp(`:([\\d.]+) ${hold.vowel}:([\\d.]+)`, 'g'))].at(-1);
  if (!vowel) throw new Error(`${name} has no vowel "${hold.vowel}"`);
  return { start: Number(vowel[1]), end: Number(vowel[2]) };
}

/** A held vowel is cut from a slower reading of the same call, which sounds cleaner than stretching the wave. */
async function record(call: Call, base: string): Promise<string> {
  const [plain, slow, shaped] = [`${base}-plain.wav`, `${base}-slow.wav`, `${base}.wav`];
  const short = await speak(call, call.stretch, plain);
  const long = call.hold && (await speak(call, call.stretch * call.hold.times, slow));
  if (short && long) {
    const graph = `[0]atrim=end=${short.start + JOIN_S}[head];[1]atrim=${long.start}:${long.end}[vowel];
      [2]atrim=start=${short.end - JOIN_S}[tail];[head][vowel]acrossfade=d=${JOIN_S}[front];
      [front][tail]acrossfade=d=${JOIN_S},asetpts=N/SR/TB,${SHAPE}`;
    await ffmpeg('-i', plain, '-i', slow, '-i', plain, '-filter_complex', graph, '-c:a', 'pcm_f32le', shaped);
  } else {
    await ffmpeg('-i', plain, '-af', SHAPE, '-c:a', 'pcm_f32le', shaped);
  }
  return shaped;
}

async function measure(file: string) {
  // Loudness is taken over blocks of 0.4 s, which the shortest calls do not fill.
  const { stderr } = await ffmpeg('-i', file, '-af', 'apad=whole_dur=0.5,ebur128=peak=true', '-f', 'null', '-');
  const last = (pattern: RegExp) => Number([...stderr.matchAll(pattern)].at(-1)?.[1]);
  return {
    lufs: last(/I: +(\S+) LUFS/g),
    peak: last(/Peak: +(\S+) dBFS/g),
    seconds: last(/Duration: 00:00:([\d.]+)/g),
  };
}

/** The limiter and the encoder both change the level, so it is the finished file that is measured. */
async function level(source: string, file: string) {
  let gain = TARGET_LUFS - (await measure(source)).lufs;
  for (let tries = 0; tries < LEVELLING_TRIES; tries++) {
    const filters = `volume=${gain}dB,alimiter=limit=0.8:level=false`;
    await ffmpeg('-i', source, '-af', filters, '-b:a', '128k', '-id3v2_version', '0', '-bitexact', file);
    const figures = await measure(file);
    if (Math.abs(figures.lufs - TARGET_LUFS) <= TOLERANCE_LU) return figures;
    gain += TARGET_LUFS - figures.lufs;
  }
  throw new Error(`${file} will not reach ${TARGET_LUFS} LUFS`);
}

async function make(call: Call, workDir: string) {
  const figures = await level(await record(call, join(workDir, call.name)), join(PACK, `${call.name}.mp3`));
  const { peak, seconds } = figures;
  if (!(peak < MOST_PEAK_DBTP)) throw new Error(`${call.name} peaks at ${peak} dBTP`);
  if (!(seconds >= LENGTH_S.least && seconds <= LENGTH_S.most)) throw new Error(`${call.name} lasts ${seconds} s`);
  return figures;
}

const wanted = new RegExp(process.argv[2] ?? '');
const waiting = CALLS.filter(({ name }) => wanted.test(name));
const workDir = await mkdtemp(join(tmpdir(), 'plix-announcer-'));
await mkdir(PACK, { recursive: true });

const made: Awaited<ReturnType<typeof make>>[] = [];
async function work(): Promise<void> {
  for (let call = waiting.shift(); call; call = waiting.shift()) made.push(await make(call, workDir));
}
await Promise.all(Array.from({ length: AT_ONCE }, work));
await rm(workDir, { recursive: true });

const span = (figure: 'lufs' | 'peak' | 'seconds'): string => {
  const values = made.map((clip) => clip[figure]);
  return `${Math.min(...values)} to ${Math.max(...values)}`;
};
console.log(`${made.length} clips: ${span('seconds')} s, ${span('lufs')} LUFS, true peaks ${span('peak')} dBTP`);
