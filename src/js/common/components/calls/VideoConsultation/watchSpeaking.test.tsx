/*
 * Plays a generated tone into a media stream in a real browser and checks that watchSpeaking
 * reports one start and, after the pause, one end.
 */
import { expect, onTestFinished, test } from "vitest";
import { userEvent } from "vitest/browser";
import { watchSpeaking } from "./watchSpeaking";

test("somebody speaks until a second after their last sound", async () => {
  // Before the first click browsers play no sound.
  await userEvent.click(document.body);
  const context = new AudioContext();
  const voice = new OscillatorNode(context, { type: "sawtooth", frequency: 200 });
  const line = context.createMediaStreamDestination();
  voice.connect(line);
  voice.start();
  const heard: [isSpeaking: boolean, at: number][] = [];
  const stop = watchSpeaking(line.stream, (isSpeaking) => heard.push([isSpeaking, performance.now()]));
  onTestFinished(stop);
  const changes = () => heard.map(([isSpeaking]) => isSpeaking);
  await expect.poll(changes).toEqual([true]);
  // The pause is counted from the last loud frame, which may come slightly before this moment, so
  // the check below asks for 900 ms and not the full 1000.
  const silentFrom = performance.now();
  voice.stop();
  await expect.poll(changes).toEqual([true, false]);
  expect(heard[1]?.[1]).toBeGreaterThan(silentFrom + 900);
});
