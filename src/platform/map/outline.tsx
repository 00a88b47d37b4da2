import { type ReactNode, useImperativeHandle } from 'react';
import { View } from 'react-native';
import type { CameraHandle, CameraProps, MapHandle, MapParts, MapViewProps, ShapeSourceProps } from './types';

/**
 * Draws the map in unit tests, which have no page for a real one: an outline whose sources are found by their
 * id as test id and can be pressed, and whose camera goes nowhere.
 */
function Part({ id, children, ...props }: { id?: string; children?: ReactNode }) {
  return (
    <View testID={id} {...props}>
      {children}
    </View>
  );
}
const nothing = () => {};

export const outline: MapParts = {
  MapView({ ref, testID, children, onPress, style }: MapViewProps) {
    useImperativeHandle(
      ref,
      (): MapHandle => ({
        getZoom: async () => 0,
        getCenter: async () => [0, 0],
        getVisibleBounds: async () => null,
      }),
    );
    return (
      <Part id={testID} {...{ onPress, style }}>
        {children}
      </Part>
    );
  },
  Camera({ ref }: CameraProps) {
    useImperativeHandle(
      ref,
      (): CameraHandle => ({
        setCamera: nothing,
        moveTo: nothing,
        flyTo: nothing,
        zoomTo: nothing,
        fitBounds: nothing,
      }),
    );
    return null;
  },
  ShapeSource: ({ id, children, data, onPress }: ShapeSourceProps) => (
    <Part id={id} {...{ data, onPress }}>
      {children}
    </Part>
  ),
  SymbolLayer: (props) => <Part {...props} />,
  CircleLayer: (props) => <Part {...props} />,
  LineLayer: (props) => <Part {...props} />,
  FillLayer: (props) => <Part {...props} />,
  Images: () => null,
  DrawnImage: () => null,
  UserLocation: () => null,
};
