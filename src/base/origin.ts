import { settings } from '#/config/settings';

/** "https://site:1234" of a web page's address; empty for any other. Browsers read "\" as "/". */
export const originOf = (address: string): string =>
  /^https?:\/\/[^/?#\\]+(?=[/?#]|$)/i.exec(address)?.[0].toLowerCase() ?? '';

/** Whether the address is a page of the app's own sites. Only these may learn who is logged in, and open within the app. */
export const isTrusted = (address: string): boolean =>
  settings.web.trusted.includes(originOf(address)) && isPage(address);

/**
 * False for addresses that are no pages, such as the API's (`settings.web.noPages`). The path is compared as servers read
 * it: "/./%61pi;a//x" is "/api/x". One with ".." is never a page.
 */
function isPage(address: string): boolean {
  const [path = ''] = /^[^?#]*/.exec(address.slice(originOf(address).length).replace(/[\t\n\r]/g, '')) ?? [];
  const read = path.replace(/%([0-7][0-9a-f])/gi, (_, code) => String.fromCharCode(Number.parseInt(code, 16)));
  const steps = read
    .toLowerCase()
    .replace(/;[^\\/]*/g, '')
    .split(/[\\/]+/);
  const normalized = ['', ...steps.filter((step) => step && step !== '.')].join('/');
  return !steps.includes('..') && !settings.web.noPages.some((place) => `${normalized}/`.startsWith(place));
}

const LONGEST = 28;

/** The site of a web page as people know it. The end of a long name tells whose it is. */
export function siteOf(address: string): string {
  const name = originOf(address)
    .replace(/^.*[/@]/, '')
    .replace(/[^\p{L}\p{N}.:-]/gu, '');
  return name.length > LONGEST ? `…${name.slice(-LONGEST)}` : name || '其他网站';
}
