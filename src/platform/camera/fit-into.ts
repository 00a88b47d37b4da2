/** The size that a picture must shrink to; undefined when it is small enough already. */
export function fitInto(
  { width, height }: { width: number; height: number },
  { maxWidth, maxHeight }: { maxWidth: number; maxHeight: number },
) {
  const scale = Math.min(maxWidth / width, maxHeight / height);
  if (!(scale < 1)) return undefined;
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}
