import { emiter } from '#/base/events';
import type { DynamicInfo } from '#/model/moment';

declare module '#/base/events' {
  interface AppEvents {
    /** A moment has changed. Lists replace their record of it by this one. */
    update_dynamic_infio: DynamicInfo;
  }
}

export const tellLists = (moment: DynamicInfo) => emiter.emit('update_dynamic_infio', moment);
