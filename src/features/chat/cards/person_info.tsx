/*
 * Draws the card at the beginning of a chat: the other's profile, and up to three lines about what
 * the two have in common. `InCommon` checks the location permission first, because the request to
 * the server carries the answer, and redraws after each of the two steps. The card is therefore
 * visible at once with what `user` holds, and the common lines unfold when they arrive.
 */
import { useEffect, useRef } from 'react';
import { Animated, View } from 'react-native';
import { userAction } from '#/api/user_action';
import { Controller, useModel } from '#/base/controller';
import { settling } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { RichWords } from '#/components/rich_words';
import { AreaTagWithCustomizeWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { untilTold } from '#/control/until_told';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { followLink } from '#/features/links/follow';
import { ThingsInCommon } from '#/model/things_in_common';
import type { UserInfo } from '#/model/user';
import { DorvLocation } from '#/plugins/dorv_location/dorv_location';
import { getCity } from '#/utils/user_texts';
import type { ChatViewProps } from '../feature_views';

export const personInfoViews = {
  // Needs the full kind of chat with a known user; the official account gets no card.
  beginning: ({ chat: { about, isOfficial } }: ChatViewProps) =>
    about.kind === 'full' && about.user && !isOfficial ? <TargetUserPersonInfoCard user={about.user} /> : null,
};

const MOST_LINES = 3;
const LINE = 24;

class InCommon extends Controller {
  /**
   * Stays false until the permission is confirmed, and a check that fails counts as a refusal. It
   * decides both on the city tag and on the flag sent to the server.
   */
  isPlaceKnown = false;
  common?: ThingsInCommon;

  constructor(readonly uid: number) {
    super();
  }

  override async onInit() {
    this.isPlaceKnown = await DorvLocation.hasLocationPermission().catch(() => false);
    // Lets the city tag appear without waiting for the server.
    this.update();
    // A function and not a promise, so each call makes a new request.
    const ask = () => userAction.fetchTargetUserPersonInfoData(this.isPlaceKnown ? 1 : 0, this.uid);
    this.common = await untilTold(this, async () => (await ask()).read((data) => ThingsInCommon.fromJson(data)));
    this.update();
  }
}

/** The card above the first message: the other's profile, and what the two have in common. */
function TargetUserPersonInfoCard({ user }: { user: UserInfo }) {
  const { isPlaceKnown, common } = useModel(() => new InCommon(user.id));
  // Until the data is there, the empty defaults leave out the text and give the lines a height of
  // 0.
  const { otherInfo = '', commonAttr = [] } = common ?? {};
  // Kept in a ref, so that redraws go on with the same value instead of starting again at 0. 0 is
  // folded and invisible, 1 fully open.
  const grown = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    // The native driver can't animate `height` and margins, so this has to run in JavaScript.
    const growing = { toValue: 1, duration: 400, easing: settling, useNativeDriver: false };
    // The effect also runs on the first drawing, when `common` is still missing and nothing may
    // unfold yet.
    if (common) Animated.timing(grown, growing).start();
  }, [common, grown]);

  // The final height follows from this count: of five lines three stay, which makes 3 * 24 = 72,
  // and 36 halfway. With no lines, `lines.length && 8` is 0, so no gap remains either.
  const lines = commonAttr.slice(0, MOST_LINES);
  // A profession containing '好像忘记' is treated like an empty one and gets no tag.
  const { profession = '' } = user;
  const open = () => void jumpUtil.jumpToUserDataPage(user);
  return (
    <View style={s.card}>
      <View style={s.head}>
        <UserAvatar user={user} size={48} showOnliveText={false} />
        <View style={s.about}>
          <View style={s.tags}>
            <View style={s.first}>
              <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
            </View>
            {isPlaceKnown && !!getCity(user.location) && (
              <AreaTagWithCustomizeWidget text={getCity(user.location)} height={16} />
            )}
            {!!profession && !profession.includes('好像忘记') && (
              <AreaTagWithCustomizeWidget text={profession} height={16} />
            )}
          </View>
          {!!otherInfo && (
            <Txt size={12} color={colors.faint} lines={1}>
              {otherInfo}
            </Txt>
          )}
        </View>
        <JhButton
          guard
          text="看主页"
          kind="soft"
          size="small"
          width={68}
          aria-label={`${user.nick}的主页`}
          onPressed={open}
        />
      </View>
      <Animated.View
        style={{
          overflow: 'hidden',
          opacity: grown,
          height: grown.interpolate({ inputRange: [0, 1], outputRange: [0, w(lines.length * LINE)] }),
          marginTop: grown.interpolate({ inputRange: [0, 1], outputRange: [0, w(lines.length && 8)] }),
        }}
      >
        {lines.map((line, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they never change places
          <View key={at} style={s.line}>
            <Icon name="heart-fill" size={11} color={colors.accentSoft} />
            <Txt size={14} color={colors.muted} lines={1} style={s.words}>
              <RichWords spans={line} follow={followLink} />
            </Txt>
          </View>
        ))}
      </Animated.View>
    </View>
  );
}

const s = sheet({
  card: {
    alignSelf: 'stretch',
    marginHorizontal: 12,
    marginBottom: 16,
    padding: 14,
    borderRadius: 20,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  about: { flex: 1, gap: 6 },
  tags: { flexDirection: 'row', overflow: 'hidden' },
  first: { marginRight: -4 },
  line: { height: LINE, flexDirection: 'row', alignItems: 'center', gap: 6 },
  words: { flex: 1 },
});
