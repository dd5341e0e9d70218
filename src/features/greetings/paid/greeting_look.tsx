import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { AreaTagWithCustomizeWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { digestLook } from '#/features/conversations/digest';
import type { ConversationLook } from '#/features/conversations/looks';
import type { ConversationModel, ImConversationPrivate } from '#/features/conversations/models';
import { digestOf, privateLook } from '#/features/conversations/private_look';
import { maxLength } from '#/utils/common_util';
import { getCityOrProvince } from '#/utils/user_texts';
import { paidGreetings } from './use_paid_greetings';

interface Of {
  item: ImConversationPrivate;
}

const Avatar = ({ item: { targetUser: user } }: Of) => (
  <View>
    <UserAvatar user={user} size={52} showOnliveText={false} />
    {paidGreetings()?.isNew(user.id) && (
      <View style={s.new}>
        <Txt size={10} weight={600} color={colors.white}>
          NEW
        </Txt>
      </View>
    )}
  </View>
);

const Tags = ({ item: { targetUser: user } }: Of) => (
  <View style={s.tags}>
    {user.age > 0 && <SexAgeTagWidget age={user.age} gender={user.gender} height={15} />}
    <AreaTagWithCustomizeWidget text={maxLength(getCityOrProvince(user.location), 10)} height={15} />
  </View>
);

/** How far the task is, and what was said last. */
const Digest = ({ item }: Of) => (
  <Txt {...digestLook}>
    <Txt size={14} color={colors.accent}>
      {progressWith(item.targetUser.id)}
    </Txt>
    {digestOf(item)}
  </Txt>
);

/** "(2/5)", or nothing without a task. */
export function progressWith(uid: number): string {
  const task = paidGreetings()?.taskWith(uid);
  return task ? `(${task.complete}/${task.total})` : '';
}

/** A paid talk among the others. There is no menu: it goes when its task is over. */
export const greetingLook = {
  Avatar,
  Tags,
  Digest,
  open: (row) => privateLook.open(row, ''),
} as ConversationLook<ImConversationPrivate> as ConversationLook<ConversationModel>;

const s = sheet({
  new: {
    position: 'absolute',
    top: -5,
    alignSelf: 'center',
    height: 15,
    paddingHorizontal: 6,
    borderRadius: 8,
    justifyContent: 'center',
    backgroundColor: colors.accent,
    boxShadow: `0 0 0 1.5px ${colors.white}`,
  },
  tags: { flexDirection: 'row', alignItems: 'center', marginLeft: 6 },
});
