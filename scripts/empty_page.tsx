import { registerRootComponent } from 'expo';
import { Text } from 'react-native';

/** What the stack itself costs: the benchmark's measure for the app's first paint. */
const EmptyPage = () => <Text>同城暖柚</Text>;

registerRootComponent(EmptyPage);
