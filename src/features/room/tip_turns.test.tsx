import { act, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { expect, test } from 'vitest';
import { useTipAboveBar, useTipBesideChat, useTipTurn } from './tip_turns';

const Tip = ({ text, isAboveBar }: { text: string; isAboveBar?: boolean }) =>
  useTipTurn(true, isAboveBar) && <Text>{text}</Text>;
const Chat = () => useTipAboveBar() && <Text>chat makes way</Text>;
const Float = () => useTipBesideChat() && <Text>float makes way</Text>;

test('tips are seen one after the other, and what they would lie on makes way', async () => {
  const seen = () => screen.queryAllByText(/./).map(({ textContent }) => textContent);
  const draw = (...tips: string[]) => (
    <>
      <Chat />
      <Float />
      {tips.map((text) => (
        <Tip key={text} text={text} isAboveBar={text === 'lottery'} />
      ))}
    </>
  );
  const frame = () => act(() => new Promise(requestAnimationFrame));
  const { rerender } = render(draw('lottery', 'pendant'));
  await frame();
  expect(seen()).toEqual(['chat makes way', 'lottery']);
  rerender(draw('pendant'));
  await frame();
  expect(seen()).toEqual(['float makes way', 'pendant']);
});
