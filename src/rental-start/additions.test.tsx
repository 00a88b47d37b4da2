/*
 * Runs useRentalAdditions in the sandbox app for one vehicle, then switches to another whose
 * request fails or never ends. In both cases the first vehicle's protection has to vanish from the
 * result.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { openSignedIn, pass, uninstallApp } from '#tests/app';
import { vehiclesOf } from '../../sandbox/fleet/vehicles';
import { useRentalAdditions } from './additions';

test.each(['fails', 'is slow'])(
  'while the question for a vehicle’s protection %s, that of the vehicle before isn’t offered',
  async (how) => {
    jest.useFakeTimers({ doNotFake: ['setImmediate'] });
    jest.spyOn(console, 'warn').mockImplementation();
    await uninstallApp();
    const { operator, store, start, intercept } = await openSignedIn();
    await start();
    await pass(5000);
    const [first, ...others] = vehiclesOf(operator.control.tenant());
    // The request depends on branch and category, so a vehicle of the same category could be
    // served by the first answer.
    const next = others.find(({ categoryId }) => categoryId !== first?.categoryId);
    intercept(async ({ url }) => {
      if (!url.includes(`/rentals/additions`) || !url.includes(`vehicleCategoryId=${next?.categoryId}`))
        return undefined;
      // The promise that never settles keeps the request pending for the rest of the test.
      return how === 'fails' ? Response.json({}, { status: 500 }) : new Promise(() => {});
    });
    const { result, rerender } = await renderHook(({ id }: { id?: number }) => useRentalAdditions(id), {
      initialProps: { id: first?.id },
      wrapper: ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>,
    });
    await act(() => pass(2000));
    // Makes sure that there was something to carry over.
    expect(result.current.insuranceAdditions).toHaveLength(1);
    await rerender({ id: next?.id });
    await act(() => pass(2000));
    // A failure ends the loading; a pending request keeps it on.
    expect(result.current).toMatchObject({ insuranceAdditions: [], isLoading: how === 'is slow' });
  },
);
