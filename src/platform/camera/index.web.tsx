import { createElement, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { View } from 'react-native';
import { dialogField, openDialog } from '../browser/dialog';
import { handles } from '../browser/handles';
import { keepFile } from '../browser/object-files';
import { hasPage } from '../browser/page';
import { fitInto } from './fit-into';
import { sceneAddress } from './scene';
import type { Camera as CameraComponent, CompressImage, Photo, PickImage } from './types';

export type * from './types';

const fill = { position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: 'cover' };
/** The photo that unit tests take, which have neither pictures nor a page. */
const testPhoto: Photo = { uri: 'data:image/jpeg;base64,/9j/2Q==', width: 1, height: 1, type: 'image/jpeg' };

/** The computer's camera, or else a picture. Either way a code can also be typed in. */
export const Camera: CameraComponent = (props) => {
  const { ref, facing = 'back', torch = false, onCode, style } = props;
  const latest = useRef(props);
  latest.current = props;
  const video = useRef<HTMLVideoElement | null>(null);
  const [stream, setStream] = useState<MediaStream | null>();

  useEffect(() => {
    let ended = false;
    let opened: MediaStream | null = null;
    openCamera(facing).then((found) => {
      opened = found;
      if (ended) stop(found);
      else setStream(found);
      // The painted scene is ready at once; a video says itself when it is.
      if (!found && !ended) latest.current.onReady?.();
    });
    return () => {
      ended = true;
      stop(opened);
    };
  }, [facing]);

  useEffect(() => {
    if (!video.current || !stream) return;
    video.current.srcObject = stream;
    return readCodes(video.current, (text) => latest.current.onCode?.(text));
  }, [stream]);

  useEffect(() => {
    const light = { advanced: [{ torch }] } as unknown as MediaTrackConstraints;
    for (const track of stream?.getVideoTracks() ?? []) track.applyConstraints(light).catch(() => {});
  }, [stream, torch]);

  const looksForCodes = Boolean(onCode);
  useEffect(() => {
    if (!looksForCodes) return;
    const show = (text: string) => latest.current.onCode?.(text);
    handles.showCode = show;
    const removeButton = addCodeButton(show);
    return () => {
      handles.showCode = () => {};
      removeButton();
    };
  }, [looksForCodes]);

  useImperativeHandle(ref, () => ({
    takePhoto: async () => {
      if (!hasPage) return testPhoto;
      return draw(stream && video.current ? video.current : await loadPicture(sceneAddress));
    },
  }));

  return (
    <View style={[{ overflow: 'hidden', backgroundColor: '#000' }, style]}>
      {stream &&
        createElement('video', {
          ref: video,
          autoPlay: true,
          muted: true,
          playsInline: true,
          onPlaying: () => latest.current.onReady?.(),
          style: fill,
        })}
      {stream === null && createElement('img', { src: sceneAddress, alt: 'A parked moped', style: fill })}
    </View>
  );
};

async function openCamera(facing: 'back' | 'front') {
  if (!hasPage || !navigator.mediaDevices) return null;
  try {
    const facingMode = facing === 'back' ? 'environment' : 'user';
    return await navigator.mediaDevices.getUserMedia({
      video: { facingMode, width: { ideal: 1920 }, height: { ideal: 1080 } },
    });
  } catch {
    return null;
  }
}

const stop = (stream: MediaStream | null) => {
  for (const track of stream?.getTracks() ?? []) track.stop();
};

interface BarcodeDetector {
  detect(source: HTMLVideoElement): Promise<{ rawValue: string }[]>;
}
/** Only some browsers read codes themselves. */
function readCodes(video: HTMLVideoElement, report: (text: string) => void) {
  const Detector = (
    globalThis as { BarcodeDetector?: new (options: { formats: string[] }) => BarcodeDetector }
  ).BarcodeDetector;
  if (!Detector) return undefined;
  const detector = new Detector({ formats: ['qr_code'] });
  const timer = setInterval(async () => {
    const codes = await detector.detect(video).catch(() => []);
    for (const { rawValue } of codes) report(rawValue);
  }, 300);
  return () => clearInterval(timer);
}

/**
 * Adds a button for showing the camera a code. It lies above the screen, whose own controls cover the
 * picture.
 */
function addCodeButton(show: (text: string) => void) {
  if (!hasPage) return () => {};
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = 'Hold up a code';
  button.dataset.testid = 'camera-code';
  button.style.cssText =
    'position:fixed;z-index:9999;inset-block-start:30%;inset-inline-start:0;padding:10px 14px;border:0;' +
    'border-radius:0 12px 12px 0;background:rgb(21 24 28 / 0.78);color:#fff;font:600 13px system-ui;cursor:pointer';
  if (document.documentElement.dir === 'rtl') button.style.borderRadius = '12px 0 0 12px';
  button.addEventListener('click', () => {
    const { field, input } = dialogField('Text of the QR code', '');
    openDialog({
      role: 'dialog',
      title: 'Which code does the camera see?',
      content: [field],
      buttons: [
        { text: 'Cancel', style: 'cancel', press: () => {} },
        { text: 'Scan', press: () => input.value.trim() && show(input.value.trim()) },
      ],
      onCancel: () => {},
    });
  });
  document.body.append(button);
  return () => button.remove();
}

const loadPicture = (uri: string) =>
  new Promise<HTMLImageElement>((resolve, reject) => {
    const picture = new Image();
    picture.onload = () => resolve(picture);
    picture.onerror = () => reject(new Error('Not a picture'));
    picture.src = uri;
  });

const sizeOf = (source: HTMLVideoElement | HTMLImageElement) =>
  source instanceof HTMLVideoElement
    ? { width: source.videoWidth, height: source.videoHeight }
    : { width: source.naturalWidth, height: source.naturalHeight };

async function draw(
  source: HTMLVideoElement | HTMLImageElement,
  size = sizeOf(source),
  quality = 0.9,
): Promise<Photo> {
  const canvas = Object.assign(document.createElement('canvas'), size);
  canvas.getContext('2d')?.drawImage(source, 0, 0, size.width, size.height);
  const content = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality));
  if (!content) throw new Error('The picture could not be drawn');
  return { uri: keepFile(content, 'photo.jpg'), ...size, type: 'image/jpeg' };
}

export const pickImage: PickImage = () => {
  if (!hasPage) return Promise.resolve(testPhoto);
  return new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*' });
    input.addEventListener('cancel', () => resolve(null));
    input.addEventListener('change', () => {
      const file = input.files?.[0];
      resolve(file ? { uri: keepFile(file, file.name), type: file.type } : null);
    });
    input.click();
  });
};

export const compressImage: CompressImage = async (uri, limits) => {
  if (!hasPage) return { ...testPhoto, uri };
  const picture = await loadPicture(uri);
  return draw(picture, fitInto(sizeOf(picture), limits), limits.quality);
};
