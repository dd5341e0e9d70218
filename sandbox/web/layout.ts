import { readFileSync } from 'node:fs';

/** The look that the web pages share. `accent` colours a page's head and its buttons. */
const STYLE = `*{box-sizing:border-box}html{--accent:#ff3f74}
body{margin:0;min-height:100vh;font:15px/1.7 system-ui,'Noto Sans CJK SC',sans-serif;color:#2b1a33;background:#faf8fb;
  -webkit-tap-highlight-color:transparent}
h1{margin:0;font-size:22px;line-height:1.3}h2{margin:0 0 4px;font-size:16px}p{margin:0 0 10px;color:#5b5266}
main{padding:16px 16px 40px}section{margin:0 0 12px;padding:16px;border-radius:18px;background:#fff;
  box-shadow:0 4px 14px rgba(120,60,120,.06)}section p:last-child{margin:0}
header{position:relative;display:flex;align-items:center;gap:16px;padding:28px 20px 44px;
  background:radial-gradient(120% 120% at 90% 0,color-mix(in srgb,var(--accent) 42%,#fff),#fff0f5 60%,#faf8fb)}
header div{flex:1}header p{margin:6px 0 0}header img{width:84px;height:84px;filter:drop-shadow(0 10px 14px rgba(80,20,60,.18))}
header+main{margin-top:-24px;position:relative}header:has(.back){padding-top:92px}
.back{position:absolute;left:12px;top:48px;width:32px;height:32px;padding:0;font:26px/28px system-ui;color:#2b1a33;
  background:rgba(255,255,255,.7)}
button,.button{display:inline-block;height:44px;padding:0 22px;border:0;border-radius:22px;font:600 15px/44px system-ui;
  color:#fff;background:var(--accent);text-decoration:none;cursor:pointer}button:active{opacity:.7}
.wide{display:block;width:100%;margin-top:20px;text-align:center}.plain{color:var(--accent);background:#fff}`;

export interface WebPage {
  title: string;
  content: string;
  accent?: string;
}

/**
 * On phones the app gives a page its way to speak; in a browser `/web_page.js` does. It stands in the page itself, which
 * has it even if the network goes away while it loads.
 */
export const BRIDGE = `<script>${readFileSync('public/web_page.js', 'utf8')}</script>`;

/**
 * The site as people know it: in a browser, the app shows it by another name. And what the app tells a page, which most
 * pages don't listen to.
 */
const HERE = `<script>const HERE = location.origin.replace('//web.', '//');window.receiveMessage = () => {}</script>`;

export const html = ({ title, content, accent }: WebPage) => `<!doctype html>
<html lang="zh-CN"${accent ? ` style="--accent:${accent}"` : ''}><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title}</title>${BRIDGE}${HERE}<style>${STYLE}</style><body>${content}</body></html>`;

/** What a page tells of a picture that invites people. The address of this server comes in when it is said. */
export const invitation = {
  link: 'https://example.com/invite',
  background: 'HERE/sandbox/scene/sakura_750x1334.png',
  share_thumbnail: 'HERE/sandbox/icon/two-hearts.png',
  wx_type: 0,
};

/** Says something to the app, in an attribute. */
export const say = (message: string, data?: object) =>
  `onclick='QVBridge.postMessage(${JSON.stringify(JSON.stringify({ message, data })).replaceAll("'", '&#39;')}.replaceAll("HERE", HERE))'`;

/** For pages that the app shows without a bar of its own. */
export const BACK = `<button class="back" aria-label="返回" ${say('go_back')}>‹</button>`;
