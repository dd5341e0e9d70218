import { execFileSync } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import { seeded } from './drawing';

const RATE = 44100;
type Wave = Float32Array;
/** Adds its sound to the track. */
type Part = (track: Wave) => void;

const NOTES = { C: -9, D: -7, E: -5, F: -4, G: -2, A: 0, B: 2 } as const;

/** "A4" is 440 Hz. */
const pitch = (note: string) => {
  const name = note[0] as keyof typeof NOTES;
  return 440 * 2 ** ((NOTES[name] + (Number(note.at(-1)) - 4) * 12) / 12);
};

function add(track: Wave, start: number, length: number, sample: (t: number) => number) {
  const from = Math.floor(start * RATE);
  const count = Math.min(track.length - from, Math.floor(length * RATE));
  for (let i = 0; i < count; i++) track[from + i] = (track[from + i] ?? 0) + sample(i / RATE);
}

/** A struck bell or bar: bright at first, then pure. */
function bell(note: string | number, start: number, length = 1, volume = 0.3): Part {
  const frequency = typeof note === 'number' ? note : pitch(note);
  const partials = [
    [1, 1, 1],
    [2.01, 0.35, 1.8],
    [3.9, 0.22, 3.5],
    [5.4, 0.1, 6],
  ] as const;
  return (track) =>
    add(track, start, length, (t) => {
      const attack = Math.min(1, t * 400);
      return (
        volume *
        attack *
        partials.reduce(
          (sum, [ratio, share, fade]) =>
            sum + share * Math.exp((-t * 4.5 * fade) / length) * Math.sin(2 * Math.PI * frequency * ratio * t),
          0,
        )
      );
    });
}

/** A soft held note. */
const pad = (note: string, start: number, length: number, volume = 0.08): Part => {
  const frequency = pitch(note);
  return (track) =>
    add(track, start, length, (t) => {
      const shape = Math.min(1, t * 4, (length - t) * 2.5);
      const shake = 1 + 0.002 * Math.sin(2 * Math.PI * 5 * t);
      return (
        volume * shape * (Math.sin(2 * Math.PI * frequency * shake * t) + 0.3 * Math.sin(4 * Math.PI * frequency * t))
      );
    });
};

/** Noise through a resonance: claps, knocks and air, after `tone` and how fast it fades. */
function noise(random: () => number, start: number, length: number, tone: number, fade: number, volume: number): Part {
  const turn = 2 * Math.cos((2 * Math.PI * tone) / RATE) * 0.94;
  let last = 0;
  let before = 0;
  return (track) =>
    add(track, start, length, (t) => {
      const value = (random() * 2 - 1) * 0.25 + turn * last - 0.8836 * before;
      before = last;
      last = value;
      return value * volume * Math.min(1, t * 900) * Math.exp(-t * fade);
    });
}

function applause(): Part[] {
  const random = seeded('applause');
  return Array.from({ length: 420 }, () => {
    const start = 0.02 + random() * 3;
    const loud = Math.min(1, start * 2.5, (3.3 - start) * 0.9);
    return noise(random, start, 0.07, 900 + random() * 1500, 70 + random() * 50, 0.2 * loud * (0.4 + random()));
  });
}

const knock = (start: number, volume: number): Part[] => {
  const random = seeded(`knock${start}`);
  return [
    noise(random, start, 0.25, 420, 32, volume),
    noise(random, start, 0.06, 2300, 90, volume * 0.7),
    (track) =>
      add(track, start, 0.3, (t) => volume * 0.9 * Math.exp(-t * 22) * Math.sin(2 * Math.PI * (190 - 180 * t) * t)),
  ];
};

const arpeggio = (notes: string, start: number, step: number, length: number, volume?: number) =>
  notes.split(' ').map((note, i) => bell(note, start + i * step, length, volume));

/** By the name of the file: how long it is, and what sounds. */
const sounds: Record<string, [seconds: number, parts: Part[]]> = {
  applaud: [3.4, applause()],
  sfx_1: [0.9, [bell('E5', 0, 0.6), bell('A5', 0.14, 0.75)]],
  live_request_music_switch_sound: [1.4, arpeggio('C5 E5 G5 B5 D6', 0, 0.07, 0.9, 0.2)],
  live_request_music_wait_song_tip: [1.1, [bell('G5', 0, 0.7), bell('E5', 0.18, 0.9)]],
  live_room_say_love_done_voice: [
    3.6,
    [
      ...arpeggio('C5 E5 G5 C6 E6 G6', 0, 0.13, 1.8, 0.17),
      ...arpeggio('F5 A5 C6 F6', 1.3, 0.13, 1.9, 0.17),
      ...['C4', 'E4', 'G4'].map((note) => pad(note, 0, 1.6)),
      ...['F4', 'A4', 'C5'].map((note) => pad(note, 1.3, 2.2)),
    ],
  ],
  private_reward: [
    1.8,
    [...arpeggio('E6 G6 B6 E6 G6 B6', 0, 0.075, 0.5, 0.16), bell('E5', 0.5, 1.2), bell('B5', 0.5, 1.2, 0.2)],
  ],
  auction_light: [1.5, [noise(seeded('light'), 0, 0.5, 3200, 7, 0.05), ...arpeggio('A5 E6', 0.08, 0.09, 1.3, 0.28)]],
  auction_hammer: [1.1, [...knock(0.02, 0.5), ...knock(0.4, 0.75)]],
  auction_countdown: [3.2, [bell('A4', 0, 0.4), bell('A4', 1, 0.4), bell('A4', 2, 0.4), bell('A5', 2.85, 0.35, 0.2)]],
  moon_room_call: [
    3,
    [
      ...arpeggio('E5 G5 C6 G5', 0, 0.16, 0.8, 0.22),
      ...arpeggio('E5 G5 C6 G5', 0.9, 0.16, 0.8, 0.22),
      pad('C4', 0, 2, 0.05),
    ],
  ],
};

export function makeSounds(folder: string) {
  mkdirSync(folder, { recursive: true });
  for (const [name, [seconds, parts]] of Object.entries(sounds)) {
    const track = new Float32Array(Math.ceil(seconds * RATE));
    for (const part of parts) part(track);
    const loudest = track.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
    for (let i = 0; i < track.length; i++) track[i] = ((track[i] ?? 0) / loudest) * 0.7;
    const format = ['-f', 'f32le', '-ar', String(RATE), '-ac', '1', '-i', '-', '-b:a', '64k', '-map_metadata', '-1'];
    execFileSync('ffmpeg', ['-v', 'error', '-y', ...format, `${folder}/${name}.mp3`], {
      input: Buffer.from(track.buffer),
    });
  }
}
