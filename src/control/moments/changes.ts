import { emiter } from '#/base/events';
import type { DynamicInfo } from '#/model/moment';

declare module '#/base/events' {
  interface AppEvents {
    /** The numbers of a moment have changed: lists that hold it take this record. */
    'change-comment-flag-status': DynamicInfo;
    update_dynamic_infio: DynamicInfo;
  }
}

/** Tells the lists that a moment has changed. */
export function tellLists(moment: DynamicInfo) {
  emiter.emit('change-comment-flag-status', moment);
  emiter.emit('update_dynamic_infio', moment);
}
