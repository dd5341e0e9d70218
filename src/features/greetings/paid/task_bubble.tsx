import { useEffect, useMemo, useRef } from 'react';
import { Animated, PanResponder, View } from 'react-native';
import { glide } from '#/base/motion';
import { screen, sheet, w } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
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
const MOVE = 300;
/** Points that a finger has to push it up. */
const PUSH = 6;

/** Somebody has written with whom the matchmaker has a paid talk. Those who have written before stay there below. */
export function showTaskBubble(bubble: Bubble) {
  const groupKey = `task ${bubble.id}`;
  const close = () => dismissGroupKeyAllToast(groupKey);
  showToastWidget(<ChatNewMsgPop bubble={bubble} onClosed={close} />, { duration: STAYS, groupKey });
}

function ChatNewMsgPop({ bubble: { sender, words }, onClosed }: { bubble: Bubble; onClosed: () => void }) {
  const place = useRef(new Animated.Value(-1)).current;
  useEffect(() => glide(place, { to: 0, ms: MOVE }), [place]);
  const push = useMemo(() => {
    const isUp = (_: unknown, { dy }: { dy: number }) => dy < -PUSH;
    return PanResponder.create({
      onMoveShouldSetPanResponder: isUp,
      onMoveShouldSetPanResponderCapture: isUp,
      onPanResponderGrant: () => glide(place, { to: -1, ms: MOVE }, onClosed),
    }).panHandlers;
  }, [place, onClosed]);
  const open = () => {
    onClosed();
    void jumpUtil.jumpToImScreenPage(sender, { fromPage: RoomAgent.getLatestJoinRoom() ? 'LiveRoom' : '' });
  };
  const translateY = place.interpolate({ inputRange: [-1, 0], outputRange: [-w(80) - screen.top, 0] });
  return (
    <Animated.View {...push} style={[s.frame, { paddingTop: screen.top + w(5), transform: [{ translateY }] }]}>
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
    </Animated.View>
  );
}

const s = sheet({
  frame: { width: 375, paddingHorizontal: 10, pointerEvents: 'box-none' },
  card: {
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
