/*
 * Plays whole stories through the app's own actions and models against the sandbox's world. The
 * function as() chooses the user for whom the following actions are sent, and the choice stays
 * until the next call, so its place in a test matters. Some steps act on the world directly, where
 * no action of the app is wanted or a server event has to be imitated. What the server tells
 * people is collected by listen() and compared with the answers and the state.
 */
import { expect, test } from 'vitest';
import { auctionAction } from '#/api/auction_action';
import { chatRoomAction } from '#/api/chat_room_action';
import { datingAction } from '#/api/dating_action';
import { roomAction } from '#/api/room_action';
import type { Json } from '#/base/record';
import { AuctionQueryFollowParamModel, AuctionSendGiftParam } from '#/model/auction';
import { GiftModel } from '#/model/gift';
import { readInvitation } from '#/model/invitation';
import { ChatRoomModel } from '#/model/karaoke';
import { JoinLiveRecord, PlayRoomUser, RoomInviteUser } from '#/model/listed_users';
import { RoomInfo } from '#/model/room';
import { HostLiveSummaryModel, RoomHarassmentUserInfo } from '#/model/room_session';
import type { ServerFrame, WireMessage } from '#/platform/im/wire';
import type { Device } from '../im/messages';
import { as, world } from '../test_services';
import { giftOf } from '../world/gifts';
import { type RoomKind, streamOf } from '../world/rooms';
import type { Person } from '../world/world';

/** A host with a new room, and the messages sent to it. */
async function open(kind: RoomKind) {
  // The last argument gives the role without which a live room is refused with 403.
  const host = world.settle('红娘新雨', 1, 1);
  const { room, ids } = await broadcast(host, kind);
  // Listening can begin only now, because joining needs the room's id. The host also stays the
  // acting user for the test that called this.
  return { host, room, heard: listen(host.id, ids[0]), ids };
}

async function broadcast(host: Person, kind: RoomKind) {
  as(host);
  const { data } = await roomAction.doCreate('', kind, false, host.id, 1);
  // Read through the app's own model, so a record that the app can't parse shows up here already.
  const room = RoomInfo.fromJson((data as { room: Json }).room);
  return { room, ids: [room.roomId ?? '', room.liveId ?? ''] as const };
}

/** Collects the control messages that reach a user: their number and content. */
function listen(user: number, room?: string) {
  // The array is returned at once and goes on filling, so tests can look at it again after each
  // step.
  const heard: [ctrl: number, extra: Json][] = [];
  const take = ({ objectName, content }: WireMessage) => {
    // Skips everything that isn't a control message, such as chat texts.
    if (!objectName.includes('CtrlMsg')) return;
    // Three layers of JSON: the content holds a body as text, and the body holds "extra" as text
    // again.
    const { ctrl, extra } = JSON.parse(JSON.parse(content).body);
    heard.push([ctrl, JSON.parse(extra)]);
  };
  const send = (frame: ServerFrame) => {
    // Messages to a room come singly, private ones in batches with sequence numbers.
    if ('room' in frame) take(frame.room);
    if (!('inbox' in frame)) return;
    for (const { message } of frame.inbox) if (message) take(message);
    // Confirms the batch up to its last number, but only after the running code is through, so the
    // service isn't called back in the middle of its own sending. An empty batch confirms 0.
    queueMicrotask(() => world.messages.seen(device, frame.inbox.at(-1)?.seq ?? 0));
  };
  const device: Device = { user, id: 'phone', send, close() {} };
  world.messages.enter(device, { again: false, rooms: [] });
  world.messages.seen(device, 0);
  // Without a room only the private messages are collected, as for a guest who is still to be
  // invited.
  if (room) world.messages.join(device, room);
  return heard;
}

/**
 * Reads the balance anew at each call, so tests must keep the earlier value themselves.
 */
const diamonds = ({ id }: { id: number }) => world.money.of(id, 'diamond').num;

test('an invited guest comes, pays for the mic, and is listed afterwards', async () => {
  const { host, room, ids } = await open('LIVE');
  const guest = world.settle('远客', 2);
  const heard = listen(guest.id);
  // Sent by whoever is acting, which is the host in both calls below.
  const invite = (uid: number) => roomAction.doSendInvite(ids[1], uid, 'card', { source: 'active' }, ids[0]);
  expect((await invite(guest.id))?.data).toMatchObject({ invite_cool: { [guest.id]: expect.any(Number) } });
  // Polled because private messages may come only after the answer to the request.
  await expect.poll(() => heard).toMatchObject([[0, { room_id: ids[0], live_id: ids[1], invite_source: 'card' }]]);
  expect(await invite(host.id)).toBeNull(); // 1054: the host herself

  as(guest);
  const { list } = (await roomAction.doGetJoinLiveInvitationList()).data as { list: Json[] };
  expect(readInvitation(list[0])).toMatchObject({ roomId: ids[0], user: { id: host.id } });
  // From here on the guest is in the room, which the audience count at the end relies on.
  await roomAction.doJoin(...ids, 'invite');
  const before = diamonds(guest);
  expect(await roomAction.doRequestJoinLive(...ids, true)).toMatchObject({ errorCode: 0 });
  // The confirmation is what costs the 20 diamonds.
  expect(await roomAction.doConfirmJoinLive(...ids)).toMatchObject({
    position: 2,
    payType: 1,
    linkMoney: 20,
    endTime: 0,
  });
  expect(diamonds(guest)).toBe(before - 20);
  // Ending twice must succeed both times, and the balance below shows that the refund is paid only
  // once.
  for (const times of [1, 2]) expect((await roomAction.doEndLink(...ids, '')).errorCode, `${times}`).toBe(0);
  expect(diamonds(guest)).toBe(before); // the turn had not begun
  // Pays a second time; the first turn was refunded, so the balance is 20 below the start again.
  await roomAction.doConfirmJoinLive(...ids);
  // Imitates the streaming service reporting the guest's stream. With that the turn has begun, and
  // ending it no longer brings the diamonds back.
  world.streaming.emit('publish', { userId: String(guest.id), userName: '', streamId: '', extraInfo: '' }, ids[0]);
  await roomAction.doEndLink(...ids, '');
  expect(diamonds(guest)).toBe(before - 20);
  // Empties the guest's purse, so that the next paid request fails with 812.
  world.money.spend(guest.id, 'diamond', diamonds(guest), '');
  expect(await roomAction.doRequestJoinLive(...ids, true)).toMatchObject({ errorCode: 812 });
  // The same request passes with an empty purse when it resumes the turn already paid for.
  const again = { republish: true }; // a broken turn goes on
  expect(await roomAction.doRequestJoinLive(...ids, false, again)).toMatchObject({ errorCode: 0 });
  expect(await roomAction.doConfirmJoinLive(...ids, again)).toMatchObject({ errorCode: 0, position: 2 });
  await roomAction.doEndLink(...ids, '');

  as(host);
  await roomAction.doSendLinkCard(guest.id, ids[1]);
  // A second card is refused while the first one is unused.
  expect((await roomAction.doSendLinkCard(guest.id, ids[1])).errorCode).not.toBe(0);
  as(guest);
  // The purse is still empty, so the card pays: payType is 2 instead of 1, and no card is left.
  expect(await roomAction.doConfirmJoinLive(...ids)).toMatchObject({ payType: 2, linkCard: 0 });
  // With neither diamonds nor cards the turn can't be prolonged.
  expect((await roomAction.continueLink(ids[1], '', host.id, ids[0])).errorCode).toBe(303);

  as(host);
  const guests = (await roomAction.getLinkUserList(2, 0)).data as { list: Json[] };
  // The guest was on the mic several times but is listed once.
  expect(guests.list.map((json) => JoinLiveRecord.fromJson(json)?.id)).toEqual([guest.id]);
  // The second request meets the ended room and has to succeed as well.
  for (const times of [1, 2])
    expect((await roomAction.doCloseRoom(...ids, room.creatorId, 0)).errorCode, `${times}`).toBe(0);
  const { data } = await roomAction.doLiveData(...ids);
  expect(HostLiveSummaryModel.fromJson(data)).toMatchObject({ audienceCount: 1 });
});

test('a live room is told when a wish of its host is fulfilled', async () => {
  const { host, heard, ids } = await open('LIVE');
  const fan = world.settle('圆梦人', 2);
  // The gift may be undefined by its type, hence the check; without it nothing would be given and
  // the expectation below would fail.
  const cake = giftOf(12);
  // The wanted number is 3. The counts go 1, then 1 + 2 = 3, which fulfils the wish; the last gift
  // comes after that.
  if (cake) for (const num of [1, 2, 1]) world.presents.give(fan.id, [host.id], cake, num);
  const wish = { gift_id: 12, expect_num: 3 };
  // The list has to match in length too: the fulfilment is a message of its own after the count of
  // 3, and the fourth cake causes none.
  expect(heard.filter(([ctrl]) => ctrl === 31)).toMatchObject([
    [31, { changed_type: 2, changed_value: { ...wish, current_num: 1 } }],
    [31, { changed_type: 2, changed_value: { ...wish, current_num: 3 } }],
    [31, { changed_type: 3, changed_value: { ...wish, finisher_id: fan.id } }],
  ]);
  // The host is still acting. Only the owner of a live room gets 1; the fan, in the same room,
  // gets 0.
  expect((await roomAction.doJoin(...ids)).data).toMatchObject({ is_send_invitation: 1 });
  as(fan);
  expect((await roomAction.doJoin(...ids)).data).toMatchObject({ is_send_invitation: 0 });
});

test('only matchmakers open rooms, but anybody has one to chat', async () => {
  // No role is given, so this user is no matchmaker.
  const { id } = as(world.settle('想开播的人', 1));
  const errorOf = async (kind: RoomKind) => (await roomAction.doCreate('', kind, false, id, 1)).errorCode;
  // The order matters little here because the refused LIVE leaves no room behind that could block
  // the ROOMCHAT with 1406.
  expect([await errorOf('LIVE'), await errorOf('ROOMCHAT')]).toEqual([403, 0]);
});

test('a host who continues her room leaves the one that she visited', async () => {
  const visitor = world.settle('串门的红娘', 1, 1);
  // Gives the visitor an open room of her own, so that she is a host and a listener at the same
  // time.
  await broadcast(visitor, 'LIVE');
  const { ids } = await open('VOICE');
  as(visitor);
  await roomAction.doJoin(...ids);
  expect(world.rooms.get(ids[0])?.audience).toContain(visitor.id);
  // Names the visited room. The handler asks who owns that one, so her being a host elsewhere
  // doesn't keep her in it.
  await roomAction.doLeaveRoom(...ids, 0);
  expect(world.rooms.get(ids[0])?.audience).not.toContain(visitor.id);
});

test('a host who goes live is told that her chat room is still open', async () => {
  const { host, ids } = await open('ROOMCHAT');
  // A chat room outlives the absence of its host, so it is still found as running although she is
  // out of it.
  world.rooms.leave(host.id);
  const answer = await roomAction.doCreate('', 'LIVE', false, host.id, 1);
  // The refusal carries the record of the open room, with both ids, so the app can lead her back.
  expect(answer).toMatchObject({ errorCode: 1406, data: { room_id: ids[0], live_id: ids[1] } });
});

test('the hall begins with rooms whose guests have the wanted age', async () => {
  as(world.settle('同龄人', 2));
  const { roomList } = await datingAction.doGetList(0, '36-45', '');
  // One guest of 36 to 45 is enough for a room to count.
  const isOfAge = roomList.map(({ linkUser = {} }) =>
    Object.values(linkUser).some(({ age }) => age >= 36 && age <= 45),
  );
  // Above 0 means that a fitting room comes first and that there is also one that doesn't fit;
  // with none of those, indexOf would give -1.
  expect(isOfAge.indexOf(false)).toBeGreaterThan(0);
  // The first room that doesn't fit lies behind the last fitting one, so the two groups don't mix.
  expect(isOfAge.indexOf(false)).toBeGreaterThan(isOfAge.lastIndexOf(true));
});

test('the lists of people to invite go on where they ended', async () => {
  const { ids } = await open('LIVE');
  const seen = new Set<number>();
  // Each page starts after the number of people received so far, until the server says that there
  // are no more.
  for (let start = 0, more = true; more; ) {
    const { data, json } = await roomAction.doGetRecommendRoomInviteUsers(start, ids[0], 'LIVE', [], 0, 1);
    const { users, has_more, upper_limit } = data as { users: Json[]; has_more: number; upper_limit: number };
    for (const user of users) seen.add(RoomInviteUser.fromJson(user)?.id ?? 0);
    expect([json.time, upper_limit]).toEqual([expect.any(Number), 100]);
    start += users.length;
    more = has_more === 1;
  }
  // The set swallows repeated people, so the size is only right if the pages together leave nobody
  // out.
  expect(seen.size).toBe(world.guests.filter(({ gender }) => gender === 1).length);
});

test('muted users can’t write, and removed ones can’t come back', async () => {
  const { host, heard, ids } = await open('LIVE');
  const guest = world.settle('路人', 2);
  // Writes as the guest from a device of its own and returns the code of the message service. The
  // key differs from message to message.
  const say = (key: string) => {
    const device: Device = { user: guest.id, id: 'phone', send() {}, close() {} };
    world.messages.join(device, ids[0]);
    const words = { type: 4, target: ids[0], key, objectName: 'RC:TxtMsg', content: '{}', push: {} } as const;
    return world.messages.take(device, words).code;
  };
  await roomAction.doChatForbid(ids[0], guest.id, 10);
  // The mute has to reach the message service and not only the room's record.
  expect(say('a')).toBe(23408);
  const muted = (await roomAction.doGetHarassmentState(ids[0], guest.id, ['mute', 'kick']))?.data;
  // Ten minutes come back as 600 seconds; a ban that was never given comes back with an end of 0.
  expect(muted).toMatchObject({ state: { mute: { duration: 600 }, kick: { end_time: 0 } } });
  await roomAction.doChatRollback(ids[0], guest.id);
  expect(say('b')).toBe(0);

  // The last number is in hours. The kick both records the ban and puts the guest out.
  await roomAction.doKickUser(ids[0], guest.id, ids[1], 1);
  // The room hears of the removal, with the end of the ban.
  expect(heard.at(-1)).toMatchObject([16, { kick_user: { id: guest.id }, kick_end_time: expect.any(Number) }]);
  const { list } = (await roomAction.doGetRoomHarassmentList(ids[0], 'kick', 0)).data as { list: Json[] };
  expect(list.map((json) => RoomHarassmentUserInfo.fromJson(json))).toMatchObject([{ id: guest.id }]);
  as(guest);
  expect(await roomAction.doJoin(...ids)).toMatchObject({ errorCode: 1003 });
  // The guest is neither host nor manager, so the request is refused before the question of whom
  // it concerns comes up.
  expect(await roomAction.doKickUser(ids[0], host.id, ids[1], 1)).toMatchObject({ errorCode: 403 });

  // Closed first, since the host can't open another room while this one runs.
  world.rooms.close(ids[0]);
  const next = await broadcast(host, 'LIVE'); // the ban also holds there
  as(guest);
  expect(await roomAction.doJoin(...next.ids)).toMatchObject({ errorCode: 1003 });
  as(host);
  // Lifts the ban in the new room, where it had been carried over as part of the order.
  await roomAction.doHarassmentOperation(next.ids[0], guest.id);
  as(guest);
  expect(await roomAction.doJoin(...next.ids)).toMatchObject({ errorCode: 0 });
});

test('a chat room tells everybody its seats, managers and topic', async () => {
  const { host, room, heard, ids } = await open('ROOMCHAT');
  const guest = world.settle('小唱', 1);
  // Asks the server each time and reads the answer with the app's model.
  const state = async () => ChatRoomModel.fromJson((await chatRoomAction.doGetChatRoomInfo(ids[1])).data);
  const { topic } = (await chatRoomAction.doGetChatRoomConfig()).data as { topic: Json[] };
  // Topics are counted from 1, so 3 is topic[2] in the list.
  await chatRoomAction.doSetChatRoomTopic('chat', ids[1], 3);
  await roomAction.addUserToAdminInChatRoom(room, guest.id);
  // Puts the guest on seat 2 by number; the host has seat 0.
  await auctionAction.doUpdateRole('chat', 'add', guest.id, ids[1], null, { slot: '2' });
  const { hostList, slots, topic: chosen } = await state();
  expect(chosen?.topic).toBe(topic[2]?.topic);
  // The guest appears twice, as manager in the list of hosts and as a guest on seat 2. Seat 3 is
  // empty.
  expect([hostList[0]?.id, slots[0]?.id, slots[2]?.id, slots[3]]).toEqual([guest.id, host.id, guest.id, undefined]);
  // One message for each of the three changes, in the order of the calls above: topic, manager,
  // seat.
  expect(heard.map(([ctrl, { type }]) => [ctrl, type])).toEqual([
    [53, 5],
    [53, 2],
    [53, 1],
  ]);
  as(guest);
  expect(await roomAction.checkUserIsChatRoomAdmin(room, guest.id)).toMatchObject({ errorCode: 0 });
  // The host is the owner and doesn't count as an administrator of the room.
  expect(await roomAction.checkUserIsChatRoomAdmin(room, host.id)).not.toMatchObject({ errorCode: 0 });
  await chatRoomAction.doFollowCurrentRoom(ids[1], host.id, 'add');
  expect((await chatRoomAction.doGetIsFollow(ids[1], host.id)).data).toEqual({ is_follow: true });
  const followers = (await auctionAction.doGetAttentionList(ids[1], 0, 4, host.id)).data as { list: Json[] };
  expect(PlayRoomUser.fromJson(followers.list[0])).toMatchObject({ id: guest.id, isHost: 1 });
});

test('a wish is offered, gets bids with gifts, and is sold to the highest bidder', async () => {
  const { host, room, heard, ids } = await open('ROOMPLAY');
  const [star, fan] = [world.settle('许愿人', 1), world.settle('守护者', 2)];
  // Asks for the seat on behalf of the acting user, who need not be the one to be seated.
  const seat = (uid: number, role: 'auctioneer' | 'host' | 'v1') =>
    auctionAction.doUpdateRole('auction', 'add', uid, ids[1], role, { behavior: 1 });
  // Not even the host can seat somebody as auctioneer who hasn't asked for it.
  expect(await seat(star.id, 'auctioneer')).toMatchObject({ errorCode: 403 }); // without a request
  as(star);
  expect(await seat(star.id, 'auctioneer')).toMatchObject({ errorCode: 403 });
  // This is the request that the two refusals above lacked; after it the host's call goes through.
  await roomAction.doBehavior('add', ids[1], 1);
  as(host);
  expect(await seat(star.id, 'auctioneer')).toMatchObject({ errorCode: 0 });
  const choice = (await auctionAction.doPostPlayConfigSetInfo('auction', ids[1]))?.data as { gifts: Json[] };
  const gift = GiftModel.fromJson(choice.gifts[0]);
  const wish = { room, goods: 'friend', expire: 3600, gift, playRoomType: 'auction' } as const;
  // The record's id is the broadcast's id with the number of the round.
  expect((await auctionAction.doPostPlayGameSetInfo(wish))?.data).toEqual({ record_id: `${ids[1]}_1` });

  as(fan);
  expect(await seat(fan.id, 'host')).toMatchObject({ errorCode: 403 });
  const sit = () => seat(fan.id, 'v1');
  // The v1 seat is refused until its taker has made a bid.
  expect(await sit()).toMatchObject({ errorCode: 622 });
  const before = diamonds(fan);
  // Ten gifts make one bid, which costs ten times the price of the gift.
  const bid = new AuctionSendGiftParam('auction', 0, 0, room, [star.id], { giftModel: gift, giftNum: 10 });
  expect(await auctionAction.doPostSendAuctionGift(bid)).toMatchObject({ errorCode: 0, data: { stat: 1 } });
  expect(diamonds(fan)).toBe(before - gift.price * 10);
  // The same call as before, now accepted because of the bid.
  expect(await sit()).toMatchObject({ errorCode: 0 });
  // A bidder can't end the round; that takes somebody who leads the room.
  expect(await auctionAction.doEndGame('', ids[1], 'success')).toMatchObject({ errorCode: 403 });

  as(host);
  // A round with a bid can't end unsold.
  expect(await auctionAction.doEndGame(`${ids[1]}_1`, ids[1], 'default')).toMatchObject({ errorCode: 620 });
  await auctionAction.doEndGame(`${ids[1]}_1`, ids[1], 'success');
  // The filter makes a new array, so messages that arrive later are not in it.
  const told = heard.filter(([ctrl]) => ctrl === 44);
  // The types in the order in which the steps above caused them; the sale comes last.
  expect(told.map(([, { type }]) => type)).toEqual([3, 1, 4, 6, 7]);
  expect(told[2]?.[1]).toMatchObject({ data: { role: { bidder: [{ score: 10, light_level: 1 }] } } });
  as(fan);
  await auctionAction.doPostSendAuctionGift(bid); // too late
  expect(told.at(-1)?.[1]).toMatchObject({
    auction_result: 2,
    data: { state: 1, role: { bidder: [{ id: fan.id }] } },
  });
  const wishes = await auctionAction.doPostPlayQueryFollow(new AuctionQueryFollowParamModel({ followType: 1 }));
  // Still ten gifts' worth: the bid repeated after the sale added nothing.
  expect(wishes.data?.list).toMatchObject([{ uid: star.id, goods: '知己', diamond: gift.price * 10 }]);
  as(star);
  // The same question from the other side: type 1 gave the fan his wishes, type 2 gives the star
  // the people who bid.
  const bidders = await auctionAction.doPostPlayQueryFollow(new AuctionQueryFollowParamModel({ followType: 2 }));
  expect(bidders.data?.list).toMatchObject([{ uid: fan.id }]);

  as(host);
  await auctionAction.doEndGame(`${ids[1]}_1`, ids[1], 'next');
  // Going on to the next round clears the record and the bidders of the last one.
  expect(heard.at(-1)?.[1]).toMatchObject({ auction_result: 3, data: { record_id: '0', role: { bidder: [] } } });
});

test('angels are guests who got enough gifts during the game', async () => {
  const { host, heard, ids } = await open('ANGEL');
  const guest = world.settle('小天使', 1);
  const room = world.rooms.get(ids[0]);
  // Seated directly in the world, without a request or payment for the mic.
  if (room) world.rooms.sit(room, guest);
  const gift = { id: 15, name: '摩天轮', price: 520 } as never;
  // Given before the game starts, so it must not count.
  world.presents.give(host.id, [guest.id], gift);
  // Lets the clock move on, so the gift above and the start of the game don't fall into the same
  // millisecond.
  await new Promise((done) => setTimeout(done, 5));
  await roomAction.doStartAngelRoom(ids[1], room ? [streamOf(room, guest.id)] : []);
  // The guest is ranked from the start, with 0 in spite of the earlier gift.
  expect((await roomAction.doGetAngelInfo(ids[1])).data).toMatchObject({
    receive_rank_list: [{ received_diamond: 0 }],
  });
  // The same gift during the game does count, and its 520 diamonds are enough for the first level.
  world.presents.give(host.id, [guest.id], gift);
  await roomAction.doFinishAngelRoom(ids[1], []);
  // The angels are announced first; the ranking that follows is already back at 0.
  expect(heard.at(-2)).toMatchObject([36, { angel_list: [{ user_id: guest.id, user_angel_level: 1 }] }]);
  expect(heard.at(-1)).toMatchObject([34, { rank_list: [{ uid: guest.id, received_diamond: 0 }] }]); // it begins anew
});
