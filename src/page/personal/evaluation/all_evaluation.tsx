/*
 * Shows the ratings of a matchmaker on two tabs, each with its own list and a header of tags. The
 * tags come from the opener, while the ratings come from an Evaluations model that each tab
 * creates for its type. The title bar and the pages share one controller, which ties a title to
 * its page.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { CommonHeaderWidget } from '#/components/common_header';
import { RowsView } from '#/components/rows_view';
import { H_Tab, H_TabBar, pageTabs } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { EvaluationDetailItem, EvaluationTags } from '#/features/evaluation/evaluation_items';
import type { EvaluationTagItemModel } from '#/model/evaluation';
import { Evaluations } from './evaluation_lists';

/**
 * The order has to match that of the pages below: first the bad ratings with type 2, then the good
 * ones with type 1. Swapping only one of the two would put ratings under the wrong title.
 */
const TITLES = ['差评', '好评'];

type Tags = readonly EvaluationTagItemModel[];

/** All ratings of a matchmaker, the bad and the good on a tab each. */
export default function AllEvaluation({ goodList, badList }: { goodList: Tags; badList: Tags }) {
  // Created once and kept over redraws, as the bar and the pages must go on sharing the same
  // controller.
  const [tabs] = useState(() => new TabController());
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="红娘评价" />
      <View style={s.titles}>
        <H_TabBar tabs={TITLES.map((title) => <H_Tab key={title} text={title} />)} controller={tabs} {...pageTabs} />
      </View>
      <H_TabBarView controller={tabs}>
        <EvaluationDetailWrap type={2} tags={badList} />
        <EvaluationDetailWrap type={1} tags={goodList} />
      </H_TabBarView>
    </View>
  );
}

function EvaluationDetailWrap({ type, tags }: { type: 1 | 2; tags: Tags }) {
  const list = useModel(() => new Evaluations(type));
  return (
    <RowsView
      list={list}
      nobody="暂无数据"
      top={60}
      header={
        <View style={s.row}>
          <EvaluationTags tags={tags} />
        </View>
      }
      row={(evaluation) => (
        <View style={s.row}>
          <EvaluationDetailItem evaluation={evaluation} />
        </View>
      )}
    />
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  titles: { height: 44, alignItems: 'flex-start' },
  row: { paddingHorizontal: 16 },
});
