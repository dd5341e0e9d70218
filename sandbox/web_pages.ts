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
  terms:
    '<h3>用户协议</h3><p>同城暖柚帮助认真找对象的成年人认识彼此。使用它的人要如实介绍自己，尊重别人，不骗钱，不骚扰。</p><p>违反约定的账号会被警告、禁言或封禁。</p>',
  privacy:
    '<h3>隐私协议</h3><p>我们用手机号确认账号，用位置推荐附近的人，用设备信息防止盗号。不经你同意，这些信息不会给别人。</p><p>注销账号 30 天后，资料会被删除。</p>',
  recharge: '<h3>用户充值协议</h3><p>充值得到的钻石可以送礼物和连麦，不能换回现金。</p>',
  problem: '<h3>常见问题</h3><p>充值没有到账？先等五分钟，再联系客服。</p>',
  'platform-qualification': '<h3>平台资质</h3><p>这里展示经营许可证。</p>',
  protocol: '<h3>用户提现协议</h3><p>提现在两个工作日内到账。</p>',
  guard: '<h3>守护榜规则</h3><p>按一周内送出的礼物排名，每周一重新开始。</p>',
  contract: '<h3>认证服务条款</h3><p>运营商只用本机号码确认你的身份。</p>',
  disclaimer: '<h3>认证服务条款</h3><p>运营商只用本机号码确认你的身份。</p>',
  agreementList: '<h3>认证服务条款</h3><p>运营商只用本机号码确认你的身份。</p>',
  app_store: '<h3>应用商店</h3><p>喜欢就给个好评吧。</p>',
  complaints: '<h3>我要吐槽</h3><p>有什么不满意，告诉我们。</p>',
};

const PLACES = [
  ...['innerapp', 'innerapp-2020', 'innerapp-2021', 'banner', 'ta', 'mo', 'help-feedback', 'resources', 'authz'].map(
    (folder) => `/${folder}/`,
  ),
  '/agreementList.html',
];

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
  // Where the app looks for paths of its own, and for those that it was told.
  for (const place of PLACES) server.handle(place, serve);
}
