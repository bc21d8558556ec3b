const MOST_KEPT = 40;

/** Loads each clip once, keeping the 40 newest. One that failed is tried again the next time. */
export function clipCache<Clip>(load: (name: string) => Promise<Clip>): (name: string) => Promise<Clip> {
  const clips = new Map<string, Promise<Clip>>();
  const loaded: string[] = [];
  const keep = (name: string) => {
    loaded.push(name);
    for (const oldest of loaded.splice(0, loaded.length - MOST_KEPT)) clips.delete(oldest);
  };
  return (name) => {
    let clip = clips.get(name);
    if (!clip) {
      clip = load(name);
      clips.set(name, clip);
      clip.then(
        () => keep(name),
        () => clips.delete(name),
      );
    }
    return clip;
  };
}
