import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { JhButton } from '#/components/jh_button';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { RoomController } from '#/features/room/room_controller';
import { showToastWidget } from '#/utils/toast/toast_util';
import { askToOpen } from './open_dialog';
import { askToFinish } from './ranks';

/** The owner's button, which opens and finishes the game. */
export function HostOperation({ room }: RoomViewProps) {
  const { angels } = room;
  useRedraw(angels);
  if (!angels?.isOperated) return null;
  const { isPlaying, operation } = angels;
  const isReady = operation === 'waitingOpen' || operation === 'waitingFinish';
  return (
    <View style={s.place}>
      <JhButton
        guard
        text={isPlaying ? '选出本场天使' : '开启天使'}
        isPale={!isReady}
        width={132}
        onPressed={() => (isPlaying ? select(room, isReady) : open(room, isReady))}
        size="medium"
      />
    </View>
  );
}

function open(room: RoomController, isReady: boolean) {
  if (isReady) askToOpen(room);
  else showToastWidget('麦上用户不足4人，无法开启天使场');
}

function select(room: RoomController, isReady: boolean) {
  maidianApi.upload('angel_v2_7', 'click');
  if (isReady) askToFinish(room);
  else showToastWidget('本场还没有嘉宾达到天使场的收礼值哦～');
}

const s = sheet({ place: { width: 375, paddingTop: 8, alignItems: 'center', pointerEvents: 'box-none' } });
