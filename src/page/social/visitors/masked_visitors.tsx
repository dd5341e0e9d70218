import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import {
  trackCountClick,
  trackMaskedVisitorClick,
  trackMaskedVisitorShow,
  trackPortraitBarClick,
  trackPortraitBarShow,
} from '#/control/track/track_visitors';
import type { VisitorRecordModel } from '#/model/relation';
import type { UserInfo } from '#/model/user';
import { showAddAvatar } from './add_avatar';
import { VisitorNewMaskListItem, VisitorNewNormalListItem } from './visitor_row';
import { beginsDay, useRefreshAtReturn, Visitors, wordsOf } from './visits';

/** For users without a portrait: how many visitors there are, and who the first one is. The others are masked. */
export function VisitorNewNoAvatarPage({ visit }: { visit?: number }) {
  const list = useModel(() => new Visitors());
  useRefreshAtReturn(list, visit);
  const { rows, counts } = list;
  const ask = (user: UserInfo) => {
    trackMaskedVisitorClick(user.id, wordsOf(user));
    void showAddAvatar(rows.length);
  };
  return (
    <RowsView
      list={list}
      nobody="暂无数据"
      header={<Counts counts={counts} />}
      row={(user, i) =>
        i === 0 ? (
          <>
            <VisitorNewNormalListItem userInfo={user} isDisplayTime />
            <PortraitBar count={rows.length} />
          </>
        ) : (
          <VisitorNewMaskListItem
            userInfo={user}
            isDisplayTime={beginsDay(user, rows[i - 1])}
            onItemTap={() => ask(user)}
          />
        )
      }
      onShown={(user, i) => (i === 0 ? trackPortraitBarShow() : trackMaskedVisitorShow(user.id, wordsOf(user)))}
    />
  );
}

const COUNTS = [
  ['today', '今日来过', '查看是谁'],
  ['repeat', '反复看你', '立即揭秘'],
  ['sameCity', '同城访问', '查看是谁'],
] as const;

const Counts = ({ counts }: { counts?: VisitorRecordModel }) => (
  <View style={s.counts}>
    {COUNTS.map(([key, title, offer]) => {
      const count = counts?.[key];
      const ask = () => {
        trackCountClick[key](count ?? 0);
        void showAddAvatar(count ?? 0);
      };
      return (
        <Tap key={key} sinks guard role="button" onPress={ask} style={s.count}>
          <Txt size={12} color={colors.ink}>
            <Txt size={24} weight={500} style={s.number}>
              {count ?? '…'}
            </Txt>
            人
          </Txt>
          <Txt size={12} color={colors.faint}>
            {title}
          </Txt>
          <View style={s.offer}>
            <Txt size={12} color={colors.accent}>
              {count ? offer : '增加曝光'}
            </Txt>
          </View>
        </Tap>
      );
    })}
  </View>
);

function PortraitBar({ count }: { count: number }) {
  const ask = () => {
    trackPortraitBarClick();
    void showAddAvatar(count);
  };
  return (
    <Tap guard role="button" onPress={ask} style={s.bar}>
      <Txt size={14} color={colors.muted}>
        {count > 1 ? '上传头像可以查看所有最近访客' : '上传头像可以获得更多关注哦'}
      </Txt>
      <Icon name="caret-right-bold" size={11} color={colors.muted} />
    </Tap>
  );
}

const s = sheet({
  counts: { paddingTop: 12, paddingHorizontal: 16, flexDirection: 'row', justifyContent: 'space-between' },
  count: {
    width: 108,
    height: 112,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
    backgroundColor: colors.ground,
  },
  number: { fontFamily: numerals },
  offer: {
    height: 22,
    marginTop: 5,
    paddingHorizontal: 9,
    borderRadius: 11,
    borderWidth: 1,
    borderColor: colors.accentSoft,
    justifyContent: 'center',
  },
  bar: {
    height: 40,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    backgroundColor: colors.ground,
  },
});
