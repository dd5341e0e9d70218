import { act, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { Finger } from '#/base/tap_guard';
import { Input } from './input';
import { StillTap } from './still_tap';
import { Tap } from './tap';
import { tapAt } from './test_taps';
import { Txt } from './txt';
import { WebPage } from './web_page';

test('a double tap counts once, also where the app was busy between its halves', () => {
  vi.useFakeTimers();
  const save = vi.fn(() => void vi.advanceTimersByTime(1000));
  render(<Tap guard="own" aria-label="保存" onPress={save} />);
  for (const timeStamp of [5000, 5150]) tapAt('保存', {}, timeStamp);
  expect(save).toHaveBeenCalledTimes(1);
});

const PLACE = { pageX: 200, pageY: 600 };
const ELSEWHERE = { pageX: 200, pageY: 500 };

test.each([
  ['a second tap pays by nothing that has come up under it', 250, 0, PLACE, 0],
  ['nor by what came late', 900, 800, PLACE, 0],
  ['nor on a busy phone, which hears late of it', 900, 400, PLACE, 0, 500],
  ['whoever has seen it pays', 900, 0, PLACE, 1],
  ['whoever taps elsewhere has looked', 250, 0, ELSEWHERE, 1],
  ['but can’t have seen what has only just come there', 950, 700, ELSEWHERE, 0],
  ['nor while a busy phone still drew it', 700, 400, ELSEWHERE, 0],
  ['and goes on as soon as he can', 1150, 700, ELSEWHERE, 1],
  ['a screen reader has read it out', 250, 0, { pageX: 0, pageY: 0 }, 1],
])('%s', (_who, tappedAt, cameAt, place, paid, late = 0) => {
  vi.useFakeTimers();
  const pay = vi.fn();
  const before = render(<Tap aria-label="送礼" onPress={() => {}} />);
  vi.advanceTimersByTime(5000);
  tapAt('送礼', PLACE);
  before.unmount();
  vi.advanceTimersByTime(cameAt);
  render(<Tap aria-label="支付" onPress={pay} />);
  vi.advanceTimersByTime(tappedAt - cameAt + late);
  tapAt('支付', place, performance.now() - late);
  expect(pay).toHaveBeenCalledTimes(paid);
});

test('a second tap doesn’t close what the first has opened', () => {
  vi.useFakeTimers();
  const close = vi.fn();
  const before = render(<Tap aria-label="送礼" onPress={() => {}} />);
  vi.advanceTimersByTime(10_000);
  tapAt('送礼', PLACE);
  before.unmount();
  render(<StillTap aria-label="收起" onPress={close} />);
  for (const after of [400, 700]) {
    vi.advanceTimersByTime(after);
    tapAt('收起', PLACE);
    expect(close).toHaveBeenCalledTimes(after === 400 ? 0 : 1);
  }
});

test('a tap that goes on is the last one for whatever comes up under it', () => {
  vi.useFakeTimers();
  const [again, pay] = [vi.fn(), vi.fn()];
  render(
    <>
      <Tap aria-label="送礼" onPress={() => {}} />
      <Tap aria-label="再送" goesOn onPress={again} />
      <Tap aria-label="支付" onPress={pay} />
    </>,
  );
  for (const label of ['送礼', '再送', '支付']) {
    vi.advanceTimersByTime(label === '送礼' ? 5000 : 400);
    tapAt(label, PLACE);
  }
  expect([again.mock.calls.length, pay.mock.calls.length]).toEqual([1, 0]);
});

test('what goes on does so once it can have been seen', () => {
  vi.useFakeTimers();
  const again = vi.fn();
  render(<Tap aria-label="送礼" onPress={() => {}} />);
  vi.advanceTimersByTime(5000);
  tapAt('送礼', PLACE);
  render(<Tap aria-label="再送" goesOn onPress={again} />);
  for (const times of [0, 1, 2]) {
    vi.advanceTimersByTime(250);
    tapAt('再送', PLACE);
    expect(again).toHaveBeenCalledTimes(times);
  }
});

test('whoever has just typed a word may send it at once, where he has sent the last one', () => {
  vi.useFakeTimers();
  const send = vi.fn();
  function Composer() {
    const [text, setText] = useState('');
    const submit = () => {
      send(text);
      setText('');
    };
    return (
      <>
        <Input aria-label="消息" value={text} onChangeText={setText} />
        {!!text && <Tap aria-label="发送" onPress={submit} />}
      </>
    );
  }
  render(<Composer />);
  for (const value of ['1', '2']) {
    act(() => vi.advanceTimersByTime(2000));
    fireEvent.change(screen.getByLabelText('消息'), { target: { value } });
    act(() => vi.advanceTimersByTime(350));
    tapAt('发送', PLACE);
  }
  expect(send.mock.calls).toEqual([['1'], ['2']]);
});

test('a second tap hits no row that has just moved up', () => {
  vi.useFakeTimers();
  const accept = vi.fn();
  const rows = (names: string[]) =>
    names.map((name) => <Tap key={name} aria-label={name} onPress={() => accept(name)} />);
  const list = render(rows(['一', '二', '三']));
  vi.advanceTimersByTime(20_000);
  tapAt('一', PLACE);
  vi.advanceTimersByTime(800);
  list.rerender(rows(['二', '三']));
  for (const after of [300, 300]) {
    vi.advanceTimersByTime(after);
    tapAt('二', PLACE);
  }
  expect(accept.mock.calls).toEqual([['一'], ['二']]);
});

test.each([
  ['state', 40_000],
  ['aria-checked', 50_000],
])(
  'a second tap doesn’t open a microphone that the first has closed, but whoever has seen that can: %s',
  (tells, at) => {
    vi.useFakeTimers();
    const turn = vi.fn();
    const view = (isOn: boolean) => <Tap aria-label="麦克风" {...{ [tells]: isOn }} onPress={() => turn(!isOn)} />;
    const button = render(view(true));
    for (const after of [at, 10, 390, 50]) {
      vi.advanceTimersByTime(after);
      tapAt('麦克风', PLACE);
      button.rerender(view(false));
    }
    expect(turn.mock.calls).toEqual([[false], [true]]);
  },
);

test('nor does it do what the button has come to say meanwhile', () => {
  vi.useFakeTimers();
  const claim = vi.fn();
  function Reward() {
    const [isChosen, setChosen] = useState(false);
    return <Tap aria-label={isChosen ? '确认' : '领任务'} onPress={isChosen ? claim : () => setChosen(true)} />;
  }
  render(<Reward />);
  for (const [after, label, times] of [
    [60_000, '领任务', 0],
    [350, '确认', 0],
    [100, '确认', 1],
  ] as const) {
    act(() => vi.advanceTimersByTime(after));
    tapAt(label, PLACE);
    expect(claim).toHaveBeenCalledTimes(times);
  }
});

test('whoever has held a row and taps it again deletes nothing unseen', () => {
  vi.useFakeTimers();
  Reflect.deleteProperty(window, '__reactResponderSystemActive'); // or only the first file of a worker hears fingers
  const remove = vi.fn();
  function Row() {
    const [isOpen, setOpen] = useState(false);
    return (
      <>
        <Tap aria-label="会话" onPress={() => {}} onLongPress={() => setOpen(true)} />
        {isOpen && <Tap aria-label="删除会话" onPress={remove} />}
      </>
    );
  }
  render(<Row />);
  act(() => vi.advanceTimersByTime(80_000));
  const row = screen.getByLabelText('会话');
  const place = { pageX: 200, pageY: 720 }; // where nobody has tapped before
  const finger = [{ identifier: 1, target: row, ...place }];
  fireEvent.touchStart(row, { touches: finger, changedTouches: finger });
  act(() => vi.advanceTimersByTime(700));
  fireEvent.touchEnd(row, { touches: [], changedTouches: finger });
  for (const after of [300, 400]) {
    act(() => vi.advanceTimersByTime(after));
    tapAt('删除会话', place);
    expect(remove).toHaveBeenCalledTimes(after === 300 ? 0 : 1);
  }
});

test('a second tap on a link asks for no mic in the room to which the first has led', () => {
  vi.useFakeTimers();
  const ask = vi.fn();
  function Chat() {
    const [isThere, setThere] = useState(false);
    return isThere ? (
      <Tap aria-label="申请上麦" onPress={ask} />
    ) : (
      <Txt aria-label="去看看" onPress={() => setThere(true)} />
    );
  }
  render(<Chat />);
  act(() => vi.advanceTimersByTime(100_000));
  const place = { pageX: 100, pageY: 300 };
  tapAt('去看看', place);
  for (const after of [500, 300]) {
    act(() => vi.advanceTimersByTime(after));
    tapAt('申请上麦', place);
    expect(ask).toHaveBeenCalledTimes(after === 500 ? 0 : 1);
  }
});

test('a second tap on a web page’s button begins nothing on the page that it has opened', () => {
  vi.useFakeTimers();
  const begin = vi.fn();
  const shown = render(<WebPage url="about:blank" />);
  act(() => vi.advanceTimersByTime(120_000));
  const place = { pageX: 180, pageY: 400 };
  const target = screen.getByTitle('网页');
  const finger = [{ identifier: 0, target, ...place }];
  fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
  act(() => vi.advanceTimersByTime(500));
  shown.rerender(<Tap aria-label="开启直播" onPress={begin} />);
  for (const times of [0, 1]) {
    act(() => vi.advanceTimersByTime(350));
    tapAt('开启直播', place);
    expect(begin).toHaveBeenCalledTimes(times);
  }
});

test('whoever presses longer the second time pays by nothing that has just come up', () => {
  vi.useFakeTimers();
  const pay = vi.fn();
  const before = render(<Tap aria-label="加密友" onPress={() => {}} />);
  act(() => vi.advanceTimersByTime(140_000));
  tapAt('加密友', PLACE);
  before.unmount();
  render(<Tap aria-label="成为她密友" onPress={pay} />);
  const target = screen.getByLabelText('成为她密友');
  const finger = [{ identifier: 0, target, ...PLACE }];
  for (const times of [0, 1]) {
    act(() => vi.advanceTimersByTime(350));
    fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
    act(() => vi.advanceTimersByTime(700));
    fireEvent.touchEnd(target, { touches: [], changedTouches: finger });
    tapAt('成为她密友', PLACE);
    expect(pay).toHaveBeenCalledTimes(times);
  }
});

test('nor does he give one after the other by a button that has just come up', () => {
  vi.useFakeTimers();
  Reflect.deleteProperty(window, '__reactResponderSystemActive'); // or only the first file of a worker hears fingers
  const goOn = vi.fn();
  const before = render(<Tap aria-label="送礼" onPress={() => {}} />);
  act(() => vi.advanceTimersByTime(160_000));
  tapAt('送礼', PLACE);
  before.unmount();
  render(<Tap aria-label="再送" goesOn onPress={() => {}} onLongPress={goOn} />);
  const target = screen.getByLabelText('再送');
  const finger = [{ identifier: 1, target, ...PLACE }];
  for (const times of [0, 1]) {
    act(() => vi.advanceTimersByTime(200));
    fireEvent.touchStart(target, { touches: finger, changedTouches: finger });
    act(() => vi.advanceTimersByTime(700));
    fireEvent.touchEnd(target, { touches: [], changedTouches: finger });
    expect(goOn).toHaveBeenCalledTimes(times);
  }
});

test('whoever sends it by a key hits nothing that comes up late after that', () => {
  vi.useFakeTimers();
  const ask = vi.fn();
  render(<Input aria-label="聊天内容" value="" onChangeText={() => {}} />);
  const field = screen.getByLabelText('聊天内容');
  act(() => vi.advanceTimersByTime(180_000));
  fireEvent.change(field, { target: { value: '你好' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  act(() => vi.advanceTimersByTime(300));
  render(<Tap aria-label="申请上麦" onPress={ask} />);
  for (const times of [0, 1]) {
    act(() => vi.advanceTimersByTime(250));
    tapAt('申请上麦', PLACE);
    expect(ask).toHaveBeenCalledTimes(times);
  }
});

test('what calls somebody at once takes no tap before it can have been seen, however quickly he goes', () => {
  vi.useFakeTimers();
  const call = vi.fn();
  render(<Tap aria-label="会话" onPress={() => {}} />);
  vi.advanceTimersByTime(200_000);
  tapAt('会话', PLACE);
  render(<Tap weighs aria-label="视频通话" onPress={call} />);
  for (const times of [0, 1]) {
    vi.advanceTimersByTime(300);
    tapAt('视频通话', ELSEWHERE);
    expect(call).toHaveBeenCalledTimes(times);
  }
});

test('nor does what another tap has just moved there, a keyboard’s panel or a row that has gone', () => {
  vi.useFakeTimers();
  const call = vi.fn();
  render(
    <>
      <Tap aria-label="表情" onPress={() => {}} />
      <Tap weighs aria-label="视频通话" onPress={call} />
    </>,
  );
  vi.advanceTimersByTime(220_000);
  const button = screen.getByLabelText('视频通话');
  button.getBoundingClientRect = () => new DOMRect(0, 700, 40, 40);
  tapAt('表情', PLACE);
  button.getBoundingClientRect = () => new DOMRect(0, 420, 40, 40);
  for (const times of [0, 1]) {
    vi.advanceTimersByTime(600);
    tapAt('视频通话', ELSEWHERE);
    expect(call).toHaveBeenCalledTimes(times);
  }
});

test('whoever taps a notice away twice doesn’t open the microphone that he has just closed', () => {
  vi.useFakeTimers();
  const open = vi.fn();
  render(
    <>
      <Tap aria-label="我知道了" onPress={() => {}} />
      <Tap weighs aria-label="打开麦克风" onPress={open} />
    </>,
  );
  vi.advanceTimersByTime(240_000);
  tapAt('我知道了', PLACE);
  vi.advanceTimersByTime(350);
  Finger.uncover();
  for (const [wait, times] of [
    [550, 0],
    [200, 1],
  ] as const) {
    vi.advanceTimersByTime(wait);
    tapAt('打开麦克风', PLACE);
    expect(open).toHaveBeenCalledTimes(times);
  }
});
