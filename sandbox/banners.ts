import { linear } from '../art/drawing';
import { type Picture, picture, thing } from '../art/picture';
import { rowsOf } from './world/table';

/** Name, title, a line below it, an object, the ground from left to right; then what a tap opens. */
const BANNERS = rowsOf(`
host  | 我要开播   | 有人在等你牵线       | studio-microphone | #ff4f7b | #b06bff | 3 | quelvar://com.tesmar.morva/open_room
heart | 心动周     | 这周的礼物，双倍心动 | two-hearts  | #ff7aa2 | #ffb36b | 0 | /sandbox/web/heart_week
lucky | 随缘相亲   | 点一下，遇见一个人   | four-leaf-clover | #7b66f6 | #ff8fc0 | 3 | quelvar://com.tesmar.morva/live_room/random/enter
match | 真心配对   | 先聊天，再看见彼此   | speech-balloon | #ff7aa2 | #8b6bff | 3 | quelvar://com.tesmar.morva/match_page`);

/** What the hall shows among its rooms: to matchmakers the first, to their guests the others. */
export const hallBanners = (isMatchmaker: boolean) =>
  (isMatchmaker ? BANNERS.slice(0, 1) : BANNERS.slice(1)).map(([name, title, , , , , type, url]) => ({
    pic_url: `/sandbox/banner/${name}.png`,
    jump_type: Number(type),
    jump_url: url,
    title,
    type: 0,
    go_back: 1,
  }));

/** What stands above the sheet that sells diamonds. */
export const smallBanners = () =>
  hallBanners(false)
    .slice(0, 1)
    .map((large) => ({ ...large, pic_url: large.pic_url.replace('.png', '-small.png') }));

export function banner(name: string): Picture {
  if (name === 'first-charge') return firstCharge();
  if (name in TAGS) return tag(name);
  if (name.endsWith('-small')) return smallBanner(name.slice(0, -'-small'.length));
  const [, title = '', line = '', object = '', from = '', to = ''] = BANNERS.find(([known]) => known === name) ?? [];
  const words = (text: string, y: number, size: number, weight: number, opacity = 1) =>
    `<text x="22" y="${y}" font-family="Noto Sans CJK SC" font-weight="${weight}" font-size="${size}" fill="#fff" fill-opacity="${opacity}">${text}</text>`;
  const body = `<defs>${linear('ground', [from, to], [1, 0.25])}</defs><rect width="351" height="82" fill="url(#ground)"/>
<circle cx="300" cy="10" r="74" fill="#fff" fill-opacity=".14"/><circle cx="238" cy="84" r="44" fill="#fff" fill-opacity=".1"/>
${words(title, 39, 21, 700)}${words(line, 60, 12, 400, 0.92)}${object && thing(object, 62, 268, 10)}`;
  return picture(351, 82, body);
}

function smallBanner(name: string): Picture {
  const [, title = '', , object = '', from = '', to = ''] = BANNERS.find(([known]) => known === name) ?? [];
  const body = `<defs>${linear('ground', [from, to], [1, 0.5])}</defs><rect width="115" height="55" fill="url(#ground)"/>
<circle cx="96" cy="8" r="34" fill="#fff" fill-opacity=".16"/>
<text x="10" y="33" font-family="Noto Sans CJK SC" font-size="16" font-weight="700" fill="#fff">${title}</text>${object && thing(object, 42, 67, 7)}`;
  return picture(115, 55, body);
}

/** At the corner of a plan for members. */
const TAGS: Record<string, string> = { 'vip-popular': '超值推荐', 'vip-best': '全年最低价' };

function tag(name: string): Picture {
  const body = `<defs>${linear('tag', ['#ff8a5c', '#ff3f74'], [1, 0])}</defs><path d="M15 0H64A12 12 0 0 1 64 24H0V15A15 15 0 0 1 15 0Z" fill="url(#tag)"/>
<text x="37" y="16.6" text-anchor="middle" font-family="Noto Sans CJK SC" font-size="12" font-weight="700" fill="#fff">${TAGS[name]}</text>`;
  return picture(111, 24, body);
}

/** The button lies where the app expects taps. */
function firstCharge(): Picture {
  const words = (text: string, y: number, size: number, colour: string, weight = 700) =>
    `<text x="187.5" y="${y}" text-anchor="middle" font-family="Noto Sans CJK SC" font-size="${size}" font-weight="${weight}" fill="${colour}">${text}</text>`;
  const body = `<defs>${linear('card', ['#fff4e6', '#ffd9e4'], [0, 1])}${linear('get', ['#ff7aa2', '#ff3f74'], [1, 0])}</defs>
<rect x="32" y="104" width="311" height="376" rx="24" fill="url(#card)"/>
<circle cx="187.5" cy="176" r="84" fill="#fff" fill-opacity=".55"/>${thing('wrapped-gift', 148, 113.5, 92)}
${words('首充有礼', 286, 30, '#d42a5c')}${words('6元得120钻石，送礼更有面子', 316, 14, '#8a5a6c', 400)}
<rect x="100" y="374" width="175" height="56" rx="28" fill="url(#get)"/>${words('立即领取', 409, 19, '#fff')}`;
  return picture(375, 480, body);
}
