/*
 * Serves web pages that stand for the dialogs of payment, login and sharing vendors. A GET shows
 * the page through html; its form posts to the same address, and the POST runs agreed, which asks
 * the page for its answer and hands that to the app in a script. Orders and proofs live in
 * world.vendors and are touched by an answer, so looking at a page neither pays nor proves
 * anything. A refused answer shows the page again with the reason.
 */
import { Refusal } from '../refusal';
import { Answer, type Server } from '../server';
import { BRIDGE } from '../web/layout';
import type { World } from '../world/world';

/**
 * Its lines are computed for each display, a display after a refusal included, so they should only
 * read. Changes to the world belong in answer. The colour goes into the style sheet as it is and
 * therefore has to be a constant, while the texts are escaped by html.
 */
interface Page {
  name: string;
  colour: string;
  title: string;
  /** What the user agrees to. */
  lines(ask: Ask): string[];
  button: string;
  /** What the app gets when the user agrees. */
  answer(ask: Ask): object;
}

interface Ask {
  world: World;
  /** A parameter of the page's address. */
  param(key: string): string;
}

const wechat = { name: '微信', colour: '#07c160' };
const alipay = { name: '支付宝', colour: '#1677ff' };
const apple = { name: 'Apple', colour: '#1d1d1f' };

/**
 * Prices are whole hundredths of a yuan: 600 becomes '¥ 6.00'.
 */
const yuan = (fen: number) => `¥ ${(fen / 100).toFixed(2)}`;

/**
 * Shared by the payment pages and, apart from its title and button, by the contract page, so all
 * of them settle orders in the same way.
 */
const payment: Pick<Page, 'title' | 'lines' | 'button' | 'answer'> = {
  title: '确认支付',
  lines({ world, param }) {
    // Looking an order up does not pay it. An unknown one still gets a page, with a line that says
    // so.
    const order = world.vendors.look(param('order'));
    return order ? [yuan(order.price), order.title] : ['订单不存在'];
  },
  button: '立即支付',
  answer({ world, param }) {
    // A refusal thrown here passes through to agreed, so the app gets the empty object only after
    // the order was paid.
    world.vendors.pay(param('order'));
    return {};
  },
};

const pages: Record<string, Page> = {
  'wechat/auth': {
    ...wechat,
    title: '同城暖柚 申请使用',
    lines: () => ['你的微信头像、昵称'],
    button: '允许',
    // The prefix keeps accounts of different vendors apart: as=小柚 proves 'wechat/小柚' here and
    // 'apple/小柚' on the Apple page.
    answer: ({ world, param }) => ({ code: world.vendors.prove(`wechat/${param('as')}`) }),
  },
  'wechat/share': {
    ...wechat,
    title: '分享',
    lines: ({ param }) => [
      param('title'),
      param('description'),
      param('scene') === '0' ? '发送给朋友' : '发表到朋友圈',
    ],
    button: '发送',
    answer: () => ({}),
  },
  'wechat/pay': { ...wechat, ...payment },
  'wechat/contract': {
    ...wechat,
    title: '开通自动扣费',
    lines: payment.lines,
    button: '确认开通',
    answer: payment.answer,
  },
  'wechat/mini': {
    ...wechat,
    title: '小程序',
    lines: ({ param }) => [param('userName'), param('path')],
    button: '完成',
    answer: () => ({}),
  },
  'alipay/pay': { ...alipay, ...payment },
  'apple/buy': {
    ...apple,
    title: 'App Store',
    lines({ world, param }) {
      const pack = world.diamondShop.inStore(param('product'));
      // A product that the shop doesn't know is shown by its bare id, without a price.
      return pack ? [yuan(pack.pay_money), `${pack.num}钻石`] : [param('product')];
    },
    button: '购买',
    // The receipt proves the product, not an account, hence the prefix 'store/'.
    answer: ({ world, param }) => ({ receipt: world.vendors.prove(`store/${param('product')}`) }),
  },
  'apple/login': {
    ...apple,
    title: '使用 Apple 账户登录',
    lines: () => ['同城暖柚', '共享我的姓名和电子邮件'],
    button: '继续',
    answer: ({ world, param }) => ({ code: world.vendors.prove(`apple/${param('as')}`), user: `apple/${param('as')}` }),
  },
  'carrier/login': {
    name: '中国移动',
    colour: '#0085d0',
    title: '本机号码一键登录',
    lines: () => ['138****0000', '中国移动提供认证服务'],
    button: '一键登录',
    answer: ({ world, param }) => ({ token: world.vendors.prove(`phone/${param('as')}`) }),
  },
  'face/check': {
    name: '人脸识别',
    colour: '#ff3f74',
    title: '请正对手机，完成识别',
    lines: () => ['沙盒里没有人脸识别', '结果由你决定'],
    button: '识别通过',
    answer: ({ param }) => ({
      isSuccess: true,
      sign: '',
      liveRate: '99.0',
      similarity: '98.0',
      userImageString: '',
      orderNo: param('orderNo'),
    }),
  },
};

/** Pages on which a user agrees to what a vendor's app would ask. */
export function serveVendors(server: Server, world: World) {
  server.handle('/vendor/', ({ path, query, method }) => {
    // The rest of the path is the key: '/vendor/wechat/pay' finds 'wechat/pay'. An unknown one
    // gets 404.
    const page = pages[path.slice('/vendor/'.length)];
    if (!page) return new Answer('', undefined, 404);
    // A missing parameter becomes an empty string, so the pages never have to deal with null.
    const ask = { world, param: (key: string) => query.get(key) ?? '' };
    // The form has no action, so the browser posts to the address of the page, and the answer sees
    // the same parameters as the display did.
    return new Answer(method === 'POST' ? agreed(page, ask) : html(page, ask), 'text/html; charset=utf-8');
  });
}

function agreed(page: Page, ask: Ask): string {
  try {
    return `${BRIDGE}<script>${tell(page.answer(ask))}</script>`;
  } catch (error) {
    // Only a Refusal is meant for the user and becomes text on the page. Any other error is passed
    // on.
    if (!(error instanceof Refusal)) throw error;
    return html(page, ask, error.message);
  }
}

/**
 * The app receives one string of JSON. Agreeing sends the page's object, while the cancel button
 * sends 'null', so the two can be told apart.
 */
const tell = (answer: object | null) => `vendor.postMessage('${quoted(JSON.stringify(answer))}')`;

/** What the address says stays within the quotes, and the script within its element. */
const quoted = (text: string) =>
  text.replace(/[\\'<>&\u2028\u2029]/g, (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, '0')}`);

/**
 * Replaces signs by numeric references in a single pass, '<' by '&#60;', so the & of a new
 * reference is not replaced again. The single quote stays, so attributes filled with this need
 * double quotes.
 */
const safe = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/**
 * The text in why is empty on the first display and holds the reason after a refusal. The icon
 * takes the first sign of the name by spreading it, which keeps a sign made of two code units
 * whole.
 */
const html = ({ name, colour, title, lines, button }: Page, ask: Ask, why = '') => `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${safe(title)}</title>
${BRIDGE}
<style>
*{box-sizing:border-box}html,body{height:100%}
body{margin:0;display:flex;flex-direction:column;align-items:center;gap:12px;padding:64px 32px 40px;
  font:15px/1.5 system-ui,'Noto Sans CJK SC',sans-serif;color:#2b1a33;text-align:center;
  background:radial-gradient(120% 50% at 50% 0,color-mix(in srgb,${colour} 16%,#fff),#fff)}
i{display:grid;place-items:center;width:72px;height:72px;border-radius:22px;background:${colour};color:#fff;
  font:600 28px system-ui;box-shadow:0 10px 28px color-mix(in srgb,${colour} 40%,transparent)}
h1{font-size:19px;margin:16px 0 4px}p{margin:0;color:#8d8798;overflow-wrap:anywhere}
p:first-of-type{font-size:24px;font-weight:600;color:#2b1a33}
div{flex:1}form{width:100%}button{width:100%;height:50px;border:0;border-radius:25px;font:600 16px system-ui;cursor:pointer}
.yes{background:${colour};color:#fff}.no{background:none;color:#8d8798;font-weight:400}
</style>
<i>${safe([...name][0] ?? '')}</i><h1>${safe(title)}</h1>
${lines(ask)
  .map((line) => `<p>${safe(line)}</p>`)
  .join('')}
<div></div><p>${safe(why)}</p>
<form method="post"><button class="yes">${safe(button)}</button></form>
<button class="no" onclick="${safe(tell(null))}">取消</button></html>`;
