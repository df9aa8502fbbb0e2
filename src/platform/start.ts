/** Runs before anything reads storage or asks the phone. */
export async function startPlatform() {
  // With a mouse, swipes and pickers need touches made for them.
  if (!('ontouchstart' in window)) await import('@vant/touch-emulator')
}
