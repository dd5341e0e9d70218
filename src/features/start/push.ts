import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { router } from '#/features/links/router';
import { decodeExtraJson } from '#/model/extra_json';
import { hostPlatform } from '#/platform/host';
import { TesmarPush } from '#/plugins/tesmar_push/tesmar_push';
import { isHomeOpen } from '#/utils/from_page_manager';

/** Opens the links of tapped notifications on iPhones. Android reports them through `TesmarPush.onPushLink`. */
export function initTesmarPush() {
  if (hostPlatform() !== 'ios') return;
  const note = (event: string) => (payload: Json) => Logger.info(`${event}: ${JSON.stringify(payload)}`);
  TesmarPush.addEventHandler({
    onReceiveNotification: note('onReceiveNotification'),
    onReceiveMessage: note('onReceiveMessage'),
    onReceiveNotificationAuthorization: note('onReceiveNotificationAuthorization'),
    onOpenNotification(payload) {
      note('onOpenNotification')(payload);
      const { data } = decodeExtraJson(String(payload.appData ?? ''));
      if (typeof data !== 'string' || !data) return;
      if (isHomeOpen()) void router.handlePushUri(data);
      else TesmarPush.data = data; // the home page looks there when it starts
    },
  });
}
