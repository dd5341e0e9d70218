import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, type Tag, tags } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { ActivityTags } from '#/components/tag/sender_tags';
import { GenderTag, GeneralTag } from '#/components/tag/user_tags';
import { settings } from '#/config/settings';
import { ClubChat } from '#/features/clubs/club_chat';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import type { ChatController } from './chat_controller';

interface SenderLineProps {
  user: UserInfo;
  chat: ChatController;
  isMine: boolean;
}

/** Icons of the roles in a club. */
const BADGES: Record<number, [text: string, look: Tag] | undefined> = {
  1: ['管理员', tags.man],
  2: ['吧主', tags.plain],
};

/** The sender's name and tags, in clubs only. */
export function SenderLine({ user, chat, isMine }: SenderLineProps) {
  if (!chat.about.group || user.id === settings.officialAccount) return null;
  const [badge, look] = BADGES[chat.part(ClubChat)?.roles.get(user.id) ?? 0] ?? [];
  return (
    <View style={[s.line, isMine && s.mine]}>
      <GenderTag gender={user.gender} />
      <Txt size={12} color={colors.muted} lines={1} style={s.name}>
        {user.nick}
      </Txt>
      {look && (
        <View style={[s.badge, { backgroundColor: look.ground }]}>
          <Txt size={10} color={look.ink}>
            {badge}
          </Txt>
        </View>
      )}
      <ActivityTags user={user} />
      {!!(user.userFlag & UserFlag.newUser) && <GeneralTag text="新人" color={colors.good} />}
    </View>
  );
}

const s = sheet({
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, marginBottom: 4, maxWidth: 255 },
  mine: { justifyContent: 'flex-end' },
  name: { flexShrink: 1 },
  badge: { paddingHorizontal: 5, height: 14, borderRadius: 7, justifyContent: 'center' },
});
