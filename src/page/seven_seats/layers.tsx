import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { h, screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import type { RoomViewProps } from '#/features/room/feature_views';
import { aboveBar, besideMic, fitsAboveMic } from '#/features/room/frame/bar_place';
import { InputMask, type RoomLayerProps } from '#/features/room/frame/layers';
import { sevenLayers } from '#/features/room/seven_seats/seven_seats';
import { SongEntrance, SongsTurnedOn } from '#/features/song_requests/entrance';
import { RoomScene } from '#/model/room_scene';
import { Head } from './head';

const { background, column, recommendButton, applications, activities, burstLamps, ...ordinary } = sevenLayers({
  Background,
  Head,
});
const Mic = ordinary.mic.view;

const seatsEnd = screen.top + h(44) + w(384);
/** The pendants stand above the buttons for songs and the mic, or beside them on short screens. */
const aboveSongs = aboveBar + w(126);
const pendants = fitsAboveMic(seatsEnd, aboveSongs) ? { right: w(10), bottom: aboveSongs } : besideMic(78);

export const layers = {
  background,
  column,
  recommendButton,
  applications,
  // Painted before the mic: the bubble of the song button lies over them.
  activities: { ...activities, place: pendants },
  burstLamps: { ...burstLamps, place: { ...pendants, bottom: pendants.bottom + w(60) } },
  ...ordinary,
  mic: { ...ordinary.mic, view: MicAndSongs },
  inputMask: { ...ordinary.inputMask, view: (props: RoomLayerProps) => <InputMask {...props} isClear /> },
  songsTurnedOn: { place: { left: 0, top: 0 }, view: SongsTurnedOn },
};

/** The button for songs above the one for the mic. */
function MicAndSongs(props: RoomLayerProps) {
  return (
    <View style={s.column}>
      <SongEntrance room={props.room} />
      {Mic && <Mic {...props} />}
    </View>
  );
}

function Background({ room }: RoomViewProps) {
  useRedraw(room);
  useRedraw(room.songRequests);
  if (room.songRequests?.liveMusicRequestSwitch)
    return <Img src="images/live_room_request_music_bg.png" style={StyleSheet.absoluteFill} />;
  if (room.roomScene === RoomScene.birthday)
    return <Img src="images/birthday_bg.png" style={StyleSheet.absoluteFill} />;
  return (
    <>
      <Img src="images/background.png" style={StyleSheet.absoluteFill} />
      <View style={[StyleSheet.absoluteFill, s.tint]} />
    </>
  );
}

const s = sheet({
  column: { alignItems: 'flex-end', gap: 10 },
  tint: { backgroundColor: colors.shade },
});
