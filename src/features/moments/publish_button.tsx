import { nav } from '#/base/navigation';
import { JhButton } from '#/components/jh_button';
import { interruptActionWithoutPortrait } from '#/features/certification/feature_gates';

export function PublishButton({ onTap }: { onTap?: () => void }) {
  const publish = () => {
    if (interruptActionWithoutPortrait('上传头像就可以发布动态啦', { action: 'publishAction' }))
      void nav.push('/dynamics/edit');
    onTap?.();
  };
  return <JhButton guard text="发动态" size="small" width={66} onPressed={publish} />;
}
