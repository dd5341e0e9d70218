import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { RowsView } from '#/components/rows_view';
import { Group } from '#/model/group';
import type { CornerUser } from '#/model/user_base';
import { Applications, Decision } from './applications';
import { BlindDateBarMemberItem } from './member_row';

interface ManagerProps {
  group?: Group;
  /** "LiveRoom" over a room, where the page is a sheet. */
  fromPage: string;
}

/** The applications to join a club, for those who run it. */
export default function BlindDateBarManagerPage({ group, fromPage }: ManagerProps) {
  const applications = useModel(() => new Applications(group ?? new Group({})));
  const { rows } = applications;
  useEffect(() => maidianApi.upload('newmember_show', 'visit'), []);
  return (
    <View style={s.page}>
      <CommonHeaderWidget
        title={`新成员申请${rows.length ? ` (${rows.length})` : ''}`}
        isInSheet={fromPage === 'LiveRoom'}
        action={rows.length > 0 && <AgreeToAll applications={applications} />}
      />
      <RowsView
        list={applications}
        nobody="没有申请的新成员"
        row={(applicant) => (
          <BlindDateBarMemberItem member={applicant}>
            <Answers applications={applications} applicant={applicant} />
          </BlindDateBarMemberItem>
        )}
      />
    </View>
  );
}

const AgreeToAll = ({ applications: { agreeToAll, deciding } }: { applications: Applications }) => (
  <Tap guard role="button" onPress={agreeToAll} style={s.all}>
    <ActWords act={deciding} to="all" color={colors.accent}>
      <Txt size={14} weight={500} color={colors.accent}>
        全部同意
      </Txt>
    </ActWords>
  </Tap>
);

interface AnswersProps {
  applications: Applications;
  applicant: CornerUser;
}

function Answers({ applications, applicant }: AnswersProps) {
  const { decide, deciding } = applications;
  const look = { width: 52, size: 'small', guard: true } as const;
  return (
    <View style={s.answers}>
      <JhButton {...look} text="拒绝" kind="quiet" onPressed={() => decide(applicant, Decision.refuse)} />
      <JhButton
        {...look}
        text="同意"
        onPressed={() => decide(applicant, Decision.agree)}
        act={deciding}
        to={applicant.uid}
      />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  all: { width: 60, height: 44, marginRight: 12, justifyContent: 'center' },
  answers: { flexDirection: 'row', gap: 8 },
});
