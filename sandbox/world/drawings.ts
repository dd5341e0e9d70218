type Spot = readonly [x: number, y: number];
type Line = readonly Spot[];

/** What templates of drawings are made for: the upper half of this screen, which the gift panel leaves free. */
const SCREEN = { width: 375, height: 812 };
/** From one gift to the next. */
const STEP = 30;

/** Part of an ellipse. Angles are in degrees, from the right on as a clock goes. */
const arc = ([x, y]: Spot, [across, down]: Spot, from: number, to: number): Line =>
  Array.from({ length: 73 }, (_, i) => {
    const angle = ((from + ((to - from) * i) / 72) * Math.PI) / 180;
    return [x + across * Math.cos(angle), y + down * Math.sin(angle)];
  });

/** Two sides of a square on its corner, and half a circle on each of the others. */
function heart([x, y]: Spot, size: number): Line {
  const [side, high] = [size * Math.SQRT1_2, y - 0.64 * size];
  const bow = (right: number, from: number) =>
    arc([x + (right * side) / 2, high + side / 2], [size / 2, size / 2], from, from + 180);
  return [...bow(1, 225), [x, high + 2 * side], ...bow(-1, 135)];
}

const spiral = ([x, y]: Spot, size: number, turns: number): Line =>
  Array.from({ length: 181 }, (_, i) => {
    const share = i / 180;
    const angle = 2 * Math.PI * turns * share - 0.6;
    const far = size * (0.12 + 0.88 * share);
    return [x + far * Math.cos(angle), y + 0.92 * far * Math.sin(angle)];
  });

/** A sign in a box of its width and height, at the place of its upper left corner. */
type Sign = (x: number, y: number, width: number, height: number) => Line[];
const signs: Record<string, Sign> = {
  5: (x, y, w, h) => [
    [
      [x + w, y],
      [x + 0.08 * w, y],
      [x + 0.04 * w, y + 0.46 * h],
      ...arc([x + w / 2, y + 0.68 * h], [w / 2, 0.32 * h], 222, 515),
    ],
  ],
  2: (x, y, w, h) => [[...arc([x + w / 2, y + 0.3 * h], [w / 2, 0.3 * h], 190, 395), [x, y + h], [x + w, y + h]]],
  O: (x, y, w, h) => [arc([x + w / 2, y + h / 2], [w / 2, h / 2], -90, 270)],
  L: (x, y, w, h) => [
    [
      [x, y],
      [x, y + h],
      [x + w, y + h],
    ],
  ],
  V: (x, y, w, h) => [
    [
      [x, y],
      [x + w / 2, y + h],
      [x + w, y],
    ],
  ],
  E: (x, y, w, h) => [
    [
      [x + w, y],
      [x, y],
      [x, y + h],
      [x + w, y + h],
    ],
    [
      [x + 28, y + h / 2],
      [x + 0.9 * w, y + h / 2],
    ],
  ],
};

function word(text: string, width: number, gap: number, height: number): Line[] {
  const left = (SCREEN.width - text.length * width - (text.length - 1) * gap) / 2;
  return [...text].flatMap((sign, i) => signs[sign]?.(left + i * (width + gap), 215 - height / 2, width, height) ?? []);
}

const shapes: Record<string, Line[]> = {
  heart: [heart([187, 220], 163)],
  hearts: [heart([128, 192], 104), heart([248, 250], 104)],
  rose: [
    spiral([187, 148], 72, 1.9),
    [
      [187, 228],
      [189, 290],
      [187, 352],
    ],
    arc([232, 300], [42, 30], 170, 500),
    arc([142, 280], [42, 30], 10, -320),
  ],
  iLoveYou: word('52O', 78, 42, 170),
  love: word('LOVE', 60, 30, 124),
  ring: [
    arc([187, 262], [82, 82], -90, 262),
    [
      [187, 152],
      [148, 112],
      [166, 84],
      [208, 84],
      [226, 112],
      [196, 144],
    ],
  ],
};

/** The places of gifts along a line, at equal distances. One that ends where it began has no gift twice. */
function evenly(line: Line): Spot[] {
  const length = line.slice(1).reduce((sum, spot, i) => sum + distance(line[i] ?? spot, spot), 0);
  const isRound = distance(line[0] ?? CORNER, line.at(-1) ?? CORNER) < 1;
  const steps = Math.round(length / STEP);
  return Array.from({ length: isRound ? steps : steps + 1 }, (_, i) => placeOn(line, (length * i) / steps));
}

function placeOn([start = CORNER, ...others]: Line, way: number): Spot {
  let [from, left] = [start, way];
  for (const to of others) {
    const far = distance(from, to);
    if (left < far) return [from[0] + ((to[0] - from[0]) * left) / far, from[1] + ((to[1] - from[1]) * left) / far];
    [from, left] = [to, left - far];
  }
  return from;
}

const CORNER: Spot = [0, 0];
const distance = (a: Spot, b: Spot) => Math.hypot(a[0] - b[0], a[1] - b[1]);

/** Shapes for gifts that are drawn by hand, each as the places of its gifts. */
export const drawings: Record<string, Spot[]> = Object.fromEntries(
  Object.entries(shapes).map(([name, lines]) => [
    name,
    lines.flatMap(evenly).map(([x, y]): Spot => [Math.round(x), Math.round(y)]),
  ]),
);

/** Under the server's keys. */
export const drawingTemplates = {
  screen_width: SCREEN.width,
  screen_height: SCREEN.height,
  template: Object.entries(drawings).map(([name, spots], i) => ({
    template_id: i + 1,
    template_icon: `/sandbox/drawing/${name}.png`,
    template_coord: spots.map(([dx, dy]) => ({ dy, dx })),
  })),
};
