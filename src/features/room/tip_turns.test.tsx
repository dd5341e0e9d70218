import { act, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { expect, test } from 'vitest';
import { useHasTip, useTipTurn } from './tip_turns';

const Tip = ({ text, place }: { text: string; place: 'aboveBar' | 'besideChat' }) =>
  useTipTurn(place, true) && <Text>{text}</Text>;
const Chat = () => useHasTip('aboveBar') && <Text>chat makes way</Text>;
const Float = () => useHasTip('besideChat') && <Text>float makes way</Text>;

test('tips are seen one after the other, and what they would lie on makes way', async () => {
  const seen = () => screen.queryAllByText(/./).map(({ textContent }) => textContent);
  const draw = (...tips: string[]) => (
    <>
      <Chat />
      <Float />
      {tips.map((text) => (
        <Tip key={text} text={text} place={text === 'lottery' ? 'aboveBar' : 'besideChat'} />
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
