import { useRedraw } from '#/base/controller';
import { Img } from '#/base/views/img';
import { ActWords } from '#/components/act_words';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews } from '#/features/room/feature_views';
import { type ChatViewProps, inChatRoom } from './in_karaoke';

/** Whoever is on the mic closes and opens his own there. */
function MutedIcon({ chat: { room, slots } }: ChatViewProps) {
  useRedraw(room.onLiveUsersController);
  const own = room.onLiveUsersController.getSelfOnLiveUser();
  if (!own) return null;
  const picture = own.muted ? 'chat_room_muted_stop_icon' : 'chat_room_muted_icon';
  return (
    <BarButton guard="own" name={own.muted ? '打开麦克风' : '关闭麦克风'} onPress={() => void slots.muting.run()}>
      <ActWords act={slots.muting}>
        <Img src={`images/${picture}.png`} width={37.5} height={37.5} style={{ backgroundColor: 'transparent' }} />
      </ActWords>
    </BarButton>
  );
}

export const microphoneViews = { bottomBar: inChatRoom(MutedIcon), barOrder: 4 } satisfies FeatureViews;
