import { settings } from '#/config/settings';

/** "https://site:1234" of a web page's address; empty for any other. Browsers read "\" as "/". */
export const originOf = (address: string): string =>
  /^https?:\/\/[^/?#\\]+(?=[/?#]|$)/i.exec(address)?.[0].toLowerCase() ?? '';

/** Whether the page at the address is the house's own: it may learn who is logged in, and stands within the app. */
export const isTrusted = (address: string): boolean =>
  settings.web.trusted.includes(originOf(address)) && isPage(address);

/** Goes by what a server may make of the path: "/./%61pi;a//x" is "/api/x" to it. No page of the house steps back. */
function isPage(address: string): boolean {
  const [path = ''] = /^[^?#]*/.exec(address.slice(originOf(address).length).replace(/[\t\n\r]/g, '')) ?? [];
  const read = path.replace(/%([0-7][0-9a-f])/gi, (_, code) => String.fromCharCode(Number.parseInt(code, 16)));
  const steps = read
    .toLowerCase()
    .replace(/;[^\\/]*/g, '')
    .split(/[\\/]+/);
  const plain = ['', ...steps.filter((step) => step && step !== '.')].join('/');
  return !steps.includes('..') && !settings.web.noPages.some((place) => `${plain}/`.startsWith(place));
}

const LONGEST = 28;

/** The site of a web page as people know it. The end of a long name tells whose it is. */
export function siteOf(address: string): string {
  const name = originOf(address)
    .replace(/^.*[/@]/, '')
    .replace(/[^\p{L}\p{N}.:-]/gu, '');
  return name.length > LONGEST ? `…${name.slice(-LONGEST)}` : name || '其他网站';
}
