/** "https://site:1234" of a web page's address; empty for any other. Browsers read "\" as "/". */
export const originOf = (address: string): string =>
  /^https?:\/\/[^/?#\\]+(?=[/?#]|$)/i.exec(address)?.[0].toLowerCase() ?? '';
