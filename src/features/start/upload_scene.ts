import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';

/** What the server knows, and of whom. */
let told: { uid?: number; isReachable?: boolean } = {};

export const UploadScene = {
  /** Tells the server, where it changes, whether invitations may reach the user on the page where he is now. */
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
