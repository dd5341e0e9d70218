import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, tags } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { CommonMiFriendTag } from '#/components/tag/user_tags';
import { isMe } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { getMakeFriendTagStr } from './friend_tag';

/** The background of each relation's tag: a colour or a picture. */
const RELATIONS: Record<string, string | undefined> = {
  好友: 'images/good_friends_bg.png',
  关注: 'images/follows_other_bg.png',
  粉丝团: colors.violet,
  情侣: colors.accent,
  守护: colors.amber,
};
const OTHER_RELATION = colors.faint;

export const isOwn = ({ user }: DynamicInfo) => isMe(user?.id);

export function RelationTag({ moment }: { moment: DynamicInfo }) {
  const { relation } = moment;
  if (!relation || isOwn(moment)) return null;
  if (relation === '密友') return <CommonMiFriendTag />;
  const ground = RELATIONS[relation] ?? OTHER_RELATION;
  const isPicture = ground.startsWith('images/');
  return (
    <View style={[s.tag, s.relation, !isPicture && { backgroundColor: ground }]}>
      {isPicture && <Img src={ground} fit="fill" style={s.ground} />}
      <Txt size={10} color={colors.white}>
        {relation}
      </Txt>
    </View>
  );
}

export function MakeFriendTag({ user }: { user: UserInfo }) {
  const words = getMakeFriendTagStr(user);
  return words ? <Pill text={words} /> : null;
}

export const IntroduceTag = ({ moment: { relation } }: { moment: DynamicInfo }) =>
  relation ? <Pill text={relation} /> : null;

/** Marks a verified face. Users with a verified name have no badge here. */
export function AttestBadge({ user: { faceInfo, userFlag } }: { user: UserInfo }) {
  if (faceInfo?.reality !== 1 || userFlag & UserFlag.realName) return null;
  return <Img src="images/base_assest_head_new.png" width={16} height={16} />;
}

const Pill = ({ text }: { text: string }) => (
  <View style={[s.tag, { backgroundColor: tags.plain.ground }]}>
    <Txt size={10} weight={500} color={tags.plain.ink} lines={1}>
      {text}
    </Txt>
  </View>
);

const s = sheet({
  tag: {
    height: 16,
    paddingHorizontal: 6,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  relation: { borderRadius: 4 },
  ground: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, backgroundColor: 'transparent' },
});
