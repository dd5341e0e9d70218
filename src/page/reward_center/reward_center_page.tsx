import { useRef } from 'react';
import { View } from 'react-native';
import { useEvent } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors, homeGround } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { WebPageHandle } from '#/base/views/web_page';
import { goLive } from '#/components/dialog/invite_become_host';
import { RewardCenter } from '#/features/host_tasks/reward_center';
import { ActivityBtnSwiper } from '#/features/pendants/activity_btn_swiper';
import { PendantsAt } from '#/features/pendants/page_pendants';

/** The home page's tab for matchmakers, with the tasks that bring rewards. */
export default function RewardCenterPage() {
  const page = useRef<WebPageHandle>(null);
  useEvent('reward-back-to-top', () => page.current?.reload());
  return (
    <Gradient colors={homeGround} direction="down" style={s.whole}>
      <View style={[s.head, { paddingTop: screen.top }]}>
        <Txt size={24} weight={700} color={colors.ink}>
          奖励中心
        </Txt>
        <View style={s.entries}>
          <ActivityBtnSwiper pos={PendantsAt.rewards} />
          <Tap sinks guard role="button" onPress={goLive} style={s.live}>
            <Txt size={12} color={colors.ink}>
              开启直播
            </Txt>
            <Img src="images/open_live_room.png" width={34} height={34} style={s.clear} />
          </Tap>
        </View>
      </View>
      <RewardCenter page={page} />
    </Gradient>
  );
}

const s = {
  ...sheet({
    whole: { flex: 1 },
    entries: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    live: { flexDirection: 'row', alignItems: 'center', gap: 4 },
    clear: { backgroundColor: 'transparent' },
  }),
  head: {
    height: screen.top + w(52),
    paddingLeft: w(14),
    paddingRight: w(19),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  } as const,
};
