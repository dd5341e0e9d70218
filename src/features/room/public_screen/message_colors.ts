import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

// biome-ignore-start lint/plugin: they tell who speaks, and of what
/** The colours of a room's messages, by what the words are. */
export const messageColors = {
  /** The app's own. */
  officialTextColor: 'rgba(161, 255, 250, 0.8)',
  /** Chat messages. */
  basicTextColor: 'rgba(255, 255, 255, 0.8)',
  maleTextColor: '#8fc1ff',
  femaleTextColor: '#ffb8c2',
  vipTextColor: '#ffd27a',
  /** Gifts, prices and results. */
  focusTextColor: '#fff19f',
  activityTextColor: '#da60cb',
  redTextColor: '#ff8a80',
};
// biome-ignore-end lint/plugin: they tell who speaks, and of what

export function nameColorOf({ vipInfo, gender }: UserInfo): string {
  if (vipInfo?.vip?.status === 1 || vipInfo?.svip?.status === 1) return messageColors.vipTextColor;
  return gender === Gender.male ? messageColors.maleTextColor : messageColors.femaleTextColor;
}
