namespace Vantorix.Engine;

/// <summary>Brings a finished sound to a given loudness without clipping.</summary>
public static class Mastering
{
    const float MaxPeak = 0.92f;
    const int BlockFrames = 64;

    /// <summary>Quieter parts do not count towards the loudness. As power, relative to full scale.</summary>
    const double NearSilence = 1e-7;

    /// <summary>Power that stands for complete silence, whose logarithm would be infinite.</summary>
    const double Silence = 1e-12;

    /// <summary>
    /// Returns the perceived loudness in decibels relative to full scale: the mean of everything that is not near
    /// silence.
    /// </summary>
    public static float Loudness(StereoBuffer sound) =>
        Measure(
            sound,
            static blocks =>
            {
                double average = blocks.Where(static b => b > NearSilence).DefaultIfEmpty(Silence).Average();
                return blocks.Where(b => b > average / 10).DefaultIfEmpty(Silence).Average();
            }
        );

    /// <summary>Returns the loudness of the loudest 0.4 s, which is what counts for a short effect.</summary>
    public static float PeakLoudness(StereoBuffer sound) => Measure(sound, static blocks => blocks.Max());

    static float Measure(StereoBuffer sound, Func<List<double>, double> choose)
    {
        int window = StereoBuffer.FramesIn(0.4f);
        int hop = window / 4;
        double[] power = new double[sound.FrameCount / hop + 4];
        AddWeightedPower(sound.Left, power, hop);
        AddWeightedPower(sound.Right, power, hop);
        List<double> blocks = [];
        for (int i = 0; i + 4 <= power.Length; i++)
            blocks.Add((power[i] + power[i + 1] + power[i + 2] + power[i + 3]) / window);
        return (float)(-0.691 + 10 * Math.Log10(Math.Max(choose(blocks), Silence)));
    }

    /// <summary>
    /// Imitates human hearing, which is more sensitive to high frequencies, with a high shelf and a low cut.
    /// </summary>
    static void AddWeightedPower(float[] samples, double[] power, int hop)
    {
        FrequencyFilter lowCut = default;
        FrequencyFilter highs = default;
        lowCut.SetCutoff(38, 0.5f);
        highs.SetCutoff(1500, 0.7f);
        for (int i = 0; i < samples.Length; i++)
        {
            float heard = lowCut.HighPass(samples[i]);
            heard += highs.HighPass(heard) * 0.585f;
            power[i / hop] += heard * heard;
        }
    }

    public static void Normalise(StereoBuffer sound, float decibels, bool measureAll)
    {
        float loudness = measureAll ? Loudness(sound) : PeakLoudness(sound);
        sound.Scale(MathF.Pow(10, (decibels - loudness) / 20));
        LimitPeaks(sound);
        if (!measureAll)
            return;
        // Make up once for what the limiter took away.
        sound.Scale(MathF.Pow(10, Math.Clamp(decibels - Loudness(sound), 0, 2) / 20));
        LimitPeaks(sound);
    }

    /// <summary>
    /// Lowers the volume ahead of each peak and raises it again afterwards. Wraps around the end, so that loops stay
    /// smooth.
    /// </summary>
    static void LimitPeaks(StereoBuffer sound)
    {
        // Blocks before and after a peak in which the volume changes.
        const int Reach = 12;
        int blocks = (sound.FrameCount + BlockFrames - 1) / BlockFrames;
        float[] neededGains = new float[blocks];
        for (int b = 0; b < blocks; b++)
        {
            float peak = 0;
            for (int i = b * BlockFrames; i < Math.Min(sound.FrameCount, (b + 1) * BlockFrames); i++)
                peak = Math.Max(peak, Math.Max(MathF.Abs(sound.Left[i]), MathF.Abs(sound.Right[i])));
            neededGains[b] = peak > MaxPeak ? MaxPeak / peak : 1;
        }
        if (neededGains.Min() >= 1)
            return;
        float[] lowest = SlidingWindow(neededGains, Reach, static (a, b) => Math.Min(a, b), 1, 1);
        float[] gains = SlidingWindow(lowest, Reach, static (a, b) => a + b, 0, 1f / (2 * Reach + 1));
        for (int i = 0; i < sound.FrameCount; i++)
        {
            float position = (float)i / BlockFrames - 0.5f;
            int b = (int)MathF.Floor(position);
            float a = gains[(b + blocks) % blocks];
            float c = gains[(b + 1) % blocks];
            float gain = a + (c - a) * (position - b);
            sound.Left[i] *= gain;
            sound.Right[i] *= gain;
        }
    }

    static float[] SlidingWindow(float[] values, int reach, Func<float, float, float> combine, float start, float scale)
    {
        float[] results = new float[values.Length];
        for (int i = 0; i < values.Length; i++)
        {
            float result = start;
            for (int offset = -reach; offset <= reach; offset++)
                result = combine(result, values[(i + offset + values.Length * reach) % values.Length]);
            results[i] = result * scale;
        }
        return results;
    }
}
