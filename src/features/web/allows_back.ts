/** A page's address can ask for the back key: it then leads through the page's own history first. */
export function allowsBack(address = ''): boolean {
  const [, query = ''] = /\?([^#]*)/.exec(address) ?? [];
  return query.split('&').some((pair) => /^can_back(=|$)/.test(pair));
}
