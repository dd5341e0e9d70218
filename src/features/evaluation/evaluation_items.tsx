/*
 * Shows the ratings a matchmaker has received: a wrapping row of labels with counts, and single
 * written comments under an anonymous heading. Both parts only draw what they are given, and both
 * draw nothing when there is nothing to show, so a caller needn't check for empty data.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { TheirWords } from '#/features/links/their_words';
import type { EvaluationDetailItemModel, EvaluationTagItemModel } from '#/model/evaluation';

/** The labels that guests gave a matchmaker, each with its count. */
export const EvaluationTags = ({ tags }: { tags: readonly EvaluationTagItemModel[] }) =>
  tags.length > 0 && (
    <View style={s.tags}>
      {tags.map((tag) => (
        <EvaluationSummaryItem key={tag.id ?? tag.title} tag={tag} />
      ))}
    </View>
  );

/**
 * A count of 0 or none is left out: a title "A" with 3 reads "A 3", with 0 just "A".
 */
const EvaluationSummaryItem = ({ tag: { title, num = 0 } }: { tag: EvaluationTagItemModel }) => (
  <View style={s.tag}>
    <Txt size={14} color={colors.muted}>
      {title && (num > 0 ? `${title} ${num}` : title)}
    </Txt>
  </View>
);

/** What a guest wrote, without the guest's name. */
export function EvaluationDetailItem({ evaluation }: { evaluation?: EvaluationDetailItemModel }) {
  // A rating may consist of labels alone; without written words there is no entry, not even its
  // date.
  if (!evaluation?.content) return null;
  // The portrait and name are fixed, whoever wrote the comment. Splitting the time at "T" with a
  // limit of 1 keeps the date: "2024-05-01T10:00:00" becomes "2024-05-01".
  return (
    <View style={s.evaluation}>
      <View style={s.guest}>
        <Img src="images/ip_male.png" width={40} height={40} radius={20} />
        <View style={s.about}>
          <Txt size={14} color={colors.ink}>
            匿名用户
          </Txt>
          <Txt size={12} color={colors.faint}>
            {evaluation.createTime.split('T', 1)}
          </Txt>
        </View>
      </View>
      <TheirWords size={14} color={colors.muted} text={evaluation.content} />
    </View>
  );
}

/**
 * The radius of a tag is half its height, 14 of 28, which makes the ends round; change both
 * together.
 */
const s = sheet({
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingVertical: 8 },
  tag: {
    height: 28,
    paddingHorizontal: 12,
    borderRadius: 14,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  evaluation: { paddingVertical: 9, gap: 10 },
  guest: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  about: { gap: 3 },
});
