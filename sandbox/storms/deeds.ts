/*
 * Holds two tables of what a simulated user can do in the app: `DEEDS` for what he begins himself,
 * `ANSWERS` for what others wait for. An entry takes a `Sight` and gives either something falsy,
 * when the deed can't be done just now, or a function that does it, so finding out what is
 * possible stays apart from doing it. A caller runs the entries with one `Sight` and then calls
 * one of the functions that come back. Deeds that need several requests in a row stand as helpers
 * below `DEEDS`. The state kept here is `written`, the words noted for each chat, by the key under
 * which that chat is registered.
 */
import { friendAction } from '#/api/friend_action';
import { ktvAction } from '#/api/ktv_action';
import { liveRoomRequestMusicAction, SongChange } from '#/api/live_room_request_music_action';
import { toastNoAnswer } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { registry } from '#/base/controller';
import { here, nav } from '#/base/navigation';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { bidding } from '#/features/auction/bid';
import { AuctionContentSetController } from '#/features/auction/wish_setting';
import { CompanyCall } from '#/features/calls/call';
import { IncomingCall } from '#/features/calls/incoming_call';
import { OutgoingCall } from '#/features/calls/outgoing_call';
import { type ChatAbout, ChatController } from '#/features/chat/chat_controller';
import { ChatPictures } from '#/features/chat/chat_pictures';
import { ChatGifts } from '#/features/chat/gifts/chat_gifts';
import { giveInChat } from '#/features/chat/gifts/give_in_chat';
import { ChatVoices } from '#/features/chat/voice/chat_voices';
import { CornerManager } from '#/features/clubs/club_manager';
import { removeMember } from '#/features/clubs/manage_members';
import { acceptInvitation, applyTo, quit } from '#/features/clubs/membership';
import { giveInRoom } from '#/features/gifts/give_in_room';
import type { GiftWall } from '#/features/gifts/wall/gift_wall';
import { paidGreetings } from '#/features/greetings/paid/use_paid_greetings';
import { MatchController } from '#/features/match/match_controller';
import { MatchJoinPoolManager } from '#/features/match/match_join_pool_manager';
import { buyMembership } from '#/features/private_vip/membership_offer';
import { sendRedPacket } from '#/features/red_packets/send_red_packet';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { mayKickOut } from '#/features/room/moderation/keeps_order';
import type { RoomController } from '#/features/room/room_controller';
import { askToChangeScene } from '#/features/room_tools/change_scene';
import { payForSong } from '#/features/song_requests/pay_for_song';
import { buyVip } from '#/features/vip/vip_pay_state';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { buyDiamonds } from '#/features/wallet/buy_diamonds';
import { exchangeDiamonds } from '#/features/wallet/exchange_diamonds';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { withdraw } from '#/features/wallet/withdraw';
import { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { Group } from '#/model/group';
import { ChargeItem } from '#/model/payment';
import type { RoomInfo } from '#/model/room';
import { RoomScene } from '#/model/room_scene';
import { SongPayment } from '#/model/song_request';
import type { UserInfo } from '#/model/user';
import { Currency } from '#/model/wallet';
import { Applications, Decision } from '#/page/clubs/members/applications';
import { likeOwner } from '#/page/marriage_cards/like_owner';
import { files } from '#/platform/storage/files';
import { comment, deleteComment, likeMoment, postMoment } from './moments';

/** What somebody has before him. */
export interface Sight {
  me: UserInfo;
  /** Whom he has in mind. */
  other: UserInfo;
  /** Where he is. */
  room?: RoomController;
  /** One that he could enter. */
  open?: RoomInfo;
  /** With the other, or with all. */
  about: ChatAbout;
  /** The host's, which people join and leave. */
  club: Group;
}

/** What is to be done, where it can be done. */
type Deeds = Record<string, (sight: Sight) => false | 0 | undefined | (() => unknown)>;

/**
 * The page's name alone wouldn't tell of a room or a call that still goes on, so all three are
 * asked.
 */
const isHome = ({ room }: Sight) => !room && !CompanyCall.current && nav.current.name === '/index';
/**
 * Narrower than being host: private rooms, calls and rooms with a `chatRoom` are left out. Deeds
 * that ask for `role === 'host'` alone reach further than those that ask this.
 */
const isHosting = ({ room }: Sight) =>
  room?.role === 'host' && !room.kind.isPrivate && !room.kind.isCall && !room.chatRoom;
/**
 * Without a room `room?.role` is undefined and equals no role, so this, like its two neighbours,
 * is false there.
 */
const isViewer = ({ room }: Sight) => room?.role === 'audience' && !room.kind.isPrivate && !room.chatRoom;
/**
 * Private rooms count here and calls don't, the other way round from `isViewer`, which leaves out
 * private rooms and doesn't ask about calls.
 */
const isGuest = ({ room }: Sight) => room?.role === 'guest' && !room.kind.isCall && !room.chatRoom;
/**
 * Parts two deeds that would undo each other: 'asks for the mic' needs it false, 'takes his
 * application back' needs it true, so they are not on offer together. The `!!` makes a plain false
 * of a missing room.
 */
const isAsking = ({ room }: Sight) => !!room?.requestJoinLiveUsersController.checkCurrentUserHasRequestToJoinLive();

/** What people come upon by themselves. Each line is as likely as another that can be done just then. */
export const DEEDS: Deeds = {
  'goes home': ({ room }) => !room && nav.current.name !== '/index' && (() => nav.popUntil('/index')),
  'opens a room': (sight) => isHome(sight) && sight.me.role === 1 && (() => nav.push('/open_room')),
  'opens a room for friends': (sight) => isHome(sight) && sight.me.role === 1 && (() => nav.push('/open_chat_room')),
  'enters the room': (sight) => isHome(sight) && sight.open && (() => jumpToRoom(sight.open as RoomInfo, 'hall')),
  // Putting the call into the registry is the whole deed; what follows is up to `OutgoingCall`. As
  // `isHome` wants no `CompanyCall.current`, no second call is begun from here during one.
  calls: (sight) =>
    isHome(sight) && sight.other.gender !== sight.me.gender && (() => registry.put(new OutgoingCall(sight.other))),
  'hangs up': ({ room }) => room?.call && (() => room.call?.hangUp()),

  'asks for the mic': (sight) =>
    isViewer(sight) &&
    !sight.room?.auction &&
    !isAsking(sight) &&
    (() => sight.room?.applying.requestJoinLive({ manual: true, positive: true })),
  'takes his application back': (sight) =>
    isViewer(sight) && isAsking(sight) && (() => sight.room?.requestJoinLiveUsersController.cancelRequest()),
  'leaves the room': (sight) => isViewer(sight) && (() => sight.room?.exits.handleAudienceLeaveRoom()),
  'leaves the mic': (sight) => isGuest(sight) && (() => sight.room?.mic.leave()),
  'wants a private room': (sight) =>
    sight.room?.kind.hasMatchmaker &&
    sight.room.role !== 'audience' &&
    (() => sight.room?.convertPrivateController.handleConvertPrivateBtnTap({ autoAgree: true })),
  'wants a date': ({ room, me }) =>
    room?.kind.hasMatchmaker &&
    room.role !== 'audience' &&
    (() => {
      // Read inside the function, so it goes by who sits there when the deed is done, not when it
      // was offered. The seat follows from his own gender: 1 gives `onLiveItems[2]`, anything else
      // `onLiveItems[1]`.
      const { convertCompanyController: date, onLiveUsersController: seats } = room;
      return date.onConvertCompanyRoomBtnTap(seats.onLiveItems[me.gender === 1 ? 2 : 1]);
    }),
  'gives a rose': ({ room, me, other }) => {
    // A host gives to the other one, everybody else to the room's creator. Without a room this is
    // undefined, and the deed falls away at `to &&`.
    const to = room?.role === 'host' ? other : room?.roomInfo.creator;
    // Undefined as long as the wall has no list with a rose in it, and then there is no deed.
    const rose = roseOf(room?.gifts.wall);
    // Merely looking has an effect here: a list that failed is asked for again whenever this entry
    // is considered, whatever deed is chosen then. It isn't awaited and `rose` has been read
    // already, so a later look is the first to profit.
    if (room?.gifts.wall.phase === 'failed') void room.gifts.wall.loadGiftListData(); // as he opens it
    // The cast holds because `to` can't be set without a room. The comparison of ids keeps a
    // creator from giving to himself.
    return to && to.id !== me.id && rose && (() => giveInRoom(room as RoomController, [to], rose));
  },
  'gives nearly all that he has': ({ room }) => {
    // In a call the gifts go to the peer, in other rooms to the creator.
    const to = room?.call ? room.call.peer : room?.roomInfo.creator;
    // The balance isn't looked at here, since that takes a request; `giveAll` may find that there
    // is too little and give nothing.
    return to && room?.gifts.wall.listOf(Tab.normal).length && (() => giveAll(room, to));
  },
  'closes his camera, or opens it': ({ room }) => {
    // Missing when he has no seat, and then there is no camera to turn.
    const own = room?.onLiveUsersController.getSelfOnLiveUser();
    // Passes the state that he wants next. A `cameraStatus` of 1, which `shown` in phone.ts takes
    // for a closed camera, gives true and opens it; 0 gives false and closes it.
    return (
      own && (room?.kind.hidesFaces || room?.call) && (() => room.publishing.enableCameraStatus(own.cameraStatus !== 0))
    );
  },
  'closes his microphone, or opens it': ({ room }) => {
    // His own entry among those on the mic. Its `muted` is read when the deed is done, so the
    // value passed is the opposite of the state at that moment.
    const own = room?.onLiveUsersController.getSelfOnLiveUser();
    return own && (() => room?.muting.mutePublish(!own.muted));
  },
  'has somebody be silent, or talk': ({ room, other }) => {
    // `&&` hands on what `checkUserOnLive` gives, so this is either falsy or the entry itself. The
    // deed needs the entry: it names whom the message is for, and its `muted` is turned round.
    const seat = room?.role === 'host' && room.checkUserOnLive(other.id);
    return seat && (() => room.muting.sendMuteLiveCtrlMsg(seat, !seat.muted));
  },

  // Like the entries that follow with two arrows, this gives a function whatever is in sight, so
  // it can be done from any page. `chatAbout` opens the chat if need be.
  writes:
    ({ about }) =>
    () =>
      write(about),
  'sends a photo':
    ({ about }) =>
    async () => {
      // Opens the chat if it isn't open. The wait after it lets the chat's messages finish opening
      // before something is added to them.
      const chat = chatAbout(about);
      await chat.messages.opening;
      // Noted before it is sent, so that a photo can't turn up in the conversation without
      // standing in `written`. The note stays even if nothing goes out: `written` tells what was
      // tried, not what arrived.
      note(about, '[图片]');
      await chat.part(ChatPictures)?.choose();
    },
  'says something':
    ({ about }) =>
    async () => {
      const chat = chatAbout(about);
      await chat.messages.opening;
      note(about, '[语音]');
      // The time makes the path differ from one recording to the next. The file holds its own path
      // as content, so the sums taken of it differ too, unless two are made within the same
      // millisecond.
      const path = `/documents/audio/${Date.now()}.m4a`;
      // Has to be finished before `say`, because `md5` reads the file.
      await files.write(path, path);
      await chat.part(ChatVoices)?.say(path, 3000, await files.md5(path));
    },
  'posts a moment': () => postMoment,
  'likes a moment':
    ({ other }) =>
    () =>
      likeMoment(other),
  'comments on a moment':
    ({ other }) =>
    () =>
      comment(other),
  'answers a comment':
    ({ me, other }) =>
    () =>
      comment(me, other),
  'deletes his comment':
    ({ me, other }) =>
    () =>
      deleteComment(other, me),
  'deletes a comment on his moment':
    ({ me, other }) =>
    () =>
      deleteComment(me, other),
  'wants to be paid for talks, or no more': ({ me }) => me.role === 1 && (() => paidGreetings()?.turning.run()),
  'blocks somebody, or takes it back': ({ about, room, other: { id } }) => {
    // The list is shared by the whole app; `shown` in phone.ts reads the same instance to tell who
    // is blocked.
    const list = UserBlackListCacheManager.instance;
    // Whether he is blocked takes a request, so it is asked when the deed is done. One entry can
    // thus go both ways: blocked people are taken off the list, others are put on it.
    const change = async () =>
      (await list.queryUserBlack(id)) ? list.removeUserFromBlackList(id) : list.addUserToBlackList(id);
    // Possible in a room, or from a chat with one person that is open already. A club's chat
    // doesn't count, since it has nobody in particular to block.
    return (room || (!about.group && registry.find(ChatController, keyFor(about)))) && change;
  },
  'closes a chat': ({ about }) =>
    registry.find(ChatController, keyFor(about)) && (() => registry.delete(ChatController, keyFor(about))),
  'gives a rose in a chat': (sight) => giveRose(sight, Tab.normal),
  'gives a rose out of the backpack': (sight) => giveRose(sight, Tab.bag),
  'gives a red packet': ({ room }) =>
    room?.kind.hasRedPackets &&
    (async () =>
      (await sendRedPacket.run(room, 50, Math.min(2, room.getOnLiveUsersCount())))?.errorCode === 0 && 'given'),
  'pays for a song': ({ room, other }) =>
    room?.songRequests?.liveMusicRequestSwitch && room.checkUserOnLive(other.id) && (() => askForSong(room, other)),
  'pays to have a song sung sooner': ({ room }) =>
    room?.songRequests?.liveMusicRequestSwitch && (() => haveSungSooner(room)),
  'sits down in the auction': ({ room, me }) =>
    room?.auction?.isLoaded &&
    !room.auction.partOf(me.id) &&
    (() => room.auctionMic?.handleUserJoinLive(me.id, room.auction?.infoController.auctioneer ? 'v1' : 'auctioneer')),
  'invites to the auction': ({ room, other }) =>
    room?.auction?.checkUserLeads() &&
    !room.auction.partOf(other.id) &&
    (() => room.auctionInvitations?.sendInviteLiveRequest(other, 'auctioneer')),
  bids: ({ room, me }) => {
    // The `?? {}` lets this go on without a room or an auction. All three are undefined then, and
    // `isOnOffer` stops the deed below.
    const { gift, isOnOffer, auctioneer } = room?.auction?.infoController ?? {};
    // The auctioneer doesn't bid for himself. As long as there is none, `auctioneer?.id` is
    // undefined and the test lets him through, so `isOnOffer` and `gift` decide.
    return isOnOffer && gift && auctioneer?.id !== me.id && (() => bidding.run(room as RoomController, gift, 1));
  },
  'ends the round': ({ room }) =>
    room?.auction?.checkUserLeads() &&
    room.auction.hasRound &&
    (() =>
      room.auctionRounds?.ending.run(room.auction?.auctionModel.recordId ?? '', pick(['success', 'default', 'next']))),
  'asks for the wish seat, or thinks better of it': ({ room, me }) =>
    room?.auction?.isLoaded &&
    !room.auction.partOf(me.id) &&
    (() => {
      // He may have been taken out of the queue since the deed was offered, so it is looked at
      // now: whoever stands in it withdraws, whoever doesn't asks.
      const { auctionInvitations: way, newRequestJoinLiveUsersController: queue } = room;
      return (queue.isInJoinRequestQueue(me.id) ? way?.withdrawing : way?.asking)?.run();
    }),
  'begins or ends the game of angels': ({ room }) =>
    room?.angels?.isOperated &&
    (() => (room.angels?.isPlaying ? room.angels.finishAngelRoom() : room.angels?.start.run())),
  'makes it a birthday': ({ room }) =>
    room?.role === 'host' && room.kind.hasMatchmaker && (() => askToChangeScene(RoomScene.birthday)(room)),
  'begins or ends a song': ({ room }) =>
    room?.role === 'host' && room.songRequests?.songStatistics?.song && (() => changeSong(room)),

  'comes to the mic among friends, or leaves it': ({ room, me }) => room?.chatRoom && (() => takeTurn(room, me)),
  'chooses a song': ({ room, me }) =>
    room?.chatRoom?.isKtv && room.chatRoom.slots.checkUserHasSlot(me.id) && (() => chooseSong(room)),
  'ends the song': ({ room }) =>
    room?.chatRoom &&
    ['singSing', 'host'].includes(room.chatRoom.video.getBottomControlType) &&
    (() => room.chatRoom?.video.cutting.run()),
  'has people talk, or sing': ({ room }) =>
    room?.chatRoom?.currentUserIsManager &&
    (() => room.chatRoom?.modes.handleSwitchChatRoomType(room.chatRoom.isKtv ? 'chat' : 'ktv')),
  'makes somebody a manager, or no more': ({ room, other }) =>
    room?.chatRoom && room.isOwner && (() => room.chatRoom?.managers.appointing.run(other)),
  'takes somebody off the mic among friends': ({ room, other }) =>
    room?.chatRoom?.slots.checkUserHasSlot(other.id) &&
    room.chatRoom.handleCheckCurrentUserHasAuthority(other) &&
    (() => room.chatRoom?.slots.freeSlot(other)),
  'invites among friends': ({ room, other }) =>
    room?.chatRoom?.currentUserIsManager &&
    !room.chatRoom.slots.checkUserHasSlot(other.id) &&
    (() => room.chatRoom?.invitations.sendInviteLiveRequest(other)),
  'has somebody be silent among friends, or talk': ({ room, other }) => {
    // Authority is tested first and the seat comes last, because `&&` gives its last value and the
    // deed needs the seat with its `muted`.
    const seat = room?.chatRoom?.handleCheckCurrentUserHasAuthority(other) && room.checkUserOnLive(other.id);
    return seat && (() => room?.muting.sendMuteLiveCtrlMsg(seat, !seat.muted));
  },
  'leaves his friends': ({ room }) => room?.chatRoom && (() => room.chatRoom?.exits.leave()),

  'follows somebody, or no more':
    ({ other: { id } }) =>
    () =>
      Math.random() < 0.6 ? friendAction.doPostFollowWithUserId(id) : friendAction.doPostCancleFollowWithUserId(id),
  'becomes a close friend': ({ room, other }) => room && (() => befriend(room, other)),
  'gives a friendship up': ({ other }) =>
    UserRelationshipManager.instance.isFriend(other.id) && (() => friendAction.doUnFriend(other.id)),
  'looks for a match': (sight) => isHome(sight) && findMatch,
  'likes a marriage card': (sight) =>
    isHome(sight) && sight.other.gender !== sight.me.gender && (() => likeOwner(sight.other, { isHere: here() })),
  'buys diamonds': () => buySome,
  'buys a membership': () => join,
  'turns earnings into diamonds': () => async () => tellOf(await exchangeDiamonds.run(5, 'coin')),
  'has earnings paid out': () => async () => {
    // `withdraw` wants the earnings as they stand, so they are fetched first.
    const known = (await payAdapter.getPacketInfo('coin')).read((data) => Currency.fromJson(data));
    // Without `known` nothing is paid out, and the missing value goes on to `tellOf`, which takes
    // it for no answer and shows the toast.
    tellOf(known && (await withdraw.run('coin', 10, known)));
  },
  'becomes a member with her': ({ room, me }) =>
    room?.kind.membership &&
    me.gender === 2 &&
    (() => buyMembership.run(room.roomInfo.creatorId, 1, 'weChat', room.roomInfo.liveId ?? '', () => {})),
  'joins the club, or leaves it': ({ club, me }) =>
    !me.role &&
    (() => (CornerManager.instance.getCorner(club.gid) ? quit(club) : acceptInvitation(club, club.owner?.uid ?? 0))),
  'asks to join the club':
    ({ club }) =>
    async () =>
      tellOf(await applyTo(club)),
  'lets people into the club': ({ club, me }) => club.owner?.uid === me.id && (() => letPeopleIn(club)),
  'throws somebody out of the club': ({ club, me, other }) =>
    club.owner?.uid === me.id && (() => removeMember(club.gid ?? 0, other)),

  // Asks for a host in the narrow sense and for somebody who isn't on the mic yet. 'invites from
  // home' asks for neither and goes by the list of recommended people.
  invites: (sight) =>
    isHosting(sight) &&
    !sight.room?.checkUserOnLive(sight.other.id) &&
    (() => sight.room?.invitations.sendInviteLiveRequestCtrlMsg(sight.other)),
  'invites from home': ({ room, other }) =>
    room?.role === 'host' &&
    (async () => {
      // The refresh has to be over before `isKnown` is read, since that decides between inviting
      // and the toast for a missing answer.
      const people = room.roomHostInviteListController;
      await people.lists.recommend.refresh();
      if (people.lists.recommend.isKnown) await people.invitation.run(other, 'recommend');
      else toastNoAnswer();
    }),
  'throws somebody out': ({ room, other }) =>
    room && mayKickOut(room, other) && room.checkUserInRoom(other.id) && (() => room.moderation.kickUserOut(other, 1)),
  'gives a card for the mic': (sight) =>
    isHosting(sight) &&
    sight.other.gender === 2 &&
    (() => roomAction.doSendLinkCard(sight.other.id, sight.room?.roomInfo.liveId ?? '')),
  'takes somebody off the mic': ({ room, other }) => {
    // Sought by the publisher's id, and the entry found is what `kickUserOffLive` needs; a seat
    // without a publisher is passed over. Rooms with a `chatRoom` are left to 'takes somebody off
    // the mic among friends', which frees a slot instead.
    const seat =
      room?.role === 'host' &&
      !room.chatRoom &&
      room.getOnLiveUsers().find(({ publisher }) => publisher?.id === other.id);
    return seat && (() => room?.moderation.kickUserOffLive(seat));
  },
  'closes the room': ({ room }) =>
    room?.role === 'host' && !room.call && !room.chatRoom && (() => room.closing.handleHostCloseRoom()),
};

/**
 * `Math.random()` stays below 1, so the index stays inside the list: 0.99 with three items is 2.97
 * and gives 2. An empty list gives undefined in spite of the cast, so the caller has to see to it
 * that there is something to pick.
 */
const pick = <T>(list: readonly T[]) => list[Math.floor(Math.random() * list.length)] as T;

/**
 * Undefined without a wall, and when the tab has no rose; callers test for that before they offer
 * a deed.
 */
const roseOf = (wall?: GiftWall, tab = Tab.normal) => wall?.listOf(tab).find(({ name }) => name === '玫瑰');

/**
 * The type and the target of a conversation, as `talk` in phone.ts takes them apart: the person
 * 200000 gives "1_200000", a club "3_" and its gid. If both are given, the group wins. The
 * registry and `written` must use the same key, or a chat and its words don't find each other.
 */
const keyFor = ({ group, user }: ChatAbout) => (group ? `3_${group.gid}` : `1_${user?.id}`);
/**
 * Gives the chat that is open under this key or opens one, so there is one controller for a key as
 * long as it stays registered.
 */
function chatAbout(about: ChatAbout) {
  const open = registry.find(ChatController, keyFor(about));
  const chat = open ?? registry.put(new ChatController(about), keyFor(about));
  // For a new chat alone, since an open one has been through this already. `giveRose` counts on
  // it: it reads the panel and doesn't open it.
  if (!open) chat.part(ChatGifts)?.open();
  return chat;
}

/** By the chat for which it is. */
export const written = new Map<string, string[]>();

/**
 * Makes the list at the first words and a new array each time, so a list that somebody has taken
 * from the map before doesn't change under him.
 */
const note = (about: ChatAbout, words: string) =>
  written.set(keyFor(about), [...(written.get(keyFor(about)) ?? []), words]);

/** What hasn't gone out stands in the field again, and goes first. */
async function write(about: ChatAbout) {
  // The last seven digits of the clock, without leading zeros: 1700000123456 gives "123456". That
  // tells messages apart unless they come in the same millisecond or a multiple of 10,000 seconds
  // later.
  const words = `${Date.now() % 1e7}`;
  const { composer } = chatAbout(about);
  note(about, words);
  // With "a" left in the field and "123" new, "a" and "123" go out on two lines of one message.
  // `filter(Boolean)` drops an empty field, so the text doesn't begin with a line break.
  const text = [composer.text, words].filter(Boolean).join('\n');
  // Emptied before the wait. Otherwise somebody who writes again while this is under way would
  // find the same text in the field and send it twice.
  composer.setText('');
  await composer.say(text);
}

/**
 * Serves both the normal gifts and the backpack. Uses `registry.find` and not `chatAbout`, because
 * it runs while deeds are being considered, and that must not open a chat.
 */
function giveRose({ about, other: to }: Sight, tab: Tab) {
  const { wall } = registry.find(ChatController, keyFor(about))?.part(ChatGifts)?.panel ?? {};
  // As with the rose in a room, a failed list is asked for again by merely looking.
  if (wall?.phase === 'failed') void wall.loadGiftListData(); // he taps for it
  const gift = roseOf(wall, tab);
  // The pack goes along with gifts out of the backpack and with no others.
  const present = { to, group: about.group, tab, pack: tab === Tab.bag ? wall?.pack : undefined };
  // Gives 'given' for `errorCode` 0 and false otherwise. `perform` in phone.ts notes outcomes that
  // are strings, so a gift that failed leaves no word of success.
  return gift && (async () => (await giveInChat({ gift, ...present }))?.errorCode === 0 && 'given');
}

/** What is left pays for a minute or two. */
async function giveAll(room: RoomController, to: UserInfo) {
  const isRose = ({ name }: GiftModel) => name === '玫瑰'; // they are counted
  // `filter` makes a new array, which the sort below may turn round without changing the order of
  // the wall's own list.
  const gifts = room.gifts.wall.listOf(Tab.normal).filter((gift) => !isRose(gift));
  gifts.sort((a, b) => b.price - a.price);
  // An unknown balance counts as 0, and then nothing is given.
  let left = (await payAdapter.getMyBalance())?.diamond.num ?? 0;
  // The dearest first, each as often as it leaves `ENOUGH`. With 130 and prices of 50 and 10: two
  // for 50 leave 30, a third doesn't fit, and one for 10 would leave 20, so he stops at 30. `left`
  // is reckoned here and not asked for again, so the first gift that isn't 'given' ends it all.
  for (const gift of gifts)
    for (; left - gift.price >= ENOUGH; left -= gift.price)
      if ((await giveInRoom(room, [to], gift)) !== 'given') return;
}
/**
 * In diamonds, what `giveAll` leaves him at the least, if he had that much to begin with.
 */
const ENOUGH = 25;

/** By the gift that the other one wants for it. */
async function befriend(room: RoomController, other: UserInfo) {
  // Has to come first, since the answer says which gift it is.
  const answer = await userAction.fetchSelectedGiftData({ otherUid: other.id });
  const gift = answer.read((data) => GiftModel.fromJson(data));
  // No gift, or one with an id of 0, means that nothing is given.
  if (gift?.id) await giveInRoom(room, [other], gift);
}

/**
 * Joins the pool before the match is started. If no `MatchController` is registered, he is in the
 * pool and starts nothing.
 */
async function findMatch() {
  const matches = registry.find(MatchController);
  await MatchJoinPoolManager.joinPool();
  await matches?.startMatch({ isUser: true });
}

/** As the pages do. */
const tellOf = (answer?: { isUnknown: boolean }) => (!answer || answer.isUnknown) && toastNoAnswer();
/**
 * The item is made from an id alone, without loading the list of what is for sale.
 */
const buySome = () => buyDiamonds.run(ChargeItem.fromJson({ id: 2 }), 'weChat');
async function join() {
  // Takes the first plan on offer. Without an answer or with an empty list `plan` is undefined,
  // and nothing is bought.
  const [plan] = (await AndroidPayManager.getVipPaymentList('svip'))?.productNormal ?? [];
  if (plan) await buyVip.run(plan, 'weChat', 'svip', () => {});
}

async function letPeopleIn(club: Group) {
  // Begun by hand and not through navigation, so `followPages` in phone.ts doesn't know of it and
  // wouldn't end it. It has to end itself, as the last line sees to.
  const page = new Applications(club).begin();
  // Looks once, when the rows have had time to come, and lets in the first applicant; others wait
  // for the next time.
  page.after(1000, () => page.rows[0] && page.decide(page.rows[0], Decision.agree));
  // Late enough for the decision above to go through while the page still lives.
  page.after(8000, () => page.end());
}

async function offerWish(room: RoomController) {
  const wish = new AuctionContentSetController(room);
  // The settings have to be there before the form is confirmed in the next line.
  await wish.loadPlayConfigData();
  await wish.clickSureBtn();
}

async function askForSong(room: RoomController, singer: UserInfo) {
  const sheet = await liveRoomRequestMusicAction.getSongSheetList(room.roomInfo.liveId ?? '', singer.id);
  // An answer without `items` is a failure, and an empty list has nothing to sing; both end here,
  // before something is paid.
  if (!('items' in sheet) || !sheet.items[0]) return;
  // The sheet names the gift by its id, and the gift itself stands on the room's wall. If it isn't
  // there, undefined goes on to `payForSong`.
  const gift = room.gifts.wall.listOf(Tab.normal).find(({ id }) => id === sheet.songGift?.giftId);
  await payForSong(room, { singer, song: sheet.items[0] }, Tab.normal, gift);
}

async function haveSungSooner(room: RoomController) {
  const songs = room.songRequests?.records;
  // Refreshed first, so that the last row is the last one now. Someone else may have moved ahead
  // since.
  await songs?.refresh();
  // The last in the queue. Without songs or without a rose one of the two is undefined, and
  // nothing is given.
  const [last, rose] = [songs?.rows.at(-1), roseOf(room.gifts.wall)];
  return last && rose && giveInRoom(room, [last.tranferUserinfo], rose, { song: last.paidWith(SongPayment.jump) });
}

async function changeSong({ songRequests }: RoomController) {
  // `singing` and `rows` are read after this and not before, or a song that has ended meanwhile
  // would be ended again.
  await songRequests?.records.refresh();
  const { singing, rows = [] } = songRequests?.records ?? {};
  // The song being sung is completed; if there is none, the first in the queue is started. With
  // nothing sung and rows A and B, A starts; at the next call A is sung and gets completed. With
  // neither, nothing is sent.
  const song = singing ?? rows[0];
  const change = singing ? SongChange.complete : SongChange.start;
  if (song) await songRequests?.setStartAndCompleteMusicState(change, song.recordId);
}

async function takeTurn(
  { chatRoom, applying, newRequestJoinLiveUsersController: queue }: RoomController,
  me: UserInfo,
) {
  // The first condition that fits decides, so their order matters. Here he is expected on the mic
  // and leaves it.
  if (chatRoom?.slots.isExpected) return chatRoom.slots.freeSlot(me);
  // He has asked already and is still waiting, so he takes it back.
  if (queue.isInJoinRequestQueue(me.id)) return applying.cancelJoinLive();
  // Reached when he has a slot but isn't expected to speak; asked before `isExpected`, it would
  // also catch people who are speaking and want to leave.
  if (chatRoom?.slots.checkUserHasSlot(me.id)) return chatRoom.slots.speakAfterAll();
  // A manager needs nobody's consent and takes a slot at once; others join the queue in the last
  // line.
  if (chatRoom?.currentUserIsManager) return chatRoom.slots.handleAcceptUserJoinLive(me);
  return applying.addJoinLiveList();
}

async function chooseSong({ chatRoom, roomInfo }: RoomController) {
  const songs = await ktvAction.loadChooseSongData(roomInfo.liveId ?? '');
  // The length is tested because `pick` gives undefined for an empty list.
  if ('items' in songs && songs.items.length) await chatRoom?.songs.clickSong(pick(songs.items));
}

/** What others wait for: most people do it soon. */
export const ANSWERS: Deeds = {
  'answers the call': () => {
    // Read at each look, since it changes with the calls. Without a call, `instanceof` is false
    // and there is nothing to answer.
    const { current } = CompanyCall;
    return current instanceof IncomingCall && !current.isAnswered && (() => current.answering.run());
  },
  'lets somebody to the mic': ({ room }) => {
    const {
      requestUsers: [first],
      acceptance,
    } = room?.requestJoinLiveUsersController ?? { requestUsers: [] };
    return room?.role === 'host' && first && (() => acceptance?.run(first));
  },
  'lets somebody to the mic among friends': ({ room }) => {
    // Unlike the deed above, this reads the newer queue, in which `takeTurn` puts people.
    const [first] = room?.newRequestJoinLiveUsersController.requestUsers ?? [];
    return (
      room?.chatRoom?.currentUserIsManager && first && (() => room.chatRoom?.slots.handleAcceptUserJoinLive(first))
    );
  },
  'offers a wish': ({ room, me }) =>
    room?.auction?.checkUserIsAuctioneer(me.id) && !room.auction.hasRound && (() => offerWish(room)),
  'lets somebody to the wish seat': ({ room }) => {
    // The same queue as among friends. Once there is an auctioneer, the seat is taken and nobody
    // else is let in.
    const [first] = room?.newRequestJoinLiveUsersController.requestUsers ?? [];
    return (
      room?.auction?.checkUserLeads() &&
      !room.auction.infoController.auctioneer &&
      first &&
      (() => room.auctionInvitations?.accepting.run(first))
    );
  },
  'agrees to the private room': ({ room }) => {
    // `isUnderWay` keeps him from agreeing a second time while the first answer is still on its
    // way.
    const { request, agreeing } = room?.convertPrivateController ?? {};
    return request?.awaitsMe && !agreeing?.isUnderWay() && (() => agreeing?.run());
  },
  'agrees to the date': ({ room }) => {
    // As for the private room, with the request that 'wants a date' makes.
    const { request, agreeing } = room?.convertCompanyController ?? {};
    return request?.awaitsMe && !agreeing?.isUnderWay() && (() => agreeing?.run());
  },
  // Whoever rests on the form for rooms may have one already, which waits for him.
  'goes home': (sight) => Math.random() < 0.1 && DEEDS['goes home']?.(sight),
};
