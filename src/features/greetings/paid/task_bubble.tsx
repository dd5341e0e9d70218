import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SlidingDown } from '#/components/from_above';
import { jumpUtil } from '#/components/open_person';
import { AreaTagWithCustomizeWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { Bubble } from '#/features/conversations/bubble/bubble_of';
import { RoomAgent } from '#/features/room/room_agent';
import { maxLength } from '#/utils/common_util';
import { dismissGroupKeyAllToast, showToastWidget } from '#/utils/toast/toast_util';
import { getCityOrProvince } from '#/utils/user_texts';
import { progressWith } from './greeting_look';

/** Milliseconds. */
const STAYS = 6000;

/** Tells the matchmaker of a message in a paid chat. Earlier bubbles stay below. */
export function showTaskBubble(bubble: Bubble) {
  const groupKey = `task ${bubble.id}`;
  const close = () => dismissGroupKeyAllToast(groupKey);
  showToastWidget(<ChatNewMsgPop bubble={bubble} close={close} />, { duration: STAYS, groupKey });
}

function ChatNewMsgPop({ bubble: { sender, words }, close }: { bubble: Bubble; close: () => void }) {
  const open = () => {
    close();
    void jumpUtil.jumpToImScreenPage(sender, { fromPage: RoomAgent.getLatestJoinRoom() ? 'LiveRoom' : '' });
  };
  return (
    <SlidingDown height={75} onPushed={close}>
      <Tap sinks guard role="button" aria-label={`${sender.nick}：${words}`} onPress={open}>
        <Gradient colors={gradients.dawn} style={s.card}>
          <UserAvatar user={sender} size={46} showOnliveText={false} jumpToSpecialFunc={open} />
          <View style={s.words}>
            <View style={s.line}>
              <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
                {sender.nick}
              </Txt>
              <SexAgeTagWidget age={sender.age} gender={sender.gender} height={15} />
              <AreaTagWithCustomizeWidget text={maxLength(getCityOrProvince(sender.location), 10)} height={15} />
            </View>
            <Txt size={14} color={colors.muted} lines={1}>
              <Txt size={14} color={colors.accent}>
                {progressWith(sender.id)}
              </Txt>
              {words}
            </Txt>
          </View>
        </Gradient>
      </Tap>
    </SlidingDown>
  );
}

const s = sheet({
  card: {
    width: 355,
    height: 75,
    paddingHorizontal: 14,
    gap: 10,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    boxShadow: shadows.float,
  },
  words: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center' },
  nick: { flexShrink: 1, marginRight: 6 },
});
