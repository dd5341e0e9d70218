import { dealWithImage } from '#/base/picture_address';
import type { UserInfo } from '#/model/user';
import { files } from '#/platform/storage/files';

/** Somebody's portrait as a file, for the phone's own notices. Nothing where it can't be had. */
export async function portraitFile({ id, portrait }: Pick<UserInfo, 'id' | 'portrait'>): Promise<string | undefined> {
  if (!portrait) return;
  const path = `${files.cache}/callers/${id}`;
  return files.download(dealWithImage(portrait, { width: 128 }), path).then(
    () => path,
    () => undefined,
  );
}
