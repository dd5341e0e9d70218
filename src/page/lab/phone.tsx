import { useState } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { sheet } from '#/base/screen';
import { openDatabase } from '#/platform/storage/database';

/** What the phone can do: a tap tries it and shows what came back. */
const trials: Record<string, Record<string, () => unknown>> = {
  数据库: {
    记一条: async () => {
      const notes = await openNotes();
      await notes.execute('INSERT INTO notes (text) VALUES (?)', [`第${(await readNotes()).length + 1}条`]);
      return readNotes();
    },
    读出来: () => readNotes(),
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

export default function PhoneLab() {
  const [answers, setAnswers] = useState<Record<string, string>>({});
  const show = (name: string, answer: unknown) =>
    setAnswers((all) => ({ ...all, [name]: typeof answer === 'string' ? answer : (JSON.stringify(answer) ?? '✓') }));
  const run = async (name: string, trial: () => unknown) => {
    show(name, '…');
    try {
      show(name, await trial());
    } catch (error) {
      show(name, `✗ ${error}`);
    }
  };
  return (
    <ScrollView style={styles.page}>
      {Object.entries(trials).map(([title, group]) => (
        <View key={title} style={styles.group}>
          <Text style={styles.title}>{title}</Text>
          {Object.entries(group).map(([name, trial]) => (
            <Pressable key={name} style={styles.row} onPress={() => run(name, trial)}>
              <Text style={styles.name}>{name}</Text>
              <Text style={styles.answer} testID={name}>
                {answers[name]}
              </Text>
            </Pressable>
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = sheet({
  page: { flex: 1, backgroundColor: '#F5F5F7' },
  group: { margin: 12, marginBottom: 0, borderRadius: 12, backgroundColor: 'white', overflow: 'hidden' },
  title: { paddingHorizontal: 14, paddingTop: 12, fontSize: 12, color: '#999999' },
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 14, paddingVertical: 12 },
  name: { fontSize: 15, color: '#FF2D55' },
  answer: { flex: 1, fontSize: 13, color: '#333333', textAlign: 'right' },
});
