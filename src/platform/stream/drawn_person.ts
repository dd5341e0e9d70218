import { settings } from '#/config/settings';
import { peak, soundDevice } from './sound_device';
import type { Size } from './types';

/** Browsers without camera or microphone: the stand-in server lends a face and a voice, and the mouth follows the voice. */

/** The mouth closed, half open and open, then the eyes closed. */
const POSES = ['mouth=0', 'mouth=0.5', 'mouth=1', 'blink=1'];
const ASLEEP = 3;
let loudness = () => 0;
let lastSpeech: AudioBufferSourceNode | undefined;

export async function drawnFace(userId: string, { width, height }: Size, fps: number): Promise<MediaStreamTrack> {
  const side = Math.ceil(1.1 * Math.max(width, height * 0.75));
  /** The face stays in the part that a square window shows. */
  const foot = Math.round(height - 0.55 * Math.max(0, height - side));
  /** How far the face sways, in pixels. */
  const reach = Math.ceil(width * 0.02);
  /** The poses are drawn in advance: drawing the portrait anew for each picture would take too long. */
  const pose = async (query: string) => {
    const image = new Image();
    image.src = `${settings.server}/sandbox/face/${userId}.svg?${query}`;
    await image.decode();
    const still = Object.assign(document.createElement('canvas'), {
      width: width + 2 * reach,
      height: height + 2 * reach,
    });
    const pen = still.getContext('2d');
    const top = reach + foot - side;
    pen?.drawImage(image, (still.width - side) / 2, top, side, side);
    /** The ground and the clothes go on beyond the portrait. */
    const extend = (row: number, from: number, length: number) => {
      if (length > 0) pen?.drawImage(still, 0, row, still.width, 1, 0, from, still.width, length);
    };
    extend(top, 0, top);
    extend(reach + foot - 1, reach + foot, height + reach - foot);
    return still;
  };
  const [calm = '', ...others] = POSES;
  const poses = [await pose(calm)];
  /** Not before the first picture is out: each takes the page some time. */
  const wake = async () => {
    for (const other of others) poses.push(await pose(other));
  };
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const pen = canvas.getContext('2d', { alpha: false });
  const [track] = canvas.captureStream(fps).getVideoTracks();
  if (!pen || !track) throw new Error('This browser can draw no camera');

  const draw = (count: number) => {
    const seconds = count / fps;
    const mouth = Math.min(ASLEEP - 1, Math.round(loudness() * 8));
    const face = poses[seconds % 3.4 < 0.15 ? ASLEEP : mouth] ?? poses[0];
    const sway = (speed: number) => Math.round(reach * (Math.sin(seconds * speed) - 1));
    if (face) pen.drawImage(face, sway(1.3), sway(1));
    if (count === fps) wake().catch(() => {}); // without the server the face stays still
  };
  draw(0);
  onBeat(fps, draw, () => track.readyState === 'ended');
  return track;
}

export function drawnVoice(userId: string): MediaStreamTrack | undefined {
  const device = soundDevice();
  const speech = device.createBufferSource();
  const meter = device.createAnalyser();
  const output = device.createMediaStreamDestination();
  speech.loop = true;
  speech.connect(meter).connect(output);
  loudness = () => peak(meter);
  const speak = async () => {
    const answer = await fetch(`${settings.server}/sandbox/voice/${userId}.ogg`);
    speech.buffer = await device.decodeAudioData(await answer.arrayBuffer());
    speech.start();
    lastSpeech?.stop();
    lastSpeech = speech;
  };
  speak().catch(() => {}); // without the server there is no sound
  return output.stream.getAudioTracks()[0];
}

/** A covered window's own timers slow down to one call a second, those of a worker don't. */
function onBeat(perSecond: number, work: (count: number) => void, isOver: () => boolean) {
  const beat = `setInterval(() => postMessage(''), ${1000 / perSecond})`;
  const clock = new Worker(URL.createObjectURL(new Blob([beat])));
  let count = 0;
  clock.onmessage = () => {
    if (isOver()) clock.terminate();
    else work(++count);
  };
}
