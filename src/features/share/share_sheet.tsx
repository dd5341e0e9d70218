/*
 * Shows the bottom sheet from which a room, a club or a web page is shared. At the top is a strip
 * of recent contacts, below it a row of places: fans, friends and WeChat. A contact goes through
 * offerToSend, which closes the sheet after a confirmation, while the friends tile swaps the sheet
 * for the full list of targets. The parts get the sheet's route from useRoute, because whichever
 * of them finishes the job has to remove it.
 */
import { View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { maidianApi } from '#/api/maidian';
import { registry, useController, useModel } from '#/base/controller';
import { nav, type Route, useRoute } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SheetHead } from '#/components/sheet_head';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { sharePageToWeChat } from '#/features/room/share_room';
import type { RoomInfo } from '#/model/room';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';
import { CallTogether } from './call_together';
import { QuickContacts } from './contacts';
import { offerToSend } from './send_shared';
import { showShareTargets } from './share_targets';
import { pageOf, type Shared } from './shared';

/** Shares a room, a club or a web page, with people in the app or through WeChat. */
export function showShareSheet(shared: Shared) {
  // One QuickContacts is kept in the registry and used again, so a later sheet has its users at
  // once. The sheet doesn't wait for load().
  const contacts = registry.find(QuickContacts) ?? registry.put(new QuickContacts());
  void contacts.load();
  void showModalBottomSheetWithAlpha(<ShareSheet shared={shared} />, { full: true, dim: 0.3 });
  track('vas_shareroom_button', shared);
}

/**
 * Clubs and web pages have no room type and send null.
 */
const track = (event: string, shared: Shared) =>
  maidianApi.upload(event, 'click', { room_type: shared.type === 'room' ? shared.room.roomType : null });

function ShareSheet({ shared }: { shared: Shared }) {
  const route = useRoute();
  // load() keeps at most MOST users, so the strip below appears with exactly 10. With 9 it is left
  // out together with its 更多 tile, and the friends tile still leads to the full list.
  const users = useController(QuickContacts)?.users ?? [];
  return (
    <Panel foot={20}>
      <SheetHead title={shared.type === 'room' ? '邀请玩伴' : '邀请好友'} />
      {users.length >= QuickContacts.MOST && (
        <Strip contentContainerStyle={s.people}>
          {users.map((user) => {
            // Given to the avatar as well as to the tile around it, so both lead to the same
            // question.
            const send = () => void offerToSend(shared, user, route);
            return (
              <Tap key={user.id} guard role="button" onPress={send} style={s.person}>
                <UserAvatar
                  user={user}
                  size={50}
                  showUserTag={false}
                  showOnliveText={false}
                  fromPage="auction_shared_page"
                  jumpToSpecialFunc={send}
                />
                <Name text={user.nick} />
              </Tap>
            );
          })}
          <Tap guard role="button" onPress={() => choose(shared, route)} style={s.person}>
            <Img src="images/auction_more_friends.png" width={50} height={50} />
            <Name text="更多" />
          </Tap>
        </Strip>
      )}
      <Places shared={shared} />
    </Panel>
  );
}

const Name = ({ text }: { text?: string }) => (
  <Txt size={12} color={colors.muted} lines={1} style={s.name}>
    {text}
  </Txt>
);

function choose(shared: Shared, route: Route) {
  // Removed first, so that the targets don't open on top of this sheet.
  nav.remove(route);
  showShareTargets(shared);
}

function Places({ shared }: { shared: Shared }) {
  const route = useRoute();
  const shareInWeChat = async (isForAll: boolean) => {
    // Where sharing gives a falsy result the sheet stays open for another try and no share is
    // tracked.
    if (!(await sharePageToWeChat(await pageOf(shared), isForAll))) return;
    nav.remove(route);
    if (isForAll) TrackChatRoom.trackChatRoomShareWechatPyq();
    else TrackChatRoom.trackChatRoomShareWechat();
  };
  // A web page chooses its own WeChat tiles; rooms and clubs get both.
  const { wxFriend, wxMoment } = shared.type === 'h5' ? shared.page : { wxFriend: true, wxMoment: true };
  const isRoom = shared.type === 'room';
  // Builds one tile. The tap is tracked before go runs, and a promise from go isn't awaited.
  const place = (title: string, picture: string, go: () => unknown) => (
    <Tap
      sinks
      guard
      role="button"
      onPress={() => {
        track('vas_shareroom_friends', shared);
        void go();
      }}
      style={s.place}
    >
      <Img src={`images/${picture}.png`} width={54} height={54} style={s.clear} />
      <Name text={title} />
    </Tap>
  );
  return (
    <View style={s.places}>
      {isRoom && CallTogether.isFor(shared.room) && <FanCall room={shared.room} shared={shared} />}
      {place(isRoom ? '好友/相亲吧' : '好友', 'auction_shared_friends', () => choose(shared, route))}
      {wxFriend && place('微信', 'share_btn_session', () => shareInWeChat(false))}
      {wxMoment && place('朋友圈', 'share_btn_timeline', () => shareInWeChat(true))}
    </View>
  );
}

/** Calls the followers of the room. A ring fills until that is possible again. */
function FanCall({ room, shared }: { room: RoomInfo; shared: Shared }) {
  const route = useRoute();
  // The second argument is onDone, which CallTogether calls after a successful call only, so a
  // failed one leaves the sheet open.
  const fans = useModel(() => new CallTogether(room, () => nav.remove(route)));
  const { num, progress } = fans;
  // progress is capped at 1, so the comparison is exact, and it is the same one that
  // CallTogether.call makes.
  const isReady = progress === 1;
  const call = () => {
    // Does nothing by itself while progress is below 1, so the tile needs no disabled state.
    fans.call();
    track('vas_shareroom_friends', shared);
  };
  return (
    <Tap sinks guard role="button" onPress={call} style={s.place}>
      <View>
        <Img
          src={`images/auction_shared_call_together${isReady ? '' : '_hint'}.png`}
          width={54}
          height={54}
          style={s.clear}
        />
        {!isReady && <Ring progress={progress} />}
        {isReady && num > 0 && (
          <View style={s.badge}>
            <Txt size={12} weight={600} color={colors.white}>
              {num}
            </Txt>
          </View>
        )}
      </View>
      <Txt size={12} color={isReady ? colors.muted : colors.faint} lines={1} style={s.name}>
        召集粉丝
      </Txt>
    </Tap>
  );
}

/**
 * The length of the ring's circle, about 163.4. A progress of 0.5 draws a dash of 81.7, and the
 * gap of a full round keeps a second dash from showing.
 */
const ROUND = 2 * Math.PI * 26;

/**
 * A circle's stroke starts at the right, at (53, 27). The matrix turns (x, y) into (y, 54 - x),
 * which moves that point to (27, 1), so the ring fills clockwise from the top. Radius 26 plus half
 * the stroke is 27, just within the box.
 */
const Ring = ({ progress }: { progress: number }) => (
  <View style={s.ring}>
    <Svg width={w(54)} height={w(54)} viewBox="0 0 54 54">
      <Circle
        cx={27}
        cy={27}
        r={26}
        fill="none"
        stroke={colors.accent}
        strokeWidth={2}
        strokeDasharray={[ROUND * progress, ROUND]}
        transform="matrix(0 -1 1 0 0 54)"
      />
    </Svg>
  </View>
);

/**
 * Four places take 4 * 88 + 2 * 8 = 368, so the row with the fans' tile still fits a width of 375.
 */
const s = sheet({
  people: { paddingHorizontal: 12, paddingTop: 8, paddingBottom: 18 },
  person: { width: 66, alignItems: 'center', gap: 8 },
  name: { maxWidth: 76, textAlign: 'center' },
  places: { flexDirection: 'row', paddingHorizontal: 8 },
  place: { width: 88, alignItems: 'center', gap: 8 },
  clear: { backgroundColor: 'transparent' },
  badge: {
    position: 'absolute',
    right: -4,
    top: -4,
    minWidth: 18,
    height: 18,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  ring: { position: 'absolute', left: 0, top: 0 },
});
