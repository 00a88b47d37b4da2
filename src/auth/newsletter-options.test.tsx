/*
 * Renders the switches with a store that holds just the newsletter setting, and compares what they
 * show with what the owner is told. The helpers look the switches up afresh on each call, since a
 * flip renders them again with new handlers.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, render, screen } from '@testing-library/react-native';
import { Switch } from 'react-native';
import { Provider } from 'react-redux';
import { type NewsletterChoices, NewsletterOptions } from './newsletter-options';

/**
 * The hidden channel is selected on purpose: it would turn up in the results if disabled channels
 * weren't filtered out.
 */
const options = {
  news: { enabled: true, selected: true },
  offers: { enabled: true, selected: false },
  hidden: { enabled: false, selected: true },
};
const store = configureStore({
  reducer: () => ({ auth: { settings: { 'user.newsletter.options': options } } }),
});

function open(preselect?: NewsletterChoices) {
  const onChange = jest.fn();
  render(
    <Provider store={store}>
      <NewsletterOptions onChange={onChange} preselect={preselect} />
    </Provider>,
  );
  // The index counts the switches on screen, so 0 is news and 1 is offers.
  const flip = (index: number, isOn: boolean) =>
    act(() => screen.UNSAFE_getAllByType(Switch)[index]?.props.onValueChange(isOn));
  return {
    flip,
    told: () => onChange.mock.lastCall?.[0],
    shown: () => screen.UNSAFE_getAllByType(Switch).map(({ props }) => props.value),
  };
}

test('the owner hears at once of what the rider sees, and only of that', () => {
  const { flip, told, shown } = open();
  expect(shown()).toEqual([true, false]);
  expect(told()).toEqual({ news: true });
  flip(1, true);
  flip(0, false);
  expect(told()).toEqual({ offers: true });
});

// An empty object is a choice too: news stays off although the operator proposes it.
test("the rider's own choices stand, also where they chose nothing", () => {
  expect(open({ offers: true }).shown()).toEqual([false, true]);
  screen.unmount();
  const { told, shown } = open({});
  expect(shown()).toEqual([false, false]);
  expect(told()).toEqual({});
});
