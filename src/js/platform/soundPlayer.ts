import { facility } from "./facility";

export type SoundPlayer = { play(address: string): void };

const loaded = new Map<string, HTMLAudioElement>();

export const soundPlayer = facility("soundPlayer", {
  play(address) {
    const sound = loaded.get(address) ?? new Audio(address);
    loaded.set(address, sound);
    sound.currentTime = 0;
    // Browsers stay silent until the user has touched the page.
    sound.play().catch(() => undefined);
  },
});
