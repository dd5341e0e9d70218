import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { roomAction } from '#/api/room_action';
import { useEvent, useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Pages, type PagesHandle } from '#/base/views/pages';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { RowsView } from '#/components/rows_view';
import { PagedRows } from '#/control/paged_rows';
import { trackLinkRecordClick, trackLinkRecordShow } from '#/control/track/track_visitors';
import { LabelChips, PersonRow } from '#/features/avatar/person_row';
import { Gender } from '#/model/gender';
import { JoinLiveRecord } from '#/model/listed_users';
import { readEach } from '#/utils/read_each';
import { userInfoTitle } from '#/utils/user_texts';

class Guests extends PagedRows<JoinLiveRecord> {
  protected override readonly waits = true;

  constructor(readonly gender: Gender) {
    super();
  }

  protected override async load(timestamp = 0) {
    const answer = await roomAction.getLinkUserList(this.gender, timestamp);
    const page = answer.read(({ list, has_more, timestamp: next }) => ({
      items: readEach(list, JoinLiveRecord),
      next: has_more === 1 ? Number(next) || 0 : undefined,
    }));
    return page ?? answer;
  }
}

/** Guests who were on the mic with a matchmaker. */
export function SocialJoinLiveRecord() {
  const men = useModel(() => new Guests(Gender.male));
  const women = useModel(() => new Guests(Gender.female));
  const lists = [men, women];
  const [chosen, setChosen] = useState(0);
  const pages = useRef<PagesHandle>(null);
  const isShown = useShown();
  useEffect(() => {
    trackLinkRecordShow();
    void men.refresh();
  }, [men]);
  useEvent('social-back-to-top', () => isShown && lists[chosen]?.view.current?.refresh());

  const choose = (place: number) => {
    if (lists[place]?.isLoading) return;
    pages.current?.jumpTo(place);
    setChosen(place);
    void lists[place]?.refresh();
  };
  return (
    <View style={s.page}>
      <View role="tablist" style={s.genders}>
        {['男', '女'].map((name, place) => {
          const isChosen = place === chosen;
          return (
            <Tap
              key={name}
              sinks
              role="tab"
              hitSlop={6}
              aria-selected={isChosen}
              onPress={() => choose(place)}
              style={[s.gender, isChosen && s.chosen]}
            >
              <Txt size={14} color={isChosen ? colors.accent : colors.faint}>
                {name}
              </Txt>
            </Tap>
          );
        })}
      </View>
      <Pages ref={pages} locked>
        {lists.map((list) => (
          <RowsView
            key={list.gender}
            list={list}
            nobody="还没有人上过麦"
            picture="images/im_no_group.png"
            row={(guest) => <Guest guest={guest} />}
          />
        ))}
      </Pages>
    </View>
  );
}

function Guest({ guest }: { guest: JoinLiveRecord }) {
  const open = () => {
    trackLinkRecordClick(guest.id);
    void jumpUtil.jumpToUserDataPage(guest, { fromPage: 'link_record', enter: 'link_record' });
  };
  return (
    <PersonRow
      user={guest}
      avatar={{ fromPage: 'join_live_record', showUserTag: false, jumpToSpecialFunc: open }}
      about={userInfoTitle(guest)}
      below={guest.labels.length > 0 && <LabelChips labels={guest.labels} />}
      onPress={open}
    >
      <View style={s.right}>
        {guest.effectLivePeople === 1 && (
          <View style={s.effective}>
            <Txt size={10} color={colors.good}>
              有效连麦
            </Txt>
          </View>
        )}
        {!!guest.lastActivityTime && (
          <Txt size={12} color={colors.faint}>
            {guest.lastActivityTime}
          </Txt>
        )}
      </View>
    </PersonRow>
  );
}

const s = sheet({
  page: { flex: 1 },
  genders: { height: 44, paddingHorizontal: 16, gap: 10, flexDirection: 'row', alignItems: 'center' },
  gender: {
    width: 62,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  chosen: { backgroundColor: colors.blush },
  right: { alignItems: 'flex-end', gap: 5 },
  effective: {
    height: 19,
    paddingHorizontal: 5,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: colors.good,
    justifyContent: 'center',
  },
});
