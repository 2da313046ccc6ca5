namespace Vantorix.Engine;

/// <summary>
/// Echo and reverb effects. Both are made of delay lines: arrays whose values are heard again when the position has
/// gone through the whole array and returns to them.
/// </summary>
static class EchoEffects
{
    /// <summary>
    /// The lengths of the delay lines of the reverb. They have no common factor, so that their repeats do not coincide.
    /// </summary>
    static readonly int[] ReverbDelayFrames = [1427, 1637, 1901, 2131, 2393, 2687, 2971, 3299];

    /// <summary>
    /// Adds repeats that get duller, and alternate between left and right. <paramref name="feedback"/> is how loud each
    /// repeat is, as a share of the one before.
    /// </summary>
    public static void AddEcho(StereoBuffer source, StereoBuffer target, float seconds, float feedback, float gain)
    {
        const float Brightness = 0.55f;
        int delay = StereoBuffer.SecondsToFrames(seconds);
        float[] leftLine = new float[delay];
        float[] rightLine = new float[delay];
        float nextLeft = 0;
        float nextRight = 0;
        int position = 0;
        for (int i = 0; i < target.FrameCount; i++)
        {
            float delayedLeft = leftLine[position];
            float delayedRight = rightLine[position];
            // Each repeat changes sides: what is heard on the right now will be heard on the left next, but duller.
            nextLeft += (delayedRight - nextLeft) * Brightness;
            nextRight += (delayedLeft - nextRight) * Brightness;
            float dryLeft = i < source.FrameCount ? source.Left[i] : 0;
            float dryRight = i < source.FrameCount ? source.Right[i] : 0;
            leftLine[position] = (dryLeft + dryRight) * 0.5f + nextLeft * feedback;
            rightLine[position] = nextRight * feedback;
            target.Left[i] += delayedLeft * gain;
            target.Right[i] += delayedRight * gain;
            position++;
            if (position == delay)
                position = 0;
        }
    }

    /// <summary>One of the delay lines of the reverb.</summary>
    /// <param name="feedback">How much of the sound is left after each round.</param>
    struct ReverbLine(int frames, float feedback)
    {
        readonly float[] values = new float[frames];
        int position;

        /// <summary>What <see cref="Read"/> has returned last.</summary>
        public float Output { get; private set; }

        /// <summary>Returns what is heard again now. It gets duller with each round.</summary>
        public float Read()
        {
            const float Brightness = 0.6f;
            Output += (values[position] * feedback - Output) * Brightness;
            return Output;
        }

        /// <summary>Stores what will be heard after the next round.</summary>
        public void Write(float value)
        {
            values[position] = value;
            position++;
            if (position == values.Length)
                position = 0;
        }
    }

    /// <summary>
    /// Imitates a hall with eight delay lines that feed into each other. <paramref name="seconds"/> is the time until
    /// the sound has fallen to a thousandth.
    /// </summary>
    public static void AddReverb(StereoBuffer source, StereoBuffer target, float seconds, float gain)
    {
        const float OutputGain = 0.35f;
        ReverbLine[] lines =
        [
            .. ReverbDelayFrames.Select(frames => new ReverbLine(
                frames,
                feedback: MathF.Pow(0.001f, frames / (seconds * SoundClip.SampleRate))
            )),
        ];
        for (int i = 0; i < target.FrameCount; i++)
        {
            float dryLeft = i < source.FrameCount ? source.Left[i] : 0;
            float dryRight = i < source.FrameCount ? source.Right[i] : 0;
            float sum = 0;
            float left = 0;
            float right = 0;
            for (int line = 0; line < lines.Length; line++)
            {
                float delayed = lines[line].Read();
                sum += delayed;
                if (IsLeft(line))
                    left += delayed;
                else
                    right += delayed;
            }
            // Each line gets its own sound back, minus twice the average of all. This spreads the sound over all lines
            // without making it louder.
            float twiceAverage = sum * (2f / lines.Length);
            for (int line = 0; line < lines.Length; line++)
                lines[line].Write((IsLeft(line) ? dryLeft : dryRight) + lines[line].Output - twiceAverage);
            target.Left[i] += left * gain * OutputGain;
            target.Right[i] += right * gain * OutputGain;
        }

        static bool IsLeft(int line) => line % 2 == 0;
    }
}
