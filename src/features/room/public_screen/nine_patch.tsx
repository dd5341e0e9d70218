import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import type { ActivityMessageBubbleNinePatchItem } from '#/model/decoration';

type Span = [start: number, end: number, stretches: boolean];

/** A picture whose corners keep their size, however large the box is that it surrounds. */
export function NinePatch({ patch, children }: { patch: ActivityMessageBubbleNinePatchItem; children: ReactNode }) {
  const { ninePatch, ninePatchWidth: width, ninePatchHeight: height, ninePatchPadding, ninePatchCenterSlice } = patch;
  const { left = 0, top = 0, right = width, bottom = height } = ninePatchCenterSlice ?? {};
  const columns: Span[] = [
    [0, left, false],
    [left, right, true],
    [right, width, false],
  ];
  const rows: Span[] = [
    [0, top, false],
    [top, bottom, true],
    [bottom, height, false],
  ];
  return (
    <View style={{ minWidth: width, minHeight: height, padding: Math.min(ninePatchPadding, 3) }}>
      <View style={s.whole}>
        {rows.map((row) => (
          <View key={row.join()} style={[s.across, row[2] ? s.stretched : { height: row[1] - row[0] }]}>
            {columns.map((column) => (
              <View key={column.join()} style={[s.cell, column[2] ? s.stretched : { width: column[1] - column[0] }]}>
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

/** Where the whole picture lies behind a cell that shows a part of it. */
function part([start, end]: Span, size: number, axis: 'x' | 'y'): ViewStyle {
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
