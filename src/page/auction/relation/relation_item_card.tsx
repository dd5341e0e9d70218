import { useRef } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { SwipeRow, type SwipeRowHandle } from '#/base/views/swipe_row';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { jumpUtil } from '#/components/open_person';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { AuctionFollowModel } from '#/model/auction';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import type { AuctionRelations } from './relations';

interface RelationProps {
  list: AuctionRelations;
  relation: AuctionFollowModel;
}

/** A follower or boss. Swiping a row of one's own lists to the left offers to hide the relation, or to make it public again. */
export function AuctionRelationItemCard({ list, relation }: RelationProps) {
  const row = useRef<SwipeRowHandle>(null);
  if (!list.isOwn) return <Relation list={list} relation={relation} />;
  const isPublic = relation.state !== 0;
  const turn = async () => {
    if (await list.turning.run(relation)) row.current?.close();
  };
  const action = (
    <Tap role="button" onPress={turn} style={[s.action, isPublic && s.hiding]}>
      <ActWords act={list.turning} to={relation.id}>
        <Txt size={16} color={colors.white}>
          {isPublic ? '隐藏' : '公开'}
        </Txt>
      </ActWords>
    </Tap>
  );
  return (
    <SwipeRow ref={row} action={action}>
      <Relation list={list} relation={relation} />
    </SwipeRow>
  );
}

function Relation({ list, relation }: RelationProps) {
  const { age, diamond, gender, goods, isShowLastTime, lastDayTime, nick, state } = relation;
  const isHidden = list.isOwn && state === 0;
  return (
    <View style={[s.row, isHidden && s.faded]}>
      <Face relation={relation} />
      <View style={s.about}>
        <View style={s.line}>
          <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
            {nick}
          </Txt>
          <SexAgeTagWidget age={age} gender={genderOf(gender)} height={13} />
          {isHidden && <Badge words="已隐藏" color={colors.accent} />}
        </View>
        <View style={s.line}>
          {goods !== '' && <Badge words={goods} color={colors.amber} />}
          {isShowLastTime && (
            <Txt size={12} color={colors.faint} lines={1} style={s.nick}>
              {`剩余时间： ${lastDayTime}`}
            </Txt>
          )}
        </View>
      </View>
      <Img src="images/diamond_new.png" width={16} height={16} style={s.clear} />
      <Txt size={14} weight={600} color={colors.ink}>
        {diamond}
      </Txt>
    </View>
  );
}

function Face({ relation }: Pick<RelationProps, 'relation'>) {
  const { uid: id, nick, portrait, gender, liveinfo, relationTag, onlineStatus: alinestatus, faceInfo } = relation;
  const about = { id, nick, portrait, gender: genderOf(gender), liveinfo, relationTag, alinestatus, faceInfo };
  const open = () => void jumpUtil.jumpToUserDataPage(id, { fromPage: 'play_room' });
  return (
    <UserAvatar user={new UserInfo(about)} size={55} showOnliveText={false} tagHeight={16} jumpToSpecialFunc={open} />
  );
}

const genderOf = (gender: number) => (gender === 1 ? Gender.female : Gender.male);

const Badge = ({ words, color }: { words: string; color: string }) => (
  <View style={[s.badge, { backgroundColor: color }]}>
    <Txt size={10} weight={600} color={colors.white}>
      {words}
    </Txt>
  </View>
);

const s = sheet({
  row: { height: 80, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 4 },
  faded: { opacity: 0.3 },
  about: { flex: 1, marginLeft: 8, gap: 7 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  nick: { flexShrink: 1 },
  badge: { paddingHorizontal: 6, paddingVertical: 1, borderRadius: 4 },
  clear: { backgroundColor: 'transparent' },
  action: { width: 55, height: 80, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.good },
  hiding: { backgroundColor: colors.danger },
});
