import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, w } from '#/base/screen';
import { Backdrop } from '#/components/backdrop';
import type { ChatViewProps } from '#/features/karaoke/in_karaoke';
import type { ChatRoomController } from '#/features/karaoke/karaoke_feature';
import { SwitchWrap } from '#/features/karaoke/mode_menu';
import { TOPIC_HEIGHT, TopicSelectWidget } from '#/features/karaoke/topic_views';
import { HEAD_HEIGHT } from './head';

/** The managers' two menus: the proposed topic below its pill, and the room's settings behind the head. */
export function Menus({ chat }: ChatViewProps) {
  const { modes, topics } = chat;
  useRedraw(modes);
  useRedraw(topics);
  return (
    <>
      {(modes.isShowSwitchWrap || topics.showTopicSelectWrap) && (
        <Backdrop name="收起" onClose={() => closeMenus(chat)} />
      )}
      <View style={s.topic}>
        <TopicSelectWidget chat={chat} />
      </View>
      <SwitchWrap chat={chat} />
    </>
  );
}

function closeMenus({ modes, topics }: ChatRoomController) {
  topics.handleSetTopicSelectWrapStatus(false);
  modes.handleCloseSwitchWrap();
}

const s = StyleSheet.create({
  topic: {
    position: 'absolute',
    left: w(10),
    top: screen.top + w(HEAD_HEIGHT + TOPIC_HEIGHT),
    pointerEvents: 'box-none',
  },
});
