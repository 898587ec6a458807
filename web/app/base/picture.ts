// Pictures that leave the device are drawn afresh: smaller, and without what a camera writes beside them, such as where
// it was.

/** Some browsers show a phone's own format and yet don't decode it in memory. */
async function decoded(file: Blob): Promise<{ picture: CanvasImageSource; width: number; height: number }> {
  try {
    const picture = await createImageBitmap(file);
    return { picture, width: picture.width, height: picture.height };
  } catch {
    const picture = new Image();
    const address = URL.createObjectURL(file);
    try {
      picture.src = address;
      await picture.decode();
      return { picture, width: picture.naturalWidth, height: picture.naturalHeight };
    } finally {
      URL.revokeObjectURL(address);
    }
  }
}

/** A JPEG as a data address, its longer side at most `edge`. Throws when the file is no picture. */
export async function shrunk(file: Blob, edge: number, quality: number): Promise<string> {
  const { picture, width, height } = await decoded(file);
  const scale = Math.min(1, edge / Math.max(width, height, 1));
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(width * scale));
  canvas.height = Math.max(1, Math.round(height * scale));
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  if ('close' in picture) picture.close();
  return canvas.toDataURL('image/jpeg', quality);
}
