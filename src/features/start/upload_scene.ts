import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';

/** Whether the last page was one where invitations may reach the user. */
let isReachable: boolean | undefined;

export const UploadScene = {
  /** Tells the server when that changes with the page. */
  uploadCurrentScene(route = '') {
    Logger.info(`upload scene: ${route}`);
    if (route === '/') return;
    const isListed = DorvZTConfigManager.instance.uploadSceneWhiteList.includes(route);
    if (isListed === isReachable) return;
    isReachable = isListed;
    void roomAction.doUploadScene(isListed ? 1 : 2, route);
  },
};
