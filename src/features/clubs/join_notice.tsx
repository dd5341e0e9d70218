import { View } from 'react-native';
import { cornerAction } from '#/api/corner_action';
import { int, record, text } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SlidingDown } from '#/components/from_above';
import { AreaTagWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { BUBBLES, canShow } from '#/features/conversations/bubble/received_message_bubble';
import { openSocialPage } from '#/features/conversations/social_pages';
import { decodeExtraJson } from '#/model/extra_json';
import { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { dismissGroupKeyAllToast, showToastWidget } from '#/utils/toast/toast_util';

class Invitation extends record({ gid: int(0), content: text('') }) {}

/** Shows a card with an invitation into a club. */
export async function tellOfClub({ sender, extra }: PrivateMessageCtrl) {
  const { gid, content } = Invitation.fromJson(decodeExtraJson(extra));
  if (gid <= 0 || !content) return;
  const club = (await cornerAction.doGetCornerInfo(gid)).read((about) => Group.fromJson(about));
  if (!club?.gid || !canShow({ sender })) return;
  showToastWidget(<NoticeAddBlindView user={sender} group={club} content={content} />, {
    duration: 6000,
    groupKey: BUBBLES,
  });
}

interface NoticeProps {
  user: UserInfo;
  group: Group;
  content: string;
}

function NoticeAddBlindView({ user, group, content }: NoticeProps) {
  const close = () => dismissGroupKeyAllToast(BUBBLES);
  const open = () => {
    openSocialPage('/corner/index', { target_group: group });
    close();
  };
  return (
    <SlidingDown onPushed={close}>
      <Tap sinks guard role="button" aria-label={`${user.nick}：${content}`} onPress={open} style={s.card}>
        <UserAvatar user={user} size={44} showOnliveText={false} showUserOnlineStatus={false} />
        <View style={s.about}>
          <View style={s.line}>
            <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
              {user.nick}
            </Txt>
            <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
            <AreaTagWidget text={user.location} height={16} />
          </View>
          <Txt size={14} color={colors.muted} lines={1}>
            {content}
          </Txt>
        </View>
      </Tap>
    </SlidingDown>
  );
}

const s = sheet({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 14,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  about: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center' },
  nick: { maxWidth: 100, marginRight: 6 },
});
