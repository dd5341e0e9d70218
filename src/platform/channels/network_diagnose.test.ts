import { expect, test } from 'vitest';
import { NetworkDiagnose } from '#/plugins/network_diagnose/network_diagnose';
import './network_diagnose';
import { services } from '../../../sandbox/test_services';

test('a diagnosis tells what can be reached, and how fast files come and go', async () => {
  const lines: string[] = [];
  const end = NetworkDiagnose.onReceivedResult((line) => lines.push(line.trim()));
  const { address } = services;
  const file = (path: string) => ({ url: address + path, max_duration: 30_000 });
  const report = await NetworkDiagnose.startAnalyze('7', {
    ping_list: [address, 'http://localhost:1/'],
    http_download_list: [file('sandbox/scene/share.png'), file('nothing')],
    http_upload_list: [file('upload/file'), file('nothing')],
  });
  end();
  expect(lines.map((line) => line.replace(/\d+(?= ms| KB)/, '…'))).toEqual([
    `${new URL(address).host} … ms`,
    'localhost:1 无法连接',
    expect.stringMatching(/^下载 \d{4,} B, … KB\/s$/),
    '下载失败',
    '上传 262144 B, … KB/s',
    '上传失败',
  ]);
  expect(report).toContain(lines.join('\n'));
});
