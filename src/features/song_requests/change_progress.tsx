/*
 * Shows a dialog in which the diamonds that a song lacks are typed, and turns that number into a
 * new score for the song. The gap is the price of jumping the queue minus the song's score, so
 * saving runs the sum backwards: price minus the typed number is the score sent. The dialog closes
 * with true once the controller reports success; cancelling closes it without a value, and a
 * refused entry leaves it open.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { SongChange } from '#/api/live_room_request_music_action';
import { useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Txt } from '#/base/views/txt';
import { ButtonRow, Card } from '#/components/dialog/card';
import { trackSongSheetEditClickEvent } from '#/control/track/track_song';
import type { LiveRoomMusicianSingModel } from '#/model/song_request';
import { digits } from '#/utils/common_util';
import { showDialogWithAlpha } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

/** Lets the host change how many diamonds a song still lacks to come first. Resolves with true once it is changed. */
export const showChangeProgress = (songs: LiveRoomRequestMusicController, record: LiveRoomMusicianSingModel) =>
  showDialogWithAlpha<boolean>(<LiveRoomRequestMusicChangeProgressPop songs={songs} record={record} />, 0.5);

interface PopProps {
  songs: LiveRoomRequestMusicController;
  record: LiveRoomMusicianSingModel;
}

function LiveRoomRequestMusicChangeProgressPop({ songs, record }: PopProps) {
  // The price is read from songs in each render, so a change there also moves the gap and the
  // limits that save checks.
  useRedraw(songs);
  const route = useRoute();
  const keyboard = useKeyboardHeight();
  // Kept as text so that an empty field differs from a typed 0. The input passes it through digits
  // and cuts it at 18 characters.
  const [typed, setTyped] = useState('');
  const { recordId = '', singNick = '', singPortrait, song = '', songScore } = record;
  const price = songs.insertQueueInfo?.curPrice;
  // With price 500 and score 380 the gap is 120; with score 600 it is 0 rather than -100. An
  // unknown price or score also gives 0.
  const gap = price === undefined || songScore === undefined ? 0 : Math.max(0, price - songScore);

  const save = async () => {
    if (!typed) return showToastWidget('请输入正整数');
    const lacks = Number(typed);
    // Comes before the range check, so when the gap is 0 a typed 0 is answered as unchanged rather
    // than as out of range.
    if (lacks === gap) return showToastWidget('尚未做出修改');
    if (price === undefined) return;
    if (lacks < 1 || lacks > price) return showToastWidget('插队还差钻数设置不可以大于当前插队价格，不可以为0');
    // The check above keeps this between 0 and price - 1. With price 500, typing 100 sends 400,
    // and typing 500 sends 0.
    const newPrice = price - lacks;
    // A falsy result ends here: nothing is tracked, and the dialog stays open with the typed
    // number for another try.
    if (!(await songs.setStartAndCompleteMusicState(SongChange.setScore, recordId, newPrice))) return;
    trackSongSheetEditClickEvent({ recordId, newPrice: String(newPrice), songName: song });
    route.close(true);
  };

  const buttons = [
    { title: '取消', onPress: () => void route.close() },
    { title: '保存', guard: true, onPress: () => void save() },
  ];
  return (
    <View role="dialog" aria-label="修改插队进度" style={{ marginBottom: keyboard }}>
      <Card buttons={<ButtonRow buttons={buttons} />}>
        <View style={s.card}>
          <Txt size={16} weight={500} lines={1} color={colors.ink}>
            {singNick}
          </Txt>
          <Txt size={14} lines={1} color={colors.muted}>
            {song}
          </Txt>
          <Txt size={14} color={colors.ink} style={s.now}>
            当前只需
            <Txt size={16} weight={600} color={colors.accent}>{` ${gap} `}</Txt>
            钻插队成功
          </Txt>
          <View style={s.row}>
            <Txt size={14} color={colors.ink}>
              修改为需
            </Txt>
            <Input
              aria-label="还需钻石"
              value={typed}
              onChangeText={setTyped}
              limit={(text) => digits(text).slice(0, 18)}
              inputMode="numeric"
              placeholder="请输入"
              size={14}
              style={s.input}
            />
            <Txt size={14} color={colors.ink}>
              钻插队成功
            </Txt>
          </View>
        </View>
      </Card>
      <View style={s.portrait}>
        <Img src={singPortrait} width={60} height={60} radius={30} placeholder="images/avatar_default.png" />
      </View>
    </View>
  );
}

/**
 * The portrait's frame is 60 + 2 × 3 = 66 wide, so a radius of 33 makes it round and a top of -33
 * lifts half of it above the card.
 */
const s = sheet({
  card: { paddingTop: 42, paddingBottom: 22, paddingHorizontal: 20, alignItems: 'center', gap: 4 },
  now: { marginTop: 14 },
  row: { marginTop: 10, flexDirection: 'row', alignItems: 'center', gap: 6 },
  input: {
    width: 84,
    height: 36,
    paddingHorizontal: 8,
    borderRadius: 12,
    textAlign: 'center',
    backgroundColor: colors.ground,
  },
  portrait: {
    position: 'absolute',
    top: -33,
    left: 117,
    borderRadius: 33,
    borderWidth: 3,
    borderColor: colors.white,
    pointerEvents: 'none',
  },
});
