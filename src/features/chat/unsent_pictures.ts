import type { ConversationType } from '#/platform/im/types';
import type { Picture } from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import { attempt } from '#/utils/attempt';
import { userId } from '#/utils/prefs/pref';
import { StorePathUtil } from '#/utils/store_path_util';
import { keyOf } from './shown_conversations';

export interface Conversation {
  conversationType: ConversationType;
  targetId: string;
}

/** A picture that isn't sent yet: a copy in a folder of its conversation, so that it survives a restart. */
export interface UnsentPicture extends Picture {
  /** When it was chosen, in milliseconds. */
  time: number;
  /** Sending has failed, and the user was told. */
  hasFailed: boolean;
}

const root = () => StorePathUtil.getAppStoragePath('unsent');
const folderOf = ({ conversationType, targetId }: Conversation) =>
  `${root()}/${userId()}_${keyOf(conversationType, targetId)}`;
/** The file that marks a picture as failed. */
const markOf = (path: string) => `${path}.failed`;

export async function keepUnsent(to: Conversation, picture: Picture, time: number): Promise<UnsentPicture> {
  const { path, width, height } = picture;
  const kept = `${folderOf(to)}/${time}_${width}_${height}.jpg`;
  await attempt('keeping a picture', async () => files.take(await files.address(path), kept));
  return { path: kept, width, height, time, hasFailed: false };
}

const namesIn = async (folder: string): Promise<string[]> => ((await files.exists(folder)) ? files.list(folder) : []);

/** The oldest first. */
export async function findUnsent(to: Conversation): Promise<UnsentPicture[]> {
  const folder = folderOf(to);
  const names = await namesIn(folder);
  const pictures = names.flatMap((name) => {
    const [time, width, height] = (/^(\d+)_(\d+)_(\d+)\.jpg$/.exec(name) ?? []).slice(1).map(Number);
    const hasFailed = names.includes(markOf(name));
    return time && width && height ? { path: `${folder}/${name}`, time, width, height, hasFailed } : [];
  });
  return pictures.sort((a, b) => a.time - b.time);
}

/** The same of all conversations. */
export async function findAllUnsent() {
  const finding = (await namesIn(root())).map(async (name) => {
    const [owner, type, targetId = ''] = name.split('_');
    const to = { conversationType: Number(type) as ConversationType, targetId };
    return Number(owner) === userId() ? (await findUnsent(to)).map((picture) => ({ to, picture })) : [];
  });
  return (await Promise.all(finding)).flat();
}

export const markFailed = (path: string) => attempt('marking a picture', () => files.write(markOf(path), ''));

/** It is out. */
export const forgetUnsent = (path: string) =>
  attempt('forgetting a picture', () => Promise.all([path, markOf(path)].map(files.remove)));

export const forgetAllUnsent = (to: Conversation) => files.remove(folderOf(to));
