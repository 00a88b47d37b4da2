/** Files that exist only as object addresses of this page, with the names they should be saved under. */
const names = new Map<string, string>();

export function keepFile(content: Blob, name: string) {
  const uri = URL.createObjectURL(content);
  names.set(uri, name);
  return uri;
}

const nameOfFile = (uri: string) => names.get(uri);

export function dropFile(uri: string) {
  names.delete(uri);
  URL.revokeObjectURL(uri);
}

export const dropAllFiles = () => [...names.keys()].forEach(dropFile);

export function saveFile(uri: string) {
  const link = document.createElement('a');
  link.href = uri;
  link.download = nameOfFile(uri) ?? '';
  link.click();
}
