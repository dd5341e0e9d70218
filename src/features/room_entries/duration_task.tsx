import { useState } from 'react';
import { useEvent, useRedraw } from '#/base/controller';
import { emiter } from '#/base/events';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { getFemaleDurationTaskTips, setFemaleDurationTaskTips } from '#/utils/prefs/live_room';

declare module '#/base/events' {
  interface AppEvents {
    /** The bubble over the entry has been seen. */
    'change-duration-task-tips-status': undefined;
  }
}

/** For women on the mic: opens the task that rewards their time there. */
function DurationTaskWidget({ room }: RoomViewProps) {
  useRedraw(room);
  useRedraw(room.onLiveUsersController);
  const [isExplained, setExplained] = useState(getFemaleDurationTaskTips);
  useEvent('change-duration-task-tips-status', () => setExplained(true));
  const me = Dadavav.instance.currentLogonUser;
  if (!room.kind.hasMatchmaker || me?.role !== 0 || me.gender !== Gender.female) return null;
  if (!room.checkUserOnLive(me.id)) return null;
  const explained = () => {
    setFemaleDurationTaskTips();
    emiter.emit('change-duration-task-tips-status');
  };
  return (
    <BarButton
      guard="own"
      name="连麦任务"
      picture="live_room_duration_task"
      bubble={isExplained ? undefined : { text: '连麦任务', ms: 3500, onGone: explained }}
      onPress={() => WebPageDialog.show(ConfigUrlTool.serviceUrl('/innerapp-2020/duration-task/index.html#home'))}
    />
  );
}

export const durationTaskViews = { olderBar: DurationTaskWidget, barOrder: 1 } satisfies FeatureViews;
