import { useEffect } from 'react';
import { trackCompanyCallWaitShowTime } from '#/control/track/track_calls';
import { Dadavav } from '#/model/dadavav';
import type { CompanyCall } from './call';

/** Reports for how long a call was shown, on its page or in the banner. */
export function useShownTime(call: CompanyCall, where: 'page' | 'banner') {
  useEffect(() => {
    const since = Date.now();
    const uid = Dadavav.instance.currentLogonUser?.id;
    return () =>
      trackCompanyCallWaitShowTime({
        uid,
        show_duration: Math.floor((Date.now() - since) / 1000),
        show_user_type: call.isOwn ? 1 : 2,
        show_type: where === 'page' ? 1 : 2,
      });
  }, [call, where]);
}
