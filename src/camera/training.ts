// Members of the camera team send a photo of every dart, to teach the camera. Nothing of it is kept on the device.
import { post } from '../common/api';
import { isMiss, shortLabel } from '../common/dart';
import { appended } from '../common/lists';
import { rounded } from '../common/numbers';
import { storage } from '../common/storage';
import { sleep } from '../common/time';
import type { Dart, Hit } from '../contract/dart';
import type { GameInput } from '../contract/messages';
import { boardConnected } from '../host/board-state';
import { cameraRunning } from '../host/camera-state';
import { isFilling } from '../host/fill-visit';
import { turn } from '../host/router/router';
import { boardAngles } from '../host/rovevur';
import { personMayScore } from '../host/seats';
import { type CameraShot, cameraPlugin } from '../native/camera';
import { askAs, playerId } from '../service/account';
import { capturing, member, setCapture } from './team';

const BOARD_KEY = 'plix-train-board';
const BOARD_CHARACTERS = 60;
const MOST_WAITING = 8;
const MOST_POSITIONS = 3;
const VISIT_MS = 25_000;
const DART_SETTLES_MS = 450;
const EMPTY_SETTLES_MS = 700;
const NEXT_UPLOAD_MS = 150;

type Subject = { kind: 'dart'; game_dart: Hit & { label: string; src: string } } | { kind: 'empty' };

let session = '';
/** Where an automatic board saw the darts of this visit. */
let visit: { rho: number; theta: number; seg: number; mult: number }[] = [];
let lastBoardDartAt = 0;
/** Each belongs to the player who was signed in. */
let waiting: { player?: string; image: string; meta: object }[] = [];
let uploading = false;
let sent = 0;

/** The camera has started, or was moved: its pictures belong together from here on. */
export function newCapture(): void {
  session = `${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 7)}`;
  visit = [];
}

async function upload(): Promise<void> {
  if (uploading) return;
  const [photo, ...rest] = waiting;
  if (!photo) return;
  uploading = true;
  waiting = rest;
  const { player, image, meta } = photo;
  const { answer } = await askAs(player, (token) => post('/training', { action: 'upload', image, meta }, token));
  if (answer?.ok) sent++;
  uploading = false;
  setTimeout(upload, NEXT_UPLOAD_MS);
}

/** What the board and its angles were when the dart landed, as the service reads them. */
function boardReport() {
  if (!boardConnected.value || visit.length === 0) return { doza: null, doza_cal: null };
  const angles = boardAngles(-1);
  return { doza: visit, doza_cal: angles && { sg: -angles.sign, off: angles.offset } };
}

async function photograph(subject: Subject, delayMs: number): Promise<void> {
  const plugin = cameraPlugin();
  if (!plugin || !cameraRunning.value || !capturing.value) return;
  const report = boardReport();
  const player = playerId();
  await sleep(delayMs);
  const shot: CameraShot | null = cameraRunning.value ? await plugin.capture().catch(() => null) : null;
  if (!shot) return;
  const { image, width, height, zoom, device } = shot;
  const meta = {
    width,
    height,
    zoom,
    device,
    session,
    ...report,
    ...subject,
    board: storage.get(BOARD_KEY) ?? '',
    app: window.PLIX_VERSION ?? null,
    visit_darts: turn.value.count,
  };
  waiting = appended(waiting, { player, image, meta }, MOST_WAITING);
  void upload();
}

function noteBoardDart({ segment, multiplier, pos }: Dart): void {
  if (!cameraRunning.value || !pos || pos.rho < 0) return;
  if (Date.now() - lastBoardDartAt > VISIT_MS || visit.length >= MOST_POSITIONS) visit = [];
  lastBoardDartAt = Date.now();
  if (!segment && !multiplier) return;
  visit = [...visit, { rho: rounded(pos.rho, 2), theta: rounded(pos.theta, 5), seg: segment, mult: multiplier }];
}

/** Only for a dart that somebody here has just thrown: the computer's and made-up ones aren't in the picture. */
function photographDart(input: GameInput): void {
  if (input.type !== 'dart' || input.net || input.dart.src === 'fill' || isFilling() || !personMayScore()) return;
  const { segment, multiplier } = input.dart;
  const src = input.src ?? (boardConnected.value ? 'doza' : 'manual');
  const label = isMiss(input.dart) ? 'MISS' : shortLabel(input.dart);
  void photograph({ kind: 'dart', game_dart: { segment, multiplier, label, src } }, DART_SETTLES_MS);
}

export function photographEmptyBoard(): void {
  visit = [];
  void photograph({ kind: 'empty' }, EMPTY_SETTLES_MS);
}

export function startTraining(): void {
  window.plixTrainDoza = noteBoardDart;
  window.plixTrainDart = photographDart;
  window.plixTraining = {
    member: () => member.value,
    on: () => capturing.value,
    set: setCapture,
    board: () => storage.get(BOARD_KEY) ?? '',
    setBoard: (name) => storage.set(BOARD_KEY, name.slice(0, BOARD_CHARACTERS)),
    sent: () => sent,
  };
}
