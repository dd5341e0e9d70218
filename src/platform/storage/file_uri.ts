/** The app speaks of files by their paths, Expo's modules by addresses. */
export const uriOf = (path: string) => `file://${path.split('/').map(encodeURIComponent).join('/')}`;
export const pathOf = (uri: string) => decodeURIComponent(uri.replace(/^file:\/\//, '')).replace(/(.)\/$/, '$1');
