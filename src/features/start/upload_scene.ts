import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';

/** What was reported last, and for whom. */
let told: { uid?: number; isReachable?: boolean } = {};

export const UploadScene = {
  /** Tells the server whether invitations may be shown on the current page, each time that changes. */
  uploadCurrentScene(route = '') {
    Logger.info(`upload scene: ${route}`);
    if (route === '/') return;
    const uid = Dadavav.instance.currentLogonUser?.id;
    const isReachable = DorvZTConfigManager.instance.uploadSceneWhiteList.includes(route);
    if (uid === told.uid && isReachable === told.isReachable) return;
    told = { uid, isReachable };
    void roomAction.doUploadScene(isReachable ? 1 : 2, route);
  },
};
