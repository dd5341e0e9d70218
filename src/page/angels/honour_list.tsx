import { type ReactNode, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { shorten } from '#/base/characters';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { NoData } from '#/base/views/no_data';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { RoomViewProps } from '#/features/room/feature_views';
import { showUserModal } from '#/features/user_card/show_user_modal';
import type { AngelRoomRankListModel } from '#/model/angel_rank';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import { getFormatStrForIntNum } from '#/utils/amount_text';
import { levelName } from './level_name';

/** The angels of a game, and after them the other guests. */
export function AngelRoomEndHonorList({ room }: RoomViewProps) {
  useRedraw(room.angels);
  const ranks = room.angels?.angelRankList ?? [];
  const angels = ranks.filter(({ isAngel }) => isAngel === 1);
  const others = ranks.filter(({ isAngel }) => isAngel !== 1);
  const row = (entry: AngelRoomRankListModel, i: number) => (
    <Entry key={entry.uid} room={room} entry={entry} place={i + 1} />
  );
  return (
    <ScrollView contentContainerStyle={s.list}>
      <Title text="本场天使" />
      {angels.length ? angels.map(row) : <NoData picture="images/angel_room_angel_empty.png" text="暂无天使" top={0} />}
      <Title text="其他嘉宾排名（未获得本场天使）">
        <Tips />
      </Title>
      {others.map((entry, i) => row(entry, angels.length + i))}
    </ScrollView>
  );
}

const Title = ({ text, children }: { text: string; children?: ReactNode }) => (
  <View style={s.title}>
    <Txt size={14} color={colors.faint}>
      {text}
    </Txt>
    {children}
  </View>
);

/** A tap explains how guests become angels. */
function Tips() {
  const [isShown, show] = useState(false);
  const text = String(DorvZTConfigManager.instance.angelRoomOptimizeConfigMap?.angel_rank_list_tips ?? '');
  if (!text) return null;
  return (
    <View>
      <Tap role="button" aria-label="说明" hitSlop={12} onPress={() => show(true)}>
        <Icon name="question-fill" size={16} color={colors.faint} />
      </Tap>
      {isShown && (
        <Layer right={-6} top={22} width={240} untouchable>
          <View style={s.bubble}>
            <TipsWithAnimationWidget
              text={text}
              displayTime={3000}
              callback={() => show(false)}
              triangleDirection="up"
              right={8}
              fontSize={12}
            />
          </View>
        </Layer>
      )}
    </View>
  );
}

interface EntryProps extends RoomViewProps {
  entry: AngelRoomRankListModel;
  place: number;
}

function Entry({ room, entry, place }: EntryProps) {
  const { uid, nick, portrait, receivedDiamond, isAngel, isBest } = entry;
  const icon = iconOf(entry);
  const toCard = () => showUserModal(UserInfo.fromUserBase(new UserBase({ uid, nick, portrait })), room.roomInfo);
  return (
    <View style={[s.entry, isAngel === 1 && s.angel]}>
      {isBest && <Img src="images/angel_room_rank_list_item_best_bg.png" fit="fill" style={s.ground} />}
      <View style={s.line}>
        <Txt size={16} weight={600} color={colors.ink} style={s.place}>
          {place}
        </Txt>
        <Tap guard role="button" aria-label={nick} onPress={toCard}>
          <Img src={portrait} width={36} height={36} radius={18} placeholder="images/avatar_default.png" />
        </Tap>
        <Txt size={14} weight={500} color={colors.ink} lines={1} style={s.nick}>
          {shorten(nick, 8)}
        </Txt>
        {icon && <Img src={icon} height={18} style={s.clear} />}
      </View>
      <View style={[s.line, s.lower]}>
        <Txt size={12} color={colors.faint} lines={1} style={s.nick}>
          <Lack entry={entry} />
        </Txt>
        <Img src="images/diamond_new.png" width={13} height={13} style={s.clear} />
        <Txt size={14} weight={600} color={colors.accent}>
          {getFormatStrForIntNum(receivedDiamond)}
        </Txt>
      </View>
    </View>
  );
}

function Lack({ entry: { isAngel, isBest, currentLevel, nextLevel, nextLevelScore } }: Pick<EntryProps, 'entry'>) {
  if (isBest) return `当前为${levelName(currentLevel)}`;
  return (
    <Txt>
      {isAngel === 1 ? `距解锁${levelName(nextLevel)}` : '距成为天使'}还差
      <Txt color={colors.accent}>{getFormatStrForIntNum(nextLevelScore)}</Txt>钻石
    </Txt>
  );
}

/** Levels beyond the list have its last icon. */
function iconOf({ currentLevel }: AngelRoomRankListModel): string | undefined {
  const icons = DorvZTConfigManager.instance.angelRoomOptimizeConfigMap?.angel_icon_list;
  if (currentLevel < 1 || !Array.isArray(icons)) return;
  const icon = icons[Math.min(currentLevel, icons.length) - 1];
  return typeof icon === 'string' ? icon : undefined;
}

const s = sheet({
  list: { paddingHorizontal: 14, paddingBottom: 20, gap: 8 },
  title: { height: 34, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', zIndex: 1 },
  bubble: { alignSelf: 'flex-end' },
  entry: {
    paddingHorizontal: 12,
    paddingVertical: 9,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: 'transparent',
    overflow: 'hidden',
    gap: 7,
    backgroundColor: colors.ground,
  },
  angel: { borderColor: colors.gold },
  ground: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  lower: { paddingTop: 7, borderTopWidth: 0.5, borderColor: colors.line, gap: 4 },
  place: { minWidth: 18, textAlign: 'center' },
  nick: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
});
