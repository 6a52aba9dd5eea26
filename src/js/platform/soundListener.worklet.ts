// Runs in the browser's sound thread, which has globals of its own.
declare class AudioWorkletProcessor {
  readonly port: MessagePort;
}
declare function registerProcessor(name: string, processor: new () => AudioWorkletProcessor): void;

/** Hands on every block of samples that reaches it. */
class SoundListener extends AudioWorkletProcessor {
  process([input]: Float32Array[][]): boolean {
    const samples = input?.[0];
    if (samples) this.port.postMessage(samples);
    return true;
  }
}

registerProcessor("soundListener", SoundListener);
