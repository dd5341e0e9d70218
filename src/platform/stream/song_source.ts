import { files } from '#/platform/storage/files';

/** Songs come from the server, gift sounds mostly from a file of the app. Nothing where that isn't there. */
export const sourceOf = (url: string): Promise<string | undefined> =>
  url.startsWith('/') ? files.address(url).catch(() => undefined) : Promise.resolve(url);
