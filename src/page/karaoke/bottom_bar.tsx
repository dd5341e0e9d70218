import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { FeaturesAt, type RoomViewProps } from '#/features/room/feature_views';
import { SendMessageWrap } from '#/features/room/send_message_wrap';
import { showEmojiWrap } from '#/features/stickers/expression_wrap';

/** The chat's input with the button for stickers, and the room's other buttons. */
export function ChatRoomBottomBar({ room }: RoomViewProps) {
  useRedraw(room);
  return (
    <SendMessageWrap room={room} extra={<Stickers room={room} />}>
      <FeaturesAt place="bottomBar" and="olderBar" room={room} />
    </SendMessageWrap>
  );
}

function Stickers({ room }: RoomViewProps) {
  const show = () => {
    void showEmojiWrap.run(room);
    TrackChatRoom.trackChatRoomExpressionBtnClick();
  };
  return (
    <Tap guard="own" role="button" aria-label="表情" hitSlop={4} onPress={show} style={s.stickers}>
      <Icon name="smiley-bold" size={24} color={colors.pale} />
    </Tap>
  );
}

const s = sheet({
  stickers: { position: 'absolute', right: 6 },
});
