// What the camera plugin, the camera's host and its set-up screen tell each other.

/** Where the live picture lies over the page, in its pixels. Without `left` and `width` it spans the window. */
export interface CameraArea {
  top: number;
  height: number;
  left?: number;
  width?: number;
}

/** What the live view draws over its picture while the set-up screen is open. */
export interface CameraOverlay {
  mode: 'search' | 'adjust' | 'locking' | 'locked' | 'dark';
  /** 0 to 100. */
  lock: number;
  status: string;
  /** Where the view puts its status. */
  chip: 'top' | 'bottom';
  /** Pixels at the bottom that the page's panel covers. */
  lip: number;
  /** The view draws the screen's header, and reports its buttons as "setup" events. */
  header: boolean;
  cams: number;
  /** Pixels at the top that the view keeps clear. */
  top: number;
}

export interface CameraDevice {
  id: string;
  name: string;
  /** "back", "usb" or another. */
  kind: string;
}

/**
 * The board as the camera sees it, some five times a second, in pixels of the picture. Angles are the board's own: 0 is
 * the direction of the 6, 90 the 20, 180 the 11, 270 the 3.
 */
export interface CameraGeo {
  /** Board markers found, 0 to 6. */
  n?: number;
  /** The camera can score from here. */
  ready?: boolean;
  /** Counts up while the picture stands still. */
  stable?: number;
  w?: number;
  h?: number;
  /** 0 to 255; negative when not measured. */
  luma?: number;
  cx?: number;
  cy?: number;
  /** From the bull to the outer double wire, at 0, 45 ... 315 degrees. */
  r?: number[];
  /** x, y of the same eight points. */
  e?: number[];
  /** x, y and found (0 or 1) of the wires at the 20, 6, 15, 3, 11 and 9. */
  p?: number[];
}

/** "play": to play without waiting. "ready": the camera has locked on. "stopped": the camera has stopped. */
export type CloseReason = 'back' | 'play' | 'ready' | 'stopped' | 'demo';

export interface OpenOptions {
  /** Holds the screen in this state until it closes, or until access is back. */
  state?: 'denied' | 'unsupported';
  /** Keeps the latest reading: the camera is running already. */
  keepData?: boolean;
}

/** What the host does for the set-up screen. */
export interface CamSetupHost {
  /** The picture is the plugin's live view; without it the screen draws its own. */
  native: boolean;
  /** Reads a signal, so that a component which asks follows it. */
  running(): boolean;
  setFrame(area: CameraArea): void;
  /** None clears the drawing. */
  setOverlay(overlay: CameraOverlay | null): void;
  /** 1 to 4. */
  zoom(z: number): void;
  cameras(): Promise<CameraDevice[]>;
  /** Empty for the back camera. */
  current(): string;
  pick(id: string): void;
  openSettings(): void;
  recheck(): Promise<'ok' | 'denied'>;
  onClose(why: CloseReason): void;
  /** The board is lost during play, or back. */
  onLost(lost: boolean): void;
}

/** The set-up screen, as the host drives it. It watches for a lost board too, while it is closed. */
export interface CamSetup {
  configure(host: CamSetupHost): void;
  open(options?: OpenOptions): void;
  close(why?: CloseReason): void;
  /** Reads a signal. */
  isOpen(): boolean;
  /** Empty before the first frame. */
  state(): string;
  geo(event: CameraGeo): void;
  /** What the Camera buttons say. Reads signals. */
  status(): 'on' | 'off';
  /** The camera has stopped: forgets that it was ready, or had lost the board. */
  reset(): void;
  /** Opens or closes the list of cameras. */
  menu(): void;
  /** The picture's place while the screen is open. */
  camRect(): CameraArea | null;
  /** What the camera starts with. */
  overlay(): CameraOverlay;
  /** The camera has started: sends it the picture's place, the drawing and the zoom again. */
  resync(): void;
  demo(state?: string): void;
}
