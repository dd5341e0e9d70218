import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { interruptActionWithoutPortrait } from '#/features/certification/feature_gates';

/** Above lists of moments: the way to write one. */
export function PublishButton({ onTap }: { onTap?: () => void }) {
  const publish = () => {
    if (interruptActionWithoutPortrait('上传头像就可以发布动态啦', { action: 'publishAction' }))
      void nav.push('/dynamics/edit');
    onTap?.();
  };
  return (
    <Tap sinks guard role="button" hitSlop={6} onPress={publish} style={s.button}>
      <Txt size={14} weight={600} color={colors.white}>
        发动态
      </Txt>
    </Tap>
  );
}

const s = sheet({
  button: {
    height: 30,
    paddingHorizontal: 13,
    borderRadius: 15,
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
});
