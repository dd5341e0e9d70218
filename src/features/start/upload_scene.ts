import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';

/** What the server knows. */
let isReachable: boolean | undefined;

export const UploadScene = {
  /** Tells the server, where it changes, whether invitations may reach the user on the page where he is now. */
  uploadCurrentScene(route = '') {
    Logger.info(`upload scene: ${route}`);
    if (route === '/') return;
    const isListed = DorvZTConfigManager.instance.uploadSceneWhiteList.includes(route);
    if (isListed === isReachable) return;
    isReachable = isListed;
    void roomAction.doUploadScene(isListed ? 1 : 2, route);
  },
};
