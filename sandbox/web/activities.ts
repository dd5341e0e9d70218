/*
 * Builds the web pages for tasks, rankings and other activities as HTML strings, once, when the
 * module loads. What differs between visitors therefore can't be in the strings: pages made with
 * `asked` carry a script that requests the items in the browser and fills the empty `rows`
 * section. The other pages get their rows from small tables in the code and make no request to
 * fill them. In the end `pages` gives each content a name, under which `activityOf` finds it, or
 * undefined for a name it doesn't have.
 */
import { rowsOf } from '../world/table';
import { BACK, say, type WebPage } from './layout';
import { ASKING, head, STYLE } from './parts';

/**
 * The cells go into the markup as they stand, so a text with `<` or `&` must be written as HTML.
 * The order of the columns is fixed: picture, title, what stands below it, and what stands at the
 * end.
 */
const rows = (lines: string) =>
  rowsOf(lines)
    .map(
      ([icon, title, about, reward]) =>
        `<div><img src="/sandbox/icon/${icon}.png" alt=""><span><b>${title}</b><small>${about}</small></span><i>${reward}</i></div>`,
    )
    .join('');

/**
 * Rows that the server knows. `row`: an item's picture, title, what stands below it and at its end, and whether that is
 * over. `data` can use what the page's address says.
 */
const asked = (path: string, method: 'get' | 'post', row: string, data = '{}') => `${ASKING}
<main><section class="rows" id="rows"></section></main><script>
const query = new URLSearchParams(location.search);
ask('${path}', '${method}', ${data}).then((items) =>
  rows.replaceChildren(...(Object.values(items).find(Array.isArray) ?? []).map((item, i) => rowOf(...(${row})(item, i)))));
</script>`;

/**
 * The arrow function is text here and runs only in the page, so it can't use anything of this
 * module. A truthy `process` both replaces the reward with 已完成 and marks the row as over.
 */
const rewards = `${STYLE}${head('今日任务', '做完一件，就有一个红包', 'wrapped-gift')}${asked(
  '/api/redbag/reward_center',
  'get',
  `({ title, desc, reward, process }) => ['/sandbox/icon/red-envelope.png', title, desc, process ? '已完成' : reward, process]`,
)}`;

/**
 * `query` is defined in the page's script before this data is evaluated. With 2 of 5 gifts a row
 * ends in 2/5 and stays open; with 5 of 5 it ends in 已完成 and is over. An address without `uid`
 * asks for user 0, as Number(null) is 0.
 */
const wishes = `${STYLE}${head('心愿单', '帮她实现一个心愿', 'wrapped-gift')}${asked(
  '/api/user/activity/wish/list',
  'post',
  `({ gift_icon, gift_name, current_num, expect_num }) => [gift_icon, gift_name, '想要' + expect_num + '个',
    current_num < expect_num ? current_num + '/' + expect_num : '已完成', current_num >= expect_num]`,
  `{ uid: Number(query.get('uid')) }`,
)}`;

/**
 * `i` counts from 0: the first item is 第1名, and `i > 2` marks the rows from the fourth place on as
 * over, which leaves the first three standing out. The names of the places follow the order of the
 * server's answer, as nothing is sorted here.
 */
const ranks = `${STYLE}<style>.rows img{border-radius:18px}</style>${head('魅力榜', '收到的礼物越多，名次越靠前', 'trophy')}${asked(
  '/api/gift/weekly/all_receive_rank',
  'get',
  `({ portrait, nick, diamond }, i) => [portrait, nick, '第' + (i + 1) + '名', diamond + '钻', i > 2]`,
)}`;

/**
 * The minutes and rewards are fixed text: the page neither measures time nor shows how far the
 * user has come.
 */
const duration = `${STYLE}${head('连麦任务', '在麦上多聊一会儿，红包自己来', 'hourglass-done')}
<main><section class="rows">${rows(`
microphone   | 连麦10分钟  | 认识一位新朋友     | 1元
speech-balloon | 连麦30分钟 | 和他聊聊你的周末   | 3元
two-hearts   | 连麦60分钟  | 找到聊得来的那一位 | 8元`)}</section>
<section><h2>说明</h2><p>每天零点重新开始计时，红包第二天到账。</p></section></main>`;

/**
 * The order is that of the tiles. A picture can appear twice, as gem-stone does for 88 and 888
 * diamonds, so it can't serve as a key.
 */
const prizes = rowsOf(`
gem-stone | 88钻石
rose | 玫瑰
crown | 会员7天
teddy-bear | 小熊
ring | 钻戒
birthday-cake | 蛋糕
gem-stone | 888钻石
four-leaf-clover | 再来一次`);

/**
 * The tiles only show the prizes. The one action is the button, which sends `recharge_live` to the
 * app.
 */
const lottery = `${STYLE}${head('充值抽奖', '每充值一次，就能抽一次', 'party-popper')}
<main><section class="tiles">${prizes
  .map(([icon, name]) => `<div><img src="/sandbox/icon/${icon}.png" alt="">${name}</div>`)
  .join('')}</section><button class="wide" ${say('recharge_live')}>去充值</button></main>`;

/**
 * These rows have nothing to show at their end, so their last cell is left blank.
 */
const hotCard = `${STYLE}${head('热推卡', '让更多人走进你的直播间', 'rocket')}
<main><section class="rows">${rows(`
rocket | 排在前面 | 热推时，你的直播间排在相亲页最前 | 
busts-in-silhouette | 更多嘉宾 | 系统优先邀请合适的人来上麦 | 
alarm-clock | 用完即止 | 每张热推卡持续5到15分钟 | `)}</section></main>`;

/**
 * 待点亮 is part of the table, so it stays the same whatever the user does.
 */
const travel = `${STYLE}${head('520，和我一起旅行', '点亮景点地标，留下你们的足迹', 'world-map')}
<main><section class="rows">${rows(`
camping          | 西湖边的帐篷 | 一起看一次日出 | 待点亮
roller-coaster   | 游乐园       | 坐同一辆过山车 | 待点亮
snow-capped-mountain | 雪山脚下 | 拍一张合影     | 待点亮`)}</section></main>`;

/**
 * Needs `gid` and `pos` in the page's address; each becomes 0 if it is missing. The picture comes
 * from `thumb` here, not from `portrait` as in the other ranking.
 */
const clubRanks = `${STYLE}<style>.rows img{border-radius:18px}</style>${head('相亲吧周榜', '吧友送的礼物越多，名次越靠前', 'trophy', BACK)}${asked(
  '/api/corner/rank',
  'get',
  `({ thumb, nick, diamond }, i) => [thumb, nick, '第' + (i + 1) + '名', diamond + '钻', i > 2]`,
  `{ gid: Number(query.get('gid')), pos: Number(query.get('pos')) }`,
)}`;

/**
 * The script reaches the button as `claim`, the global that browsers make from its id, so both
 * names must change together. The toast is sent only once the request has succeeded; if it is
 * rejected, nothing is announced.
 */
const clubTasks = `${STYLE}${head('相亲吧宝箱', '大家一起做任务，宝箱等你来领', 'wrapped-gift', BACK)}
<main><section class="rows">${rows(`
speech-balloon | 打个招呼 | 今天在吧里说一句话   | 向日葵×3
sunflower      | 送一朵花 | 送给心仪的吧友       | 5积分
waving-hand    | 欢迎新人 | 和新来的朋友聊上几句 | 10积分`)}</section>
<section id="rule"><h2>规则说明</h2><p>吧友越活跃，相亲吧的等级越高。请真诚交友，文明发言。</p></section>
<button class="wide" id="claim">领取奖励</button></main>${ASKING}<script>
const gid = Number(new URLSearchParams(location.search).get('gid'));
claim.onclick = () => ask('/api/corner/chest', 'post', { gid }, 1).then(() => tell('show_toast', { toast_content: '3朵向日葵已放进背包' }));
</script>`;

/**
 * The name 89 is also in the table of features.ts, with another title, so a caller that asks both
 * decides by its order which page is seen.
 */
const pages: Record<string, WebPage> = {
  89: { title: '相亲吧周榜', content: clubRanks },
  corner: { title: '相亲吧宝箱', content: clubTasks },
  rewards: { title: '奖励中心', content: rewards },
  'wish-list': { title: '心愿单', content: wishes },
  'rank-list': { title: '魅力榜', content: ranks },
  'duration-task': { title: '连麦任务', content: duration },
  115: { title: '充值抽奖', content: lottery },
  love520: { title: '520，和我一起旅行', content: travel },
  'hot-card': { title: '热推卡', content: hotCard },
};

/** Pages that open over a room. */
export const activityOf = (name: string): WebPage | undefined => (Object.hasOwn(pages, name) ? pages[name] : undefined);
