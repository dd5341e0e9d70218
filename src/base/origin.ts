import { settings } from '#/config/settings';

/** "https://site:1234" of a web page's address; empty for any other. Browsers read "\" as "/". */
export const originOf = (address: string): string =>
  /^https?:\/\/[^/?#\\]+(?=[/?#]|$)/i.exec(address)?.[0].toLowerCase() ?? '';

/** Whether the page at the address is the house's own: it may learn who is logged in, and stands within the app. */
export const isTrusted = (address: string): boolean => settings.web.trusted.includes(originOf(address));

const LONGEST = 28;

/** The site of a web page as people know it. The end of a long name tells whose it is. */
export function siteOf(address: string): string {
  const name = originOf(address)
    .replace(/^.*[/@]/, '')
    .replace(/[^\p{L}\p{N}.:-]/gu, '');
  return name.length > LONGEST ? `…${name.slice(-LONGEST)}` : name || '其他网站';
}
