/*
 * Builds the pages about a user's gifts, level, membership and tasks, and two small games. Tables
 * of the world are written into the markup when the module loads; what belongs to one user is
 * fetched later by the script in the page, mostly through `ask` and `self`, and put into elements
 * that the script reaches by their ids. The strings aren't complete by themselves: `ownPageOf`
 * puts the common styles and helpers before them when a page is asked for.
 */
import { gifts } from '../world/gifts';
import { privileges } from '../world/levels';
import { rowsOf } from '../world/table';
import { TURN, WHEEL } from '../world/wheel';
import { BACK, say, type WebPage } from './layout';
import { ASKING, head, STYLE } from './parts';

/**
 * The arguments go into the markup unescaped, so they must be fit for HTML. `more` takes whole
 * attributes, such as `class="off" data-gift="7"`. The `small` element is there even without text,
 * and the gift wall's script relies on it to replace a price with a count.
 */
const tile = (icon: string, name: string, small = '', more = '') =>
  `<div ${more}><img src="${icon}" alt="">${name}<small>${small}</small></div>`;

/**
 * Stands inside the tag of a button, as attributes. The script of the gift wall hides that button
 * when the address names someone other than the user.
 */
const openHall = say('router_push_uri', { jump_uri: 'quelvar://com.tesmar.morva/index?primary_tab=live_dating' });
/**
 * The order here is the order of the tiles, and the length is the total in the heading and the
 * bar. A received gift that isn't in these lists has no tile and is skipped. The script counts lit
 * tiles, not entries of the answer, so the count can't pass the total. Without `guest_id` the
 * number is 0, and the user's own id is sent instead.
 */
const wall = [...gifts.all, ...gifts.vip, ...gifts.noble];

/** The gifts that a user has received; the address names the user, if it isn't one's own wall. */
const giftWall = `${head('礼物墙', '收到的心意都在发光', 'wrapped-gift', BACK)}
<main><section><h2 id="lit">已点亮 0/${wall.length}</h2><progress id="bar" max="${wall.length}" value="0"></progress></section>
<section class="tiles">${wall.map(({ id, icon, name, price }) => tile(icon, name, `${price}钻`, `class="off" data-gift="${id}"`)).join('')}</section>
<button class="wide" id="get" ${openHall}>去收礼</button></main><script>
const guest = Number(new URLSearchParams(location.search).get('guest_id'));
self().then(async ({ id }) => {
  get.hidden = guest && guest !== id;
  for (const { id: gift, num } of await ask('/api/gift/user/list', 'post', { user_id: guest || id })) {
    const tile = document.querySelector('[data-gift="' + gift + '"]');
    if (!tile) continue;
    tile.className = '';
    tile.querySelector('small').textContent = '×' + num;
  }
  bar.value = document.querySelectorAll('[data-gift]:not(.off)').length;
  lit.textContent = '已点亮 ' + bar.value + '/' + bar.max;
});
</script>`;

/**
 * The answer about another user is unwrapped to its `user`, so that both ways end in the same
 * shape and share the code that fills the page. The bar's maximum is the present value plus what
 * is missing: with 30 points and a `next_diff` of 70 it stands at 30 of 100. A `next_diff` of 0
 * means the highest level; then maximum and value are equal, the bar is full and no next level is
 * named.
 */
const level = `<style>
.level{display:flex;align-items:baseline;justify-content:space-between}.level b{font-weight:800;font-size:44px;line-height:1.1;color:var(--accent)}
.level span{color:#8d8798}.three{grid-template-columns:repeat(3,1fr)}
</style>${head('我的等级', '越活跃，特权越多', 'trophy', BACK)}
<main><section><div class="level"><b id="now">LV.–</b><span id="next"></span></div><progress id="bar" value="0"></progress><p id="missing">&nbsp;</p></section>
<section class="tiles three">${privileges.map(([name, icon]) => tile(`/sandbox/icon/${icon}.png`, name)).join('')}</section>
<section><h2>怎么升级</h2><p>每送出1钻的礼物，就长1点经验。等级越高，点亮的特权越多。</p></section></main><script>
const query = new URLSearchParams(location.search);
const isOther = query.get('type') === 'other';
if (isOther) document.querySelector('h1').textContent = 'TA的等级';
(isOther ? ask('/api/user/profile/other_info', 'post', { uid: Number(query.get('uid')) }).then(({ user }) => user) : self()).then(
  ({ level_info: { level, current_value, next_diff } }) => {
    now.textContent = 'LV.' + level;
    next.textContent = next_diff ? 'LV.' + (level + 1) : '';
    bar.max = current_value + next_diff;
    bar.value = current_value;
    missing.textContent = next_diff ? '还差' + next_diff + '点经验升级' : '已经是最高等级';
  },
);
</script>`;

/**
 * The cells are read by position in the page below: the name of a picture without folder or
 * ending, a title and a line of text.
 */
const benefits = rowsOf(`
eyes           | 谁看过我 | 每一位访客，都看得清清楚楚
two-hearts     | 无限喜欢 | 遇见心动的人，不用省着点
rocket         | 每日曝光 | 每天一次，让更多人先看到你
ghost          | 隐身访问 | 去看看TA，不留下足迹
butterfly      | 会员礼物 | 蝴蝶和独角兽，只有会员能送`);

/**
 * The plans stay hidden until their prices arrive, so after a failed request the page still shows
 * the benefits and the button. At most three plans are taken, to fill the one row of three
 * columns. `price_amount` is in hundredths: 9800 becomes ¥98. Each `duration_unit` needs its entry
 * in `units`.
 */
const svip = `<style>.plans{grid-template-columns:repeat(3,1fr)}.plans div{text-wrap:balance}.plans b{display:block;font-weight:800;font-size:22px;line-height:1.5;color:var(--accent)}</style>
${head('超级会员', '会员的一切，还有更多', 'gem-stone', BACK)}
<main><section class="tiles plans" id="plans" hidden></section><section class="rows">${benefits
  .map(
    ([icon, name, about]) =>
      `<div><img src="/sandbox/icon/${icon}.png" alt=""><span><b>${name}</b><small>${about}</small></span></div>`,
  )
  .join('')}</section><button class="wide" ${say('show_vip_charge')}>开通或续费</button></main><script>
const units = { d: '天', m: '个月', y: '年' };
ask('/api/user/vip/renew/info').then(({ vip_product: { svip } }) => {
  plans.innerHTML = svip.product_normal.slice(0, 3).map(({ price_amount, price_desc, duration_num, duration_unit }) =>
    '<div>' + duration_num + units[duration_unit] + '<b>¥' + price_amount / 100 + '</b>' + price_desc + '</div>').join('');
  plans.hidden = false;
});
</script>`;

/** Signing in every day, and the tasks of a newcomer. */
const welfare = `<style>#days div:last-child{grid-column:span 2}#days .done{opacity:.5}</style>
${head('福利中心', '每天都有新任务', 'wrapped-gift', BACK)}
<main><section><h2 id="days-title">每日签到</h2><div class="tiles" id="days" style="padding:8px 0 0"></div>
<button class="wide" id="sign" style="margin-top:16px">今日签到</button></section><section class="rows" id="rows"></section></main><script>
const gem = '/sandbox/icon/gem-stone.png';
async function show() {
  const { sign_task, signed } = await ask('/api/user/sign/task');
  days.innerHTML = sign_task.map(({ name, icon_large, reward_num, status }) => '<div class="' + (status === 2 ? 'done' : '') +
    '"><img src="' + icon_large + '" alt="">' + name + '<small>' + (status === 2 ? '已领取' : reward_num + '钻') + '</small></div>').join('');
  sign.textContent = signed ? '明天再来' : '今日签到';
  sign.disabled = signed;
  const { growing_list } = await ask('/api/user/task/tab', 'post');
  rows.replaceChildren(...growing_list.map(({ icon, name, count, target_count, status, reward }) =>
    rowOf(icon, name, count + '/' + target_count, status ? '已完成' : reward[0].reward_num + '钻', status)));
}
sign.onclick = () => ask('/api/user/task/sign/action', 'post', {}, 1).then(show);
show();
</script>`;

/** What a matchmaker can earn today. */
const hosting = `${head('红娘任务', '今天撮合几对？', 'trophy', BACK)}
<main><section><h2 id="done">今日任务</h2><progress id="bar" value="0"></progress><p id="sum">&nbsp;</p></section><section class="rows" id="rows"></section>
<button class="wide" ${say('router_push_uri', { jump_uri: 'quelvar://com.tesmar.morva/open_room' })}>去开播</button></main><script>
ask('/api/redbag/reward_center').then(({ list, totle_reward }) => {
  const isDone = ({ process }) => process === 1;
  bar.max = list.length || 1;
  bar.value = list.filter(isDone).length;
  done.textContent = '今日任务 ' + bar.value + '/' + list.length;
  sum.textContent = list.length ? '全部完成，可得' + totle_reward + '元' : '成为红娘，就能领取每天的任务';
  rows.hidden = !list.length;
  rows.replaceChildren(...list.map((task) => rowOf(task.icon, task.title, task.desc, isDone(task) ? '已完成' : task.reward, isDone(task))));
});
</script>`;

/**
 * Degrees for each gift, 45 if there were 8. Gift `at` lies `at * part` clockwise from the top, so
 * the disc must end at 360 minus that. `turned` keeps growing, which makes the disc turn forwards
 * each time. With 8 gifts and `at` 2, the first turn is 1800 + 270 = 2070, which leaves 270 after
 * whole turns. If 3 follows, the remainder is -45, so 1755 is added and 3825 leaves 225, as it
 * should. The remainder stays above -360, so a turn is longer than 1440 degrees. The background
 * starts half a part early to centre each gift on its colour.
 */
const part = 360 / WHEEL.length;

/** Stops where the server says, after some turns. */
const wheel = `<style>
main{text-align:center}.wheel{position:relative;width:288px;height:288px;margin:0 auto;padding:12px;border-radius:50%;
  background:linear-gradient(#ffd98a,#f2a23c);box-shadow:0 10px 24px rgba(190,60,100,.25)}
.wheel::before{content:'';position:absolute;z-index:1;left:50%;top:-4px;margin-left:-13px;border:13px solid transparent;border-top:24px solid #df2464}
#disc{position:relative;width:264px;height:264px;border-radius:50%;transition:transform 4s cubic-bezier(.15,.7,.1,1);
  background:repeating-conic-gradient(from ${-part / 2}deg,#fff 0 ${part}deg,#ffe0ea ${part}deg ${part * 2}deg)}
#disc div{position:absolute;left:102px;top:10px;width:60px;transform-origin:30px 122px;font-size:11px;line-height:1.5;color:#7a4458}
#disc img{display:block;width:38px;height:38px;margin:0 auto}
#turn{position:absolute;left:104px;top:104px;width:80px;height:80px;padding:0;border-radius:40px;line-height:1.3;box-shadow:0 0 0 5px #fff}
#turn small{display:block;font-weight:400;font-size:11px}#won{min-height:26px;margin:18px 0 0;font-size:15px;color:#2b1a33}
</style>${head('甜蜜转盘', '转一转，好运就来', 'ferris-wheel')}
<main><div class="wheel"><div id="disc">${WHEEL.map(({ icon, name }, i) => `<div style="transform:rotate(${i * part}deg)"><img src="${icon}" alt="">${name}</div>`).join('')}</div>
<button id="turn">转一次<small>${TURN}钻</small></button></div><p id="won">每一次都有礼物，直接放进背包</p></main><script>
let turned = 0;
turn.onclick = async () => {
  const { at, name } = await ask('/api/gift/wheel', 'post', {}, 1);
  turned += 1800 + ((360 - at * ${part} - turned) % 360);
  disc.style.transform = 'rotate(' + turned + 'deg)';
  turn.disabled = true;
  disc.ontransitionend = () => {
    won.textContent = name + '到手，已经放进背包';
    turn.disabled = false;
    tell('refresh_back_pack');
  };
};
</script>`;

/**
 * One question to a line. `trim` removes the line break after the opening quote, which would
 * otherwise become an empty card; an empty line in between would become one too.
 */
const questions = `
你最近一次心动，是因为什么？
第一次约会，你想去哪里？
吵架以后，你会先开口吗？
你收到过最用心的礼物是什么？
什么样的人，会让你想多聊几句？
下班以后，你最想和TA做什么？
你会为了喜欢的人换一座城市吗？
你最受不了另一半的哪个习惯？
说一件你一个人做过的浪漫小事。
你觉得异地恋能坚持多久？
如果明天放假，你想和谁一起过？
你做得最好的一道菜是什么？
你希望TA怎样安慰难过的你？
现在最想对麦上哪一位说句话？`
  .trim()
  .split('\n');

/**
 * The questions are written into the script as a JSON array and shuffled in the browser at each
 * load. Each draw moves the last one to the front and shows it, so none comes again before all
 * have been seen: from a, b, c the cards are c, b, a, and then c again. The card and the button
 * below it share one handler.
 */
const truth = `<style>
#card{display:flex;align-items:center;justify-content:center;width:100%;height:calc(100vh - 232px);min-height:100px;padding:0 28px;border-radius:20px;line-height:1.5;font-size:19px;
  text-wrap:balance;color:#2b1a33;background:radial-gradient(#fff,#ffdbe6);box-shadow:0 6px 20px rgba(160,60,110,.16)}#card img{width:72px}
.wide{margin-top:18px}main{padding-bottom:0}
</style>${head('真心话', '抽一张，听听彼此的答案', 'love-letter')}
<main><button id="card" aria-label="抽一张"><img src="/sandbox/icon/two-hearts.png" alt=""></button><button class="wide" id="draw">抽一张</button></main><script>
const questions = ${JSON.stringify(questions)}.sort(() => Math.random() - 0.5);
card.onclick = draw.onclick = () => {
  questions.unshift(questions.pop());
  card.textContent = questions[0];
  draw.textContent = '换一张';
  card.animate([{ transform: 'rotateY(90deg)' }, { transform: 'none' }], 260);
};
</script>`;

/**
 * The keys are names taken from the address, without an ending. The content here still lacks the
 * common styles and helpers, so a page has to be reached through `ownPageOf`.
 */
const pages: Record<string, WebPage> = {
  'gift-wall': { title: '礼物墙', accent: '#df2464', content: giftWall },
  'user-level': { title: '我的等级', accent: '#2f86f0', content: level },
  svip: { title: '超级会员', accent: '#8a5cff', content: svip },
  'welfare-center': { title: '福利中心', accent: '#ff7a45', content: welfare },
  'hn-task': { title: '红娘任务', accent: '#ff7a45', content: hosting },
  'halvinost-turntable': { title: '甜蜜转盘', content: wheel },
  truth: { title: '真心话', content: truth },
};

/** Pages that show what the server knows of the user, or play a small game. */
export function ownPageOf(name: string): WebPage | undefined {
  // The name comes from the address. Without the check, one like `constructor` would find what the
  // object inherits and not a page.
  const page = Object.hasOwn(pages, name) ? pages[name] : undefined;
  // The order matters. Common styles come first, so that a page's own rule of equal weight wins,
  // as `.three` does over the four columns of `.tiles`. The helpers must exist before the page's
  // script, which calls them as soon as it runs. Both scripts share one global scope, so a page
  // can't declare `ask`, `tell`, `self`, `waiting` or `rowOf` again at its top level. Answers are
  // matched by `api_name`, so a page should wait for one before it asks the same again; after an
  // error the promise stays open and the code behind it doesn't run.
  return page && { ...page, content: `${STYLE}${ASKING}${page.content}` };
}
