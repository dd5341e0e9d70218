/*
 * Joins a user's particulars into one line of text and follows an in-app link that carries it as a
 * query value. An undefined nick, location or profession leaves an empty place between two commas,
 * as join does.
 */
import { withQuery } from '#/base/query';
import { settings } from '#/config/settings';
import { followLink } from '#/features/links/follow';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { getAge } from '#/utils/user_texts';

/** Sends a user's card to WeChat, where `path` opens it. */
export function shareMarriageCard({ nick, gender, age, location, profession, portrait }: UserInfo, path: string) {
  const sex = gender === Gender.female ? '女' : '男';
  const about = {
    user_name: settings.miniProgram,
    path,
    description: `【征婚】${[nick, sex, getAge(age), location, profession].join(',')}`,
    thumbnail: portrait,
  };
  followLink(withQuery('quelvar://com.tesmar.morva/wechat_share_mini_program', about));
}
