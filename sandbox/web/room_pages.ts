/*
 * Builds three small pages for rooms: a floating button, a row of offers that turns, and a strip
 * of gifts. Their markup is made once, when the module loads, and each begins with the same style,
 * which clears the background and takes the usual look from buttons. A tap is handed to the app
 * through the attributes that `say` makes. The last two also listen for messages from the app, to
 * turn the row or to show another user's gifts, and `roomPageOf` finds a page by its name.
 */
import { say, type WebPage } from './layout';

/**
 * Comes first in each page, so that the page's own rules can override it, as they do for the
 * height of buttons. The full height of `html` and `body` is needed too: heights in percent
 * further down are measured against it.
 */
const STYLE = `<style>
html,body{height:100%;overflow:hidden}body{min-height:0;background:none;user-select:none}
button{display:block;height:auto;padding:0;border-radius:0;line-height:1.3;background:none}img{display:block}
</style>`;

/**
 * The `&` isn't escaped, so `height` belongs to the outer address and not to the page named within
 * it.
 */
const openWeek = say('router_push_uri', {
  jump_uri: 'quelvar://com.tesmar.morva/room/embed_page?embed_page_url=HERE/innerapp/heart_week&height=420',
});

/** Floats over a room, 60 by 60. */
const mini = `${STYLE}<style>
button{position:relative;width:100%;height:100%}img{width:66%;margin:0 auto;filter:drop-shadow(0 3px 5px rgba(40,0,40,.35))}
span{position:absolute;left:4px;right:4px;bottom:2px;border-radius:9px;font-size:11px;line-height:18px;
  background:linear-gradient(90deg,#ff7aa2,#df2464)}
</style><button aria-label="心动周" ${openWeek}><img src="/sandbox/icon/two-hearts.png" alt=""><span>心动周</span></button>`;

/**
 * Picture, title and the two colours of the label. The script counts the buttons, so a new row
 * here needs no change there. Adding `count` before the remainder keeps `at` from going below 0:
 * one step back from 0 gives (0 - 1 + 3) % 3 = 2, a shift of -200%. Each turn also restarts the
 * timer, so an offer reached by a finger stays for its full three seconds.
 */
const pendants = [
  ['two-hearts', '双倍心动', '#ff7aa2,#df2464'],
  ['trophy', '今日榜单', '#ffb057,#ff7a45'],
  ['wrapped-gift', '新人福袋', '#a58bff,#7a6cff'],
];

/** The offers of a room, one at a time. They turn by themselves, and with fingers. */
const turning = `${STYLE}<style>
main{display:flex;height:100%;padding:0;transition:transform .3s ease}button{flex:0 0 100%;height:100%}
img{width:72%;margin:0 auto 2px}span{display:block;margin:0 2px;border-radius:9px;font-size:11px;line-height:18px}
</style><main>${pendants
  .map(
    ([icon, title, colours]) =>
      `<button aria-label="${title}" ${openWeek}><img src="/sandbox/icon/${icon}.png" alt=""><span style="background:linear-gradient(90deg,${colours})">${title}</span></button>`,
  )
  .join('')}</main><script>
const row = document.querySelector('main'), count = row.children.length;
let at = 0, timer;
function turn(by) {
  at = (at + by + count) % count;
  row.style.transform = 'translateX(' + -100 * at + '%)';
  clearInterval(timer);
  timer = setInterval(turn, 3000, 1);
}
turn(0);
window.receiveMessage = ({ type, data }) => type === 'change_webview_carousel_data' && turn(data.type === 1 ? -1 : 1);
</script>`;

/**
 * The position counts in the rule for lit pictures, `(id + i * 5) % 7 < 4`, so another order
 * lights other gifts. For id 3 the remainders are 3, 1, 6, 4, 2 and 0, which lights four of six.
 * Without `toUid` the id counts as 0.
 */
const gifts = ['rose', 'wrapped-gift', 'ring', 'crown', 'gem-stone', 'birthday-cake'];

/** The gifts that a user has received, on a strip 83 high. Which of them are lit depends on the user's id. */
const wall = `${STYLE}<style>
button{display:flex;align-items:center;gap:2.4vw;width:calc(100% - 24px);height:calc(100% - 10px);margin:0 12px;padding:0 14px;border-radius:16px;text-align:left;
  background:linear-gradient(90deg,#5a3a9c,#a3437f)}
div{flex:1;font-size:14px;white-space:nowrap}small{display:block;margin-top:3px;font-weight:400;font-size:12px;opacity:.8}
img{flex:0 1 30px;min-width:0;filter:grayscale(1) opacity(.35)}img.lit{filter:none}
</style><button ${say('show_gift_wrap', { gift_type: 0 })}><div>礼物墙<small></small></div>${gifts
  .map((gift) => `<img src="/sandbox/icon/${gift}.png" alt="">`)
  .join('')}</button><script>
const show = (id) => {
  const pictures = [...document.querySelectorAll('img')];
  pictures.forEach((picture, i) => picture.classList.toggle('lit', (Number(id) + i * 5) % 7 < 4));
  document.querySelector('small').textContent = '已点亮 ' + document.querySelectorAll('.lit').length + '/' + pictures.length;
};
show(new URLSearchParams(location.search).get('toUid'));
window.receiveMessage = ({ type, data }) => type === 'refresh_mini_webview_data' && data.toUid && show(data.toUid);
</script>`;

/**
 * These are handed out as they stand, without the helpers that the user's own pages get, so each
 * script here brings what it needs.
 */
const pages: Record<string, WebPage> = {
  'room-mini': { title: '心动周', content: mini },
  'room-pendants': { title: '活动', content: turning },
  'user-gifts': { title: '礼物墙', content: wall },
};

/** Small pages that lie within rooms. */
export const roomPageOf = (name: string): WebPage | undefined => pages[name];
