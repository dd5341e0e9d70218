import { isUnwanted } from '#/control/user/user_black_list_cache_manager';
import type { RoomInfo } from '#/model/room';

/** Whether somebody is seen there whom the user has blocked. Nothing leads him into such a room that he hasn't chosen. */
export const hasUnwanted = ({ creatorId, linkUser }: RoomInfo) =>
  isUnwanted(creatorId) || Object.values(linkUser ?? {}).some(({ id }) => isUnwanted(id));
