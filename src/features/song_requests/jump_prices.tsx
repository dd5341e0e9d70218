import type { ReactNode } from 'react';
import { Keyboard, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { BesideFields } from '#/base/views/beside_fields';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import {
  trackQueueJumpSetupPage,
  trackQueueJumpSetupSaveClickEvent,
  trackResetClickEvent,
} from '#/control/track/track_song';
import { ModeArray } from '#/model/song_request';
import { digits } from '#/utils/common_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showJumpIntroduction } from './introduction';
import { JumpPrices } from './jump_prices_state';
import { resetProgress } from './reset_progress';
import { LiveRoomChooseSongFrame, showSongSheet } from './song_frame';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

/** Lets the host say what it costs to come first. `source`: 0 from the room, 1 and 2 from the list of songs. */
export function openInsertSetting(songs: LiveRoomRequestMusicController, source: 0 | 1 | 2) {
  if (!songs.liveMusicRequestSwitch) return showToastWidget('点歌厅已关闭');
  trackQueueJumpSetupPage(source);
  void showSongSheet(<LiveRoomChooseSongJumpLineSetting songs={songs} />);
}

function LiveRoomChooseSongJumpLineSetting({ songs }: { songs: LiveRoomRequestMusicController }) {
  useRedraw(songs);
  const prices = useModel(() => new JumpPrices(songs));
  const { lowPrice, curPrice, selectMode, saving } = prices;
  const route = useRoute();
  const keyboard = useKeyboardHeight();
  const save = () => {
    Keyboard.dismiss();
    trackQueueJumpSetupSaveClickEvent();
    void saving.run(route);
  };
  const reset = async () => {
    Keyboard.dismiss();
    trackResetClickEvent(1);
    if (await resetProgress(songs)) route.close();
  };
  return (
    <View style={{ marginBottom: keyboard }}>
      <LiveRoomChooseSongFrame
        hideBack
        title="插队设置"
        height={410}
        icons={
          <Tap aria-label="插队设置说明" hitSlop={10} onPress={showJumpIntroduction}>
            <Img src="images/live_room_request_music_tips_icon.png" width={20} height={20} style={s.clear} />
          </Tap>
        }
      >
        <BesideFields style={s.form}>
          <Setting label="插队底价">
            <Price label="插队底价" price={lowPrice} onChange={(price) => prices.setLowPrice(price)} />
          </Setting>
          <Setting label="插队模式">
            <Strip keyboardShouldPersistTaps="handled" role="radiogroup" style={s.modes}>
              {songs.insertQueueInfo?.modeArray?.map(({ id = 0, name } = new ModeArray()) => (
                <Mode key={id} name={name} isChosen={id === selectMode} onPress={() => prices.setMode(id)} />
              ))}
            </Strip>
          </Setting>
          <Setting label="当前插队价格">
            <Price label="当前插队价格" price={curPrice} onChange={(price) => prices.setCurPrice(price)} />
          </Setting>
          <View style={s.buttons}>
            <JhButton guard text="重置" width={120} onPressed={() => void reset()} />
            <JhButton
              guard
              text="保存"
              width={200}
              act={saving}
              onPressed={save}
              style={!prices.hasFormChanged && s.unchanged}
            />
          </View>
        </BesideFields>
      </LiveRoomChooseSongFrame>
    </View>
  );
}

const Setting = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={s.setting}>
    <Txt size={14} weight={500} color={colors.ink}>
      {label}
    </Txt>
    {children}
  </View>
);

interface PriceProps {
  label: string;
  price: number;
  onChange: (price: number) => void;
}

/** An empty field stands for 0. */
const Price = ({ label, price, onChange }: PriceProps) => (
  <View style={s.price}>
    <View style={s.field}>
      <Input
        aria-label={label}
        value={price ? String(price) : ''}
        onChangeText={(text) => onChange(Number(text))}
        limit={exact}
        inputMode="numeric"
        placeholder="0"
        size={16}
        style={s.input}
      />
    </View>
    <Txt size={14} lines={1} color={colors.muted}>
      {price} 钻石
    </Txt>
  </View>
);

/** Longer numbers would be rounded. */
const exact = (text: string) => digits(text).slice(0, 15);

interface ModeProps {
  name?: string;
  isChosen: boolean;
  onPress: () => void;
}

const Mode = ({ name, isChosen, onPress }: ModeProps) => (
  <Tap
    sinks
    role="radio"
    aria-checked={isChosen}
    onPress={() => {
      Keyboard.dismiss();
      onPress();
    }}
    style={[s.mode, isChosen && s.chosen]}
  >
    <Txt size={14} weight={500} color={isChosen ? colors.accent : colors.muted}>
      {name}
    </Txt>
  </Tap>
);

/** Visible on the light and on the dark end of the sheet's background. */
const FIELD = colors.ground;

const s = sheet({
  clear: { backgroundColor: 'transparent' },
  form: { flex: 1, paddingHorizontal: 16, paddingTop: 6 },
  setting: { marginTop: 12, gap: 8 },
  price: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { width: 180, height: 42, paddingHorizontal: 14, borderRadius: 12, backgroundColor: FIELD },
  input: { height: 42 },
  modes: { flexGrow: 0, height: 34 },
  mode: {
    height: 34,
    marginRight: 10,
    paddingHorizontal: 16,
    borderRadius: 17,
    justifyContent: 'center',
    backgroundColor: FIELD,
  },
  chosen: { backgroundColor: colors.blush },
  buttons: { marginTop: 'auto', marginBottom: 28, flexDirection: 'row', justifyContent: 'center', gap: 14 },
  unchanged: { opacity: 0.5 },
});
