import { linear, mix, radial, seeded, times } from '../art/drawing';
import { BUTTON, disc, INK, type Picture, picture, star, text, thing } from '../art/picture';

const CLOUDS =
  'M28 168C4 160 10 122 44 124 48 92 96 84 112 108 134 78 190 78 206 106 228 82 282 88 288 120 330 112 352 158 322 170Z';

/** Red envelopes fall out of the clouds behind the words. */
function rain(): Picture {
  const random = seeded('rain');
  const falling = times(9, (i) => thing('red-envelope', 26 + random() * 18, 20 + i * 36, 6 + random() * 70));
  return picture(
    375,
    438,
    `<defs>${linear('red', ['#ff5f5f', '#f5324f', '#c9123f'])}${linear('cloud', ['#fff6e0', '#ffd9a0'])}${radial('glow', ['#ffdf8f/.6', '#ffdf8f/0'])}</defs>
${falling}<path d="${CLOUDS}" fill="url(#cloud)"/><rect x="22" y="150" width="331" height="232" rx="26" fill="url(#red)"/><circle cx="187" cy="190" r="130" fill="url(#glow)"/>
<path d="M22 190Q187 122 353 190V176A26 26 0 0 0 327 150H48A26 26 0 0 0 22 176Z" fill="#fff" fill-opacity=".08"/>${thing('coin', 40, 40, 128)}${thing('coin', 32, 300, 134)}${star(76, 210, 5, '#fff3b8')}${star(306, 206, 5, '#fff3b8')}`,
    2,
  );
}

/** An open packet: what it holds stands on the paper. */
const result = () =>
  picture(
    375,
    442,
    `<defs>${linear('red', ['#ff5f5f', '#f5324f', '#c9123f'])}${linear('paper', ['#fffdf4', '#ffe9c0'])}${radial('glow', ['#ffcf6a/.5', '#ffcf6a/0'])}</defs><circle cx="187" cy="150" r="186" fill="url(#glow)"/>
<rect x="38" y="120" width="299" height="310" rx="26" fill="#c9123f"/><rect x="56" y="42" width="263" height="220" rx="18" fill="url(#paper)"/>
<path d="M38 210Q187 300 337 210V404A26 26 0 0 1 311 430H64A26 26 0 0 1 38 404Z" fill="url(#red)"/>${thing('coin', 52, 161, 214)}${thing('party-popper', 40, 40, 26)}${star(330, 60, 7, '#ffffff')}`,
    2,
  );

/** What newcomers can earn, above a button. */
const tasks = () =>
  picture(
    330.5,
    371,
    `<defs>${linear('card', ['#ffb3c9', '#ffe4ec', '#ffffff'])}${linear('button', BUTTON, [1, 0])}</defs><rect width="330.500" height="371" rx="24" fill="url(#card)"/>
${text('新人福利到账', 165, 56, 26, '#2b1a33')}${text('完成任务，领取钻石和上麦卡', 165, 84, 13, '#6d5f78', 400)}${thing('wrapped-gift', 130, 100, 104)}${thing('gem-stone', 46, 54, 170)}${thing('coin', 46, 232, 168)}${star(70, 130, 6, '#ffffff')}${star(262, 130, 6, '#ffb347')}
<rect x="45" y="296" width="240" height="48" rx="24" fill="url(#button)"/>${text('去看看', 165, 326, 17)}`,
    2,
  );

/** How something works, step by step; below a large picture of it, it lies on the page's own ground. */
function steps(title: string, rows: [thing: string, head: string, words: string][], hero?: string): Picture {
  const top = hero ? 170 : 0;
  const height = top + 96 + rows.length * 92;
  const row = ([name, head, words]: (typeof rows)[number], i: number) => {
    const y = top + 76 + i * 92;
    return `<rect x="16" y="${y}" width="343" height="80" rx="14" fill="#fff"/>${thing(name, 44, 32, y + 18)}
<g text-anchor="start"><text x="92" y="${y + 35}" font-family="Noto Sans CJK SC" font-weight="700" font-size="15" fill="#2b1a33">${i + 1}. ${head}</text><text x="92" y="${y + 58}" font-family="Noto Sans CJK SC" font-size="12.500" fill="#6d5f78">${words}</text></g>`;
  };
  const ground = `<defs>${linear('ground', ['#ffe4ee', '#f1e6ff'])}</defs><rect width="375" height="${height}" fill="url(#ground)"/>`;
  return picture(
    375,
    height,
    `${hero ? `<circle cx="187" cy="112" r="76" fill="#fff" fill-opacity=".7"/>${thing(hero, 108, 133, 58)}${star(92, 70, 8, '#ffb3c9')}${star(288, 148, 7, '#c3aeff')}${star(276, 58, 5, '#ffd08a')}` : ground}
${text(title, 187, top + 46, 20, '#d9326b')}${rows.map(row).join('')}`,
    2,
  );
}
const songs = () =>
  steps('点歌厅怎么玩', [
    ['microphone', '选歌手', '点开“我要点歌”，选一位麦上的歌手'],
    ['musical-notes', '选歌曲', '从歌单里挑一首，也可以让TA随便唱'],
    ['wrapped-gift', '送礼点歌', '送出不低于点歌礼物的礼物，歌曲进入歌单'],
    ['rocket', '插队', '累计到插队价格，喜欢的歌就能早点唱'],
    ['clapping-hands', '听歌', '房主开始后，一起听，喜欢就打赏'],
  ]);
const supervision = () =>
  steps(
    '遇到问题，督导都在',
    [
      ['light-bulb', '问题解答', '平台遇到任何问题，督导帮你及时解答'],
      ['wrapped-gift', '资源福利', '有资源和福利时，督导第一时间通知'],
      ['shield', '督导维权', '平台遭遇不公平事件，督导帮你维权'],
    ],
    'headphone',
  );
const jumps = () =>
  steps('插队说明', [
    ['gem-stone', '基础价格', '每次重置后，插队从这个价格开始'],
    ['bullseye', '固定价', '付满价格的歌排到前面，先付先唱'],
    ['chart-increasing', '递增价', '每次插队成功，下一次的价格更高'],
  ]);

const BAG = `<defs>${linear('night', ['#ff5d86', '#ff9ab8', '#ffe1ea', '#ffffff'])}${radial('glow', ['#fff3c9/.9', '#fff3c9/0'])}${linear('hem', ['#ffe9ae', '#ffb93f'], [1, 0])}</defs>`;

/** Behind what is in a bag of gifts. It is drawn out as far as its card needs. */
const bag = () =>
  picture(
    320,
    480,
    `${BAG}<rect width="320" height="480" rx="20" fill="url(#night)"/><ellipse cx="160" cy="40" rx="170" ry="120" fill="url(#glow)"/>
${times(14, (i) => `<path transform="rotate(${i * 13 - 84} 160 0)" d="M160 0L148 260H172Z" fill="#fff" opacity=".07"/>`)}${star(34, 66, 6, '#fff3b8')}${star(288, 58, 7, '#ffffff')}${star(270, 128, 4, '#fff3b8')}${star(46, 140, 4.5, '#ffffff')}
<rect x="10" y="10" width="300" height="460" rx="14" fill="none" stroke="#fff" stroke-opacity=".5" stroke-width="1.500"/>`,
    2,
  );

const bagTitle = () => picture(120, 26, text('新人专享礼包', 60, 20, 18, '#8f0a30', 900));
const bagButton = () =>
  picture(
    260,
    50,
    `<defs>${linear('red', ['#ff6a8e', '#f5204f'], [0.4, 1])}${linear('shine', ['#ffffff/.45', '#ffffff/0'])}</defs><rect width="260" height="50" rx="25" fill="url(#red)"/><rect x="8" y="3" width="244" height="21" rx="10.500" fill="url(#shine)"/>`,
  );
const bagTag = () =>
  picture(
    90,
    36,
    `<defs>${linear('tag', ['#ffb347', '#ff7a3c'], [1, 0.4])}</defs><path d="M15 1H75A14 14 0 0 1 75 29H34L25 36V29H15A14 14 0 0 1 15 1Z" fill="url(#tag)"/>`,
  );

/** It is bought: above a button, what came out of it. */
const bought = () =>
  picture(
    320,
    460,
    `${BAG}<rect width="320" height="460" rx="24" fill="url(#night)"/><circle cx="160" cy="190" r="150" fill="url(#glow)"/>${text('礼包已到账', 160, 62, 26, '#ffffff', 900)}${text('礼物、钻石和上麦卡都在等你用', 160, 90, 13, '#ffffff', 400)}
${thing('wrapped-gift', 150, 85, 116)}${thing('rose', 50, 40, 190)}${thing('gem-stone', 48, 234, 184)}${thing('party-popper', 40, 220, 112)}${star(66, 140, 7, '#fff3b8')}${star(262, 262, 6, '#ffb347')}${text('玫瑰可以现在就送给红娘', 160, 318, 13, '#6d5f78', 400)}
<rect x="40" y="394" width="240" height="48" rx="24" fill="#ff3f74"/>${text('开心收下', 160, 424, 17)}`,
    2,
  );

/** The privileges of certified users. */
const privilege = (object: string, words: string) => () =>
  picture(
    109,
    51,
    `<defs>${linear('ground', ['#fff0f4', '#ffe0ea'], [1, 1])}</defs><rect width="109" height="51" rx="12" fill="url(#ground)"/>${thing(object, 26, 10, 12.5)}${text(words, 71, 30, 13, '#2b1a33')}`,
  );

/** A still evening behind a room: nothing in it vies with the words before it. */
const evening = (colour: string) => () => {
  const random = seeded(colour);
  const [deep, light] = [mix(colour, '#120a1c', 0.45), mix(colour, '#ffffff', 0.12)];
  const hill = (y: number, height: number, tint: string) =>
    `<path d="M0 ${y}Q${60 + random() * 60} ${y - height} 190 ${y - height * 0.3}T375 ${y - height * 0.6}V812H0Z" fill="${tint}"/>`;
  return picture(
    375,
    812,
    `<defs>${linear('sky', [deep, colour, light])}${radial('moon', ['#ffe9d2/.34', '#ffe9d2/0'])}</defs><rect width="375" height="812" fill="url(#sky)"/>
<circle cx="290" cy="150" r="150" fill="url(#moon)"/>${disc(290, 150, 20, '#ffeedd', 0.5)}${times(26, () => disc(random() * 375, random() * 420, 0.6 + random(), '#ffffff', 0.15 + random() * 0.3))}
${hill(650, 90, mix(colour, '#120a1c', 0.2))}${hill(720, 70, mix(colour, '#120a1c', 0.38))}${hill(780, 40, mix(colour, '#120a1c', 0.55))}`,
    2,
  );
};

/** A paper out of a fortune cookie. */
const omen = () =>
  picture(
    375,
    400,
    `<defs>${linear('paper', ['#fff4f7', '#ffffff'])}${radial('glow', ['#ffb3c9/.55', '#ffb3c9/0'])}</defs><rect x="38" y="20" width="299" height="330" rx="24" fill="url(#paper)"/>
<circle cx="187" cy="116" r="110" fill="url(#glow)"/>${thing('fortune-cookie', 108, 133, 56)}${star(104, 82, 7, '#ffb3c9')}${star(280, 140, 6, '#ffd08a')}
${text('今日宜：先开口', 187, 222, 24, INK)}${text('一句你好，就是好故事的开头', 187, 254, 14, '#6d5f78', 400)}${text('桃花在西，去相亲房坐坐', 187, 278, 14, '#6d5f78', 400)}${text('收下好运', 187, 326, 15, '#df2464', 600)}`,
    2,
  );

const posters: Record<string, () => Picture> = {
  ...{ rain, result, tasks, songs, jumps, supervision, omen },
  'evening-1': evening('#3d455e'),
  'evening-2': evening('#4a3b5c'),
  'evening-3': evening('#2f4f4f'),
  'evening-4': evening('#5c3b3b'),
  ...{ bag, 'bag-title': bagTitle, 'bag-button': bagButton, 'bag-tag': bagTag, 'bag-bought': bought },
  'own-sign': privilege('shield', '专属标识'),
  'shown-first': privilege('sparkles', '优先展示'),
  'introduced-more': privilege('two-hearts', '更多推荐'),
};

/** Pictures that the server shows in dialogs of the app. */
export const poster = (name: string) => (posters[name] ?? tasks)();
