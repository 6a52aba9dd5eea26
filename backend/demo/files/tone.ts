/**
 * Builds a whole mono WAV in memory: a 44-byte header, then one 16-bit sine sample after another,
 * each scaled to fade in and out.
 */
const SAMPLES_PER_SECOND = 8000;
const BYTES_PER_SAMPLE = 2;
const HEADER_LENGTH = 44;

/**
 * A peak of about 9830 out of 32767, so a rounded sample stays within 16 bits.
 */
const LOUDNESS = 0.3 * 2 ** 15;
/** In seconds; without it the ends would click. */
const FADE = 0.05;

/** A WAV of one even tone. */
export function tone(pitch: number, seconds: number): Buffer {
  const samples = seconds * SAMPLES_PER_SECOND;
  const length = samples * BYTES_PER_SAMPLE;
  const file = Buffer.alloc(HEADER_LENGTH + length);
  file.write("RIFF");
  file.writeUInt32LE(file.length - 8, 4);
  file.write("WAVEfmt ", 8);
  file.writeUInt32LE(16, 16);
  // Uncompressed, one channel.
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(SAMPLES_PER_SECOND, 24);
  file.writeUInt32LE(SAMPLES_PER_SECOND * BYTES_PER_SAMPLE, 28);
  file.writeUInt16LE(BYTES_PER_SAMPLE, 32);
  file.writeUInt16LE(8 * BYTES_PER_SAMPLE, 34);
  file.write("data", 36);
  file.writeUInt32LE(length, 40);

  for (let sample = 0; sample < samples; sample++) {
    const at = sample / SAMPLES_PER_SECOND;
    // The smallest wins: 0.025 s in, the loudness is half; the last term lowers it again towards
    // the end.
    const loudness = LOUDNESS * Math.min(1, at / FADE, (seconds - at) / FADE);
    const value = loudness * Math.sin(2 * Math.PI * pitch * at);
    file.writeInt16LE(Math.round(value), HEADER_LENGTH + sample * BYTES_PER_SAMPLE);
  }
  return file;
}
