/*
 * Draws the card of one recommended person: avatar, name and tags, a greeting button and a row of
 * photos. Touches are split by area: the badge, the button and the photos have handlers of their
 * own, and the rest of the card opens the person. What those touches do lies in the shared
 * helpers, which receive the user and the position in the list. The photo row also carries the
 * chip that tells what a live person is doing.
 */
import { useId } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { buildHeroImageWidget } from '#/components/photo_view/hero_image';
import { doingOf, onliveOf, presenceOf } from '#/components/presence';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { AttestBadge, MakeFriendTag } from '#/features/moments/author_tags';
import type { UserInfo } from '#/model/user';
import { greetings, greetOrWrite, latestPhotosOf, openPerson, openPhotos } from './person_acts';
import { placeOf } from './place_of';
import { showRealHead } from './real_head_sheet';

interface CardProps {
  user: UserInfo;
  /** In the list. */
  position: number;
}

/**
 * The number of cells in a photo row, kept even when there are fewer photos, so that a single
 * photo does not stretch over the full width.
 */
const PHOTOS = 3;

/** A recommended person: a tap leads to their room or page, their photos open, and a button greets them. */
export function RecommendUserMessageItem({ user, position }: CardProps) {
  // The line under the tags prefers the distance and falls back to the city when that is empty.
  // Empty parts are filtered out before joining, so a person without a presence text gets no
  // dangling dot. The badge shows only at a `reality` of exactly 1.
  return (
    <Tap guard unstable_pressDelay={120} onPress={() => void openPerson(user, position)} style={s.card}>
      <View style={s.head}>
        <UserAvatar
          user={user}
          size={64}
          onlineCircleSize={14}
          showOnliveText={false}
          showFaceVerifiedTag={false}
          fromPage="recommend"
          extraMap={{ tab_key: 'recommend', position }}
        />
        <View style={s.about}>
          <View style={s.line}>
            <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.name}>
              {user.nick}
            </Txt>
            {user.faceInfo?.reality === 1 && (
              <Tap
                guard
                hitSlop={10}
                aria-label="真人头像"
                onPress={() => showRealHead(user, position)}
                style={s.badge}
              >
                <AttestBadge user={user} />
              </Tap>
            )}
          </View>
          <View style={s.line}>
            <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
            <MakeFriendTag user={user} />
          </View>
          <Txt size={12} color={colors.faint} lines={1}>
            {[user.distance || placeOf(user), presenceOf(user)].filter(Boolean).join(' · ')}
          </Txt>
        </View>
        <LikeBtnWithAnimation user={user} position={position} />
      </View>
      {!!user.conditionText && (
        <Txt size={12} color={colors.muted} lines={1} style={s.condition}>
          {user.conditionText}
        </Txt>
      )}
      <Photos user={user} position={position} />
    </Tap>
  );
}

function LikeBtnWithAnimation({ user, position }: CardProps) {
  // Only exactly 0 counts as not yet greeted. `RecommendedPeople` sets `isLike` to 1 on
  // 'thumbsUpSuccess', and the same button then reads 发消息. All cards pass the same `greetings`,
  // and `to` carries the id that tells one person's button from another's.
  const isGreeted = user.isLike !== 0;
  return (
    <JhButton
      guard
      text={isGreeted ? '发消息' : '打招呼'}
      kind={isGreeted ? 'quiet' : 'soft'}
      size="small"
      width={68}
      act={greetings}
      to={user.id}
      onPressed={() => greetOrWrite(user, position)}
    />
  );
}

/**
 * Without photos the whole row is left out, and with it the live chip, which sits in the first
 * cell. With two photos the third cell is an empty view whose key is its index 2, while filled
 * cells use the photo itself as key.
 */
function Photos({ user, position }: CardProps) {
  // An id of this one card. The thumbnail and the call that opens the photos get the same value,
  // so both refer to the same picture even if another card shows an equal one.
  const card = useId();
  const photos = latestPhotosOf(user);
  if (!photos.length) return null;
  return (
    <View style={s.photos}>
      {Array.from({ length: PHOTOS }, (_, i) => (
        <View key={photos[i] ?? i} style={s.photo}>
          {photos[i] && (
            <Tap guard aria-label={`照片${i + 1}`} onPress={() => openPhotos(user, position, i, card)} style={s.whole}>
              {buildHeroImageWidget(photos, i, position, card)}
            </Tap>
          )}
          {i === 0 && <Doing user={user} />}
        </View>
      ))}
    </View>
  );
}

/** The kind of room in which the person is live. */
function Doing({ user }: { user: UserInfo }) {
  // The colours and the animation come from `onliveOf`, the words from `doingOf`. The chip needs
  // both, so if either is missing nothing is drawn.
  const onlive = onliveOf(user);
  const words = doingOf(user)?.nearby;
  if (!onlive || !words) return null;
  return (
    <Gradient colors={onlive.colors} style={s.doing}>
      <Svga src={onlive.svga} style={s.wave} />
      <Txt size={10} weight={500} color={colors.white}>
        {words}
      </Txt>
    </Gradient>
  );
}

/**
 * `name` may shrink, so a long one is cut and the badge beside it keeps its place. Each photo cell
 * takes an equal share of the width and is square through its ratio. The live chip ignores
 * touches, so a tap on it reaches the photo below.
 */
const s = sheet({
  card: {
    marginHorizontal: 12,
    marginBottom: 10,
    padding: 12,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  about: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, overflow: 'hidden' },
  name: { flexShrink: 1 },
  badge: { minWidth: 16, height: 16 },
  condition: { marginTop: 10 },
  photos: { flexDirection: 'row', gap: 6, marginTop: 10 },
  photo: { flex: 1, aspectRatio: 1, borderRadius: 12, overflow: 'hidden' },
  whole: { width: '100%', height: '100%' },
  doing: {
    position: 'absolute',
    right: 5,
    bottom: 5,
    height: 18,
    paddingLeft: 3,
    paddingRight: 7,
    borderRadius: 9,
    flexDirection: 'row',
    alignItems: 'center',
    pointerEvents: 'none',
  },
  wave: { width: 16, height: 16 },
});
