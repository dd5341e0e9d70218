let device: AudioContext | undefined;

/** The browser's one way to mix sound. It rests until the page was tapped for the first time. */
export function soundDevice(): AudioContext {
  if (device) return device;
  const made = new AudioContext();
  device = made;
  if (made.state === 'suspended') afterTap(() => made.resume());
  return made;
}

/** Nothing is mixed outside rooms. */
export async function restSoundDevice(rests: boolean) {
  if (rests) await device?.suspend();
  else await device?.resume();
}

/** Browsers let a page be heard only after a first tap. */
export function afterTap(work: () => unknown) {
  const ends = new AbortController();
  const once = () => {
    ends.abort();
    work();
  };
  for (const event of ['pointerup', 'keydown'])
    window.addEventListener(event, once, { capture: true, signal: ends.signal });
}

/** From 0 to 1, of the last moment. */
export function peak(meter: AnalyserNode): number {
  const wave = new Float32Array(meter.fftSize);
  meter.getFloatTimeDomainData(wave);
  return wave.reduce((top, value) => Math.max(top, Math.abs(value)), 0);
}
