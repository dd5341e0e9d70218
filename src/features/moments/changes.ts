import { emiter } from '#/base/events';
import type { DynamicInfo } from '#/model/moment';

declare module '#/base/events' {
  interface AppEvents {
    /** The numbers of a moment have changed: lists that hold it take this record. */
    update_dynamic_infio: DynamicInfo;
  }
}

/** Tells the lists that a moment has changed. */
export const tellLists = (moment: DynamicInfo) => emiter.emit('update_dynamic_infio', moment);
