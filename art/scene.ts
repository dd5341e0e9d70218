import { linear, mix, pick, radial, seeded, times } from './drawing';
import { stillLife, thingsIn } from './still_life';

type Draw = (random: () => number) => string;

/** 400 by 400; the middle holds what matters, since wide and high pictures cut the edges off. */
const scenes: Record<string, Draw> = {
  lake,
  sea,
  city,
  sakura,
  camp,
  cat,
  coffee,
  noodles,
  cake,
  bouquet,
  balloons,
  stage,
  snow,
  lanterns,
  peak,
  waterfall,
  path: (random) => country(random, way('#f6e3bd')),
  creek: (random) => country(random, `${way('#8fd6f2')}${way('#ffffff', 0.45, 0.4)}`),
  meadow: (random) =>
    country(
      random,
      times(7, (i) => dandelion(40 + i * 54, 330 + random() * 30, 0.7 + random() * 0.5)),
    ),
};

/**
 * A picture that somebody might share: a place, a meal, a pet. "cat~7" is one of many cats, "teapot~egg~7" shows both.
 */
export function scene(seed: string, width: number, height: number): string {
  const random = seeded(`scene${seed}`);
  const things = thingsIn(seed);
  const named = scenes[seed.split('~')[0] ?? ''];
  const draw = named ?? (things.length ? () => stillLife(things, random) : pick(random, Object.values(scenes)));
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 400 400" preserveAspectRatio="xMidYMid slice">${draw(random)}</svg>`;
}

const full = '<rect width="400" height="400" fill="url(#sky)"/>';
const sky = (...colours: string[]) => `<defs>${linear('sky', colours)}</defs>${full}`;
const glow = (x: number, y: number, r: number, colour = '#fff6d8') =>
  `<circle cx="${x}" cy="${y}" r="${r * 2.4}" fill="${colour}" opacity=".16"/><circle cx="${x}" cy="${y}" r="${r * 1.6}" fill="${colour}" opacity=".24"/><circle cx="${x}" cy="${y}" r="${r}" fill="${colour}"/>`;
const cloud = (x: number, y: number, size: number, opacity = 0.8) =>
  `<g transform="translate(${x} ${y})scale(${size})" fill="#fff" opacity="${opacity}"><path d="M-46 14A16 16 0 0 1-36-14 24 24 0 0 1 8-22 20 20 0 0 1 40-8 12 12 0 0 1 46 14Z"/></g>`;

function ridge(random: () => number, base: number, height: number, colour: string): string {
  const peaks = times(9, (i) => `L${i * 50} ${base - (i % 2 ? height : height * 0.35) * (0.6 + random() * 0.5)}`);
  return `<path d="M0 400${peaks.replace('L0', 'L0')}L400 400Z" fill="${colour}" stroke="${colour}" stroke-width="14" stroke-linejoin="round"/>`;
}

function lake(random: () => number) {
  const [high, low, sun] = pick(random, [
    ['#7f8fe0', '#ffc2a6', '#fff0c9'],
    ['#5fb4e8', '#dff5ff', '#ffffff'],
    ['#5a4a9c', '#ff9d8a', '#ffe3b0'],
  ] as const);
  const x = 120 + random() * 160;
  return `${sky(high, low)}${glow(x, 150, 26, sun)}${cloud(90 + random() * 60, 90, 0.8, 0.5)}${cloud(300, 60 + random() * 50, 0.6, 0.4)}
${ridge(random, 250, 110, mix(mix(high, low, 0.45), '#2c3460', 0.14))}${ridge(random, 262, 70, mix(high, '#2c3460', 0.35))}
<defs>${linear('water', [mix(low, high, 0.35), mix(high, '#1f2a55', 0.35)])}</defs><rect y="258" width="400" height="142" fill="url(#water)"/>
${times(12, (i) => `<rect x="${x - 40 + random() * 70 - i * 1.5}" y="${264 + i * 10}" width="${14 + random() * 34}" height="2.6" rx="1.3" fill="${sun}" opacity="${0.75 - i * 0.05}"/>`)}
<path d="M170 316q30 14 60 0l-8 14h-44Z" fill="#3a2a44"/><path d="M199 314V272l24 36Z" fill="#fff" opacity=".92"/>`;
}

function sea(random: () => number) {
  const umbrella = pick(random, ['#ff6f91', '#ffa545', '#7b8cf5']);
  return `${sky('#4db6ec', '#d4f3ff')}${glow(300, 80, 24)}${cloud(110, 90, 1, 0.9)}${cloud(230 + random() * 60, 130, 0.6)}
<defs>${linear('water', ['#2aa0d8', '#7fe0e0'])}${linear('sand', ['#ffe9c0', '#f7cf92'])}</defs>
<rect y="190" width="400" height="120" fill="url(#water)"/><path d="M0 282Q60 268 120 284T240 284 400 274V400H0Z" fill="#fff" opacity=".8"/><path d="M0 294Q60 280 120 296T240 296 400 286V400H0Z" fill="url(#sand)"/>
<path d="M206 220L200 356" stroke="#fff" stroke-width="5" stroke-linecap="round"/><path d="M126 246Q150 172 208 176 272 182 286 258Q206 226 126 246Z" fill="${umbrella}"/><path d="M176 236Q184 186 208 176 234 190 236 240Q206 230 176 236Z" fill="#fff" opacity=".85"/>
<path d="M236 350l60-12 18 10-60 14Z" fill="${mix(umbrella, '#ffffff', 0.55)}"/><ellipse cx="202" cy="358" rx="26" ry="5" fill="#c99a5a" opacity=".35"/>
<g transform="translate(110 346)"><circle r="17" fill="#fff"/><path d="M0-17A17 17 0 0 1 16-5L0 0ZM0 17A17 17 0 0 1-16 5L0 0Z" fill="${umbrella}"/></g>`;
}

function city(random: () => number) {
  const tower = (x: number, width: number, height: number, colour: string) =>
    `<rect x="${x}" y="${330 - height}" width="${width}" height="${height + 70}" fill="${colour}"/>${times(
      Math.floor(height / 16) * 3,
      (i) =>
        random() < 0.5
          ? `<rect x="${x + 6 + (i % 3) * ((width - 10) / 3)}" y="${338 - height + Math.floor(i / 3) * 16}" width="${width / 6}" height="7" fill="${pick(random, ['#ffe08a', '#ffc46b', '#ff9fc0', '#a8d8ff'])}" opacity="${0.5 + random() * 0.5}"/>`
          : '',
    )}`;
  return `${sky('#1a1740', '#5b3b8c', '#e86f9c')}${times(40, () => `<circle cx="${random() * 400}" cy="${random() * 190}" r="${0.6 + random() * 1.2}" fill="#fff" opacity="${0.4 + random() * 0.6}"/>`)}${glow(300, 80, 20, '#fff3d0')}
${times(9, (i) => tower(i * 46 - 6, 44, 90 + random() * 80, '#4a357c'))}${times(7, (i) => tower(i * 60 - 14, 48, 60 + random() * 110, '#2c2256'))}
<defs>${linear('water', ['#3a2a68', '#191433'])}</defs><rect y="330" width="400" height="70" fill="url(#water)"/>${times(30, () => `<rect x="${random() * 400}" y="${334 + random() * 60}" width="${8 + random() * 22}" height="2" rx="1" fill="${pick(random, ['#ffd27a', '#ff8fb8', '#8fc8ff'])}" opacity=".6"/>`)}`;
}

function sakura(random: () => number) {
  const petal = (x: number, y: number, r: number) =>
    `<g transform="translate(${x} ${y})rotate(${random() * 72})" fill="${pick(random, ['#ffd0de', '#ffb3c9', '#ffe3ea'])}">${times(5, (i) => `<ellipse cy="${-r * 0.62}" rx="${r * 0.42}" ry="${r * 0.62}" transform="rotate(${i * 72})"/>`)}<circle r="${r * 0.24}" fill="#ff7d9c"/></g>`;
  return `${sky('#a6dcff', '#fff0f4')}${cloud(280, 300, 1.2, 0.7)}${cloud(90, 330, 0.9, 0.6)}
<path d="M-10 60Q110 110 190 96T410 20M150 104Q200 170 260 180M80 92Q90 160 140 210M290 76Q320 120 380 130" stroke="#7a4f48" stroke-width="9" fill="none" stroke-linecap="round"/>
${times(70, () => {
  const t = random();
  const [x, y] = pick(random, [
    [t * 400, 92 + Math.sin(t * 6) * 14 - t * 40],
    [150 + t * 110, 104 + t * 76],
    [80 + t * 60, 92 + t * 118],
    [290 + t * 90, 76 + t * 54],
  ] as const);
  return petal(x + random() * 44 - 22, y + random() * 44 - 22, 9 + random() * 9);
})}${times(14, () => `<ellipse cx="${random() * 400}" cy="${220 + random() * 170}" rx="5" ry="3" fill="#ffb3c9" transform="rotate(${random() * 30} 200 300)"/>`)}`;
}

function camp(random: () => number) {
  const tree = (x: number, y: number, size: number, colour: string) =>
    `<path transform="translate(${x} ${y})scale(${size})" d="M0-90L26-44H14L34-8H-34L-14-44H-26ZM-5-8H5V8H-5Z" fill="${colour}"/>`;
  return `${sky('#14224f', '#4d5fa8', '#f3a183')}${times(50, () => `<circle cx="${random() * 400}" cy="${random() * 180}" r="${0.6 + random() * 1.4}" fill="#fff" opacity="${0.4 + random() * 0.6}"/>`)}
${ridge(random, 270, 110, '#3f4f8f')}${times(13, (i) => tree(i * 34 - 4, 300 + random() * 10, 0.8 + random() * 0.5, '#23386b'))}
<path d="M0 296Q120 276 400 300V400H0Z" fill="#1b2b4e"/><defs>${linear('tent', ['#ffcf70', '#ff8a4c'])}${radial('fire', ['#ffd27a/.7', '#ffd27a/0'])}</defs>
<circle cx="196" cy="310" r="120" fill="url(#fire)"/><path d="M190 226L110 344H270Z" fill="url(#tent)"/><path d="M190 226L162 344H214Z" fill="#fff1c9"/><path d="M190 226L188 344" stroke="#c8643a" stroke-width="2.5"/><path d="M190 226L270 344H300Z" fill="#d96a3c"/>
<g transform="translate(320 348)"><path d="M0-36Q18-14 10 0H-10Q-18-14 0-36Z" fill="#ff8a3c"/><path d="M0-22Q9-8 5 0H-5Q-9-8 0-22Z" fill="#ffe08a"/><path d="M-18 4L18-2M-18-2L18 4" stroke="#7a4a34" stroke-width="5" stroke-linecap="round"/></g>`;
}

function cat(random: () => number) {
  const [fur, mark, back] = pick(random, [
    ['#f6b26b', '#e08a3c', '#cfe8ff'],
    ['#8f93a3', '#6b7080', '#ffe3ea'],
    ['#fff5ea', '#f0b27a', '#d9f0df'],
    ['#3c3844', '#2a2730', '#ffe9c7'],
  ] as const);
  const awake = random() < 0.6;
  const eye = (x: number) =>
    awake
      ? `<ellipse cx="${x}" cy="206" rx="13" ry="15" fill="#ffe58a"/><ellipse cx="${x}" cy="207" rx="7" ry="13" fill="#241c24"/><circle cx="${x + 4}" cy="201" r="4" fill="#fff"/>`
      : `<path d="M${x - 14} 206Q${x} 218 ${x + 14} 206" stroke="#2a1d24" stroke-width="4" fill="none" stroke-linecap="round"/>`;
  return `${sky(mix(back, '#ffffff', 0.4), back)}<rect x="40" y="30" width="140" height="170" rx="8" fill="#fff" opacity=".55"/><path d="M110 30V200M40 112H180" stroke="${back}" stroke-width="7"/>
<ellipse cx="200" cy="384" rx="190" ry="60" fill="${mix(back, '#b06a8c', 0.35)}"/><path d="M292 330Q370 320 350 250" stroke="${fur}" stroke-width="26" fill="none" stroke-linecap="round"/>
<path d="M104 380C96 290 140 250 200 250S304 290 296 380Z" fill="${fur}"/><path d="M162 380C150 320 172 286 200 286S250 320 238 380Z" fill="#fff" opacity=".75"/>
<path d="M118 190L116 96Q118 88 126 94L174 132H226L274 94Q282 88 284 96L282 190Z" fill="${fur}"/><path d="M130 142L130 112L158 134ZM270 142L270 112L242 134Z" fill="#ff9fb0"/>
<ellipse cx="200" cy="200" rx="90" ry="74" fill="${fur}"/><path d="M186 128h8v34h-8ZM206 128h8v34h-8ZM168 134h7v22h-7ZM225 134h7v22h-7Z" fill="${mark}"/>
<ellipse cx="200" cy="234" rx="36" ry="26" fill="#fff" opacity=".85"/>${eye(164)}${eye(236)}<path d="M191 222H209L200 231Z" fill="#ff7d8f"/><path d="M200 231Q196 244 184 242M200 231Q204 244 216 242" stroke="#2a1d24" stroke-width="3" fill="none" stroke-linecap="round"/>
<path d="M150 230L104 224M150 238L106 242M250 230L296 224M250 238L294 242" stroke="${mix(fur, '#ffffff', 0.6)}" stroke-width="2.5" stroke-linecap="round"/>
<path d="M150 270Q200 296 250 270" stroke="#ff5a7d" stroke-width="10" fill="none" stroke-linecap="round"/><circle cx="200" cy="290" r="10" fill="#ffc94d"/>`;
}

const table = (colour: string) =>
  `<rect width="400" height="400" fill="${colour}"/>${times(6, (i) => `<rect y="${i * 68}" width="400" height="3" fill="#000" opacity=".07"/>`)}`;

function coffee(random: () => number) {
  const cup = pick(random, ['#ffffff', '#ffd9e2', '#cfe5f5']);
  return `${table(pick(random, ['#d9a878', '#c9b49c', '#e9d2b8']))}<ellipse cx="206" cy="216" rx="136" ry="132" fill="#000" opacity=".14"/><circle cx="200" cy="204" r="130" fill="${mix(cup, '#e8e2dc', 0.3)}"/><circle cx="200" cy="204" r="112" fill="${cup}"/>
<rect x="272" y="184" width="72" height="34" rx="17" fill="${cup}" stroke="${mix(cup, '#8a7a70', 0.25)}" stroke-width="3"/><circle cx="200" cy="204" r="92" fill="${cup}" stroke="${mix(cup, '#8a7a70', 0.25)}" stroke-width="3"/>
<defs>${radial('brew', ['#b9723e', '#8a4a26'])}</defs><circle cx="200" cy="204" r="82" fill="url(#brew)"/><path d="M200 262C146 224 138 200 142 182A31 31 0 0 1 200 174 31 31 0 0 1 258 182C262 200 254 224 200 262Z" fill="#fff1dc"/><path d="M200 244C166 218 158 202 162 190A20 20 0 0 1 200 188 20 20 0 0 1 238 190C242 202 234 218 200 244Z" fill="#c58350"/><path d="M200 228C182 214 178 206 180 200A11 11 0 0 1 200 199 11 11 0 0 1 220 200C222 206 218 214 200 228Z" fill="#fff1dc"/>
<g transform="translate(76 76)rotate(-20)"><circle r="34" fill="#d99a55"/><circle r="34" fill="none" stroke="#b97a3c" stroke-width="3"/>${times(7, () => `<circle cx="${random() * 40 - 20}" cy="${random() * 40 - 20}" r="4.5" fill="#5a3020"/>`)}</g>`;
}

function noodles(random: () => number) {
  return `${table(pick(random, ['#6b4a3c', '#4a5568', '#b0604a']))}<ellipse cx="204" cy="218" rx="150" ry="146" fill="#000" opacity=".2"/><circle cx="200" cy="206" r="146" fill="#c8372f"/><circle cx="200" cy="206" r="134" fill="#fff3e0"/>
<defs>${radial('soup', ['#ffc46b', '#e8893c'])}</defs><circle cx="200" cy="206" r="122" fill="url(#soup)"/>
<g stroke="#ffe9b0" stroke-width="7" fill="none" stroke-linecap="round">${times(11, (i) => `<path d="M${104 + i * 6} ${250 - i * 9}Q${170 + random() * 20} ${290 - i * 9} ${240 + i * 4} ${256 - i * 9}"/>`)}</g>
<g transform="translate(254 158)"><ellipse rx="42" ry="36" fill="#fff"/><circle r="21" fill="#ffa53c"/><circle cx="-6" cy="-6" r="6" fill="#ffd08a"/></g>
<g transform="translate(152 142)"><circle r="34" fill="#c97a5a"/><circle r="26" fill="#e8a888"/><path d="M-14-4Q0 10 14-4" stroke="#c97a5a" stroke-width="5" fill="none"/></g><g transform="translate(206 276)"><circle r="24" fill="#fff"/><path d="M-8 0A8 8 0 1 1 2 8" stroke="#ff6f91" stroke-width="5" fill="none" stroke-linecap="round"/></g>
${times(16, () => `<circle cx="${130 + random() * 150}" cy="${130 + random() * 150}" r="5" fill="none" stroke="#4fae5a" stroke-width="3"/>`)}<path d="M300 60L392 330M322 52L400 300" stroke="#e9c08a" stroke-width="9" stroke-linecap="round"/>`;
}

function cake(random: () => number) {
  const icing = pick(random, ['#ff9fb8', '#b79cf5', '#8fd0b8']);
  return `${sky(mix(icing, '#ffffff', 0.8), mix(icing, '#ffffff', 0.45))}${times(26, () => `<circle cx="${random() * 400}" cy="${random() * 260}" r="${3 + random() * 6}" fill="${pick(random, ['#ffd166', '#ff7d9c', '#7fb4ff', '#8fe0b0'])}" opacity=".7"/>`)}
<ellipse cx="200" cy="336" rx="150" ry="22" fill="#fff"/><ellipse cx="200" cy="346" rx="150" ry="20" fill="${mix(icing, '#6a4a78', 0.25)}" opacity=".25"/>
<path d="M90 240H310V330Q200 350 90 330Z" fill="#fff3e0"/><rect x="90" y="278" width="220" height="14" fill="${icing}" opacity=".8"/><path d="M90 240Q90 214 200 214T310 240V256Q300 278 288 256 276 244 264 262 250 286 236 262 224 246 210 264 196 284 182 262 170 246 156 262 142 282 130 260 118 244 108 262 94 276 90 256Z" fill="${icing}"/>
${times(5, (i) => `<g transform="translate(${132 + i * 34} ${222 - (i % 2) * 4})"><path d="M0-12C14-14 16 4 0 14-16 4-14-14 0-12Z" fill="#ff4b5f"/><path d="M-7-12L0-7 7-12 0-17Z" fill="#4fae5a"/></g>`)}
${times(3, (i) => `<g transform="translate(${166 + i * 34} 206)"><rect x="-4" y="-62" width="8" height="58" rx="3" fill="${['#7fb4ff', '#ffd166', '#ff7d9c'][i]}"/><path d="M0-88Q10-72 0-64-10-72 0-88Z" fill="#ffb03c"/><circle cy="-74" r="20" fill="#ffd166" opacity=".25"/></g>`)}`;
}

function bouquet(random: () => number) {
  const paper = pick(random, ['#f7d9c4', '#d9d2f5', '#cfe8dc']);
  const colours = pick(random, [
    ['#ff5a7d', '#ff8fa8', '#ffd0da'],
    ['#ffb03c', '#ffd166', '#fff0c0'],
    ['#9a7cf0', '#c3aeff', '#ffffff'],
  ] as const);
  const flower = (x: number, y: number, r: number) => {
    const colour = pick(random, colours);
    return `<g transform="translate(${x} ${y})"><circle r="${r}" fill="${mix(colour, '#a02050', 0.18)}"/>${times(6, (i) => `<ellipse cy="${-r * 0.5}" rx="${r * 0.52}" ry="${r * 0.5}" fill="${mix(colour, '#ffffff', 0.1 * (i % 2))}" transform="rotate(${i * 60})"/>`)}<circle r="${r * 0.45}" fill="${mix(colour, '#a02050', 0.12)}"/><circle r="${r * 0.25}" fill="${mix(colour, '#ffffff', 0.3)}"/></g>`;
  };
  return `${sky('#fff7f2', mix(paper, '#ffffff', 0.4))}${times(16, (i) => `<path transform="translate(200 210)rotate(${-75 + i * 10})" d="M0 0Q22-90 0-160-22-90 0 0Z" fill="${i % 2 ? '#7fbf8a' : '#5fa873'}"/>`)}
${times(17, (i) => flower(200 + Math.cos(i * 2.4) * (16 + i * 5.4), 146 + Math.sin(i * 2.4) * (12 + i * 3.6), 25 + random() * 8))}
<path d="M86 180Q200 262 314 180L232 384H168Z" fill="${paper}"/><path d="M86 180Q150 250 200 384H168Z" fill="#fff" opacity=".4"/><path d="M168 300H232L236 316H164Z" fill="${colours[0]}"/><path d="M200 308L160 288Q150 308 162 326ZM200 308L240 288Q250 308 238 326Z" fill="${colours[0]}"/>`;
}

function balloons(random: () => number) {
  const balloon = (x: number, y: number, size: number, colour: string) =>
    `<g transform="translate(${x} ${y})scale(${size})"><path d="M0 64C-46 34-62 6-62-18A62 62 0 0 1 62-18C62 6 46 34 0 64Z" fill="${colour}"/><path d="M0 64C-20 34-26 6-26-18-26-50-14-78 0-80 14-78 26-50 26-18 26 6 20 34 0 64Z" fill="#fff" opacity=".45"/><path d="M-10 62L-8 80M10 62L8 80" stroke="#8a5a44" stroke-width="2"/><rect x="-13" y="80" width="26" height="18" rx="4" fill="#a8683c"/></g>`;
  return `${sky('#6fc3f0', '#ffe9d2')}${glow(320, 90, 22)}${cloud(70, 120, 0.9)}${cloud(320, 200, 1.1)}${cloud(110, 290, 1.2)}${ridge(random, 390, 60, '#7fb59a')}
${balloon(196, 170, 1.25, pick(random, ['#ff5a7d', '#ff8a4c']))}${balloon(86, 220, 0.5, '#7b8cf5')}${balloon(318, 280, 0.62, '#ffc94d')}`;
}

function stage(random: () => number) {
  return `${sky('#2a1450', '#7a2f8c', '#ff6f9c')}${times(5, (i) => `<path d="M${40 + i * 80} -10L${-30 + i * 90 + random() * 60} 400H${70 + i * 90 + random() * 60}Z" fill="${pick(random, ['#ffd166', '#ff9fd0', '#8fc8ff'])}" opacity=".16"/>`)}
${times(30, () => `<circle cx="${random() * 400}" cy="${random() * 330}" r="${2 + random() * 5}" fill="#fff" opacity="${0.15 + random() * 0.4}"/>`)}<ellipse cx="200" cy="366" rx="190" ry="46" fill="#fff" opacity=".18"/>
<g transform="translate(200 196)rotate(24)"><rect x="-17" y="10" width="34" height="150" rx="14" fill="#3a2a55"/><rect x="-24" y="-6" width="48" height="26" rx="9" fill="#ffd166"/><circle cy="-48" r="48" fill="#d8dcf0"/><g stroke="#8f96b8" stroke-width="3" fill="none"><path d="M-46-48H46M-40-72H40M-40-24H40M0-96V0M-24-90V-6M24-90V-6"/></g><circle cx="-16" cy="-66" r="12" fill="#fff" opacity=".6"/></g>
<g fill="#ffe08a"><path d="M96 110v54a14 11 0 1 1-8-10V100l48-12v54a14 11 0 1 1-8-10V104Z"/><path d="M306 226v40a11 9 0 1 1-6-8v-40Z"/></g>`;
}

function snow(random: () => number) {
  return `${sky('#7fb0e8', '#e9f4ff')}${glow(100, 90, 20, '#ffffff')}<path d="M-20 300L120 120 190 210 270 90 420 300Z" fill="#8fa8d8"/><path d="M120 120L80 172 108 160 126 178 146 154ZM270 90L220 164 252 148 276 172 300 144 322 162Z" fill="#fff"/>
${times(9, (i) => `<path transform="translate(${i * 50} ${296 + random() * 14})scale(${0.7 + random() * 0.4})" d="M0-80L26-36H-26ZM0-54L34 0H-34Z" fill="${mix('#4f7f9c', '#ffffff', random() * 0.4)}"/>`)}<path d="M0 296Q100 270 210 296T400 284V400H0Z" fill="#fff"/>
<g transform="translate(204 322)"><ellipse cy="50" rx="62" ry="8" fill="#b9cdea" opacity=".6"/><circle r="48" fill="#fff" stroke="#d3e2f5" stroke-width="3"/><circle cy="-64" r="34" fill="#fff" stroke="#d3e2f5" stroke-width="3"/><path d="M-30-42Q0-26 30-42L32-32Q0-16-32-32ZM14-34L26 2 12 4 6-30Z" fill="#ff5a6f"/><circle cx="-11" cy="-70" r="4" fill="#2a2430"/><circle cx="11" cy="-70" r="4" fill="#2a2430"/><path d="M0-64L24-58 0-56Z" fill="#ff9a3c"/><path d="M-34-92H34V-86H-34ZM-22-118H22V-90H-22Z" fill="#3a3450"/></g>
${times(50, () => `<circle cx="${random() * 400}" cy="${random() * 400}" r="${1.5 + random() * 2.5}" fill="#fff" opacity=".9"/>`)}`;
}

function lanterns(random: () => number) {
  // The strings end at the edge: resvg dies of long ones when the scene is part of another picture.
  const lantern = (x: number, y: number, size: number) =>
    `<g transform="translate(${x} ${y})scale(${size})"><path d="M0 ${-y / size}V-44" stroke="#ffd27a" stroke-width="2"/><circle r="74" fill="#ff7a3c" opacity=".18"/><ellipse rx="48" ry="38" fill="#f2402f"/><ellipse rx="28" ry="38" fill="#ff6a45"/><ellipse rx="10" ry="38" fill="#ff9a63"/><rect x="-20" y="-44" width="40" height="9" rx="3" fill="#ffc94d"/><rect x="-20" y="35" width="40" height="9" rx="3" fill="#ffc94d"/><path d="M-8 44V76M0 44V84M8 44V76" stroke="#ffc94d" stroke-width="3"/></g>`;
  return `${sky('#1b1a4a', '#6a2a5c', '#c8452f')}${glow(290, 100, 34, '#fff0c0')}${times(24, () => `<circle cx="${random() * 400}" cy="${random() * 400}" r="${1 + random() * 2}" fill="#ffe08a" opacity="${0.4 + random() * 0.5}"/>`)}
<path d="M0 336Q40 306 90 310L200 268 310 310Q360 306 400 336V400H0Z" fill="#2a1436"/><path d="M60 330H340V400H60Z" fill="#3a1a40"/>${times(7, (i) => `<rect x="${82 + i * 35}" y="344" width="24" height="34" fill="#ffc46b" opacity=".85"/>`)}
${lantern(110, 150, 0.9)}${lantern(206, 206, 1.1)}${lantern(320, 220, 0.66)}`;
}

function peak(random: () => number) {
  const [high, low, sun, rock] = pick(random, [
    ['#6f8fe8', '#ffd3b8', '#fff0c9', '#8a8fc8'],
    ['#56b2ee', '#e4f6ff', '#ffffff', '#7f9fcf'],
    ['#6a5ab8', '#ffac98', '#ffe3b0', '#8673b4'],
  ] as const);
  return `${sky(high, low)}${glow(96, 116, 24, sun)}${ridge(random, 300, 120, mix(rock, low, 0.55))}
<path d="M20 400L206 92Q214 80 222 92L410 400Z" fill="${rock}"/><path d="M214 84L410 400H250L226 300 250 214Z" fill="#2c3460" opacity=".16"/>
<path d="M206 92Q214 80 222 92L282 190 258 178 240 204 216 172 190 206 172 180 144 196Z" fill="#fff"/><path d="M214 84L222 92 282 190 258 178 240 204 222 180Z" fill="${mix(rock, '#ffffff', 0.7)}"/>
${times(7, (i) => cloud(i * 70 - 10, 350 + random() * 30, 1.3 + random() * 0.5, 0.75))}<path d="M0 372H400V400H0Z" fill="#fff" opacity=".75"/>`;
}

function waterfall(random: () => number) {
  const bush = (x: number, y: number, r: number) =>
    `<g transform="translate(${x} ${y})scale(${r})" fill="${pick(random, ['#5fae7a', '#7fc48a', '#4f9a74'])}"><circle r="1"/><circle cx=".9" cy=".3" r=".8"/><circle cx="-.9" cy=".3" r=".8"/></g>`;
  return `${sky('#7cc8ee', '#eefaff')}${cloud(80, 60, 0.8)}${cloud(320, 50, 0.7)}<defs>${linear('cliff', ['#9c8fb0', '#6b6290'])}${linear('fall', ['#ffffff', '#bfe8fa'])}${linear('pool', ['#7fd3ee', '#3d9fcc'])}</defs>
<path d="M0 110Q80 84 140 112H262Q330 80 400 116V400H0Z" fill="url(#cliff)"/><path d="M140 108H262L278 336H122Z" fill="url(#fall)"/>
${times(9, () => `<rect x="${140 + random() * 112}" y="${120 + random() * 90}" width="5" height="${50 + random() * 70}" rx="2.5" fill="#8fd0ec" opacity=".6"/>`)}
<path d="M0 326Q200 300 400 326V400H0Z" fill="url(#pool)"/>${times(9, (i) => `<circle cx="${116 + i * 21}" cy="${326 + random() * 12}" r="${16 + random() * 10}" fill="#fff" opacity=".75"/>`)}
${times(5, (i) => bush(10 + i * 28, 106 + random() * 14, 22))}${times(5, (i) => bush(284 + i * 28, 104 + random() * 14, 22))}${bush(40, 334, 34)}${bush(366, 336, 38)}`;
}

/** Hills in the sun, with something on the nearest one. */
function country(random: () => number, ground: string) {
  const [high, low, far, near] = pick(random, [
    ['#6fc3f0', '#eefaff', '#a9d9a4', '#86c785'],
    ['#8fb0f4', '#ffe9dc', '#c3d69a', '#9cc47e'],
    ['#7cc8ee', '#fff6dc', '#f3cf8a', '#e5ae6a'],
  ] as const);
  const tree = (x: number, y: number, size: number) =>
    `<g transform="translate(${x} ${y})scale(${size})"><path d="M-4-10H4V22H-4Z" fill="#9a6a4c"/><circle cy="-28" r="26" fill="${mix(near, '#3f7f6a', 0.35)}"/><circle cx="-8" cy="-36" r="12" fill="#fff" opacity=".18"/></g>`;
  return `${sky(high, low)}${glow(310, 84, 22)}${cloud(90 + random() * 60, 80, 0.9)}${cloud(250, 130, 0.6)}${ridge(random, 250, 100, mix(high, low, 0.5))}
<path d="M0 252Q100 200 220 240T400 216V400H0Z" fill="${far}"/>${tree(70, 232, 0.6)}${tree(104, 226, 0.45)}${tree(330, 224, 0.6)}
<path d="M0 300Q120 232 260 272T400 262V400H0Z" fill="${near}"/>${ground}${tree(44, 300, 1)}${tree(350, 290, 1.15)}`;
}

/** Comes nearer over the hill, and gets wider. */
const way = (colour: string, width = 1, opacity = 1) =>
  `<path transform="translate(${200 * (1 - width)} 0)scale(${width} 1)" d="M110 400C100 344 226 340 218 308 212 288 184 280 196 256H204C198 276 244 284 250 308 258 346 206 350 234 400Z" fill="${colour}" opacity="${opacity}"/>`;

const dandelion = (x: number, y: number, size: number) =>
  `<g transform="translate(${x} ${y})scale(${size})"><path d="M0 0Q6 50 0 100" stroke="#5f9a68" stroke-width="4" fill="none"/><circle r="26" fill="#fff" opacity=".55"/>${times(12, (i) => `<path transform="rotate(${i * 30})" d="M0 0V-24M-4-26L0-22 4-26" stroke="#fff" stroke-width="2" fill="none"/>`)}<circle r="5" fill="#c9a06a"/></g>`;
