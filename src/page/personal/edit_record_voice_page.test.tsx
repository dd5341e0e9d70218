/*
 * Checks that a page pushed on top ends a running recording, both for a voice message in a chat
 * and for the voice signature. Each case shows its view in the Navigator, begins with a faked
 * microphone, and then opens the call page.
 */
import { act, render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { permissionUtil } from '#/components/permission_util';
import type { ChatController } from '#/features/chat/chat_controller';
import { Recorder } from '#/features/chat/voice/recorder';
import { RecorderBar } from '#/features/chat/voice/recorder_bar';
import * as microphone from '#/platform/media/recorder';
import EditRecordVoice from './edit_record_voice_page';

const recorder = new Recorder({ targetId: '7' } as ChatController);
/**
 * Whatever part the bar asks for, it gets this recorder, the one that the first case presses.
 */
const chat = { part: () => recorder } as unknown as ChatController;

test.each<[what: string, view: ReactNode, begin: (page: HTMLElement) => unknown]>([
  ['what he says to somebody', <RecorderBar key="" chat={chat} />, () => recorder.press()],
  [
    'how he presents himself',
    <EditRecordVoice key="" />,
    (page) => page.querySelector<HTMLElement>('[aria-label="开始录制"]')?.click(),
  ],
])('nobody goes on recording %s while a call rings', async (_, view, begin) => {
  vi.spyOn(permissionUtil, 'checkRecordPermission').mockResolvedValue(true);
  // The fake reports no time, so the voice signature stays at 0 seconds. That is below its
  // minimum, which is why cancel is expected and not stop.
  const recording = { stop: vi.fn(async () => 0), cancel: vi.fn(async () => {}) };
  const start = vi.spyOn(microphone, 'startRecording').mockResolvedValue(recording);
  openApp({ '/index': { view: () => view }, '/live_one_call_page': { view: () => null } }, '/index');
  const { container } = render(<Navigator />);
  await act(async () => void begin(container));
  await vi.waitFor(() => expect(start).toHaveBeenCalledOnce());
  // Lets pending promises go on, so that the recording is stored before the call page comes.
  await act(async () => {});
  expect(recording.cancel).not.toHaveBeenCalled();
  await act(async () => void nav.push('/live_one_call_page', {} as never));
  await vi.waitFor(() => expect(recording.cancel).toHaveBeenCalledOnce());
});
