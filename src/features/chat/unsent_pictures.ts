import type { Picture } from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import { attempt } from '#/utils/attempt';
import { userId } from '#/utils/prefs/pref';
import { StorePathUtil } from '#/utils/store_path_util';
import { type Conversation, keyOf } from './shown_conversations';

/** A picture that isn't sent yet: a copy in a folder of its conversation, so that it survives a restart. */
export interface UnsentPicture extends Picture {
  /** When it was chosen, in milliseconds. */
  time: number;
}

const folderOf = ({ conversationType, targetId }: Conversation) =>
  `${StorePathUtil.getAppStoragePath('unsent')}/${userId()}_${keyOf(conversationType, targetId)}`;

export async function keepUnsent(to: Conversation, picture: Picture, time: number): Promise<UnsentPicture> {
  const { path, width, height } = picture;
  const kept = `${folderOf(to)}/${time}_${width}_${height}.jpg`;
  await attempt('keeping a picture', async () => files.take(await files.address(path), kept));
  return { path: kept, width, height, time };
}

/** The oldest first. */
export async function findUnsent(to: Conversation): Promise<UnsentPicture[]> {
  const folder = folderOf(to);
  if (!(await files.exists(folder))) return [];
  const pictures = (await files.list(folder)).flatMap((name) => {
    const [time, width, height] = (/^(\d+)_(\d+)_(\d+)\.jpg$/.exec(name) ?? []).slice(1).map(Number);
    return time && width && height ? { path: `${folder}/${name}`, time, width, height } : [];
  });
  return pictures.sort((a, b) => a.time - b.time);
}

/** Once it is sent. */
export const forgetUnsent = (path: string) => attempt('forgetting a picture', () => files.remove(path));

export const forgetAllUnsent = (to: Conversation) => files.remove(folderOf(to));
