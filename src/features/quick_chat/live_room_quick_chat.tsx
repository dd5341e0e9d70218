import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { showQuickChat } from './quick_chat_wrap';

/** Over the keyboard of a room: phrases to send with a tap. */
function LiveRoomQuickChat({ room: { quickChat, sendMessageController: typing } }: RoomViewProps) {
  useRedraw(quickChat);
  useRedraw(typing);
  useKeyboardHeight(); // redraws when the keyboard opens or closes
  if (!typing.handleIsShowSendMsgWrap()) return null;
  const say = (phrase: string) => quickChat.handleLiveRoomQuickChatSend(phrase);
  const showMore = () => {
    typing.input.current?.blur();
    void showQuickChat(quickChat.allPhrases, say);
  };
  return (
    <Gradient direction="down" colors={gradients.shade} style={s.strip}>
      <Strip keyboardShouldPersistTaps="always" style={s.phrases} contentContainerStyle={s.row}>
        {quickChat.phraseList.map((phrase) => (
          <Chip key={phrase} text={phrase} onPress={() => withPhone('room_msg', () => say(phrase))} />
        ))}
      </Strip>
      <View style={s.more}>
        <Chip text="更多" onPress={showMore} />
      </View>
    </Gradient>
  );
}

export const quickChatViews = { quickPhrases: LiveRoomQuickChat } satisfies FeatureViews;

const Chip = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Tap sinks guard role="button" hitSlop={4} onPress={onPress} style={s.chip}>
    <Txt size={14} weight={500} color={colors.ink} lines={1}>
      {text}
    </Txt>
  </Tap>
);

const s = sheet({
  strip: { width: 375, height: 90, paddingTop: 40 },
  phrases: { marginRight: 72 },
  row: { paddingLeft: 8, gap: 8 },
  more: { position: 'absolute', right: 8, top: 40 },
  chip: { height: 36, paddingHorizontal: 14, borderRadius: 18, justifyContent: 'center', backgroundColor: colors.card },
});
