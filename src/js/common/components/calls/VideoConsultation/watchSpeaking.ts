/** Average level of all frequencies, of 255. */
const LOUD = 20;

/** Words have gaps. */
const PAUSE = 1000;

/** Tells when somebody begins to speak, and when they have stopped. Returns how to end it. */
export function watchSpeaking(sound: MediaStream, tell: (isSpeaking: boolean) => void): () => void {
  const context = new AudioContext();
  const analyser = new AnalyserNode(context, { fftSize: 256 });
  // Not from the element that plays it: that would fall silent, or be heard twice.
  context.createMediaStreamSource(sound).connect(analyser);
  const levels = new Uint8Array(analyser.frequencyBinCount);
  let frame = requestAnimationFrame(measure);
  let silence: ReturnType<typeof setTimeout> | undefined;

  function measure(): void {
    analyser.getByteFrequencyData(levels);
    const average = levels.reduce((sum, level) => sum + level, 0) / levels.length;
    if (average > LOUD) {
      if (silence === undefined) tell(true);
      clearTimeout(silence);
      silence = setTimeout(fallSilent, PAUSE);
    }
    frame = requestAnimationFrame(measure);
  }
  function fallSilent(): void {
    silence = undefined;
    tell(false);
  }
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(silence);
    context.close();
  };
}
