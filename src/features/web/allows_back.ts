/** Whether a page's address asks for the back key to go through the page's own history first. */
export function allowsBack(address = ''): boolean {
  const [, query = ''] = /\?([^#]*)/.exec(address) ?? [];
  return query.split('&').some((pair) => /^can_back(=|$)/.test(pair));
}
