/*
 * Draws the row that says who gets the gifts, and the menu for choosing somebody else.
 * `receivers.target` decides the form of the row: one user with buttons, or a strip of faces that
 * are marked and unmarked. These views keep no state of their own: taps go to `GiftReceivers`, and
 * `useRedraw` brings its changes back. The row opens the menu only through `isChanging`, as the
 * two are drawn in different places of the panel.
 */
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Strip } from '#/base/views/strip';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Backdrop } from '#/components/backdrop';
import { night, pills } from '#/components/panel_look';
import { trackSongLiwudiange } from '#/control/track/track_song';
import { orderSongPrepare } from '#/features/song_requests/choose_song';
import { showUserModal } from '#/features/user_card/show_user_modal';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { UserInfo } from '#/model/user';
import { hostPlatform } from '#/platform/host';
import type { Candidate, GiftReceivers } from './gift_receivers';
import type { GiftWrapState } from './gift_wrap_state';

/** Who gets the gifts: one user, who can be changed, or all that are marked. */
export function ReceiversHeader({ panel }: { panel: GiftWrapState }) {
  const { receivers, room } = panel;
  useRedraw(receivers);
  // People come to the mic and leave it without a change in `receivers`, and `SongButton` reads
  // the receiver's place when it is drawn.
  useRedraw(room.onLiveUsersController);
  // Undefined while the user marks receivers in the strip. Only then, and not on the tab for
  // drawings, is there room for the way to the nobles' page.
  const { target } = receivers;
  return (
    <View style={s.header}>
      <Txt size={12} color={night.soft}>
        送给
      </Txt>
      {target ? (
        <SingleReceiver receivers={receivers} target={target} panel={panel} />
      ) : (
        <ReceiverRow receivers={receivers} />
      )}
      {!target && panel.tab !== Tab.scrawl && <NobleEntry />}
    </View>
  );
}

function SingleReceiver({
  receivers,
  target,
  panel,
}: {
  receivers: GiftReceivers;
  /**
   * Handed over although `receivers` has it, because the header has already checked that it is
   * set.
   */
  target: Candidate;
  panel: GiftWrapState;
}) {
  const { user } = target;
  const { room, payload } = panel;
  return (
    <>
      <Face candidate={target} label={receivers.labelOf(target)} isOn />
      <Txt size={14} weight={600} lines={1} color={night.ink} style={s.nick}>
        {user.nick}
      </Txt>
      {!payload.hiddenChangeUserBtn && (
        <Tap role="button" aria-expanded={receivers.isChanging} onPress={() => receivers.openChange()} style={SMALL}>
          <Txt size={12} color={night.ink}>
            换人
          </Txt>
          <Icon name={receivers.isChanging ? 'caret-up-bold' : 'caret-down-bold'} size={9} color={night.soft} />
        </Tap>
      )}
      <View style={s.gap} />
      <SongButton user={user} panel={panel} />
      <Tap
        guard
        role="button"
        onPress={() => {
          // The panel closes first, so that the user card opens over the room instead of over an
          // open panel.
          panel.close();
          showUserModal(user, room.roomInfo);
        }}
        style={SMALL}
      >
        <Txt size={12} color={night.ink}>
          资料卡
        </Txt>
      </Tap>
    </>
  );
}

/** Asks the receiver for a song. */
function SongButton({ user, panel }: { user: UserInfo; panel: GiftWrapState }) {
  const { room } = panel;
  // Undefined when the receiver isn't on the mic. Place 0 is a real one, so the check below
  // compares with undefined; `!pos` would hide the button there.
  const pos = room.checkUserOnLive(user.id)?.pos;
  if (!room.songRequests?.liveMusicRequestSwitch || pos === undefined) return null;
  // `pos` is the place found when the button was drawn, so the request doesn't depend on the panel
  // that has just closed.
  const ask = () => {
    panel.close();
    orderSongPrepare(room, pos);
    trackSongLiwudiange();
  };
  return (
    <Tap guard role="button" onPress={ask} style={[SMALL, s.song]}>
      <Txt size={12} color={night.ink}>
        点歌
      </Txt>
    </Tap>
  );
}

/**
 * The strip takes the width that is left, which keeps what follows it at the right edge. Without
 * candidates it is empty but still fills that space.
 */
const ReceiverRow = ({ receivers }: { receivers: GiftReceivers }) => (
  <Strip style={s.gap} contentContainerStyle={s.row}>
    {receivers.candidates.map((candidate) => {
      const { user } = candidate;
      // Asked once for each face, so that the ring and the state told to screen readers agree.
      const isOn = receivers.isChosen(user);
      return (
        <Tap
          key={user.id}
          sinks
          role="checkbox"
          aria-checked={isOn}
          aria-label={user.nick}
          onPress={() => receivers.toggle(user)}
        >
          <Face candidate={candidate} label={receivers.labelOf(candidate)} isOn={isOn} />
        </Tap>
      );
    })}
  </Strip>
);

/**
 * A candidate may have no label and then gets no badge. `!!` matters: a bare empty string inside a
 * `View` would count as text, which React Native allows only in a text element.
 */
const Face = ({ candidate: { user }, label, isOn }: { candidate: Candidate; label: string; isOn: boolean }) => (
  <View style={s.face}>
    <View style={[s.ring, isOn && s.ringOn]}>
      <Img src={user.portrait} width={36} height={36} radius={18} placeholder="images/avatar_default.png" />
    </View>
    {!!label && (
      <View style={[s.badge, isOn && s.badgeOn]}>
        <Txt size={10} weight={600} lines={1} color={night.ink}>
          {label}
        </Txt>
      </View>
    )}
  </View>
);

/** The people who can get the gifts instead. */
export function ReceiverPopup({ receivers }: { receivers: GiftReceivers }) {
  // The menu listens for itself, since `GiftWrap` doesn't follow `receivers`; without this a tap
  // on the button wouldn't show it.
  useRedraw(receivers);
  if (!receivers.isChanging) return null;
  // A tap beside the menu closes it and leaves the receiver as it was. A tap on a person goes to
  // `change`, which also ends a running series of gifts.
  return (
    <Backdrop name="收起" onClose={() => receivers.closeChange()}>
      <View role="menu" style={s.popup}>
        {receivers.others.map((candidate) => (
          <Tap key={candidate.user.id} role="menuitem" onPress={() => receivers.change(candidate)} style={s.other}>
            <Img
              src={candidate.user.portrait}
              width={28}
              height={28}
              radius={14}
              placeholder="images/avatar_default.png"
            />
            <Txt size={14} weight={600} lines={1} color={colors.ink} style={s.gap}>
              {receivers.nameOf(candidate)}
            </Txt>
          </Tap>
        ))}
      </View>
    </Backdrop>
  );
}

/**
 * Leads to the page about noble ranks. On iOS there is no such entry.
 */
function NobleEntry() {
  if (hostPlatform() === 'ios') return null;
  const open = () => {
    // Not awaited, so the click is reported at once and not when that page is left.
    void nav.push('/personal/noble', { defalut_open_tag: -1 });
    maidianApi.upload('gift_nobel_click', 'click');
  };
  return (
    <Tap guard role="button" aria-label="贵族" onPress={open}>
      <Svga src="images/gift_wrap_noble.svga" style={s.noble} />
    </Tap>
  );
}

/**
 * Shared by the small buttons. `SongButton` puts its own style after these, because the later
 * background wins.
 */
const SMALL = [pills.pill, pills.small];

/**
 * The sizes of a face depend on each other: a portrait of 36 with 1.5 of padding and 1.5 of border
 * on both sides makes 42, the width of `face`. The ring keeps a transparent border when it is off,
 * so marking a user doesn't shift the portrait. In the height of 46 the badge takes the lowest 13
 * and covers the ring's last 9.
 */
const s = sheet({
  header: { height: 54, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 14 },
  row: { gap: 10, alignItems: 'center' },
  gap: { flex: 1 },
  nick: { flexShrink: 1 },
  song: { backgroundColor: colors.accent },
  face: { width: 42, height: 46, alignItems: 'center' },
  ring: { padding: 1.5, borderWidth: 1.5, borderRadius: 21, borderColor: 'transparent' },
  ringOn: { borderColor: colors.accent },
  badge: {
    position: 'absolute',
    bottom: 0,
    minWidth: 34,
    height: 13,
    paddingHorizontal: 4,
    borderRadius: 6.5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.dusk,
  },
  badgeOn: { backgroundColor: colors.accent },
  popup: {
    position: 'absolute',
    top: 74,
    left: 110,
    minWidth: 130,
    paddingVertical: 4,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  other: { height: 44, paddingHorizontal: 12, flexDirection: 'row', alignItems: 'center', gap: 8 },
  noble: { width: 55, height: 22 },
});
