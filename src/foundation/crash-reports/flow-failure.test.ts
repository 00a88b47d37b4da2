import type { FlowReport } from '../actions/error';
import type { Failure } from '../failure';
import { describeFlowFailure } from './flow-failure';

const refused = (
  status: number | null,
  data: object | string = { errorCode: 'P1', traceId: 't1' },
): Failure => ({
  kind: 'failure',
  status,
  data: data as Failure['data'],
  method: 'POST',
  path: '/payment/cc',
  message: '',
});
const addCard: FlowReport = { flow: 'payment', step: 'add_card', provider: 'stripe' };
const coded = (code: string) => Object.assign(new Error('lock'), { code });

test.each<[string, unknown, FlowReport | undefined]>([
  ['the rider closed the payment sheet', coded('Canceled'), addCard],
  ['Bluetooth is off', coded('BLE_POWERED_OFF'), { flow: 'ble', step: 'unlock' }],
  ['a refusal that has its own screen', refused(422, { errorCode: 'U601' }), addCard],
  ['a request that took too long', new Error('timeout of 5000ms exceeded'), addCard],
  ['a lost connection', refused(null, {}), addCard],
  ['an answer that broke off', refused(200, '{"id":'), addCard],
  ['another flow', refused(422), { flow: 'booking', step: 'x' } as never],
  ['no flow', refused(422), undefined],
  ['no error', undefined, addCard],
])('not reported: %s', (_, error, context) => {
  expect(describeFlowFailure(error, context)).toBeUndefined();
});

test.each([
  [422, 'info', 'rejected'],
  [500, 'error', 'failed'],
])('status %s is of level "%s"', (status, level, outcome) => {
  const error = refused(status);
  expect(describeFlowFailure(error, addCard)).toEqual({
    error,
    message: 'add_card failed (stripe) [P1]',
    options: {
      title: 'PaymentError',
      level,
      fingerprint: ['payment-failure', 'add_card', 'stripe', outcome],
      tags: {
        flow: 'payment',
        step: 'add_card',
        provider: 'stripe',
        errorCode: 'P1',
        httpStatus: String(status),
      },
      extra: { traceId: 't1' },
    },
  });
});

test('a lock that refuses is named by its step and code', () => {
  const error = coded('BLE_WRONG_LOCK_STATE');
  const failure = describeFlowFailure(error, { flow: 'ble', step: 'unlock', provider: 'ILOCKIT' });
  expect(failure?.options).toMatchObject({
    title: 'BleError',
    level: 'error',
    fingerprint: ['ble-failure', 'unlock', 'ILOCKIT', 'failed'],
  });
  expect(failure?.error).toMatchObject({
    message: 'unlock failed (ILOCKIT) [BLE_WRONG_LOCK_STATE]',
    stack: error.stack,
  });
});

test('without code and provider the service groups by itself', () => {
  const error = new Error('broken');
  expect(describeFlowFailure(error, { flow: 'rental', step: 'end' })).toEqual({
    error,
    message: 'end failed',
    options: { title: 'RentalError', level: 'error', tags: { flow: 'rental', step: 'end' } },
  });
});
