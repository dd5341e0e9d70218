import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { presenceOf } from '#/components/presence';
import { AreaTagWithCustomizeWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { When } from '#/components/when';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { maxLength } from '#/utils/common_util';
import { getSendTime } from '#/utils/time_util';
import { getCityOrProvince } from '#/utils/user_texts';
import type { ImConversationItemController } from './conversation_item';
import { digestLook } from './digest';
import type { ImConversationPrivate } from './models';
import { digestOf, privateLook } from './private_look';

interface PersonItemProps {
  row: ImConversationItemController<ImConversationPrivate>;
  fromPage: 'liked_me' | 'follow_page';
  /** Shown in place of a last message if there is none. */
  otherwise: string;
}

/** A person who likes or follows the user, with more details than the list of conversations shows. */
export function PersonItem({ row, fromPage, otherwise }: PersonItemProps) {
  useRedraw(row);
  const { item } = row;
  const { targetUser: user, messageSendTime: time } = item;
  return (
    <Tap
      guard="own"
      role="button"
      onPress={() => privateLook.open(row, fromPage)}
      onLongPress={() => privateLook.hold(row)}
      style={s.item}
    >
      <View style={s.person}>
        <UserAvatar user={user} size={48} fromPage={fromPage} showOnliveText={false} />
        <View style={s.about}>
          <View style={s.line}>
            <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.name}>
              {item.title}
            </Txt>
            {user.faceInfo?.reality === 1 && <Img src="images/base_assest_head_new.png" width={20} height={20} />}
          </View>
          <View style={s.tags}>
            {user.age > 0 && <SexAgeTagWidget age={user.age} gender={user.gender} height={15} />}
            <AreaTagWithCustomizeWidget text={maxLength(getCityOrProvince(user.location), 10)} height={15} />
          </View>
        </View>
        <Txt size={12} color={colors.faint} lines={1}>
          {[user.distance, user.lastLoginTime || presenceOf(user)].filter(Boolean).join(' · ')}
        </Txt>
      </View>
      <View style={s.said}>
        {time > 0 && (
          <Txt {...digestLook}>
            <When tell={() => getSendTime(time).replace('月', '-').replace('日', '')} />
          </Txt>
        )}
        <View style={s.words}>
          <Txt {...digestLook}>{digestOf(item) || otherwise}</Txt>
        </View>
        <UnreadNumberWidget count={item.unreadMessageCount} />
      </View>
    </Tap>
  );
}

const s = sheet({
  item: { paddingVertical: 10, paddingHorizontal: 16, gap: 10 },
  person: { flexDirection: 'row', gap: 10 },
  about: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, height: 20 },
  tags: { flexDirection: 'row', alignItems: 'center', height: 20 },
  name: { flexShrink: 1 },
  said: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    height: 36,
    paddingHorizontal: 16,
    borderRadius: 18,
    backgroundColor: colors.ground,
  },
  words: { flex: 1 },
});
