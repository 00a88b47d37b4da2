import { Marker } from '@vis.gl/react-maplibre';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import type { DevicePosition } from '../../location/types';
import { followPosition } from './follow-position';

type Compass = DeviceOrientationEvent & { webkitCompassHeading?: number };

/** Which way the device looks, where it has a compass; else which way it moves. */
function useHeading(position?: DevicePosition) {
  const [heading, setHeading] = useState<number | null>(null);
  useEffect(() => {
    const turn = (event: Event) => {
      const { webkitCompassHeading, alpha, absolute } = event as Compass;
      if (webkitCompassHeading !== undefined) setHeading(webkitCompassHeading);
      else if (absolute && alpha !== null) setHeading(360 - alpha);
    };
    const names = ['deviceorientationabsolute', 'deviceorientation'];
    for (const name of names) window.addEventListener(name, turn);
    return () => {
      for (const name of names) window.removeEventListener(name, turn);
    };
  }, []);
  return heading ?? position?.heading ?? null;
}

export function UserLocation() {
  const [position, setPosition] = useState<DevicePosition>();
  useEffect(() => followPosition(setPosition), []);
  const heading = useHeading(position);
  if (!position) return null;
  return (
    <Marker
      ref={(marker) => marker?.getElement().setAttribute('aria-hidden', 'true')}
      longitude={position.longitude}
      latitude={position.latitude}
      style={{ pointerEvents: 'none' }}
    >
      <View style={{ width: 64, height: 64, alignItems: 'center', justifyContent: 'center' }}>
        {heading !== null && (
          <div
            style={{
              position: 'absolute',
              inset: 0,
              transform: `rotate(${heading}deg)`,
              background: 'radial-gradient(circle, rgba(45,127,249,.55) 12px, rgba(45,127,249,0) 32px)',
              clipPath: 'polygon(50% 50%, 22% 0, 78% 0)',
            }}
          />
        )}
        <View
          style={{
            width: 20,
            height: 20,
            borderRadius: 10,
            borderWidth: 3,
            borderColor: '#FFFFFF',
            backgroundColor: '#2D7FF9',
            boxShadow: '0 1px 4px rgba(0,0,0,.35)',
          }}
        />
      </View>
    </Marker>
  );
}
