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
const ICON = 37.5;
/** An entry narrower than this, in design units, says only 聊聊. */
const LEAST_FOR_WORDS = 76;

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
  const { words, width } = entryOf(room);
  return (
    <View style={[s.strip, still, isOpen && s.openStrip]}>
      <View
        onLayout={({ nativeEvent: { layout } }) => isOpen || setNarrow(layout.width < w(LEAST_FOR_WORDS))}
        style={[s.entry, scaled({ width }), !extra && s.shrinksFirst, isOpen && s.openEntry]}
      >
        {!isOpen && <EntryLabel words={words} isNarrow={isNarrow} isSending={typing.saying.isSlow()} />}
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

/** What the entry to the chat says, if it isn't an icon, and how wide it is in design units. */
function entryOf({ tools, kind }: RoomController): { words?: string; width: number } {
  if (tools.isOpenNewSendMessageWrap) return { words: '一起聊聊吧', width: 110 };
  if (kind.hasAuction) return { words: '说点什么...', width: 105 };
  if (kind.isKaraoke) return { words: '一起聊聊吧', width: 140 };
  return { width: ICON };
}

interface LabelProps {
  words?: string;
  isNarrow: boolean;
  isSending: boolean;
}

function EntryLabel({ words, isNarrow, isSending }: LabelProps) {
  if (words)
    return (
      <Txt size={12} color={colors.pale} lines={1} style={isNarrow ? s.short : s.words}>
        {isSending ? '发送中…' : isNarrow ? '聊聊' : words}
      </Txt>
    );
  if (isSending) return <ActivityIndicator color={colors.white} size={w(20)} style={s.sending} />;
  return <Img src="images/message.png" width={ICON} height={ICON} style={s.clear} />;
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
    height: ICON,
    borderRadius: ICON / 2,
    flexDirection: 'row',
    alignItems: 'center',
    overflow: 'hidden',
    backgroundColor: colors.glass,
  },
  /** The entry gives way to many buttons first, down to the width of an icon; only then do they move together. */
  shrinksFirst: { flexShrink: 1000, minWidth: ICON, justifyContent: 'center' },
  openEntry: { flex: 1, borderRadius: 0, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  sending: { width: ICON },
  words: { flex: 1, paddingLeft: 12 },
  short: { flex: 1, textAlign: 'center' },
  input: { flex: 1, height: ICON, paddingHorizontal: 6 },
  // Phones let no touch reach what is wholly transparent.
  unseen: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, opacity: 0.02 },
  buttons: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  /** Hidden, not removed: the buttons keep their state. */
  away: { display: 'none' },
});
