import { crashReports } from '#/platform/crash-reports';
import { isErrorCode, recordsOf } from './index';

test('a refusal is known by its code, a lost answer by none', () => {
  expect(isErrorCode({ data: { errorCode: 'RR100.1' } }, ['RR100.1', 'RR100.4'])).toBe(true);
  expect(isErrorCode({ data: { errorCode: 'RR100.1' } }, 'RR100')).toBe(false);
  expect(isErrorCode(new Error('Network Error'), 'RR100.1')).toBe(false);
});

test('a record without an id stays out and is reported once; one that lacks anything else stays', () => {
  const message = jest.spyOn(crashReports, 'message');
  const data = [{ id: 7 }, { state: 'ACTIVE' } as never, { id: 0, state: 'ACTIVE' }];
  expect(recordsOf({ data })).toEqual([{ id: 7 }, { id: 0, state: 'ACTIVE' }]);
  expect(recordsOf({ data })).toHaveLength(2);
  expect(message).toHaveBeenCalledTimes(1);
  expect(message).toHaveBeenCalledWith('A record without an id was left out: state', {});
});
