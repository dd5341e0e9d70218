import { vi } from 'vitest';
import { registry } from '#/base/controller';
import { nav, type Route } from '#/base/navigation';
import * as bottomPop from '#/components/dialog/bottom_pop';
import * as confirmDialog from '#/components/dialog/confirm_dialog';
import { Blocking } from '#/control/user/blocking';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { updateSelf } from '#/control/user/update_self';
import { removeMember, setRole } from '#/features/clubs/manage_members';
import { applyTo, quit } from '#/features/clubs/membership';
import { MessageController } from '#/features/conversations/message_controller';
import { EvaluationController, Verdict } from '#/features/evaluation/evaluation_controller';
import { HostInfoController } from '#/features/karaoke/follow_feature';
import { thisLogin } from '#/features/login/this_login';
import { momentLikes } from '#/features/moments/likes';
import { LoginIntroduceFollow } from '#/features/new_users/login_introduce_follow';
import type { CameraPreview } from '#/features/room/camera_preview';
import { correctGender } from '#/features/room/moderation/correct_gender';
import { RoomHostInviteListController } from '#/features/room/people/host_invite_lists';
import * as pages from '#/features/room/room_pages';
import { saveNotice } from '#/features/room/texts/save_texts';
import * as unfinished from '#/features/room/unfinished';
import { ClubManagement } from '#/features/user_card/club_management';
import type { UserCard } from '#/features/user_card/user_card';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { Group, GroupRole } from '#/model/group';
import { DynamicInfo } from '#/model/moment';
import { UserInfo } from '#/model/user';
import { ChatRoomFormState } from '#/page/karaoke/opening/room_form_state';
import type { Topic } from '#/page/karaoke/opening/topics';
import { MyCardState } from '#/page/marriage_cards/my_card_state';
import { RoomFormState } from '#/page/open_room/room_form_state';
import { BlackList } from '#/page/personal/setup/black_list';
import { FillInfoController } from '#/page/register/fill_info_controller';
import { world } from './test_services';
import { appear, enter, heard, reading, type Stories, troubleEach, wait } from './test_stories';
import { seatOffersOf } from './world/auctions';
import type { Club } from './world/clubs';
import type { Person } from './world/person';
import { momentRecord } from './world/records';
import { termOf } from './world/room_order';

// What people do about each other, write and open: once, whatever their server answers.

const userOf = ({ id, nick }: Person) => new UserInfo({ id, nick });

function clubOf(owner: Person, ...people: Person[]) {
  const gid = 70_000 + owner.id;
  const club = { ...(world.clubs[0] as Club), gid, owner: owner.id, applicants: new Map() };
  club.members = new Map([[owner.id, 2] as const, ...people.map(({ id }) => [id, 0] as const)]);
  world.clubs.push(club);
  return club;
}

async function order(me: Person, other: Person) {
  me.role = 1;
  const { place, room } = await enter(me, me, 'LIVE');
  world.rooms.enter(place, other.id);
  return { place, room, user: userOf(other) };
}

/** He opens one, and comes in. A room that he may have without knowing of it ends. */
const ownRoom = (begin: () => (() => Promise<unknown>) | Promise<() => Promise<unknown>>) => async (me: Person) => {
  me.role = 1;
  const entered = vi
    .spyOn(pages, 'replaceByRoomPage')
    .mockReset()
    .mockResolvedValue(undefined as never);
  vi.spyOn(unfinished, 'askToGoOn').mockResolvedValue(false);
  const open = await begin();
  let rooms: unknown;
  return {
    async act() {
      await open();
      const own = world.rooms.all().filter(({ owner }) => owner === me.id);
      rooms = own.map(({ kind }) => kind);
      return entered.mock.calls.length > 0;
    },
    outcome: () => rooms,
  };
};

const stories: Stories = {
  'somebody whom she blocks'(me, other) {
    const blocking = new Blocking(other.id).begin();
    thisLogin().atClose(() => blocking.end());
    const hasRead = reading();
    return {
      async act() {
        blocking.set(true);
        await wait(4);
        return hasRead('拉黑成功');
      },
      outcome: () => [world.blocks.has(me.id, other.id), blocking.isBlack],
    };
  },
  async 'somebody whom she has forgiven'(me, other) {
    world.blocks.set(me.id, other.id);
    const list = new BlackList().begin();
    thisLogin().atClose(() => list.end());
    await wait(1);
    vi.spyOn(bottomPop, 'showBottomPop').mockResolvedValue('确认');
    return {
      async act() {
        const [one] = list.rows;
        if (one) await list.offerToFree(one);
        return list.isKnown && !list.rows.length;
      },
      outcome: () => world.blocks.has(me.id, other.id),
    };
  },
  async 'somebody whom she puts out'(me, other) {
    const { place, room, user } = await order(me, other);
    return {
      act: () => room.moderation.kickUserOut(user, 1),
      outcome: () => !!termOf(place, 'kick', other.id),
    };
  },
  async 'somebody whom he blocks in his chat room'(me, other) {
    const { place } = await enter(me, me, 'ROOMCHAT');
    world.rooms.enter(place, other.id);
    const blocking = new Blocking(other.id).begin();
    thisLogin().atClose(() => blocking.end());
    return {
      async act() {
        if (!blocking.isBlack) blocking.set(true);
        await wait(4);
        return blocking.isBlack;
      },
      outcome: () => [world.blocks.has(me.id, other.id), !!termOf(place, 'kick', other.id)],
    };
  },
  async 'somebody whom she silences'(me, other) {
    const { place, room, user } = await order(me, other);
    return {
      act: () => room.moderation.forbidUser(user, 10),
      outcome: () => !!termOf(place, 'mute', other.id),
    };
  },
  async 'a man who has registered as a woman'(me, other) {
    other.gender = Gender.female;
    const { room, user } = await order(me, other);
    user.gender = Gender.female;
    return {
      async act() {
        await Promise.race([correctGender(user, room), wait(3)]); // then she tries again, if he still stands there as a woman
        return user.gender === Gender.male;
      },
      outcome: () => other.gender,
    };
  },
  async 'somebody who is silenced in a club'(me, other) {
    const club = clubOf(me, other);
    let isDone = false;
    const close = () => (isDone = true);
    vi.spyOn(bottomPop, 'showBottomPop').mockImplementation(async ({ items }) => {
      items?.[0]?.callback?.({ close } as unknown as Route);
      await wait(1);
      return '';
    });
    const card = { groupId: club.gid, userInfo: userOf(other), route: { close } } as unknown as UserCard;
    const order = new ClubManagement(card).begin();
    thisLogin().atClose(() => order.end());
    await wait(2);
    const hasRead = reading();
    return {
      async act() {
        await order.choices[0]?.act.run();
        return hasRead('禁言成功');
      },
      outcome: () => isDone || order.choices.length,
    };
  },
  'a member who is thrown out'(me, other) {
    const club = clubOf(me, other);
    return { act: () => removeMember(club.gid, userOf(other)), outcome: () => club.members.has(other.id) };
  },
  'a member who becomes an administrator'(me, other) {
    const club = clubOf(me, other);
    return {
      act: () => setRole(club.gid, userOf(other), GroupRole.administrator),
      outcome: () => club.members.get(other.id),
    };
  },
  'a club that he wants to join'(me, other) {
    const club = clubOf(other);
    const group = new Group({ gid: club.gid });
    return {
      act: async () => (await applyTo(group))?.errorCode === 0,
      outcome: () => club.applicants.has(me.id) || club.members.has(me.id),
    };
  },
  'a club that he leaves'(me, other) {
    const club = clubOf(other, me);
    const group = new Group({ gid: club.gid });
    return { act: async () => (await quit(group))?.errorCode === 0, outcome: () => club.members.has(me.id) };
  },
  'somebody new'(me) {
    Object.assign(me, { gender: 0 });
    const user = Dadavav.instance.currentLogonUser as UserInfo;
    Object.assign(user, { gender: Gender.unknown });
    vi.spyOn(confirmDialog, 'showConfirmDialog').mockResolvedValue(true);
    const form = new FillInfoController({}).begin();
    thisLogin().atClose(() => form.end());
    const hasLeft = vi.spyOn(form, 'leave').mockReturnValue();
    return {
      async act() {
        await Promise.race([form.chooseGender(Gender.male), wait(10)]);
        await form.startMeeting();
        return hasLeft.mock.calls.length > 0;
      },
      outcome: () => [world.people.get(me.id)?.gender, Dadavav.instance.currentLogonUser?.gender],
    };
  },
  'people whom somebody new greets'(me, other) {
    const friend = world.settle('朋友', 1);
    let isClosed = false;
    const offer = new LoginIntroduceFollow([userOf(friend), userOf(other)], () => {
      isClosed = true;
    }).begin();
    thisLogin().atClose(() => offer.end());
    return {
      async act() {
        await offer.sayHi.run();
        return isClosed;
      },
      outcome: () => [heard.length, world.letters.has(me.id, friend.id)],
    };
  },
  async 'somebody whose greeting he has answered'(me, other) {
    world.likes.set(other.id, me.id);
    registry.put(new MessageController());
    await ImHideCacheManager.instance.getUsersHideStatus([other.id]);
    return {
      async act() {
        ImHideCacheManager.instance.removeHideCache(String(other.id)); // as his words go out
        return true;
      },
      outcome: () => world.unhidden.has(me.id, other.id),
    };
  },
  'his profile': (me) => ({
    act: async () => (await updateSelf({ height: 181 })).errorCode === 0,
    outcome: () => [world.people.get(me.id)?.height, Dadavav.instance.currentLogonUser?.height],
  }),
  async 'a notice of her room'(me) {
    me.role = 1;
    const { room } = await enter(me, me, 'LIVE');
    return { act: () => saveNotice(room, '欢迎光临'), outcome: () => room.roomInfo.notice };
  },
  async 'a marriage card that he deletes'(me) {
    world.marriageCards.publish(me.id, { pictures: 'a', aboutMe: '', aboutYou: '' }, false);
    const card = new MyCardState(Dadavav.instance.currentLogonUser as UserInfo).begin();
    thisLogin().atClose(() => card.end());
    await wait(2);
    vi.spyOn(confirmDialog, 'showConfirmDialog').mockResolvedValue(true);
    return {
      async act() {
        await card.deleteCard();
        return !card.hasCard;
      },
      outcome: () => [!!card.cornerModel, !!world.marriageCards.get(me.id)],
    };
  },
  async 'a moment that he likes'(me, other) {
    const moment = world.moments.publish(other, { text: '在吗' });
    const shown = DynamicInfo.fromJson(momentRecord(world, moment, me));
    return {
      async act() {
        if (shown.isLike !== 1) await momentLikes.run(shown);
        return shown.isLike === 1;
      },
      outcome: () => [shown.likeNum],
    };
  },
  async 'a matchmaker who is judged'(me, other) {
    other.role = 1;
    const { room } = await enter(me, other, 'LIVE');
    const evaluation = new EvaluationController(room.roomInfo, 100, nav.current).begin();
    thisLogin().atClose(() => evaluation.end());
    evaluation.judge(Verdict.good);
    const hasRead = reading();
    return {
      async act() {
        await evaluation.submit.run();
        return hasRead('评价成功');
      },
      outcome: () => world.evaluations.of(other.id).length,
    };
  },
  'a room for songs': ownRoom(() => {
    const topic = { id: 1, topic: '聊聊' } as Topic;
    const form = new ChatRoomFormState(nav.current, { openRoomType: 'KTV', topic, notifyFans: false }).begin();
    thisLogin().atClose(() => form.end());
    return () => form.create();
  }),
  'an auction': ownRoom(async () => {
    const form = new RoomFormState('SEVEN', { page: nav.current, stop() {} } as unknown as CameraPreview).begin();
    thisLogin().atClose(() => form.end());
    await wait(2);
    const auction = form.kinds.find(({ type }) => type === 'ROOMPLAY');
    if (auction) form.choose(auction);
    return () => form.start();
  }),
  async 'a guest whose host is back'(me, other) {
    const { place, room } = await enter(me, other, 'LIVE', (place) => appear(place, other, 0));
    room.publishing.agree();
    await room.mic.handleAudienceJoinLiveToGuest();
    return {
      async act() {
        await room.hostBreak.handleHostRePublish();
        return true;
      },
      outcome: () => [room.role, world.money.of(me.id, 'diamond').num, place.seats.size],
    };
  },
  async 'a room whose host is back'(me, other) {
    const { place, room } = await enter(me, other, 'LIVE');
    return {
      async act() {
        await room.profiles.handleUserReJoinRoom(); // unasked: he can't try it again
        return true;
      },
      outcome: () => world.rooms.with(me.id) === place,
    };
  },
  async 'a seat of an auction'(me, other) {
    const { place, room } = await enter(me, other, 'ROOMPLAY');
    seatOffersOf(place).set(me.id, 'auctioneer');
    await wait(2);
    return {
      async act() {
        const isSeated = room.auction?.checkUserIsAuctioneer(me.id);
        if (!isSeated) await room.auctionMic?.handleUserJoinLive(me.id, 'auctioneer');
        else if (!room.onLiveUsersController.getSelfOnLiveUser()) await room.auctionMic?.startSelfPublish();
        return !!room.onLiveUsersController.getSelfOnLiveUser();
      },
      outcome: () => [place.seats.size, room.auction?.checkUserIsAuctioneer(me.id)],
    };
  },
  async 'a seat among friends for which he queues'(me, other) {
    const { place, room } = await enter(me, other, 'ROOMPLAY');
    await wait(2);
    return {
      async act() {
        const { newRequestJoinLiveUsersController: queue } = room;
        return queue.isInJoinRequestQueue(me.id) || queue.addUserById(me.id);
      },
      outcome: () => [place.kind, room.newRequestJoinLiveUsersController.isInJoinRequestQueue(me.id)],
    };
  },
  async 'a room that he follows'(me, other) {
    const { room } = await enter(me, other, 'ROOMPLAY');
    const follow = room.own(new HostInfoController(room));
    await wait(2);
    return { act: () => follow.set(true), outcome: () => follow.attentionStatus };
  },
  async 'somebody whom she invites from elsewhere'(me, other) {
    me.role = 1;
    const { room } = await enter(me, me, 'LIVE');
    const lists = new RoomHostInviteListController(room).begin();
    thisLogin().atClose(() => lists.end());
    await wait(2);
    return {
      async act() {
        await lists.invitation.run(userOf(other), 'friend' as never);
        return lists.getCoolDown(userOf(other)) > 0;
      },
      outcome: () => world.invitations.coolsUntil(other.id) > 0,
    };
  },
};

troubleEach(stories);
