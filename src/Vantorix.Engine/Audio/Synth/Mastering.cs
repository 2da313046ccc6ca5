namespace Vantorix.Engine;

/// <summary>Brings a finished sound to a given loudness without clipping.</summary>
public static class Mastering
{
    const float MaxPeak = 0.92f;

    /// <summary>Frames that the limiter looks at together.</summary>
    const int BlockFrames = 64;

    /// <summary>Quieter parts do not count towards the loudness. As power, relative to full scale.</summary>
    const double NearSilence = 1e-7;

    /// <summary>Power that stands for complete silence, whose logarithm would be infinite.</summary>
    const double Silence = 1e-12;

    /// <summary>Returns the perceived loudness of a whole sound, in decibels relative to full scale.</summary>
    public static float MeasureLoudness(StereoBuffer sound)
    {
        List<double> powers = MeasurePowers(sound);
        // Quiet passages do not make the sound seem quieter, so leave out all that is far below the average.
        double average = CalculateAverageAbove(NearSilence, powers);
        return ToDecibels(CalculateAverageAbove(average / 10, powers));
    }

    static double CalculateAverageAbove(double threshold, List<double> powers) =>
        powers.Where(power => power > threshold).DefaultIfEmpty(Silence).Average();

    /// <summary>Returns the loudness of the loudest 0.4 s, which is what counts for a short effect.</summary>
    public static float MeasurePeakLoudness(StereoBuffer sound) => ToDecibels(MeasurePowers(sound).Max());

    static float ToDecibels(double power)
    {
        // Given by the standard for measuring loudness (ITU-R BS.1770).
        const double Offset = -0.691;
        return (float)(Offset + 10 * Math.Log10(Math.Max(power, Silence)));
    }

    /// <summary>Returns the power of each 0.4 s of a sound. They overlap: the next one begins 0.1 s later.</summary>
    static List<double> MeasurePowers(StereoBuffer sound)
    {
        int windowFrames = StereoBuffer.SecondsToFrames(0.4f);
        int quarterFrames = windowFrames / 4;
        // Silence is added at the end, so that a window can begin with the last quarter of the sound.
        double[] quarters = new double[sound.FrameCount / quarterFrames + 4];
        AddWeightedPower(sound.Left, quarters, quarterFrames);
        AddWeightedPower(sound.Right, quarters, quarterFrames);
        List<double> powers = [];
        for (int i = 0; i + 4 <= quarters.Length; i++)
            powers.Add((quarters[i] + quarters[i + 1] + quarters[i + 2] + quarters[i + 3]) / windowFrames);
        return powers;
    }

    /// <summary>
    /// Adds the power of each sample to its quarter. Imitates human hearing, which is more sensitive to high
    /// frequencies, with a low cut and a high shelf.
    /// </summary>
    static void AddWeightedPower(float[] samples, double[] quarters, int quarterFrames)
    {
        const float LowCutFrequency = 38;
        const float HighShelfFrequency = 1500;
        const float HighShelfGain = 0.585f;
        FrequencyFilter lowCut = default;
        FrequencyFilter highs = default;
        lowCut.SetCutoff(LowCutFrequency, resonance: 0.5f);
        highs.SetCutoff(HighShelfFrequency, resonance: 0.7f);
        for (int i = 0; i < samples.Length; i++)
        {
            float heard = lowCut.ApplyHighPass(samples[i]);
            heard += highs.ApplyHighPass(heard) * HighShelfGain;
            quarters[i / quarterFrames] += heard * heard;
        }
    }

    /// <summary>Brings a sound to a loudness.</summary>
    /// <param name="measureAll">
    /// Whether the loudness is that of the whole sound. Otherwise it is that of its loudest moment.
    /// </param>
    public static void Normalise(StereoBuffer sound, float decibels, bool measureAll)
    {
        float loudness = measureAll ? MeasureLoudness(sound) : MeasurePeakLoudness(sound);
        sound.Scale(MathF.Pow(10, (decibels - loudness) / 20));
        LimitPeaks(sound);
        if (!measureAll)
            return;
        // Make up once for what the limiter took away, by 2 decibels at most.
        sound.Scale(MathF.Pow(10, Math.Clamp(decibels - MeasureLoudness(sound), 0, 2) / 20));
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
        float[] neededGains = CalculateNeededGains(sound);
        if (neededGains.Min() >= 1)
            return;
        // Keep the volume low around each peak, then smooth the steps before and after it.
        float[] lowestGains = FindLowestAround(neededGains, Reach);
        float[] gains = CalculateAverageAround(lowestGains, Reach);
        for (int i = 0; i < sound.FrameCount; i++)
        {
            // Each block has its gain in its middle. Between two middles the gain glides from one to the other.
            float position = (float)i / BlockFrames - 0.5f;
            int block = (int)MathF.Floor(position);
            float before = gains[Wrap(block, gains.Length)];
            float after = gains[Wrap(block + 1, gains.Length)];
            float gain = before + (after - before) * (position - block);
            sound.Left[i] *= gain;
            sound.Right[i] *= gain;
        }
    }

    /// <summary>Returns for each block the volume at which its peak is not too loud.</summary>
    static float[] CalculateNeededGains(StereoBuffer sound)
    {
        float[] gains = new float[(sound.FrameCount + BlockFrames - 1) / BlockFrames];
        for (int block = 0; block < gains.Length; block++)
        {
            int end = Math.Min(sound.FrameCount, (block + 1) * BlockFrames);
            float peak = 0;
            for (int i = block * BlockFrames; i < end; i++)
                peak = Math.Max(peak, Math.Max(MathF.Abs(sound.Left[i]), MathF.Abs(sound.Right[i])));
            gains[block] = peak > MaxPeak ? MaxPeak / peak : 1;
        }
        return gains;
    }

    /// <summary>Returns for each value the lowest one within reach.</summary>
    static float[] FindLowestAround(float[] values, int reach)
    {
        float[] results = new float[values.Length];
        for (int i = 0; i < values.Length; i++)
        {
            float lowest = 1;
            for (int offset = -reach; offset <= reach; offset++)
                lowest = Math.Min(lowest, values[Wrap(i + offset, values.Length)]);
            results[i] = lowest;
        }
        return results;
    }

    /// <summary>Returns for each value the average of those within reach.</summary>
    static float[] CalculateAverageAround(float[] values, int reach)
    {
        float[] results = new float[values.Length];
        for (int i = 0; i < values.Length; i++)
        {
            float sum = 0;
            for (int offset = -reach; offset <= reach; offset++)
                sum += values[Wrap(i + offset, values.Length)];
            results[i] = sum * (1f / (2 * reach + 1));
        }
        return results;
    }

    /// <summary>Continues at the other end of a list where an index is beyond one.</summary>
    static int Wrap(int index, int length) => (index % length + length) % length;
}
