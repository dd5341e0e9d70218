import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { argb } from '#/components/tag/argb';
import { type ChatViewProps, inChatRoom } from '#/features/karaoke/in_karaoke';
import { KtvVideoWidget, STAGE_HEIGHT } from '#/features/karaoke/ktv/stage';
import { ChatApplications, FreeMic } from '#/features/karaoke/mic_entry';
import { OnlineUserWidget } from '#/features/karaoke/online_user_strip';
import { TOPIC_HEIGHT, TopicWidget } from '#/features/karaoke/topic_views';
import { type FeatureLayer, FeaturesAt } from '#/features/room/feature_views';
import { roomLayers } from '#/features/room/frame/room_layers';
import { ChatRoomBottomBar } from './bottom_bar';
import { Head, HeadRoom } from './head';
import { Menus } from './menus';

const { recommendButton, background, column, ...ordinary } = roomLayers({
  Background: inChatRoom(Background),
  Head: HeadRoom,
  Seats: inChatRoom(Content),
  height: 68 + TOPIC_HEIGHT,
});

/** From the bottom to the top. */
export const layers = {
  background,
  column,
  menus: { place: column.place, view: inChatRoom(Menus) },
  head: { place: { left: 0, right: 0, top: 0 }, view: Head, isFirst: true },
  ...ordinary,
  applications: { ...ordinary.applications, view: inChatRoom(ChatApplications) },
  mic: { ...ordinary.mic, view: inChatRoom(FreeMic) },
  bottomBar: { ...ordinary.bottomBar, view: ChatRoomBottomBar },
  vehicle: { ...ordinary.vehicle, view: belowStage('vehicle') },
  entryBanner: { ...ordinary.entryBanner, view: belowStage('entryBanner') },
  giftCombo: { ...ordinary.giftCombo, view: belowStage('giftCombo') },
  giftTray: { ...ordinary.giftTray, view: belowStage('giftTray') },
};

function Background({ chat }: ChatViewProps) {
  useRedraw(chat);
  const { url, color } = chat.background;
  return (
    <View style={[StyleSheet.absoluteFill, { backgroundColor: argb(color) }]}>
      <Img src={url || 'images/voice_room_bg.png'} style={[StyleSheet.absoluteFill, s.clear]} />
      <View style={[StyleSheet.absoluteFill, s.shade]} />
    </View>
  );
}

/** Banners and gifts pass below the song's film. */
function belowStage(place: FeatureLayer) {
  return inChatRoom(({ chat }) => {
    useRedraw(chat);
    return (
      <View style={[s.passing, chat.isKtv && s.lower]}>
        <FeaturesAt place={place} room={chat.room} />
      </View>
    );
  });
}

/** Between the head and the chat. */
function Content({ chat }: ChatViewProps) {
  useRedraw(chat);
  return (
    <>
      <TopicWidget chat={chat} />
      {chat.isKtv && <KtvVideoWidget chat={chat} />}
      <OnlineUserWidget chat={chat} />
    </>
  );
}

const s = sheet({
  passing: { flexGrow: 1, pointerEvents: 'box-none' },
  lower: { transform: [{ translateY: STAGE_HEIGHT }] },
  clear: { backgroundColor: 'transparent' },
  /** White words stay legible before any picture. */
  shade: { backgroundColor: colors.shade },
});
