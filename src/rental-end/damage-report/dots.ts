import type { Damage, VehicleCategory, VehiclePart } from '#/foundation/records';
import { operatorStrings } from '#/foundation/texts/translations';

interface Size {
  width: number;
  height: number;
}

/** Where a picture lies that is fitted whole into a box. `aspect` is its width by its height. */
export function containFit(aspect: number, boxWidth: number, boxHeight: number) {
  if (aspect > boxWidth / boxHeight) {
    const imgH = boxWidth / aspect;
    return { imgW: boxWidth, imgH, offX: 0, offY: (boxHeight - imgH) / 2 };
  }
  const imgW = boxHeight * aspect;
  return { imgW, imgH: boxHeight, offX: (boxWidth - imgW) / 2, offY: 0 };
}

/** The frame for which operators place their parts. There, `posY` counts from the bottom. */
const FRAME = { width: 358.4, height: 240 };
const SHIFT = 17.5;

/** The middle of a part's dot over the picture, as it is fitted into its frame on this phone. */
export function placeDot(posX: number, posY: number, picture: Size, frame: Size) {
  const aspect = picture.width / picture.height;
  const drawn = containFit(aspect, FRAME.width, FRAME.height);
  const shown = containFit(aspect, frame.width, frame.height);
  const u = (posX / 1.2 + SHIFT - drawn.offX) / drawn.imgW;
  const v = (FRAME.height - posY / 1.4 + SHIFT - drawn.offY) / drawn.imgH;
  return { x: shown.offX + u * shown.imgW, y: shown.offY + v * shown.imgH };
}

/** The part's name; empty for a part that is not to be offered, because its text is missing in this language. */
export function getPartName({ name }: Pick<VehiclePart, 'name'>) {
  const text = name ? operatorStrings(name) : '';
  return text.startsWith('[') ? '' : text;
}

export const getPicture = ({ appProperties, sharedProperties }: Partial<VehicleCategory> = {}) =>
  String(appProperties?.damageReportingImage || appProperties?.image || sharedProperties?.imageUrl || '');

export interface DamagedPart {
  part: VehiclePart;
  name: string;
  damages: Damage[];
}

/** The parts with damages that the operator has confirmed. */
export function findDamagedParts(parts: readonly VehiclePart[], damages: readonly Damage[]): DamagedPart[] {
  const found = new Map<string, DamagedPart>();
  for (const damage of damages) {
    const part = damage.state === 'APPROVED' && parts.find(({ code }) => code === damage.part);
    if (!part) continue;
    const name = getPartName(part) || damage.part || part.code;
    const entry = found.get(part.code) ?? { part, name, damages: [] };
    entry.damages.push(damage);
    found.set(part.code, entry);
  }
  return [...found.values()];
}
