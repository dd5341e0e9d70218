import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { int, type Json, text } from '#/base/record';
import { IntimacyManager } from '#/features/intimacy/intimacy_manager';
import { LocationUtil } from '#/features/whom_to_meet/location_util';
import { LiveInfoModel } from '#/model/live_info';
import { attempt } from '#/utils/attempt';
import type { ImConversationItemController } from './conversation_item';
import { ConversationSource } from './conversation_source';
import type { ImConversationPrivate } from './models';

interface Question {
  /** Gives the answers by user id. */
  ask(uids: readonly number[]): Promise<Json | undefined>;
  take(item: ImConversationPrivate, told: unknown): void;
}

const questions: Record<string, Question> = {
  'online states': {
    ask: async (uids) => (await userAction.doBatchGetOnlineStatus(uids)).read((all) => all),
    take({ targetUser }, told) {
      targetUser.alinestatus = int(-1).read(told);
    },
  },
  'live states': {
    ask: roomAction.doGetUsersLiveStates,
    take({ targetUser }, told) {
      targetUser.liveinfo = LiveInfoModel.fromJson(told);
    },
  },
  distances: {
    /** Distances are shown only to users who have allowed the app to know their own place. */
    ask: async (uids) =>
      (await LocationUtil.getUserLocationPermission())
        ? (await userAction.doBatchGetDistance(uids)).read((all) => all)
        : undefined,
    take(item, told) {
      item.distance = text('').read(told);
    },
  },
};

/** Whether the users in the list are online or live, how far away they are, and how close to the logged-in user. */
export class PeopleAround extends ConversationSource {
  override async onPeople(rows: readonly ImConversationItemController<ImConversationPrivate>[]) {
    const users = rows.map(({ item }) => item.targetUser);
    const uids = users.map(({ id }) => id);
    const learn = async ({ ask, take }: Question) => {
      const told = await this.whileOpen(ask(uids));
      for (const { item } of rows) {
        const about = told?.[item.targetUser.id];
        if (about != null) take(item, about);
      }
    };
    await Promise.all([
      ...Object.entries(questions).map(([what, question]) => attempt(what, () => learn(question))),
      attempt('intimacy', () => IntimacyManager.instance.batchQueryIntimacyWithUsers(users)),
    ]);
    for (const row of rows) row.update();
  }
}
