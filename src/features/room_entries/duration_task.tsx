import { useState } from 'react';
import { useEvent, useRedraw } from '#/base/controller';
import { emiter } from '#/base/events';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import type { RoomController } from '#/features/room/room_controller';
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
  if (!room.kind.hasMatchmaker || !isFemaleRoleTimeTask(room)) return null;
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
      onPress={showDurationTask}
    />
  );
}

export const durationTaskViews = { olderBar: DurationTaskWidget, barOrder: 1 } satisfies FeatureViews;

/** A woman on the mic who is no matchmaker. */
export function isFemaleRoleTimeTask(room: RoomController): boolean {
  const me = Dadavav.instance.currentLogonUser;
  return me?.role === 0 && me.gender === Gender.female && !!room.checkUserOnLive(me.id);
}

export const showDurationTask = () =>
  void WebPageDialog.show(ConfigUrlTool.serviceUrl('/innerapp-2020/duration-task/index.html#home'));
