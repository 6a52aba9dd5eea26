/**
 * Collects blocks of samples as 16-bit integers and turns them into one WAV blob on demand. Each
 * block is scaled, interleaved and queued by encode(); finish() joins the queue, empties it and
 * writes the header, then the samples, all numbers little-endian. The queue is the only state that
 * changes, so an encoder can be used again after finish() or cancel().
 */
const HEADER_LENGTH = 44;
const BYTES_PER_SAMPLE = 2;
const HIGHEST = 32_767;

/** Puts blocks of samples together into one WAV file of 16-bit PCM. */
export class WavAudioEncoder {
  #blocks: Int16Array[] = [];

  constructor(
    private readonly sampleRate: number,
    private readonly numChannels: number,
  ) {}

  /** One list for each channel, all of one length, with samples between -1 and 1. */
  encode(channels: ArrayLike<number>[]): void {
    // The first channel sets the length: a shorter one leaves zeros, and writes past the end are
    // ignored.
    const block = new Int16Array((channels[0]?.length ?? 0) * this.numChannels);
    for (const [channel, samples] of channels.entries()) {
      for (let index = 0; index < samples.length; index += 1) {
        const level = (samples[index] ?? 0) * HIGHEST;
        // Clamped first, because an Int16Array wraps: 1.5 gives 49,150.5, which would be stored as
        // -16,386.
        block[index * this.numChannels + channel] = Math.max(-HIGHEST - 1, Math.min(HIGHEST, level));
      }
    }
    this.#blocks.push(block);
  }

  /** The file of all blocks so far; the next one begins anew. */
  finish(): Blob {
    const samples = this.#blocks.flatMap((block) => [...block]);
    this.cancel();
    const file = new DataView(new ArrayBuffer(HEADER_LENGTH + samples.length * BYTES_PER_SAMPLE));
    this.#writeHeader(file);
    for (const [index, sample] of samples.entries()) {
      file.setInt16(HEADER_LENGTH + index * BYTES_PER_SAMPLE, sample, true);
    }
    return new Blob([file], { type: "audio/wav" });
  }

  cancel(): void {
    this.#blocks = [];
  }

  #writeHeader(file: DataView): void {
    const frameLength = this.numChannels * BYTES_PER_SAMPLE;
    const text = (offset: number, letters: string): void => {
      for (const [index, letter] of [...letters].entries()) file.setUint8(offset + index, letter.charCodeAt(0));
    };
    text(0, "RIFF");
    // Leaves out the 8 bytes up to here: six samples make 56 bytes, so 48.
    file.setUint32(4, file.byteLength - 8, true);
    text(8, "WAVE");
    text(12, "fmt ");
    file.setUint32(16, 16, true);
    file.setUint16(20, 1, true);
    file.setUint16(22, this.numChannels, true);
    file.setUint32(24, this.sampleRate, true);
    file.setUint32(28, this.sampleRate * frameLength, true);
    file.setUint16(32, frameLength, true);
    file.setUint16(34, BYTES_PER_SAMPLE * 8, true);
    text(36, "data");
    file.setUint32(40, file.byteLength - HEADER_LENGTH, true);
  }
}
