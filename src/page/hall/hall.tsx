import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { screen, w } from '#/base/screen';
import { homeGround } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Layer } from '#/base/views/layer';
import { Tap } from '#/base/views/tap';
import { goLive } from '#/components/dialog/invite_become_host';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { HallHeader } from './hall_header';
import { hallPages } from './hall_pages';
import { isQuickStarter, LiveDatingState } from './hall_state';

/** The hall: the running rooms, by kind. */
export default function LiveDating() {
  const state = useModel(() => new LiveDatingState());
  const { tabs } = state;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the tabs change
  useLayoutEffect(() => state.openWanted(), [state, tabs]);

  return (
    <Gradient colors={homeGround} direction="down" style={s.page}>
      <HallHeader state={state} />
      {tabs.length > 0 && (
        <H_TabBarView controller={state.titles} onPageChanged={state.turned}>
          {tabs.map((tab) => (
            <View key={tab} style={StyleSheet.absoluteFill}>
              {hallPages[tab](state)}
            </View>
          ))}
        </H_TabBarView>
      )}
      {state.isTipShown && state.tab !== 'chat' && !isProfitHidden() && (
        <Layer top={screen.top / w(1) + 58} right={state.hasQuickEntry ? 50 : 15}>
          <StartTip onEnd={() => state.hideTip()} />
        </Layer>
      )}
    </Gradient>
  );
}

/** Points to the quick start. For women and matchmakers it is a button that opens a room of their own. */
function StartTip({ onEnd }: { onEnd: () => void }) {
  const looks = { callback: onEnd, bobbing: 700 };
  if (isQuickStarter())
    return <TipsWithAnimationWidget text="快速相亲" displayTime={2000} triangleDirection="up" right={17} {...looks} />;
  return (
    <Tap guard role="button" onPress={goLive}>
      <TipsWithAnimationWidget text="点击开启直播呦～" displayTime={5000} triangleDirection="none" {...looks} />
    </Tap>
  );
}

const s = StyleSheet.create({ page: { flex: 1 } });
