import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Resvg } from '@resvg/resvg-js';
import { encode } from './encode';

/**
 * A song for the singers of the sample rooms, the folk song 茉莉花: its lines as they are sung, a hummed voice and
 * plucked strings. The voice is on the left alone, for players that can't choose between two sound tracks.
 */

const RATE = 48_000;
const BEAT = 0.62;
const FPS = 10;
/** A note is its step in the scale, with "'" an octave up, and its beats: 5:2 is a G of two beats. */
const LINES = [
  ['好一朵美丽的茉莉花', "3:1 3:.5 5:.5 6:.5 1':.5 1':.5 6:.5 5:1 5:.5 6:.5 5:2"],
  ['好一朵美丽的茉莉花', "3:1 3:.5 5:.5 6:.5 1':.5 1':.5 6:.5 5:1 5:.5 6:.5 5:2"],
  ['芬芳美丽满枝桠', '5:1 5:1 5:.5 3:.5 5:1 6:1 6:1 5:2'],
  ['又香又白人人夸', '3:1 2:.5 3:.5 5:1 3:.5 2:.5 1:1 1:.5 2:.5 1:2'],
] as const;
const SEMITONES = [0, 0, 2, 4, 5, 7, 9, 11];
const LINE = 8 * BEAT;
const SECONDS = LINES.length * LINE;

const pitch = (step: string) => 261.6 * 2 ** (((SEMITONES[Number(step[0])] ?? 0) + (step.endsWith("'") ? 12 : 0)) / 12);

/** Adds a tone to the sound; `shape` is its loudness over its time. */
function ring(sound: Float32Array, start: number, length: number, frequency: number, shape: (t: number) => number) {
  const from = Math.round(start * RATE);
  for (let i = 0; i < length * RATE && from + i < sound.length; i++) {
    const t = i / RATE;
    const wave = [1, 0.5, 0.3, 0.12].reduce(
      (sum, part, n) => sum + part * Math.sin(2 * Math.PI * frequency * (n + 1) * t),
      0,
    );
    sound[from + i] = (sound[from + i] ?? 0) + wave * shape(t);
  }
}

const voice = new Float32Array(SECONDS * RATE);
const strings = new Float32Array(SECONDS * RATE);
LINES.forEach(([, notes], line) => {
  let at = line * LINE;
  for (const note of notes.split(' ')) {
    const [step = '1', beats = '1'] = note.split(':');
    const length = Number(beats) * BEAT;
    const breath = (t: number) => 0.22 * Math.min(1, t / 0.05, (length - t) / 0.06) * (1 + 0.12 * Math.sin(34 * t));
    ring(voice, at, length, pitch(step), breath);
    at += length;
  }
  for (let beat = 0; beat < 8; beat += 0.5) {
    const chord = ['1', '5', "1'", '3'][(beat * 2) % 4] ?? '1';
    ring(strings, line * LINE + beat * BEAT, 1, pitch(chord) / 2, (t) => 0.16 * Math.exp(-4 * t));
  }
});

const stereo = new Int16Array(voice.length * 2);
for (let i = 0; i < voice.length; i++) {
  const accompaniment = (strings[i] ?? 0) * 32_767;
  stereo[2 * i] = accompaniment + (voice[i] ?? 0) * 32_767;
  stereo[2 * i + 1] = accompaniment;
}

/** The line that is sung, coloured as far as it has come. */
function draw(seconds: number): Buffer {
  const line = Math.floor(seconds / LINE);
  const sung = 40 + 240 * Math.min(1, (seconds % LINE) / (LINE * 0.85));
  const [now = ''] = LINES[line] ?? [];
  const [next = ''] = LINES[line + 1] ?? [];
  const text = (words: string, y: number, size: number, fill: string) =>
    `<text x="160" y="${y}" font-size="${size}" fill="${fill}" text-anchor="middle" font-family="Noto Sans CJK SC">${words}</text>`;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 180"><defs>
<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#2c3a6b"/><stop offset="1" stop-color="#8a6fae"/></linearGradient>
<clipPath id="sung"><rect width="${sung}" height="180"/></clipPath></defs><rect width="320" height="180" fill="url(#sky)"/>
<g fill="#fff" opacity=".85">${[0, 72, 144, 216, 288].map((turn) => `<ellipse cx="160" cy="36" rx="8" ry="15" transform="rotate(${turn} 160 50)"/>`).join('')}</g>
<circle cx="160" cy="50" r="6" fill="#f6c453"/>${text(now, 120, 26, '#ffffff')}<g clip-path="url(#sung)">${text(now, 120, 26, '#ff7aa2')}</g>${text(next, 152, 14, '#d8cfe8')}</svg>`;
  return new Resvg(svg, { fitTo: { mode: 'width', value: 352 } }).render().pixels;
}

mkdirSync('sandbox/cast/songs', { recursive: true });
const sound = join(tmpdir(), 'song.pcm');
writeFileSync(sound, stereo);
const pictures = Array.from({ length: SECONDS * FPS }, (_, i) => draw(i / FPS));
await encode(
  `-f s16le -ar ${RATE} -ac 2 -i ${sound} -f rawvideo -pix_fmt rgba -s 352x198 -r ${FPS}`,
  '-c:v libx264 -pix_fmt yuv420p -crf 32 -c:a aac -b:a 64k -movflags +faststart sandbox/cast/songs/jasmine.mp4',
  pictures,
);
rmSync(sound);
