/*
 * Shows a pill that stands for unread invitations or, without any, for recommended people, and
 * opens the matching tab. The model fills two lists: invitations come from the manager at the
 * start and at each change of the unread count, people from its own requests or from an answer
 * that another page sends as an event. Each change ends in `update`, and the button decides from
 * both lists what to draw. Invitations take precedence throughout.
 */
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { type RecommendResponse, recommendAction } from '#/api/recommend_action';
import { Controller, useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { MarqueeContinuous } from '#/components/marquee_continuous';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { JoinLiveInvitationManager } from '#/features/invitation/received_invitations';
import { afterFirstView } from '#/features/start/first_view';
import type { RecommendLiveRoom } from '#/model/room';

/**
 * Merges one more event into the app's event types, so that `listen` below knows the type of the
 * answer. It has no effect at run time.
 */
declare module '#/base/events' {
  interface AppEvents {
    /** Another page has loaded the recommended people who are live. */
    recommend_live_room_refresh: RecommendResponse;
  }
}

/** Beside the hall's filters: the number of unread invitations, or else recommended people who are live. */
export function RecommendBtnWidget() {
  const { invitations, people } = useModel(() => new RecommendBtnState());
  // Undefined for an empty list. This first invitation decides the colours, the words, the
  // portrait and the tab that opens.
  const [invitation] = invitations;
  const isInvited = !!invitation;
  const isWanted = PrivacyGlobalManager.instance.privacyState === 'open' && !isProfitHidden();
  // The model was made above and keeps listening while nothing is drawn, so the button can appear
  // as soon as a list fills.
  if (!isWanted || !(isInvited || people.length)) return null;
  const open = () => {
    // Tab 1 opens for invitations and tab 0 for recommended people; the report below makes the
    // same distinction by `style`.
    void nav.push('/recommend_host', { current_index: 1, init_index: isInvited ? 1 : 0 });
    maidianApi.upload('hall_click_pendant', 'click', {
      position: 'hall',
      style: isInvited ? 'unread_invite' : 'guess_list',
    });
  };
  return (
    <Tap sinks guard role="button" onPress={open}>
      <Gradient colors={isInvited ? gradients.violet : CALM} style={s.pill}>
        <Img
          src={(invitation ?? people[0])?.user.portrait}
          width={30}
          height={30}
          radius={15}
          placeholder="images/avatar_default.png"
        />
        <View style={s.words}>
          {isInvited ? (
            <View style={s.line}>
              <Txt size={12} weight={500} color={colors.white}>
                邀请记录
              </Txt>
              <Icon name="caret-right-bold" size={10} color={colors.white} />
            </View>
          ) : (
            <View style={s.names}>
              <MarqueeContinuous speed={24}>
                <Txt size={12} weight={500} color={colors.ink} style={s.name}>
                  {namesOf(people)}正在相亲
                </Txt>
              </MarqueeContinuous>
            </View>
          )}
          <Txt size={10} color={isInvited ? colors.white : colors.accent} lines={1}>
            {isInvited ? `[${invitations.length}条未读邀请]` : `[${people.length}人正在相亲]`}
          </Txt>
        </View>
      </Gradient>
      <View style={s.badge}>
        <UnreadNumberWidget count={invitations.length} />
      </View>
    </Tap>
  );
}

/**
 * Two equal stops make a plain surface, so both looks can share one `Gradient` element.
 */
const CALM = [colors.card, colors.card];

/**
 * Takes the first three people and then leaves out empty nicks, since `flatMap` drops an empty
 * array. The nicks A, none, C and D give A、C; D doesn't move up.
 */
const namesOf = (people: readonly RecommendLiveRoom[]) =>
  people
    .slice(0, 3)
    .flatMap(({ user }) => user.nick || [])
    .join('、');

class RecommendBtnState extends Controller {
  /**
   * Read when the model is made, so invitations that are already waiting show at the first draw,
   * before any event.
   */
  invitations = JoinLiveInvitationManager.instance.getUnreadInvitationList();
  /** Empty if there are fewer than the least number that the server wants to show. */
  people: readonly RecommendLiveRoom[] = [];

  override onInit() {
    // The event is taken as a mere signal; the list itself is fetched anew from the manager.
    this.listen('join-live-invitation-unread-count-changed', () => {
      this.invitations = JoinLiveInvitationManager.instance.getUnreadInvitationList();
      this.update();
    });
    // Takes over an answer that has already been loaded elsewhere, under the same rules as one of
    // its own and without another request.
    this.listen('recommend_live_room_refresh', (answer) => this.#take(answer));
    this.listen('refresh-recommend-timer', () => void this.#ask(0));
    // The first request waits until the first view is done, so that it doesn't compete with the
    // start of the app. It's the one marked with `startup: 1`; those that the timer event causes
    // carry 0.
    void afterFirstView().then(() => this.#ask(1));
  }

  async #ask(startup: 0 | 1) {
    const answer = await this.whileOpen(recommendAction.doGetRecommendList(0, { startup }));
    // An error, or no answer at all, leaves the people from before in place.
    if (answer?.errorCode === 0) this.#take(answer);
  }

  /**
   * Rooms from `roomList` come first and so supply the portrait and the names before any strangers
   * do. With 2 rooms, 1 stranger and a least number of 4, the list becomes empty; if the server
   * sends no number, 0 lets any length pass.
   */
  #take({ roomList, strangerRoomList, showMinSize = 0 }: RecommendResponse) {
    const people = [...roomList, ...strangerRoomList];
    this.people = people.length >= showMinSize ? people : [];
    this.update();
  }
}

const s = sheet({
  pill: {
    width: 136,
    height: 36,
    padding: 3,
    borderRadius: 18,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    boxShadow: shadows.card,
  },
  words: { flex: 1, paddingRight: 8 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  names: { height: 17, overflow: 'hidden', pointerEvents: 'none' },
  name: { paddingRight: 24 },
  badge: { position: 'absolute', right: 0, top: -3 }, // the page ends above it
});
