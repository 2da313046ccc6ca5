/*
 * Adds delayed sound to a target buffer without removing what is already there. Both effects keep
 * their past in ring buffers, where a slot is read just before it is overwritten, so the buffer's
 * length is the delay. A source shorter than the target counts as silence after its end, which
 * lets the effect ring on.
 */
namespace Vantorix.Engine;

/// <summary>Echo and reverb effects.</summary>
static class Room
{
    /// <summary>Adds repeats that alternate between left and right and get duller.</summary>
    public static void Echo(StereoBuffer sound, StereoBuffer into, float seconds, float feedback, float gain)
    {
        int delay = StereoBuffer.FramesIn(seconds);
        float[] left = new float[delay];
        float[] right = new float[delay];
        float dullLeft = 0;
        float dullRight = 0;
        for (int i = 0, at = 0; i < into.Frames; i++, at = at + 1 == delay ? 0 : at + 1)
        {
            float fromLeft = left[at];
            float fromRight = right[at];
            // The sides are crossed here, which makes the repeats alternate. The smoothing dulls
            // each one further.
            dullLeft += (fromRight - dullLeft) * 0.55f;
            dullRight += (fromLeft - dullRight) * 0.55f;
            float dryLeft = i < sound.Frames ? sound.Left[i] : 0;
            float dryRight = i < sound.Frames ? sound.Right[i] : 0;
            // Only the left line gets the dry sound, mixed to mono, so the first repeat is on the
            // left after one delay and the second on the right after two. Feedback first acts on
            // the second.
            left[at] = (dryLeft + dryRight) * 0.5f + dullLeft * feedback;
            right[at] = dullRight * feedback;
            into.Left[i] += fromLeft * gain;
            into.Right[i] += fromRight * gain;
        }
    }

    /// <summary>
    /// The lengths share no common factor, so the repeats of different lines rarely coincide.
    /// </summary>
    static readonly int[] DelayFrames = [1427, 1637, 1901, 2131, 2393, 2687, 2971, 3299];

    /// <summary>
    /// Imitates a hall with eight delay lines that feed into each other. <paramref name="seconds"/> is the time until
    /// the sound has fallen to a thousandth.
    /// </summary>
    public static void Reverb(StereoBuffer sound, StereoBuffer into, float seconds, float gain)
    {
        float[][] ways = [.. DelayFrames.Select(static w => new float[w])];
        int[] at = new int[DelayFrames.Length];
        float[] dull = new float[DelayFrames.Length];
        // Loss for one trip through a line. If a trip takes half of the given time, it keeps
        // 0.001^0.5, about 0.032, and two trips reach 0.001. Long and short lines therefore fade
        // equally fast.
        float[] keep = [.. DelayFrames.Select(w => MathF.Pow(0.001f, w / (seconds * SoundClip.Rate)))];
        for (int i = 0; i < into.Frames; i++)
        {
            float dryLeft = i < sound.Frames ? sound.Left[i] : 0;
            float dryRight = i < sound.Frames ? sound.Right[i] : 0;
            float sum = 0;
            float left = 0;
            float right = 0;
            for (int w = 0; w < ways.Length; w++)
            {
                dull[w] += (ways[w][at[w]] * keep[w] - dull[w]) * 0.6f;
                sum += dull[w];
                if ((w & 1) == 0)
                    left += dull[w];
                else
                    right += dull[w];
            }
            // Subtracting a quarter of the sum from each of the eight lines mixes them without
            // changing their total energy: a lone 1 becomes 0.75 and seven times -0.25, whose
            // squares add up to 1.
            sum *= 2f / ways.Length;
            for (int w = 0; w < ways.Length; w++)
            {
                ways[w][at[w]] = ((w & 1) == 0 ? dryLeft : dryRight) + dull[w] - sum;
                at[w] = at[w] + 1 == ways[w].Length ? 0 : at[w] + 1;
            }
            into.Left[i] += left * gain * 0.35f;
            into.Right[i] += right * gain * 0.35f;
        }
    }
}
