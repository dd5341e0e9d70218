import { dealWithImage } from '#/base/picture_address';
import type { UserInfo } from '#/model/user';
import { files } from '#/platform/storage/files';

/** Downloads a user's portrait for a notification of the phone. Undefined if there is none, or the download fails. */
export async function portraitFile({ id, portrait }: Pick<UserInfo, 'id' | 'portrait'>): Promise<string | undefined> {
  if (!portrait) return;
  const path = `${files.cache}/callers/${id}`;
  return files.download(dealWithImage(portrait, { width: 128 }), path).then(
    () => path,
    () => undefined,
  );
}
