import { type ReactNode, useState } from 'react';
import { ActivityIndicator, View, type ViewStyle } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled, sheet, w } from '#/base/screen';
import { Shown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import type { RoomController } from './room_controller';

interface SendMessageWrapProps {
  room: RoomController;
  /** The page's buttons, beside the entry to the chat. */
  children?: ReactNode;
  /** At the end of that entry. */
  extra?: ReactNode;
}

const MOST_CHARACTERS = 140;
/** What the entry says where it isn't an icon, and how wide it is: beside a tool box, and else by the kind of room. */
const BESIDE_TOOLS = ['一起聊聊吧', 110] as const;
/** Narrower than this, the entry says something shorter. */
const LEAST_FOR_WORDS = 76;
const SHORT = '聊聊';
const WORDS: Record<string, [words: string, width: number] | undefined> = {
  ROOMPLAY: ['说点什么...', 105],
  ROOMCHAT: ['一起聊聊吧', 140],
};

/**
 * The lower edge of a room: the entry to its chat, and the page's buttons. While the user types, it is an input as wide
 * as the page. That input always lies over the entry, unseen: a tap gives it the focus, and nothing typed is lost.
 */
export function SendMessageWrap({ room, children, extra }: SendMessageWrapProps) {
  const typing = room.sendMessageController;
  useRedraw(typing);
  useRedraw(typing.saying);
  useKeyboardHeight(); // it may have come or gone
  const isOpen = typing.handleIsShowSendMsgWrap();
  const [isNarrow, setNarrow] = useState(false);
  const { tools, roomInfo } = room;
  const [text, width = 37.5] = (tools.isOpenNewSendMessageWrap ? BESIDE_TOOLS : WORDS[roomInfo.roomType ?? '']) ?? [];
  const words = text && isNarrow ? SHORT : text;
  const isSaying = typing.saying.isSlow();
  return (
    <View style={[s.strip, still, isOpen && s.openStrip]}>
      <View
        onLayout={({ nativeEvent: { layout } }) => isOpen || setNarrow(layout.width < w(LEAST_FOR_WORDS))}
        style={[s.entry, scaled({ width }), !extra && s.giving, isOpen && s.openEntry]}
      >
        {!isOpen && !words && isSaying && <ActivityIndicator color={colors.white} size={w(20)} style={s.saying} />}
        {!isOpen && !words && !isSaying && <Img src="images/message.png" width={37.5} height={37.5} style={s.clear} />}
        {!isOpen && words && (
          <Txt size={12} color={colors.pale} lines={1} style={words === SHORT ? s.short : s.words}>
            {isSaying ? '发送中…' : words}
          </Txt>
        )}
        <Input
          {...typing.inputProps}
          aria-label="聊天内容"
          limit={MOST_CHARACTERS}
          placeholder="来撩一句吧"
          returnKeyType="send"
          onSubmitEditing={() => send(room)}
          style={[s.input, !isOpen && s.unseen]}
        />
        {!isOpen && extra}
      </View>
      <Shown when={!isOpen}>
        <View style={[s.buttons, isOpen && s.away]}>{children}</View>
      </Shown>
      {isOpen && <JhButton text="发送" guard onPressed={() => send(room)} width={60} size="small" />}
    </View>
  );
}

/** A user without a phone number binds one first; the text stays. */
function send({ sendMessageController: typing }: RoomController) {
  withPhone('room_msg', () => {
    void typing.handleLiveRoomChatMsgInputSubmitted(typing.text);
    typing.input.current?.blur();
  });
}

/** Swipes that begin here don't lead to another room. */
const still = { touchAction: 'none' } as ViewStyle;
const s = sheet({
  strip: { width: 375, height: 57, paddingHorizontal: 10, flexDirection: 'row', alignItems: 'center', gap: 8 },
  openStrip: {
    height: 50,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: colors.card,
  },
  entry: {
    height: 37.5,
    borderRadius: 18.75,
    flexDirection: 'row',
    alignItems: 'center',
    overflow: 'hidden',
    backgroundColor: colors.glass,
  },
  /** To the buttons, before these move together. */
  giving: { flexShrink: 1000, minWidth: 37.5, justifyContent: 'center' },
  openEntry: { flex: 1, borderRadius: 0, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  saying: { width: 37.5 },
  words: { flex: 1, paddingLeft: 12 },
  short: { flex: 1, textAlign: 'center' },
  input: { flex: 1, height: 37.5, paddingHorizontal: 6 },
  // Phones let no touch reach what is wholly transparent.
  unseen: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, opacity: 0.02 },
  buttons: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  /** Hidden, not removed: the buttons keep their state. */
  away: { display: 'none' },
});
