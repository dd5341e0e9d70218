/*
 * Opens a dialog with the audience, duration and earnings of a finished live room, and closes it
 * after a countdown. One effect lowers the counter each second, another closes the route once it
 * reaches zero, and the button closes the same route earlier.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { Card } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import type { HostLiveSummaryModel } from '#/model/room_session';
import { yuan } from '#/model/yuan';

/** Seconds until it closes by itself. */
const STAYS = 10;

/** Shows the host a summary of the live room that was turned into this one. */
export const showLiveSummary = (summary: HostLiveSummaryModel) =>
  void showDialog(<CloseOnAccountWidget summary={summary} />);

function CloseOnAccountWidget({ summary }: { summary: HostLiveSummaryModel }) {
  const route = useRoute();
  const [left, setLeft] = useState(STAYS);
  // The effect runs once, so its callback must take the current value from React; reading `left`
  // here would give 10 each time and stop the count at 9. The cleanup ends the timer when the
  // dialog goes.
  useEffect(() => {
    const timer = setInterval(() => setLeft((seconds) => seconds - 1), 1000);
    return () => clearInterval(timer);
  }, []);
  useEffect(() => {
    if (left <= 0) route.close();
  }, [left, route]);
  // Figures that are undefined show as an ellipsis. `money` has no default here and goes to `yuan`
  // as it is.
  const { audienceCount = '…', money, getLiveTime = '…' } = summary;
  return (
    <Card>
      <View style={s.card}>
        <Txt size={18} weight={600} color={colors.ink}>
          普通房间结算
        </Txt>
        <View style={s.figures}>
          <Figure value={audienceCount} unit="人" label="观看人数" />
          <Figure value={getLiveTime} unit="分钟" label="直播时长" />
          <Figure value={yuan(money)} unit="元" label="直播收益" />
        </View>
        <JhButton text={`关闭(${Math.max(0, left)}s)`} onPressed={() => route.close()} width={260} />
      </View>
    </Card>
  );
}

/**
 * The unit is nested in the value's text, so both share one line and are cut together if too long.
 */
const Figure = ({ value, unit, label }: { value: number | string; unit: string; label: string }) => (
  <View style={s.figure}>
    <Txt size={20} weight={700} color={colors.ink} lines={1}>
      {value}
      <Txt size={12} color={colors.ink}>
        {unit}
      </Txt>
    </Txt>
    <Txt size={12} color={colors.faint}>
      {label}
    </Txt>
  </View>
);

/**
 * `figures` stretches against the centring of `card`, so the three columns have the full width to
 * share.
 */
const s = sheet({
  card: { paddingVertical: 24, paddingHorizontal: 16, alignItems: 'center', gap: 22 },
  figures: { alignSelf: 'stretch', flexDirection: 'row', gap: 8 },
  figure: { flexGrow: 1, alignItems: 'center', gap: 4 },
});
