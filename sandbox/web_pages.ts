import { parse } from 'node:path';
import { Answer, type Call, type Server } from './server';

/** Web pages that the app shows within its own: each is the content of a page that loads the app's channels. */
const pages: Record<string, string> = {
  first: `<h3 id="title">第一页</h3><button onclick="Gallery.postMessage('你好，我是第一页')">告诉应用</button>
<button class="plain" onclick="location.href = 'second'">下一页</button>`,
  second: '<h3 id="title">第二页</h3><p>从这里可以后退。</p>',
  heart_week: '<h3>心动周</h3><p>这周收到的每一份礼物都算双倍亲密值。</p>',
  fraud: '<h3>防骗指南</h3><p>不转账，不借钱，不点陌生链接。</p>',
  rewards: '<h3>奖励中心</h3><p>今天开播满两小时，可以领取一份奖励。</p>',
  auction: '<h3>心愿大厅玩法</h3><p>为喜欢的嘉宾出价，出价最高的人得到对方的陪伴。</p>',
  auction_rank: '<h3>心愿榜</h3><p>这周还没有人上榜。</p>',
  app_store: '<h3>应用商店</h3><p>喜欢就给个好评吧。</p>',
  complaints: '<h3>我要吐槽</h3><p>有什么不满意，告诉我们。</p>',
};

const STYLE = `body { margin: 0; padding: 12px 16px; font: 15px/1.5 sans-serif; color: #2b1a33 }
h3 { margin: 0 0 12px } button { height: 36px; padding: 0 18px; border: 0; border-radius: 18px; font: 600 14px sans-serif;
color: #fff; background: linear-gradient(90deg, #ff7aa2, #ff3f74) } .plain { color: #6d5f78; background: #fff }`;

export function serveWebPages(server: Server) {
  const serve = ({ path }: Call) => {
    const content = pages[parse(path).name];
    const html = `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<script src="/web_page.js"></script><style>${STYLE}</style><body>${content ?? '没有这个网页'}</body></html>`;
    return new Answer(html, 'text/html; charset=utf-8', content ? 200 : 404);
  };
  server.handle('/sandbox/web/', serve);
  server.handle('/innerapp/', serve); // where the app looks for paths that it was told
}
