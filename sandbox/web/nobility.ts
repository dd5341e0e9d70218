/*
 * Builds the page that sells ranks, and adds a script for hiding to the members' page. The ranks
 * are written into the markup once, when the module loads, and the script in the page then asks
 * the app for the user's rank and redraws the buttons from the answer. Its `held` is the one piece
 * of state: it decides both what a button says and whether a click is sent as a renewal.
 * `nobilityPageAt` chooses between the two pages by the start of the path.
 */
import { rowsOf } from '../world/table';
import { featureOf } from './features';
import { BACK, type WebPage } from './layout';

/**
 * The first cell goes into `data-noble` and comes back through `Number`, so it has to equal the
 * number the app sends as `noble`. It can't be 0, because the click handler takes 0, like the NaN
 * of a click beside the buttons, for no rank.
 */
const RANKS = rowsOf(`
1  | shield         | 骑士 | 3项特权
2  | sports-medal   | 子爵 | 5项特权
4  | military-medal | 伯爵 | 7项特权
8  | gem-stone      | 侯爵 | 9项特权
16 | trophy         | 公爵 | 10项特权
32 | crown          | 国王 | 11项特权`);

/** Sells the ranks of the nobility. It learns from the app which one the user holds, and when that changes. */
const ranksPage: WebPage = {
  title: '荣耀贵族',
  accent: '#b9793a',
  content: `<style>
.rank{display:flex;align-items:center;gap:14px}.rank img{width:52px;height:52px}.rank div{flex:1}.rank h2{margin:0}
.rank button{height:30px;padding:0 14px;font-size:12px;line-height:30px;color:#7a4312;background:linear-gradient(90deg,#ffe9b0,#ffc861)}
</style>
<header>${BACK}
<div><h1>荣耀贵族</h1><p id="own">爵位越高，特权越多</p></div><img src="/sandbox/icon/crown.png" alt=""></header>
<main>${RANKS.map(
    ([noble, icon, name, about]) => `<section class="rank"><img src="/sandbox/icon/${icon}.png" alt="">
<div><h2>${name}</h2><p>${about}</p></div><button data-noble="${noble}" data-name="${name}">开通${name}</button></section>`,
  ).join('')}</main>
<script>
let held = 0;
const tell = (message, data) => QVBridge.postMessage(JSON.stringify({ message, data }));
const show = (noble) => {
  held = noble;
  document.querySelectorAll('[data-noble]').forEach((button) => {
    const isHeld = Number(button.dataset.noble) === held;
    button.textContent = (isHeld ? '续费' : '开通') + button.dataset.name;
    if (isHeld) own.textContent = '你是尊贵的' + button.dataset.name;
  });
};
window.receiveMessage = ({ type, data }) => {
  if (type === 'get_self_info') show(data.user?.noble_info?.noble ?? 0);
  if (type === 'refresh_nobility_data') show(data.noble);
};
onclick = ({ target }) => {
  const nobility = Number(target.dataset.noble);
  if (nobility) tell('show_nobility_charge', { nobility, nobility_status: nobility === held ? 1 : 0 });
};
tell('get_self_info');
</script>`,
};

/** The address of the members' page ends like this. On that page users can hide from rankings of guards. */
const hiding = `<script>
if (location.hash.startsWith('#setup-guard')) {
  const tell = (message, data) => QVBridge.postMessage(JSON.stringify({ message, data }));
  document.querySelector('h1').textContent = '隐身守护';
  document.querySelector('header p').textContent = '守护TA，不留姓名';
  document.querySelector('section p').textContent = '打开后，你在所有守护榜上都是神秘守护，只有你认得出自己。';
  const button = document.querySelector('main button');
  const show = (isHidden) => {
    button.textContent = isHidden ? '关闭隐身' : '打开隐身';
    const api_data = { hide_guard: isHidden ? 0 : 1 };
    button.onclick = () => tell('h5_request_action', { api_name: '/api/noble/hide', api_method: 'post', api_data });
  };
  show(false);
  window.receiveMessage = ({ type, data }) => {
    if (type === 'get_self_info') show(data.user?.hide_info?.hide_guard === 1);
    if (type === 'refresh_h5_data' && data.dm_error === 0) show(data.api_data.hide_guard === 1);
  };
  tell('get_self_info');
}
</script>`;

/** Two folders have the same name. */
export function nobilityPageAt(path: string): WebPage | undefined {
  if (path.startsWith('/innerapp-2020/vip/')) return ranksPage;
  const members = path.startsWith('/innerapp/vip/') ? featureOf('vip') : undefined;
  // A new object is made, so the one from `featureOf` keeps its content. The script comes last
  // because it changes the heading and button at once, and these must be parsed by then. It has to
  // look at the hash itself: browsers don't send that part of an address to a server.
  return members && { ...members, content: members.content + hiding };
}
