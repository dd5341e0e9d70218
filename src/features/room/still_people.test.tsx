import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { UserInfo } from '#/model/user';
import { useStillPeople } from './still_people';

test('nobody changes places while others come and go, until the list begins anew', () => {
  const [ann, bea, cid] = [1, 2, 3].map((id) => new UserInfo({ id }));
  const { result, rerender } = renderHook(({ users }) => useStillPeople(users as UserInfo[]), {
    initialProps: { users: [ann, bea] },
  });
  const ids = () => result.current.people.map(({ id }) => id);
  rerender({ users: [cid, bea] });
  expect(ids()).toEqual([1, 2, 3]);
  act(() => void result.current.renew());
  expect(ids()).toEqual([3, 2]);
});
