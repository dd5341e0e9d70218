import { readFileSync } from 'node:fs';

/** The look that the web pages share with the app. `accent` colours a page's head. */
const STYLE = `*{box-sizing:border-box}[hidden]{display:none!important}html{--accent:#df2464}
body{margin:0;min-height:100vh;font:14px/1.7 'Noto Sans CJK SC',system-ui,sans-serif;color:#2b1a33;background:#f7f5fa;
  -webkit-tap-highlight-color:transparent}
h1{margin:0;font-size:24px;line-height:1.3}h2{margin:0 0 4px;font-size:16px}p{margin:0 0 10px;color:#62546d}
main{padding:16px 16px 40px}section{margin:0 0 12px;padding:16px;border-radius:16px;background:#fff;
  box-shadow:0 4px 14px rgba(120,60,120,.08)}section p:last-child{margin:0}
header{position:relative;display:flex;align-items:center;gap:16px;padding:28px 16px 44px;
  background:linear-gradient(#f7f5fa00 40%,#f7f5fa),radial-gradient(120% 120% at 90% 0,color-mix(in srgb,var(--accent) 32%,#fff),#fbeaf3 60%,#f7f5fa)}
header div{flex:1}header p{margin:6px 0 0}header img{width:84px;height:84px;filter:drop-shadow(0 10px 14px rgba(80,20,60,.18))}
header+main{margin-top:-24px;position:relative}header:has(.back){padding-top:calc(64px + env(safe-area-inset-top))}
.back{position:absolute;left:0;top:env(safe-area-inset-top);width:46px;height:44px;padding:0;background:none}
.back::before{content:'';position:absolute;left:18px;top:16px;width:11px;height:11px;border:solid #2b1a33;border-width:0 0 3px 3px;
  border-radius:2px;transform:rotate(45deg)}
button,.button{display:inline-block;height:48px;padding:0 24px;border:0;border-radius:24px;font:inherit;font-weight:600;
  font-size:16px;line-height:48px;color:#fff;background:linear-gradient(90deg,#e02272,#e0265c);text-decoration:none;cursor:pointer}button:active{opacity:.7}
.wide{display:block;width:260px;margin:28px auto 0;text-align:center}.plain{color:#df2464;background:#fff}`;

export interface WebPage {
  title: string;
  content: string;
  accent?: string;
}

/**
 * On phones the app gives a page its way to speak; in a browser `/web_page.js` does. It stands in the page itself,
 * which has it even if the network goes away while it loads.
 */
export const BRIDGE = `<script>${readFileSync('public/web_page.js', 'utf8')}</script>`;

/**
 * The site's usual address, as the browser version loads pages under another host name. And functions that the app
 * calls in pages, which most of them don't need.
 */
const HERE = `<script>const HERE = location.origin.replace('//web.', '//');window.receiveMessage = () => {}</script>`;

export const html = ({ title, content, accent }: WebPage) => `<!doctype html>
<html lang="zh-CN"${accent ? ` style="--accent:${accent}"` : ''}><meta charset="utf-8"><meta name="viewport" content="width=device-width,viewport-fit=cover">
<title>${title}</title>${BRIDGE}${HERE}<style>${STYLE}</style><body>${content}</body></html>`;

/** What a page tells of a picture to share. The server's address is added when the message is sent. */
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
export const BACK = `<button class="back" aria-label="返回" ${say('go_back')}></button>`;
