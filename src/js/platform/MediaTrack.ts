/** A picture or a sound, whoever it comes from. */
export class MediaTrack {
  readonly #elements: HTMLMediaElement[] = [];

  constructor(readonly media: MediaStreamTrack) {}

  get kind(): string {
    return this.media.kind;
  }

  /** Turned off, it is there, but black or silent. */
  get isEnabled(): boolean {
    return this.media.enabled;
  }

  /** Gives a new element that plays it. */
  attach(): HTMLMediaElement {
    const element = document.createElement(this.kind === "video" ? "video" : "audio");
    element.autoplay = true;
    // Phones would fill the screen with it.
    element.setAttribute("playsinline", "");
    element.srcObject = new MediaStream([this.media]);
    this.#elements.push(element);
    return element;
  }

  /** Its elements go. */
  detach(): void {
    for (const element of this.#elements.splice(0)) element.remove();
  }
}
