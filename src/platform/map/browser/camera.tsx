import { useMap } from '@vis.gl/react-maplibre';
import type { Map as Engine } from 'maplibre-gl';
import { useEffect, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import type { CameraHandle, CameraProps, CameraTarget, MapPadding } from '../types';
import { followPosition } from './follow-position';

const DURATION = 1000;
const noPadding: MapPadding = { top: 0, right: 0, bottom: 0, left: 0 };

function move(map: Engine, target: CameraTarget) {
  const { center, zoom, bounds, heading, pitch, duration = DURATION, motion } = target;
  const padding = { ...noPadding, ...target.padding };
  const framed = bounds && map.cameraForBounds([bounds.sw, bounds.ne], { padding, bearing: heading ?? 0 });
  const camera = {
    // The centre and zoom of a framed area allow for the padding already.
    ...(framed ? { center: framed.center, zoom: framed.zoom } : { padding }),
    ...(!framed && center && { center }),
    ...(!framed && zoom !== undefined && { zoom }),
    ...(heading !== undefined && { bearing: heading }),
    ...(pitch !== undefined && { pitch }),
  };
  if (!duration) map.jumpTo(camera);
  else if (motion === 'fly') map.flyTo({ ...camera, duration, essential: true });
  else map.easeTo({ ...camera, duration, essential: true });
}

export function Camera(props: CameraProps) {
  const { ref, center, zoom, bounds, padding, heading, pitch, duration, motion, minZoom, maxZoom } = props;
  const map = useMap().current?.getMap();

  useImperativeHandle(ref, (): CameraHandle => {
    const to = (target: CameraTarget) => map && move(map, target);
    return {
      setCamera: to,
      moveTo: (center, duration) => to({ center, duration }),
      flyTo: (center, duration) => to({ center, duration, motion: 'fly' }),
      zoomTo: (zoom, duration) => to({ zoom, duration }),
      fitBounds: (ne, sw, inset = 0, duration) => {
        const padding =
          typeof inset === 'number' ? { top: inset, right: inset, bottom: inset, left: inset } : inset;
        to({ bounds: { ne, sw }, padding, duration });
      },
    };
  }, [map]);

  useEffect(() => {
    if (minZoom !== undefined) map?.setMinZoom(minZoom);
    if (maxZoom !== undefined) map?.setMaxZoom(maxZoom);
  }, [map, minZoom, maxZoom]);

  const placed = useRef(false);
  const target = { center, zoom, bounds, padding, heading, pitch };
  const wanted = JSON.stringify(target);
  useLayoutEffect(() => {
    if (!map || wanted === '{}') return;
    move(map, { ...target, duration: placed.current ? duration : 0, motion });
    if (center || bounds) placed.current = true;
  }, [map, wanted]);

  const { followUser = false } = props;
  const latest = useRef(props);
  latest.current = props;
  useEffect(() => {
    if (!map || !followUser) return;
    const end = followPosition(({ longitude, latitude }) =>
      move(map, { center: [longitude, latitude], zoom: latest.current.zoom }),
    );
    const letGo = () => {
      end();
      latest.current.onFollowEnd?.();
    };
    map.once('dragstart', letGo);
    return () => {
      map.off('dragstart', letGo);
      end();
    };
  }, [map, followUser]);
  return null;
}
