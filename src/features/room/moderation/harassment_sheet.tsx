import { useEffect, useState } from 'react';
import { useModel, useRedraw } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { AllLoaded } from '#/components/all_loaded';
import { RowsView } from '#/components/rows_view';
import { H_Tab, H_TabBar, sheetTabs } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { Act } from '#/control/act';
import type { RoomHarassmentUserInfo as Entry } from '#/model/room_session';
import { durationToBriefString } from '#/utils/time_util';
import type { RoomHarassmentController } from '../parts/harassment';
import { PersonRow } from '../person_row';
import type { RoomController } from '../room_controller';
import { unblock } from './block';

interface Measure {
  title: string;
  list: 'banUsers' | 'kickOutUsers' | 'blackListUsers';
  nobody: string;
  about: (entry: Entry) => string;
  lift: (harassment: RoomHarassmentController, entry: Entry) => ReturnType<Act<[Entry]>['work']>;
}

const termOf = ({ duration }: Entry) => durationToBriefString(duration / 1000);

const MEASURES: readonly Measure[] = [
  {
    title: '禁言名单',
    list: 'banUsers',
    nobody: '尚未禁言任何用户',
    about: (entry) => `禁言${termOf(entry)}`,
    lift: (harassment, entry) => harassment.removeUserFromBanList(entry),
  },
  {
    title: '被踢名单',
    list: 'kickOutUsers',
    nobody: '尚未踢出任何用户',
    about: (entry) => `踢出${termOf(entry)}`,
    lift: (harassment, entry) => harassment.removeUserFromKickOutList(entry),
  },
  {
    title: '黑名单',
    list: 'blackListUsers',
    nobody: '尚未拉黑任何用户',
    about: () => '',
    async lift(harassment, entry) {
      await unblock(harassment, entry);
    },
  },
];

/** Lists who is muted in the room, who is kicked out of it, and whom the user has blocked. Each can be lifted. */
export const showRoomHarassmentList = (room: RoomController) =>
  showSheet(<RoomHarassmentList harassment={room.harassmentController} />, { full: true });

function RoomHarassmentList({ harassment }: { harassment: RoomHarassmentController }) {
  const [controller] = useState(() => new TabController());
  useEffect(() => {
    for (const list of ['banUsers', 'blackListUsers', 'kickOutUsers'] as const) void harassment[list].refresh();
  }, [harassment]);
  return (
    <Panel style={s.panel}>
      <H_TabBar
        tabs={MEASURES.map(({ title }) => <H_Tab key={title} text={title} />)}
        controller={controller}
        {...sheetTabs}
      />
      <H_TabBarView controller={controller}>
        {MEASURES.map((measure) => (
          <MeasureList key={measure.list} measure={measure} harassment={harassment} />
        ))}
      </H_TabBarView>
    </Panel>
  );
}

function MeasureList({ measure, harassment }: { measure: Measure; harassment: RoomHarassmentController }) {
  const list = harassment[measure.list];
  useRedraw(list);
  const lifting = useModel(() => new Act((entry: Entry) => measure.lift(harassment, entry), { to: ({ id }) => id }));
  return (
    <RowsView
      list={list}
      nobody={measure.nobody}
      footer={list.rows.length > 0 && <AllLoaded />}
      row={(entry) => (
        <PersonRow user={entry} about={measure.about(entry)}>
          <Tap
            sinks
            role="button"
            aria-label={`解除${entry.nick}`}
            guard
            onPress={() => lifting.run(entry)}
            hitSlop={6}
            style={s.lift}
          >
            <ActWords act={lifting} to={entry.id} color={colors.accent}>
              <Txt size={14} weight={500} color={colors.accent}>
                解除
              </Txt>
            </ActWords>
          </Tap>
        </PersonRow>
      )}
      style={s.list}
    />
  );
}

const s = sheet({
  panel: { height: 567, paddingTop: 8 },
  list: { flex: 1 },
  lift: {
    width: 64,
    height: 30,
    borderRadius: 15,
    borderWidth: 1,
    borderColor: colors.accent,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
