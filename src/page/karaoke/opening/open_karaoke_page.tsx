import { useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { useCovered, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ClosePage } from '#/components/close_page';
import { FormSwitch } from '#/components/tab/form_switch';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { click } from '#/control/track/event';
import { CameraPreview } from '#/features/room/camera_preview';
import { maxLength } from '#/utils/common_util';
import { OpenRoomTypeWidget } from './open_room_form';
import type { OpenRoomType } from './room_form_state';
import { TopicWall } from './topic_wall';
import { Topics } from './topics';

const FORMS: [type: OpenRoomType, title: string][] = [
  ['KTV', 'KTV'],
  ['CHAT', '闲聊'],
];

const trackFans = click('hall_chat_room_creatroom_fans', (wasTicked: boolean) => ({ fans_Inform: wasTicked ? 1 : 0 }));

interface OpenChatRoomProps {
  /** Where the user came from: "empty" for a list without rooms, "my" for the hall's header. */
  args?: string;
}

/** Opens a chat room or KTV room of the user's own, with a topic. */
export default function OpenChatRoomPage({ args }: OpenChatRoomProps) {
  const page = useRoute();
  const topics = useModel(() => new Topics());
  const preview = useModel(() => new CameraPreview(page, false));
  useCovered(
    () => preview.stop(),
    () => preview.start(),
  );
  const [tabs] = useState(() => new TabController());
  const [notifyFans, setNotifyFans] = useState(true);
  const keyboard = useKeyboardHeight();
  const tickFans = () => {
    trackFans(notifyFans);
    setNotifyFans(!notifyFans);
  };

  return (
    <View style={s.page}>
      <StatusBar barStyle="light-content" />
      <Img src="images/chat_open_room_bg.png" style={s.whole} />
      <View style={[s.whole, s.veil]} />
      <H_TabBarView controller={tabs}>
        {FORMS.map(([openRoomType]) => (
          <OpenRoomTypeWidget
            key={openRoomType}
            openRoomType={openRoomType}
            topic={topics.chosen}
            notifyFans={notifyFans}
            entrySource={args}
            afterCreateRoom={async () => preview.stop()}
          />
        ))}
      </H_TabBarView>
      <TopicWall topics={topics} />

      <View style={[s.choices, { bottom: Math.max(screen.bottom + w(134), keyboard + w(78)) }]}>
        <View style={s.topic}>
          <Txt size={24} weight={600} color={colors.white} lines={1} style={s.words}>
            {maxLength(topics.chosen?.topic, 7)}
          </Txt>
          <Tap sinks role="button" onPress={topics.rollDice} style={s.dice}>
            <Img src="images/chat_open_room_dice.png" width={18} height={18} style={s.clear} />
            <Txt size={14} color={colors.white}>
              随机
            </Txt>
          </Tap>
        </View>
        <Tap role="checkbox" aria-checked={notifyFans} onPress={tickFans} style={s.fans}>
          <Img
            src={`images/checkbox_${notifyFans ? 'checked' : 'normal'}.png`}
            width={18}
            height={18}
            style={s.clear}
          />
          <Txt size={14} color={colors.pale}>
            通知我的粉丝
          </Txt>
        </Tap>
      </View>

      <FormSwitch tabs={tabs} names={FORMS.map(([, name]) => name)} />
      <ClosePage />
    </View>
  );
}

const s = {
  ...sheet({
    veil: { backgroundColor: colors.shade },
    clear: { backgroundColor: 'transparent' },
    choices: { position: 'absolute', left: 16, right: 16 },
    topic: {
      height: 60,
      gap: 12,
      flexDirection: 'row',
      alignItems: 'center',
      borderBottomWidth: 1,
      borderColor: colors.glass,
    },
    words: { flex: 1 },
    dice: {
      height: 40,
      paddingHorizontal: 14,
      gap: 6,
      borderRadius: 20,
      flexDirection: 'row',
      alignItems: 'center',
      backgroundColor: colors.shade,
    },
    fans: { height: 44, gap: 8, flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start' },
  }),
  ...StyleSheet.create({
    page: { flex: 1, backgroundColor: colors.night },
    whole: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  }),
};
