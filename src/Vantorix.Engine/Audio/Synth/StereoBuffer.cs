namespace Vantorix.Engine;

/// <summary>The samples of a sound while it is rendered.</summary>
public sealed class StereoBuffer(int frames)
{
    public readonly float[] Left = new float[frames];
    public readonly float[] Right = new float[frames];

    public int FrameCount => Left.Length;

    public static int SecondsToFrames(float seconds) => Math.Max(1, (int)(seconds * SoundClip.SampleRate));

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
    }

    /// <summary>Adds a sound from the given frame on. What would be beyond the end is left out.</summary>
    public void Add(StereoBuffer other, int start = 0, float gain = 1)
    {
        int count = Math.Min(other.FrameCount, FrameCount - start);
        for (int i = 0; i < count; i++)
        {
            Left[start + i] += other.Left[i] * gain;
            Right[start + i] += other.Right[i] * gain;
        }
    }

    public void Scale(float factor)
    {
        for (int i = 0; i < FrameCount; i++)
        {
            Left[i] *= factor;
            Right[i] *= factor;
        }
    }

    /// <summary>
    /// Returns a loop of the given length whose end rings on into its beginning instead of being cut off.
    /// </summary>
    public StereoBuffer LoopWithTail(int length)
    {
        StereoBuffer loop = new(length);
        for (int i = 0; i < FrameCount; i++)
        {
            loop.Left[i % length] += Left[i];
            loop.Right[i % length] += Right[i];
        }
        return loop;
    }

    /// <summary>
    /// Cuts a steady sound to <paramref name="length"/> frames and blends the rest over its beginning, so that it
    /// repeats without a seam.
    /// </summary>
    public StereoBuffer CrossfadeLoop(int length, int overlap)
    {
        StereoBuffer loop = new(length);
        loop.Add(this);
        for (int i = 0; i < Math.Min(overlap, FrameCount - length); i++)
        {
            float t = (float)i / overlap;
            float fadeIn = MathF.Sqrt(t);
            float fadeOut = MathF.Sqrt(1 - t);
            loop.Left[i] = Left[i] * fadeIn + Left[i + length] * fadeOut;
            loop.Right[i] = Right[i] * fadeIn + Right[i + length] * fadeOut;
        }
        return loop;
    }

    /// <summary>Returns interleaved left and right samples.</summary>
    public short[] ToSamples()
    {
        short[] samples = new short[FrameCount * 2];
        for (int i = 0; i < FrameCount; i++)
        {
            samples[i * 2] = (short)(Math.Clamp(Left[i], -1, 1) * short.MaxValue);
            samples[i * 2 + 1] = (short)(Math.Clamp(Right[i], -1, 1) * short.MaxValue);
        }
        return samples;
    }
}
