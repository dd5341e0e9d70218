/*
 * Draws one line of a ranking of topics, with a bold place and a hot mark for the first three, and
 * opens the topic's page on a tap.
 */
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { RecommendedListModel } from '#/model/topic';

interface RowProps {
  topic: RecommendedListModel;
  /** From 1. The first three are marked as hot. */
  place: number;
  onOpen: () => void;
}

/** A hot topic. A tap opens its moments. */
export function TopicRow({ topic: { code, name }, place, onOpen }: RowProps) {
  const isHot = place <= 3;
  // `onOpen` is called before the page is pushed, so the caller's own work on a tap starts first.
  // The push is not waited for.
  const open = () => {
    onOpen();
    void nav.push('/near_action_page', { topicCode: code, topicName: name, type: 1 });
  };
  return (
    <Tap guard role="button" onPress={open} style={s.row}>
      <Txt size={16} weight={isHot ? 700 : 400} color={colors.amber} style={s.place}>
        {place}
      </Txt>
      <Txt size={16} color={colors.ink} lines={1} style={s.name}>
        #{name}
      </Txt>
      {isHot && <Img src="images/quelvar_hottopic_hot.png" width={14} height={14} style={s.clear} />}
    </Tap>
  );
}

/**
 * The name takes all spare width and is cut to one line, which keeps the mark at the right edge
 * whatever the name's length.
 */
const s = sheet({
  row: { height: 40, flexDirection: 'row', alignItems: 'center' },
  place: { width: 28 },
  name: { flex: 1, marginRight: 8 },
  clear: { backgroundColor: 'transparent' },
});
