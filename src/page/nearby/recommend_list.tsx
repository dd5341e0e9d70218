/*
 * Draws the rows of a `RecommendedPeople` list: a card for a person, a line of small text for the
 * note that the search has widened. The list loads and orders the rows, and this code picks the
 * view for each and reports the people who come into sight.
 */
import { View } from 'react-native';
import { MaidianUtils, maidianApi } from '#/api/maidian';
import { useModel, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import { UserInfo } from '#/model/user';
import { PeopleToCome } from './hidden_card';
import { greetings } from './person_acts';
import { type PersonOrNote, RecommendedPeople, wordsOf } from './recommended_people';
import { RecommendUserMessageItem } from './user_card';

/** People near the user, as the server recommends them. */
export function NewRecommendListWidget() {
  const list = useModel(() => new RecommendedPeople());
  // The greeting buttons of all cards share this one object as their act, so a change in it
  // concerns the whole list.
  useRedraw(greetings);
  return (
    <RowsView
      list={list}
      row={(row, i) =>
        row instanceof UserInfo ? (
          <RecommendUserMessageItem user={row} position={i} />
        ) : (
          <View style={s.note}>
            <View style={s.line} />
            <Txt size={12} color={colors.faint}>
              {wordsOf(row)}
            </Txt>
            <View style={s.line} />
          </View>
        )
      }
      nobody="当前列表暂无数据"
      hint="放宽年龄或地区，会遇见更多人"
      meanwhile={<PeopleToCome count={6} />}
      onShown={tellShown}
    />
  );
}

function tellShown(row: PersonOrNote, position: number) {
  // A note is a plain object and is not reported, yet it takes up an index: with a note at 2, the
  // person right below it is reported at position 3.
  if (!(row instanceof UserInfo)) return;
  MaidianUtils.reportMaidian(position, row);
  maidianApi.upload('homepagev2_positionbaoguang', 'click', { position });
}

const s = sheet({
  note: { height: 40, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10 },
  line: { width: 28, height: 1, backgroundColor: colors.line },
});
