import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { type ChatViewProps, inChatRoom } from '#/components/chat_room/in_chat_room';
import { ChatApplications, FreeMic } from '#/components/chat_room/mic_entry';
import { OnlineUserWidget } from '#/components/chat_room/online_user_strip';
import { roomLayers } from '#/components/room_page/room_layers';
import { ChatRoomBottomBar } from './bottom_bar';
import { Head } from './head';

const { recommendButton, ...ordinary } = roomLayers({
  Background: inChatRoom(Background),
  Head,
  Seats: inChatRoom(Content),
  height: 68,
});

/** What lies over each other, from the bottom to the top. */
export const layers = {
  ...ordinary,
  applications: { ...ordinary.applications, view: inChatRoom(ChatApplications) },
  mic: { ...ordinary.mic, view: inChatRoom(FreeMic) },
  bottomBar: { ...ordinary.bottomBar, view: ChatRoomBottomBar },
};

function Background({ chat }: ChatViewProps) {
  useRedraw(chat);
  const { url, color } = chat.background;
  return (
    <View style={[StyleSheet.absoluteFill, { backgroundColor: cssOf(color) }]}>
      <Img src={url || 'images/voice_room_bg.png'} style={[StyleSheet.absoluteFill, s.clear]} />
      <View style={[StyleSheet.absoluteFill, s.shade]} />
    </View>
  );
}

/** Its bytes are alpha, red, green and blue. */
const cssOf = (argb: number) => `#${(argb & 0xffffff).toString(16).padStart(6, '0')}`;

/** Between the head and the chat. */
function Content({ chat }: ChatViewProps) {
  useRedraw(chat);
  return <OnlineUserWidget chat={chat} />;
}

const s = sheet({
  clear: { backgroundColor: 'transparent' },
  /** White words stay legible before any picture. */
  shade: { backgroundColor: 'rgba(24, 14, 44, 0.5)' },
});
