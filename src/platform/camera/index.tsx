import { CameraView } from 'expo-camera';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { launchImageLibraryAsync } from 'expo-image-picker';
import { useImperativeHandle, useRef } from 'react';
import { fitInto } from './fit-into';
import type { Camera as CameraComponent, CompressImage, PickImage } from './types';

export type * from './types';

export const Camera: CameraComponent = (props) => {
  const { ref, facing = 'back', torch = false, flash = 'off', onCode, onReady, onError, style } = props;
  const view = useRef<CameraView>(null);
  useImperativeHandle(ref, () => ({
    takePhoto: async () => {
      const photo = await view.current?.takePictureAsync();
      if (!photo) throw new Error('The camera is not ready');
      return { uri: photo.uri, width: photo.width, height: photo.height, type: 'image/jpeg' };
    },
  }));
  return (
    <CameraView
      ref={view}
      facing={facing}
      enableTorch={torch}
      flash={flash}
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={onCode && (({ data }) => onCode(data))}
      onCameraReady={onReady}
      onMountError={onError}
      style={style}
    />
  );
};

export const pickImage: PickImage = async () => {
  const { canceled, assets } = await launchImageLibraryAsync({ mediaTypes: ['images'], quality: 1 });
  const picked = assets?.[0];
  if (canceled || !picked) return null;
  return { uri: picked.uri, width: picked.width, height: picked.height, type: picked.mimeType };
};

export const compressImage: CompressImage = async (uri, limits) => {
  const original = await ImageManipulator.manipulate(uri).renderAsync();
  const size = fitInto(original, limits);
  const image = size ? await ImageManipulator.manipulate(original).resize(size).renderAsync() : original;
  const saved = await image.saveAsync({ compress: limits.quality, format: SaveFormat.JPEG });
  return { uri: saved.uri, width: saved.width, height: saved.height, type: 'image/jpeg' };
};
