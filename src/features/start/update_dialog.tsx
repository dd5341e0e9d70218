import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useEvent } from '#/base/controller';
import { useBack, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { Card, CardHead } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { prompt } from '#/features/room/prompt';
import { hostPlatform } from '#/platform/host';
import { showQuestion } from '#/utils/dialog_util';
import { setUpdateDialogPopLastTime } from '#/utils/prefs/login';
import { AutoUpdate } from './auto_update';

/** Offers the newer build if it is time for that. A forced update comes before all other prompts. */
export async function offerUpdate() {
  if (!(await AutoUpdate.canPopUpdateDialog())) return;
  if (AutoUpdate.isForeUpdate) await showUpdateDialog();
  else prompt(showUpdateDialog);
}

/** `manual`: the user looked for a newer build in the settings. */
export async function showUpdateDialog({ manual = false } = {}) {
  const { checkResult: build, updateType: update_type } = AutoUpdate;
  const about = { manual, update_ver: build?.version, update_num: build?.updateNum, update_type };
  maidianApi.upload('version_update_show', 'click', about);
  await showQuestion(<UpdateDialog onStart={() => maidianApi.upload('version_update_click', 'click', about)} />);
  if (AutoUpdate.hasThreeDayLimit()) setUpdateDialogPopLastTime(Date.now());
}

/** Failed downloads after which even a forced update can be closed. */
const ENOUGH = 2;

function UpdateDialog({ onStart }: { onStart: () => void }) {
  const route = useRoute();
  /** Of the download, in percent. Undefined until the user starts it, even if the package is downloading silently. */
  const [progress, setProgress] = useState<number>();
  const [failures, setFailures] = useState(0);
  const { version = '', description = '' } = AutoUpdate.checkResult ?? {};
  const canClose = !AutoUpdate.isForeUpdate || failures >= ENOUGH;
  useBack(() => !canClose);
  useEvent('update_progress_changed', (percent) =>
    setProgress((known) => (known === undefined ? known : Math.max(known, percent))),
  );
  useEvent('update_failed', () => setFailures(failures + 1));
  useEvent('update_installing', () => setFailures(0));

  const update = async () => {
    onStart();
    if (hostPlatform() === 'android') setProgress(0);
    await AutoUpdate.executeUpdate();
    setProgress(undefined);
  };

  return (
    <Card>
      <CardHead src="images/update_header.png" />
      {canClose && (
        <Tap role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
          <CloseMark on="picture" />
        </Tap>
      )}
      <View style={s.words}>
        <Txt size={20} weight={600} color={colors.ink} style={s.title}>
          发现新版本
        </Txt>
        <Txt size={14} color={colors.muted}>
          新版本：{version}
        </Txt>
        <Txt size={14} color={colors.muted}>
          更新说明：
        </Txt>
        <Txt size={14} color={colors.ink} style={s.notes}>
          {description}
        </Txt>
        {progress === undefined ? (
          <JhButton guard text="立即更新" onPressed={update} />
        ) : (
          <View style={s.progress}>
            <View style={s.track}>
              <Gradient colors={gradients.accent} style={[s.done, { width: `${progress}%` }]} />
            </View>
            <Txt size={14} color={colors.muted}>
              正在更新：{progress}%
            </Txt>
          </View>
        )}
      </View>
    </Card>
  );
}

const s = sheet({
  close: { position: 'absolute', right: 12, top: 12 },
  words: { padding: 24, paddingTop: 16, gap: 6 },
  title: { textAlign: 'center', marginBottom: 6 },
  notes: { lineHeight: 22, marginBottom: 16 },
  progress: { height: 46, alignItems: 'center', justifyContent: 'center', gap: 8 },
  track: { width: 242, height: 8, borderRadius: 4, overflow: 'hidden', backgroundColor: colors.ground },
  done: { height: 8, borderRadius: 4 },
});
