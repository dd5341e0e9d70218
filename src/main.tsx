import { registerRootComponent } from 'expo';
import { type ComponentType, lazy, Suspense } from 'react';
import { Text, View } from 'react-native';
import { settings } from '#/config/settings';

const lab = settings.labPages ? new URLSearchParams(globalThis.location?.search).get('lab') : null;
const Lab = lazy(async (): Promise<{ default: ComponentType }> => {
  const { labs } = await import('#/page/lab/labs');
  return labs[lab ?? '']?.() ?? { default: () => <Text>{Object.keys(labs).join(' ')}</Text> };
});

function App() {
  if (lab === null) return <Text>同城暖柚</Text>;
  return (
    <View style={{ flex: 1 }}>
      <Suspense>
        <Lab />
      </Suspense>
    </View>
  );
}

registerRootComponent(App);
