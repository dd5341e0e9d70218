import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { CommonHeaderWidget } from '#/components/common_header';

/** The title bar of the pages that ask for an identity card. */
export function AttestHead() {
  const route = useRoute();
  const leave = () => {
    emiter.emit('refreshTaskData');
    route.close(true);
  };
  return <CommonHeaderWidget title="实名认证" onBack={leave} />;
}
