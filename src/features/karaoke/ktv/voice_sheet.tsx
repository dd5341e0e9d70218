/*
 * Opens a bottom sheet where the singer sets the two volumes, picks the track with or without the
 * recorded voice, or skips the song. The sheet keeps no state: each change goes straight to
 * `chat.voice`, which applies it to the sound and redraws the sheet with the new values.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import type { Route } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Slider } from '#/base/views/slider';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SheetHead } from '#/components/sheet_head';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';
import type { ChatViewProps } from '../in_karaoke';
import type { ChatRoomController } from '../karaoke_feature';
import type { SongModelType } from './song_voice_feature';

/**
 * The sheet's content is given its `route`, which is how the page can close itself.
 */
export const showSetKtvVoicePage = (chat: ChatRoomController) =>
  showModalBottomSheetWithAlpha((route) => <SetKtvVoicePage chat={chat} route={route} />);

/** The volumes and the track of the singer's own song. */
function SetKtvVoicePage({ chat, route }: ChatViewProps & { route: Route }) {
  const { video, voice } = chat;
  // Only `voice` is watched, as `video` serves just to run the cut and nothing drawn here reads
  // it.
  useRedraw(voice);
  // Closes without waiting for the server. Success or failure is told by the toasts of the cut
  // itself, which don't need the sheet.
  const changeOtherSongs = () => {
    void video.cutting.run();
    route.close();
  };
  return (
    <Panel foot={28}>
      <SheetHead title="KTV调音台" />
      <View style={s.row}>
        <View style={s.modes}>
          <Mode chat={chat} type="originalSinging" name="原唱" />
          <Mode chat={chat} type="accompaniment" name="伴奏" />
        </View>
        <Tap sinks guard role="button" onPress={changeOtherSongs} style={s.change}>
          <Img src="images/change_song.png" width={14} height={14} style={s.clear} />
          <Txt size={14} color={colors.accent}>
            切歌
          </Txt>
        </Tap>
      </View>
      <Volume label="人声音量" value={voice.singSongVoice} onChange={voice.setSingSongVoice} />
      <Volume label="伴奏音量" value={voice.accompanimentVoice} onChange={voice.setAccompanimentVoice} />
    </Panel>
  );
}

function Mode({ chat: { voice }, type, name }: ChatViewProps & { type: SongModelType; name: string }) {
  // The choice is read from the controller, so at most one of the two is marked. The track changes
  // at once, even in the middle of a song.
  const isChosen = voice.songModelType === type;
  return (
    <Tap
      role="radio"
      aria-checked={isChosen}
      onPress={() => voice.changeSongModel(type)}
      style={[s.mode, isChosen && s.chosen]}
    >
      <Txt size={14} weight={isChosen ? 600 : 400} color={isChosen ? colors.white : colors.muted}>
        {name}
      </Txt>
    </Tap>
  );
}

interface VolumeProps {
  label: string;
  /**
   * A share from 0 to 1, shown as a whole percentage: 0.6 reads 60.
   */
  value: number;
  onChange: (value: number) => void;
}

/**
 * The number equals what the controller works with, but the voice is doubled on its way to the
 * microphone: 50 here is a capture volume of 100, the level restored after the song. The music's
 * 60 stays 60.
 */
const Volume = ({ label, value, onChange }: VolumeProps) => (
  <View style={s.row}>
    <Txt size={14} color={colors.ink}>
      {label}
    </Txt>
    <View style={s.slider}>
      <Slider label={label} value={value} onChange={onChange} />
    </View>
    <Txt size={14} weight={500} color={colors.muted} style={s.number}>
      {Math.round(value * 100)}
    </Txt>
  </View>
);

/**
 * The number has a fixed width and stands to the right, so the slider doesn't change length
 * between 9, 10 and 100. The automatic left margin pushes "切歌" to the far end of the row.
 */
const s = sheet({
  row: { height: 56, paddingHorizontal: 20, flexDirection: 'row', alignItems: 'center' },
  modes: { height: 34, padding: 2, borderRadius: 17, flexDirection: 'row', backgroundColor: colors.ground },
  mode: { width: 66, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  chosen: { backgroundColor: colors.accent },
  change: {
    height: 34,
    marginLeft: 'auto',
    paddingHorizontal: 16,
    borderRadius: 17,
    gap: 4,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.blush,
  },
  clear: { backgroundColor: 'transparent' },
  slider: { flex: 1, marginHorizontal: 18 },
  number: { width: 30, textAlign: 'right' },
});
