import { readJoinAnswer, readPaymentReturn, type WalletParams } from './returns';

test.each<[WalletParams, ReturnType<typeof readPaymentReturn>]>([
  [{ deeplinkPath: 'addPayment', success: 'true' }, 'source added'],
  [{ deeplinkPath: 'addPayment', success: 'false' }, 'source refused'],
  [{ deeplinkPath: 'addPayment', success: 'maybe' }, null],
  [{ deeplinkPath: 'addPayment' }, null],
  [{ deeplinkPath: 'buyPackage', success: 'true' }, 'package bought'],
  [{ handlePackageBuy: true, success: 'true' }, 'package bought'],
  [{ deeplinkPath: 'buyPackage', pending: true }, 'package pending'],
  [{ deeplinkPath: 'buyPackage', success: 'false', pending: 'false' }, 'package refused'],
  [{ deeplinkPath: 'buyPackage' }, 'package refused'],
  [{ deeplinkPath: 'wallet', success: 'true' }, 'purchase done'],
  [{ deeplinkPath: 'wallet', success: 'false' }, 'package refused'],
  [{ deeplinkPath: 'wallet', pending: true }, 'purchase pending'],
  [{ deeplinkPath: 'wallet', success: null, pending: null }, null],
  [{ isOpen: false }, null],
])('a payment that leads back with %p is told as "%s"', (params, told) => {
  expect(readPaymentReturn(params)).toBe(told);
});

test.each<[string, WalletParams, boolean]>([
  ['lets somebody in', { groupId: '17', requestId: '4', state: 'APPROVED' }, true],
  ['turns somebody down', { groupId: '17', requestId: '4', state: 'REJECTED' }, true],
  ['says nothing of it', { groupId: '17', requestId: '4' }, false],
  ['wants something else', { groupId: '17', requestId: '4', state: 'OWNER' }, false],
  ['names no group', { groupId: '17/../1', requestId: '4', state: 'APPROVED' }, false],
])('a link that %s', (_, params, isAnswer) => {
  expect(Boolean(readJoinAnswer(params))).toBe(isAnswer);
});
