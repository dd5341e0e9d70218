import { useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useEvent, useModel } from '#/base/controller';
import { useCovered, useRoute } from '#/base/navigation';
import { useObs } from '#/base/observable';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { ClosePage } from '#/components/close_page';
import { FormSwitch } from '#/components/tab/form_switch';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { CameraPreview } from '#/features/room/camera_preview';
import { Dadavav } from '#/model/dadavav';
import { StreamView } from '#/platform/stream/stream_view';
import { OpenRoomTypeWidget } from './open_room_form';
import { PermissionToOpen } from './permission_to_open';
import type { OpenRoomType } from './room_kinds';

const FORMS: [type: OpenRoomType, title: string][] = [
  ['THREE', '三人场'],
  ['SEVEN', '多人场'],
];

/** The page on which a host opens a room: the own camera's picture, and a form for each size of room. */
export default function OpenRoomPage() {
  const page = useRoute();
  const preview = useModel(() => new CameraPreview(page));
  useCovered(
    () => preview.stop(),
    () => preview.start(),
  );
  useModel(() => new PermissionToOpen());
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
        {forms.length > 1 && <FormSwitch tabs={tabs} names={forms.map(([, name]) => name)} />}
      </View>
      <ClosePage />
    </View>
  );
}

const s = {
  ...sheet({
    veil: { backgroundColor: colors.shade, pointerEvents: 'none' },
  }),
  ...StyleSheet.create({
    page: { flex: 1, backgroundColor: colors.night },
    whole: { ...StyleSheet.absoluteFill },
    hidden: { display: 'none' },
  }),
};
