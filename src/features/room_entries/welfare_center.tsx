import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { BadgeManager } from '#/control/badge_manager';
import { trackTaskCentre } from '#/control/track/track_tools';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { Dadavav } from '#/model/dadavav';

const badges = BadgeManager.instance;

/** Opens the daily tasks from a room. A dot says that a reward can be claimed. */
function RoomEntry({ room }: RoomViewProps) {
  useRedraw(room);
  const hasNews = useFinishedTask();
  if (room.role !== 'audience' || room.kind.hasAuction) return null;
  return (
    <BarButton guard="own" name="任务中心" picture="task_red_room" hasNews={hasNews} onPress={() => open('fangjian')} />
  );
}

export const welfareViews = { olderBar: RoomEntry } satisfies FeatureViews;

/** Opens the daily tasks from other pages. */
export function WelfareCenterWidget({ size }: { size: number }) {
  const hasNews = useFinishedTask();
  const picture = Dadavav.instance.isMatchmaker() ? 'task_red_hn' : 'task_red_index';
  return (
    <Tap role="button" aria-label="任务中心" hitSlop={6} onPress={() => open('dating')} style={s.entry}>
      <Img src={`images/${picture}.png`} width={size} height={size} style={s.clear} />
      {hasNews && <View style={s.dot} />}
    </Tap>
  );
}

export function useFinishedTask(): boolean {
  const [finished, setFinished] = useState(() => badges.getBadgeCount('taskFinished'));
  useEffect(() => {
    const count = (_type: string, now: number) => setFinished(now);
    badges.on('taskFinished', count);
    return () => badges.off('taskFinished', count);
  }, []);
  return finished > 0;
}

function open(from: 'fangjian' | 'dating') {
  void nav.push('/personal/taskCenter');
  trackTaskCentre(from);
}

const s = sheet({
  entry: { paddingHorizontal: 6 },
  clear: { backgroundColor: 'transparent' },
  dot: {
    position: 'absolute',
    top: 0,
    right: 6,
    width: 9,
    height: 9,
    borderRadius: 4.5,
    borderWidth: 1,
    borderColor: colors.white,
    backgroundColor: colors.accent,
  },
});
