import type { UserSubscriptionRecord } from '../../src/foundation/records';
import type { Wanted } from '../bundle';
import type { Phone } from '../phone';
import { type Button, forRiders, oneOf } from './button';

const isBuying = ({ state }: Phone) =>
  state().packages.buyPackage.inProgress || state().payment.postAsyncPayment.inProgress;
const buy = (packageCode: string, timePass = false) =>
  forRiders((phone) => {
    const { app } = phone;
    if (isBuying(phone)) return undefined;
    return app().buyPackage({ packageToBuy: { packageCode, timePass }, skipRedirection: true });
  });

type Endpoints = ReturnType<Phone['app']>['SubscriptionsService']['endpoints'];

/** The screen shows what the rider has, and asks again at each tap. */
const changeMembership = (
  choose: (endpoints: Endpoints, held: UserSubscriptionRecord[], code: string) => Wanted | undefined,
) =>
  forRiders(({ state, app }, pick) => {
    const isUnderWay = () =>
      Object.values(state().subscriptions.mutations).some((one) => one?.status === 'pending');
    const { endpoints } = app().SubscriptionsService;
    const code = oneOf(['COMMUTER', 'EVERYDAY', 'WEEKENDER'], pick) ?? '';
    return async (dispatch) => {
      const { data: held } = await dispatch(
        endpoints.getUserSubscriptions.initiate(undefined, { subscribe: false, forceRefetch: true }),
      );
      const change = held && !isUnderWay() && choose(endpoints, held, code);
      if (change) await dispatch(change);
    };
  });
const cancelWhile = (state: UserSubscriptionRecord['state']) =>
  changeMembership(({ deleteSubscription }, held) => {
    const mine = held.find((one) => one.state === state);
    return mine && deleteSubscription.initiate({ id: mine.id, state, invalidate: true });
  });

export const money = {
  'look into my wallet': forRiders(({ app }) => {
    const { auth, payment } = app();
    return [auth.getCustomer(), payment.getCreditCards(), payment.requestUnpaidInvoices()];
  }),
  'buy credit': buy('CREDIT20'),
  'buy a ride pass': buy('DAYPASS', true),
  'buy credit at my bank': forRiders((phone) => {
    if (isBuying(phone)) return undefined;
    return phone.app().payment.postAsyncPayment({ packageCode: 'CREDIT20', pushMethod: 'SOFORT' });
  }),
  'redeem a code': forRiders(({ state, app }, pick) => {
    if (state().voucher.redeemVoucher.inProgressRedeem) return undefined;
    return app().redeemVoucher({ voucherCode: oneOf(['WELCOME', 'FRIEND', 'OLDTIMES'], pick) ?? '' });
  }),
  'add a card': forRiders(({ state, app }, pick) => {
    if (state().payment.addCreditCard.inProgress) return undefined;
    return app().payment.addCreditCard({ token: `tok_${1000 + pick}` });
  }),
  'remove a card': forRiders(({ state, app }, pick) => {
    const { creditCards, deletePaymentSource } = state().payment;
    const card = oneOf(creditCards.cards, pick);
    return (
      card && !deletePaymentSource.inProgress && app().payment.deletePaymentSource({ sourceId: card.id })
    );
  }),
  'pay with another card from now on': forRiders(({ state, app }, pick) => {
    const { creditCards, setPaymentDefault } = state().payment;
    const card = oneOf(creditCards.cards.slice(1), pick);
    return card && !setPaymentDefault.inProgress && app().payment.setPaymentDefault({ sourceId: card.id });
  }),
  'pay what I owe': forRiders(({ state, app }) => {
    const { unpaidInvoices, payInvoices } = state().payment;
    return unpaidInvoices.invoices.length > 0 && !payInvoices.inProgress && app().payment.payUnpaidInvoices();
  }),
  'take out a membership': changeMembership(({ buySubscription }, held, code) =>
    held.every(({ subscription }) => subscription.code !== code)
      ? buySubscription.initiate(code, { fixedCacheKey: 'buy' })
      : undefined,
  ),
  'plan another membership': changeMembership(({ switchSubscription }, held, targetSubscriptionCode) => {
    const mine = held.find(({ state }) => state === 'RENEWING');
    if (!mine || mine.subscription.code === targetSubscriptionCode) return undefined;
    return switchSubscription.initiate({ id: mine.id, targetSubscriptionCode, switchImmediately: false });
  }),
  'keep my membership as it is': cancelWhile('SWITCHING'),
  'cancel my membership': cancelWhile('RENEWING'),
} satisfies Record<string, Button>;
