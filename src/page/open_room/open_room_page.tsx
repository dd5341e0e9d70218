import { useState } from 'react';
import { Animated, StatusBar, StyleSheet, View } from 'react-native';
import { useEvent, useModel } from '#/base/controller';
import { useCovered, useRoute } from '#/base/navigation';
import { useObs } from '#/base/observable';
import { screen, sheet, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { CameraPreview } from '#/control/room/camera_preview';
import { Dadavav } from '#/model/dadavav';
import { StreamView } from '#/platform/stream/stream_view';
import { OpenRoomTypeWidget } from './open_room_form';
import type { OpenRoomType } from './room_kinds';
import { usePermissionToOpen } from './use_permission_to_open';

const FORMS: [type: OpenRoomType, title: string][] = [
  ['THREE', '三人场'],
  ['SEVEN', '多人场'],
];

/** Where a host sees himself, chooses what kind of room to open, and opens it. */
export default function OpenRoomPage() {
  const page = useRoute();
  const preview = useModel(() => new CameraPreview(page));
  useCovered(
    () => preview.stop(),
    () => preview.start(),
  );
  usePermissionToOpen();
  const [forms] = useState(() => (isProfitHidden() ? FORMS.slice(1) : FORMS));
  const [tabs] = useState(() => new TabController());
  const form = useObs(tabs.index);
  const [isForVoices, setIsForVoices] = useState(false);
  useEvent('change-open-room-bg', setIsForVoices);
  const [isBeautyOpen, setIsBeautyOpen] = useState(false);
  useEvent('beauty_panel_status', setIsBeautyOpen);

  return (
    <View style={s.page}>
      <StatusBar barStyle="light-content" />
      <Img src={Dadavav.instance.currentLogonUser?.portrait} blur={24} style={s.whole} />
      <StreamView textureId={preview.textureId} style={StyleSheet.absoluteFill} />
      {!isBeautyOpen && <View style={[s.whole, s.veil]} />}
      {isForVoices && form > 0 && <Img src="images/voice_room_bg.png" fit="fill" style={s.whole} />}
      <View style={[s.whole, isBeautyOpen && s.hidden]}>
        <H_TabBarView controller={tabs}>
          {forms.map(([type]) => (
            <OpenRoomTypeWidget key={type} openRoomType={type} preview={preview} />
          ))}
        </H_TabBarView>
        {forms.length > 1 && <TypeSwitch tabs={tabs} />}
      </View>
      <Tap role="button" aria-label="关闭" hitSlop={10} onPress={() => page.close(false)} style={s.close}>
        <Img src="images/setoff_icon.png" width={30} height={30} style={s.clear} />
      </Tap>
    </View>
  );
}

const WIDTH = 96;

/** The chosen form's name stands in the middle, the other's beside it. */
function TypeSwitch({ tabs }: { tabs: TabController }) {
  const chosen = useObs(tabs.index);
  useObs(tabs.leap);
  return (
    <View style={s.types}>
      <Animated.View style={[s.names, { transform: [{ translateX: tabs.along([0, -w(WIDTH)]) }] }]} role="tablist">
        {FORMS.map(([form, name], i) => (
          <Tap key={form} role="tab" aria-selected={i === chosen} onPress={() => tabs.animateTo(i)} style={s.name}>
            <Animated.View
              style={{
                opacity: tabs.along(i ? [0.5, 1] : [1, 0.5]),
                transform: [{ scale: tabs.along(i ? [0.8, 1] : [1, 0.8]) }],
              }}
            >
              <Txt size={20} weight={500} color="#ffffff">
                {name}
              </Txt>
            </Animated.View>
          </Tap>
        ))}
      </Animated.View>
      <Img src="images/open_room_type_indicator.png" width={12} height={6} style={s.clear} />
    </View>
  );
}

const s = {
  ...sheet({
    veil: { backgroundColor: 'rgba(0, 0, 0, 0.5)', pointerEvents: 'none' },
    names: { width: WIDTH, flexDirection: 'row' },
    name: { width: WIDTH, height: 40, alignItems: 'center', justifyContent: 'center' },
    clear: { backgroundColor: 'transparent' },
  }),
  ...StyleSheet.create({
    page: { flex: 1, backgroundColor: '#1a0f22' },
    whole: { ...StyleSheet.absoluteFill },
    hidden: { display: 'none' },
    close: { position: 'absolute', top: screen.top + w(10), right: w(14) },
    types: { position: 'absolute', left: 0, right: 0, bottom: screen.bottom + w(10), alignItems: 'center' },
  }),
};
