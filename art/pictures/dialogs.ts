import { linear, radial, times } from '../drawing';
import { disc, type Pictures, picture, star, text, thing } from '../picture';

/** The head of a dialog that says what two people can do once they are close. */
const head = (main: string, beside: string) =>
  picture(
    320,
    176,
    `<defs>${linear('light', ['#ffd9e6', '#f1e4ff', '#ffffff'])}${radial('warm', ['#ff7aa2/.45', '#ff7aa2/0'])}${radial('cool', ['#8f7bff/.35', '#8f7bff/0'])}${radial('shade', ['#8a6aa8/.35', '#8a6aa8/0'])}</defs>
<rect width="320" height="176" fill="url(#light)"/><circle cx="250" cy="20" r="120" fill="url(#cool)"/><circle cx="60" cy="20" r="130" fill="url(#warm)"/>
${disc(160, 88, 62, '#ffffff', 0.45)}${disc(160, 88, 48, '#ffffff', 0.6)}<ellipse cx="160" cy="138" rx="40" ry="7" fill="url(#shade)"/>
${thing(main, 84, 118, 46)}${thing(beside, 36, 196, 30)}${thing('two-hearts', 28, 84, 84)}
${star(72, 52, 8, '#ffffff')}${star(252, 96, 6, '#ffffff')}${star(238, 126, 4, '#ff9fbd')}${star(100, 132, 4.5, '#c3aeff')}`,
    2,
  );

/** The head of a card, with clouds at its lower edge. */
const clouds = (colours: [string, string], inside: string) =>
  picture(
    290,
    130,
    `<defs>${linear('sky', colours, [1, 0.7])}${linear('trail', ['#ffffff/.7', '#ffffff/0'], [-1, 1])}</defs>
<rect width="290" height="130" fill="url(#sky)"/>${disc(40, 18, 60, '#ffffff', 0.12)}${disc(262, 96, 74, '#ffffff', 0.12)}${inside}
${star(70, 40, 7, '#ffffff')}${star(232, 34, 8, '#fff3b8')}${star(214, 88, 4.5, '#ffffff')}${star(96, 74, 4, '#fff3b8')}
<path d="M0 130V112C20 100 40 104 54 112 74 94 108 100 118 114 140 102 170 102 184 114 204 98 232 100 244 112 262 104 280 106 290 114V130Z" fill="#ffffff"/>`,
    2,
  );

export const dialogs: Pictures = {
  update_header: clouds(
    ['#ff9ab8', '#b59bff'],
    `<path d="M128 92L150 74 96 130H70Z" fill="url(#trail)"/>${thing('rocket', 78, 118, 18)}`,
  ),
  location_guide_header: clouds(
    ['#8fd0ff', '#9d9bff'],
    `${thing('world-map', 96, 97, 12)}${thing('round-pushpin', 46, 122, 20)}`,
  ),
  invite_become_head: clouds(
    ['#ff8fb4', '#ffb07a'],
    `${thing('studio-microphone', 84, 103, 16)}${thing('coin', 34, 176, 62)}${thing('two-hearts', 30, 82, 22)}`,
  ),
  add_friend_voice_bg: head('studio-microphone', 'musical-notes'),
  add_friend_image_bg: head('camera-with-flash', 'sparkles'),

  /** Red packets for the hosts of a new year's rooms: the amount stands above, who gave for it on the paper. */
  new_year_dialog_bg: picture(
    375,
    436,
    `<defs>${linear('card', ['#f5324f', '#d3163f', '#a90d35'], [0.4, 1])}${linear('edge', ['#ffe9a8', '#ffc24d', '#ffe9a8'])}${radial('glow', ['#ffdf8f/.55', '#ffdf8f/0'])}${linear('paper', ['#fff8ec', '#ffffff'], [0, 1])}<clipPath id="shape"><rect x="20" y="8" width="335" height="420" rx="26"/></clipPath></defs>
<rect x="20" y="8" width="335" height="420" rx="26" fill="url(#card)"/>
<g clip-path="url(#shape)"><circle cx="187" cy="96" r="170" fill="url(#glow)"/>
${times(18, (i) => `<path transform="rotate(${i * 20} 187 110)" d="M187 110L174-330H200Z" fill="#fff" opacity=".045"/>`)}
${disc(20, 400, 70, '#ffffff', 0.06)}${disc(350, 430, 90, '#ffffff', 0.06)}</g>
<rect x="24" y="12" width="327" height="412" rx="22" fill="none" stroke="url(#edge)" stroke-width="1.5" opacity=".7"/>
${thing('red-paper-lantern', 46, 34, 6)}${thing('red-paper-lantern', 46, 295, 6)}
${star(104, 34, 5, '#fff3b8')}${star(272, 34, 5, '#fff3b8')}${star(122, 72, 3.5, '#ffffff')}${star(256, 70, 3.5, '#ffffff')}
<rect x="38" y="174" width="299" height="140" rx="16" fill="url(#paper)"/>`,
    2,
  ),
  new_year_dialog_btn: picture(
    201,
    63,
    `<defs>${linear('gold', ['#fff3c4', '#ffcf57'], [0, 1])}${linear('shine', ['#ffffff/.8', '#ffffff/0'], [0, 1])}</defs><rect x="4" y="9" width="193" height="48" rx="24" fill="#7d0826" fill-opacity=".45"/><rect x="4" y="5" width="193" height="48" rx="24" fill="url(#gold)"/><rect x="10" y="8" width="181" height="20" rx="10" fill="url(#shine)"/>${text('开心收下', 100.5, 36, 19, '#b3123a')}`,
  ),
  new_year_icon_first: picture(24, 24, thing('1st-place-medal', 24)),
  new_year_icon_second: picture(24, 24, thing('2nd-place-medal', 24)),
  new_year_icon_third: picture(24, 24, thing('3rd-place-medal', 24)),

  /** Its words and things stand on it: what it holds, and what it costs. */
  first_pay_dialog_bg: picture(
    310,
    456,
    `<defs>${linear('card', ['#ff4f86', '#ff6f72', '#ffa65e'], [0.5, 1])}${radial('glow', ['#fff3c4/.9', '#ffd98a/.35', '#ffd98a/0'])}<clipPath id="shape"><rect width="310" height="456" rx="20"/></clipPath></defs>
<g clip-path="url(#shape)"><rect width="310" height="456" fill="url(#card)"/>
${times(16, (i) => `<path transform="rotate(${i * 22.5} 155 74)" d="M155 74L142-220H168Z" fill="#fff" opacity=".07"/>`)}
<circle cx="155" cy="74" r="104" fill="url(#glow)"/></g>
${thing('wrapped-gift', 84, 113, 22)}${thing('rose', 38, 66, 52)}${thing('gem-stone', 34, 208, 50)}${thing('sparkles', 24, 88, 20)}${star(214, 30, 6, '#ffffff')}${star(60, 38, 4, '#fff3b8')}${star(250, 78, 4, '#ffffff')}`,
    2,
  ),
  first_pay_success: picture(
    120,
    96,
    `<defs>${radial('glow', ['#ffd0de/.9', '#ffd0de/0'])}</defs><circle cx="60" cy="48" r="48" fill="url(#glow)"/>${thing('party-popper', 72, 24, 12)}${star(18, 30, 5, '#ffb638')}${star(104, 24, 6, '#ff7aa2')}${star(100, 74, 4, '#b59bff')}`,
    2,
  ),

  /** Ends below the card: there lies the button that closes it. */
  first_charge_ad: picture(
    290,
    472,
    `<defs>${linear('card', ['#ff5f8f', '#ff7f6b', '#ffb45e'], [0.4, 1])}${radial('glow', ['#fff3c4/.95', '#ffd98a/.45', '#ffd98a/0'])}${linear('paper', ['#fffaf0', '#ffffff'])}<clipPath id="shape"><rect width="290" height="366" rx="16"/></clipPath></defs>
<g clip-path="url(#shape)"><rect width="290" height="366" fill="url(#card)"/>
${times(16, (i) => `<path transform="rotate(${i * 22.5} 145 172)" d="M145 172L133-120H157Z" fill="#fff" opacity=".07"/>`)}
<circle cx="145" cy="172" r="122" fill="url(#glow)"/></g>
${text('首充有礼', 145, 56, 32)}${text('第一次充值，好礼一起带走', 145, 82, 13, '#fff4e0', 500)}
${thing('wrapped-gift', 124, 83, 102)}${thing('gem-stone', 54, 36, 150)}${thing('rose', 50, 206, 138)}${thing('coin', 38, 196, 196)}${thing('sparkles', 30, 58, 108)}
<rect x="30" y="240" width="230" height="36" rx="18" fill="#fff" fill-opacity=".2"/>${text('新人专享 · 仅此一次', 145, 263, 13, '#ffffff', 500)}`,
    2,
  ),
  first_charge_ad_button: picture(
    228,
    52,
    `<defs>${linear('gold', ['#fff6cf', '#ffd25e'])}${linear('shine', ['#ffffff/.8', '#ffffff/0'])}</defs><rect y="3" width="228" height="49" rx="24.5" fill="#d9482f" fill-opacity=".35"/><rect width="228" height="48" rx="24" fill="url(#gold)"/><rect x="6" y="3" width="216" height="20" rx="10" fill="url(#shine)"/>${text('立即充值', 114, 31.5, 20, '#c2321f')}`,
    2,
  ),
};
