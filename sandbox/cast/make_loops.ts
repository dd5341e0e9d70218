import { execFileSync } from 'node:child_process';
import { mkdirSync, rmSync } from 'node:fs';
import { pinyin } from 'pinyin-pro';
import { portrait } from '../../art/portrait';
import { render } from '../../art/render';
import type { Person } from '../world/person';
import { World } from '../world/world';
import { encode } from './encode';
import { FOLDER, PER_PICTURE, TICK } from './loop';

/** Makes the films of all sample people, in which each portrait speaks the person's motto. */

const RATE = 22_050; // espeak-ng's
const FRAME = (TICK * PER_PICTURE) / 1000;
const SAMPLES = RATE * FRAME;
const LONGEST = 4.5;
const WOMEN = ['f1', 'f2', 'f3', 'f4', 'f5'];
const MEN = ['m1', 'm3', 'm5', 'm7', 'm8'];

/** The first clauses that take no longer than a few seconds, with half a second of silence on either side. */
function speak({ id, gender, friend_voice }: Person): Int16Array {
  const voices = gender === 1 ? WOMEN : MEN;
  const voice = `cmn-latn-pinyin+${voices[id % voices.length]}`;
  const pitch = String((gender === 1 ? 58 : 30) + (id % 4) * 5);
  const say = (text: string) => {
    const syllables = pinyin(text, { toneType: 'num', nonZh: 'consecutive' }).replace(/0\b/g, '5');
    const wav = execFileSync('espeak-ng', ['-v', voice, '-p', pitch, '-s', '160', '--stdout', syllables]);
    return new Int16Array(wav.buffer.slice(wav.byteOffset + 44, wav.byteOffset + wav.length));
  };
  const clauses = String(friend_voice).match(/[^，。！？、]+[，。！？、]?/g) ?? [];
  let speech = say(clauses[0] ?? '');
  for (let count = 2; count <= clauses.length; count++) {
    const longer = say(clauses.slice(0, count).join(''));
    if (longer.length > LONGEST * RATE) break;
    speech = longer;
  }
  const frames = Math.ceil((speech.length + RATE) / SAMPLES);
  const sound = new Int16Array(frames * SAMPLES);
  sound.set(speech, RATE / 2);
  return sound;
}

function loudness(sound: Int16Array, frame: number): number {
  const part = sound.subarray(frame * SAMPLES, (frame + 1) * SAMPLES);
  return Math.sqrt(part.reduce((sum, value) => sum + value ** 2, 0) / part.length) / 32_768;
}

/** The head rests, and moves on to the next pose. A picture that stands still takes no room. */
function tilt(part: number): number {
  const poses = [0, 2.5, 0.8, -2, 0];
  const [from = 0, to = 0] = poses.slice(Math.floor(part * 4));
  const way = Math.min(1, ((part * 4) % 1) * 3);
  return from + (to - from) * way * way * (3 - 2 * way);
}

function draw({ id, gender }: Person, sound: Int16Array, frame: number, frames: number): Buffer {
  const seconds = frame * FRAME;
  const pose = {
    mouth: Math.min(1, loudness(sound, frame) * 4),
    blink: seconds % 2.7 > 2.55,
    gaze: Math.round(1.3 * Math.sin((2 * Math.PI * frame) / frames)),
    tilt: tilt(frame / frames),
  };
  const svg = portrait(String(id), gender === 1 ? 'f' : 'm', pose).replace('0 0 200 200', '25 0 150 200');
  return render(svg, 360).pixels;
}

const RAW = `-f rawvideo -pix_fmt rgba -s 360x480 -r ${1 / FRAME}`;
// One key frame at the start, and no large frames later: a quick first picture and an even flow.
const VP8 = '-pix_fmt yuv420p -c:v libvpx -crf 44 -b:v 300k -g 999 -auto-alt-ref 0 -rc_lookahead 0 -error-resilient 1';
const PCM = `-f s16le -ar ${RATE} -ac 1`;
const OPUS = `-c:a libopus -b:a 14k -application voip -frame_duration ${TICK} -page_duration 1`;

async function make(person: Person) {
  const sound = speak(person);
  const frames = sound.length / SAMPLES;
  const pictures = Array.from({ length: frames }, (_, frame) => draw(person, sound, frame, frames));
  const file = `${FOLDER}/${person.id}`;
  await encode(RAW, `${VP8} ${file}.ivf`, pictures);
  await encode(PCM, `${OPUS} ${file}.ogg`, [new Uint8Array(sound.buffer)]);
}

rmSync(FOLDER, { recursive: true, force: true });
mkdirSync(FOLDER, { recursive: true });
for (const person of new World().people.values()) await make(person);
