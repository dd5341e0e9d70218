import { expect, test } from 'vitest';
import { Picker } from '#/base/views/picker';
import { jobWheels, provinceWheel } from './ask';

test.each([
  ['广东', '广东省'],
  ['广东省·深圳市', '广东省'],
  ['内蒙古自治区', '内蒙古自治区'],
  ['', '不限'],
  ['全部', '不限'],
])('the wheel of provinces begins for "%s" at %s', (known, row) => {
  const adapter = provinceWheel(known);
  new Picker({ adapter }).makePicker();
  expect(adapter.getSelectedValues()).toEqual([row]);
});

test.each([
  ['研发', 'IT互联网'],
  ['', '服务业'],
])('the wheels of jobs begin for "%s" in %s', (job, industry) => {
  const adapter = jobWheels(job);
  new Picker({ adapter }).makePicker();
  expect(adapter.getSelectedValues()).toEqual([industry, job || expect.anything()]);
});
