import { expect, test } from "vitest";
import { WavAudioEncoder } from "./WavAudioEncoder";

async function finished(encoder: WavAudioEncoder) {
  const file = new DataView(await encoder.finish().arrayBuffer());
  const text = (start: number) => String.fromCharCode(...new Uint8Array(file.buffer, start, 4));
  const samples = [...new Int16Array(file.buffer, 44)];
  return { file, text, samples };
}

test("blocks become one WAV file, whose header says how to play it", async () => {
  const encoder = new WavAudioEncoder(44_100, 1);
  encoder.encode([[1, -1, 1.5]]);
  encoder.encode([[-1.5, 0.5, -0.5]]);
  const { file, text, samples } = await finished(encoder);
  expect(samples).toEqual([32_767, -32_767, 32_767, -32_768, 16_383, -16_383]);
  expect([0, 8, 12, 36].map(text)).toEqual(["RIFF", "WAVE", "fmt ", "data"]);
  // The sizes of the file, the format block and the data; samples and bytes a second.
  expect([4, 16, 40, 24, 28].map((offset) => file.getUint32(offset, true))).toEqual([48, 16, 12, 44_100, 88_200]);
  // PCM, its channels, the bytes of a frame, the bits of a sample.
  expect([20, 22, 32, 34].map((offset) => file.getUint16(offset, true))).toEqual([1, 1, 2, 16]);
  expect((await finished(encoder)).samples).toEqual([]);
});

test("channels take turns", async () => {
  const encoder = new WavAudioEncoder(8000, 2);
  encoder.encode([
    [1, 1],
    [0, -1],
  ]);
  expect((await finished(encoder)).samples).toEqual([32_767, 0, 32_767, -32_767]);
});
