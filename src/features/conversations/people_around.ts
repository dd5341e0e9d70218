import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import type { Controller } from '#/base/controller';
import { int, type Json, text } from '#/base/record';
import { PrivacyGlobalManager } from '#/control/home_tabs';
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
    /** Only those who let the app know where they are learn it of others. */
    ask: async (uids) =>
      (await LocationUtil.getUserLocationPermission())
        ? (await userAction.doBatchGetDistance(uids)).read((all) => all)
        : undefined,
    take(item, told) {
      item.distance = text('').read(told);
    },
  },
};

type Rows = readonly ImConversationItemController<ImConversationPrivate>[];

/** Of the first so many it is asked again whenever the user comes back to the list. */
const MOST_IN_SIGHT = 20;

const isOpen = () => PrivacyGlobalManager.instance.getCurrentTabPageName === 'social';

/** Whether the others are there, how far away and how close to the user, and who of them is live. */
export class PeopleAround extends ConversationSource {
  override onInit() {
    this.listen('change_social_tab', () => this.#look());
    this.listen('back_from_elsewhere', () => isOpen() && this.#look());
  }

  #look() {
    const rows = this.list.conversationItemList.slice(0, MOST_IN_SIGHT);
    const people = rows.flatMap((row) => (row.item.kind === 'private' ? (row as Rows[number]) : []));
    void lookAround(people, this);
  }

  override onPeople(rows: Rows) {
    return lookAround(rows, this);
  }
}

async function lookAround(rows: Rows, list: Controller) {
  if (!rows.length) return;
  const users = rows.map(({ item }) => item.targetUser);
  const uids = users.map(({ id }) => id);
  const learn = async (what: string, { ask, take }: Question) => {
    const told = await list.whileOpen(ask(uids));
    for (const row of rows) {
      const about = told?.[row.item.targetUser.id];
      if (about != null) await attempt(what, () => take(row.item, about));
    }
  };
  await Promise.all([
    ...Object.entries(questions).map(([what, question]) => attempt(what, () => learn(what, question))),
    attempt('intimacy', () => IntimacyManager.instance.batchQueryIntimacyWithUsers(users)),
  ]);
  for (const row of rows) row.update();
}
