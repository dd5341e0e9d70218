import { useState } from 'react';
import { Image, Pressable, ScrollView, Text, Vibration, View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { DbUtil } from '#/db/morva_database';
import { clipboard } from '#/platform/device/clipboard';
import { connectivity } from '#/platform/device/connectivity';
import { appFacts, deviceFacts } from '#/platform/device/facts';
import { currentPlace } from '#/platform/device/location';
import { notifications } from '#/platform/device/notifications';
import { permissions } from '#/platform/device/permissions';
import { tick } from '#/platform/device/tick';
import { saveToAlbum } from '#/platform/media/album';
import { compress, crop, type Picture, pickFromGallery, takePhoto } from '#/platform/media/pictures';
import { playSound } from '#/platform/media/player';
import { QrCamera } from '#/platform/media/qr_camera';
import { type Recording, startRecording } from '#/platform/media/recorder';
import { credentials } from '#/platform/storage/credentials';
import { openDatabase } from '#/platform/storage/database';
import { files } from '#/platform/storage/files';
import { PrefX } from '#/utils/pref_x';

type Show = (answer: unknown) => void;
/** What it returns is shown; on the way it can show more. */
type Trial = (show: Show) => unknown;

const VOICE = `${files.documents}/lab/voice.m4a`;
let recording: Recording | undefined;
let picture: Picture | undefined;

const chosen = () => {
  if (!picture) throw new Error('先选一张图片');
  return picture;
};

/** What the phone can do: a tap tries it and shows what came back. */
const trials: Record<string, Record<string, Trial>> = {
  存储: {
    记一条: async () => {
      const notes = await openNotes();
      PrefX.setStringList('lab_last', [...(await readNotes()), '新的一条']);
      await notes.execute('INSERT INTO notes (text) VALUES (?)', [`第${(await readNotes()).length + 1}条`]);
      return readNotes();
    },
    读出来: async () => [...(await readNotes()), PrefX.getStringList('lab_last').length],
    应用数据库: async () => (await (await DbUtil.database).sql.query('SELECT name FROM sqlite_master')).length,
    密码: async () => {
      await credentials.write('lab', '暗号');
      return credentials.read('lab');
    },
    文件: () => files.list(files.documents),
  },
  声音: {
    录音: async (show) => {
      recording = await startRecording(VOICE, show);
    },
    停止: () => recording?.stop(),
    播放: async (show) => {
      playSound(await files.address(VOICE), {
        onProgress: (position, duration) => show(`${Math.round(position)} / ${Math.round(duration)}`),
        onEnd: () => show('播放完毕'),
        onFail: show,
      });
    },
  },
  图片: {
    相册: async () => {
      [picture] = await pickFromGallery({ limit: 3, kinds: ['picture', 'video'] });
      return picture;
    },
    拍照: async () => {
      picture = await takePhoto();
      return picture;
    },
    压缩: async () => {
      picture = await compress(chosen());
      return picture;
    },
    裁剪: async () => {
      const { width, height } = chosen();
      const side = Math.min(width, height) / 2;
      picture = await crop(chosen(), { x: side / 2, y: side / 2, width: side, height: side });
      return picture;
    },
    保存到相册: () => saveToAlbum(chosen().path),
  },
  手机: {
    权限: async () => [
      await permissions.status('camera'),
      ...(await permissions.request('microphone', 'location', 'notifications')),
    ],
    位置: () => currentPlace(),
    通知: () => notifications.show('lab', { title: '小雨', text: '在吗？', link: 'quelvar://com.tesmar.morva/im' }),
    剪贴板: async () => {
      await clipboard.write('1234');
      return clipboard.read();
    },
    网络: () => connectivity.current(),
    设备: () => ({ ...appFacts(), ...deviceFacts() }),
    轻震: tick,
    震动: () => Vibration.vibrate([900, 600, 900, 600]),
  },
};

async function openNotes() {
  const notes = await openDatabase('lab_notes.db');
  await notes.execute('CREATE TABLE IF NOT EXISTS notes (text TEXT)');
  return notes;
}

async function readNotes() {
  const notes = await openNotes();
  return (await notes.query<{ text: string }>('SELECT text FROM notes')).map((note) => note.text);
}

const written = (answer: unknown) =>
  answer instanceof Error ? `✗ ${answer.message}` : typeof answer === 'string' ? answer : JSON.stringify(answer);

export default function PhoneLab() {
  const [answers, setAnswers] = useState<Record<string, string>>({});
  const [seen, setSeen] = useState<string>();
  const [scanning, setScanning] = useState(false);

  const run = async (name: string, trial: Trial) => {
    const show = (answer: unknown) => setAnswers((all) => ({ ...all, [name]: written(answer) ?? '✓' }));
    show('…');
    try {
      show(await trial(show));
      setSeen(picture && (await files.address(picture.path)));
    } catch (error) {
      show(error);
    }
  };

  return (
    <ScrollView style={s.page}>
      {Object.entries(trials).map(([title, group]) => (
        <View key={title} style={s.group}>
          <Text style={s.title}>{title}</Text>
          {Object.entries(group).map(([name, trial]) => (
            <Pressable key={name} style={s.row} onPress={() => run(name, trial)}>
              <Text style={s.name}>{name}</Text>
              <Text style={s.answer} testID={name}>
                {answers[name]}
              </Text>
            </Pressable>
          ))}
        </View>
      ))}
      {seen && <Image style={s.picture} source={{ uri: seen }} resizeMode="contain" />}
      <Pressable style={s.group} onPress={() => setScanning(!scanning)}>
        <Text style={[s.name, s.row]}>扫一扫</Text>
        {scanning && (
          <QrCamera
            style={s.picture}
            camera="back"
            onRead={(text) => setAnswers((all) => ({ ...all, 识别二维码: text }))}
          />
        )}
      </Pressable>
    </ScrollView>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: '#F5F5F7' },
  group: { margin: 12, marginBottom: 0, borderRadius: 12, backgroundColor: 'white', overflow: 'hidden' },
  title: { paddingHorizontal: 14, paddingTop: 12, fontSize: 12, color: colors.faint },
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 14, paddingVertical: 10 },
  name: { flexShrink: 0, fontSize: 16, color: colors.accent },
  answer: { flex: 1, minWidth: 0, fontSize: 12, color: '#333333', textAlign: 'right' },
  picture: { height: 200, margin: 12 },
});
