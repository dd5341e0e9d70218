import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import type { ActivityMessageBubbleNinePatchItem } from '#/model/decoration';

/** A picture whose corners keep their size, however large the box is that it surrounds. */
export function NinePatch({ patch, children }: { patch: ActivityMessageBubbleNinePatchItem; children: ReactNode }) {
  const { ninePatch, ninePatchWidth: width, ninePatchHeight: height, ninePatchPadding, ninePatchCenterSlice } = patch;
  const { left = 0, top = 0, right = width, bottom = height } = ninePatchCenterSlice ?? {};
  return (
    <View style={{ minWidth: width, minHeight: height, padding: Math.min(ninePatchPadding, 3) }}>
      <View style={s.whole}>
        {spansOf(top, bottom, height).map((row) => (
          <View key={keyOf(row)} style={[s.across, row.stretches ? s.stretched : { height: row.end - row.start }]}>
            {spansOf(left, right, width).map((column) => (
              <View
                key={keyOf(column)}
                style={[s.cell, column.stretches ? s.stretched : { width: column.end - column.start }]}
              >
                <Img src={ninePatch} fit="fill" style={[s.picture, part(column, width, 'x'), part(row, height, 'y')]} />
              </View>
            ))}
          </View>
        ))}
      </View>
      {children}
    </View>
  );
}

/** A column or row of the picture. */
interface Span {
  start: number;
  end: number;
  stretches?: boolean;
}

/** The middle stretches, from `start` to `end`. */
const spansOf = (start: number, end: number, size: number): Span[] => [
  { start: 0, end: start },
  { start, end, stretches: true },
  { start: end, end: size },
];

const keyOf = ({ start, end }: Span) => `${start}-${end}`;

/** Where the whole picture lies behind a cell that shows a part of it. */
function part({ start, end }: Span, size: number, axis: 'x' | 'y'): ViewStyle {
  const [length, offset] = [`${(100 * size) / (end - start)}%`, `${(-100 * start) / (end - start)}%`] as const;
  return axis === 'x' ? { width: length, left: offset } : { height: length, top: offset };
}

const s = sheet({
  whole: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  across: { flexDirection: 'row' },
  stretched: { flex: 1 },
  cell: { overflow: 'hidden' },
  picture: { position: 'absolute', backgroundColor: 'transparent' },
});
