import { StatusBar } from 'react-native';
import { provideMethods } from '#/platform/channel';

const set = ({ barStyle }: { barStyle: 'dark' | 'light' }) => StatusBar.setBarStyle(`${barStyle}-content`);

provideMethods('morva.channel.statusBarStyle', () => ({ initBarStyle: set, setLightStyle: set }));
