/*
 * Mounts a class component under the sheet stack and drives it through the props that the wrapper
 * gives it. Each render writes those props and the names of the open sheets to module variables,
 * which the test reads after each act.
 */
import { act, render } from '@testing-library/react-native';
import { Component } from 'react';
import { Provider } from 'react-redux';
import { BottomSheetStack } from '#/app/sheets';
import { setTenantFeatures } from '#/foundation/actions/auth';
import { type SheetOpeners, useSheetStackContext, withSheetNavigation } from '#/map/sheets';
import { openApp, uninstallApp } from '#tests/app';

let given: SheetOpeners;
let open: string[] | undefined;

class Screen extends Component<SheetOpeners> {
  override render() {
    given = this.props;
    return null;
  }
}
function Stack() {
  open = useSheetStackContext().state?.routes.map(({ name }) => name);
  return null;
}

test('a class component opens and closes sheets', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  await uninstallApp();
  const { store } = await openApp();
  const ScreenWithSheets = withSheetNavigation(Screen);
  store.dispatch(setTenantFeatures([{ key: 'new-vehicle-sheet-ui' }]));
  await render(
    <Provider store={store}>
      <BottomSheetStack>
        <ScreenWithSheets />
        <Stack />
      </BottomSheetStack>
    </Provider>,
  );
  await act(async () => given.navigateToDockingStationSheet({ id: 42 }));
  expect(open).toEqual(['DockingStation']);
  await act(async () => given.sheetNavigation.dismissAll());
  // With the last sheet gone the navigation state itself is undefined, so the names are undefined
  // too and not an empty array.
  expect(open).toBeUndefined();
});
