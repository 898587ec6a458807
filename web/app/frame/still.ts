/** Whether movement is unwanted now: by the setting, a calm period or the device. Asked when something is to move. */
export function motionStill(): boolean {
  try {
    return (
      document.documentElement.dataset['motion'] === 'still' ||
      matchMedia('(prefers-reduced-motion: reduce)').matches
    );
  } catch {
    return false;
  }
}
