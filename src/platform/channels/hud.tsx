import { ActivityIndicator, AppState, View } from 'react-native';
import { addLayer } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { provideMethods } from '#/platform/channel';

provideMethods('morva.channel.progressHud', (callBack) => {
  AppState.addEventListener('change', (state) => {
    void callBack(state === 'active' ? 'onApplicationDidBecomeActive' : 'onApplicationDidResignActive');
  });
  AppState.addEventListener('memoryWarning', () => void callBack('onApplicationDidReceiveMemoryWarning'));

  let dismiss: (() => void) | undefined;
  return {
    showHud() {
      dismiss?.();
      dismiss = addLayer(<Hud />);
    },
    dismissHud() {
      dismiss?.();
      dismiss = undefined;
    },
  };
});

function Hud() {
  return (
    <View style={s.page}>
      <View style={s.box} accessibilityRole="progressbar">
        <ActivityIndicator size="large" color={colors.white} />
      </View>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  box: { padding: 24, borderRadius: 18, backgroundColor: colors.dusk },
});
