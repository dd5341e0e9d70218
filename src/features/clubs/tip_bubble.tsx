import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';

/** For some seconds above a button at the right edge: why it is worth a tap. */
export const AnimationTipsWidget = ({ text }: { text: string }) => (
  <View style={s.place}>
    <TipsWithAnimationWidget text={text} displayTime={3500} bobbing={700} fontSize={12} right={18} />
  </View>
);

const s = sheet({
  place: { position: 'absolute', right: 0, bottom: 50, width: 340, alignItems: 'flex-end', pointerEvents: 'none' },
});
