/*
 * Filters a signal one sample per call, using factors that Set must supply first. Each output
 * method advances the same state, so pass a sample to just one of them.
 */
namespace Vantorix.Engine;

/// <summary>
/// A state variable filter: low-pass, high-pass or band-pass. Its cutoff frequency may change while it runs.
/// </summary>
struct Filter
{
    float a1;
    float a2;
    float a3;
    float k;
    float low;
    float band;

    public void Set(float cutoff, float q)
    {
        // The clamp keeps tan below its pole at half the rate; at 0.45, g is about 6.3.
        float g = MathF.Tan(MathF.PI * Math.Clamp(cutoff, 15, SoundClip.Rate * 0.45f) / SoundClip.Rate);
        k = 1 / q;
        a1 = 1 / (1 + g * (g + k));
        a2 = g * a1;
        a3 = g * a2;
    }

    void Step(float input, out float lowpass, out float bandpass)
    {
        float v3 = input - low;
        bandpass = a1 * band + a2 * v3;
        lowpass = low + a2 * band + a3 * v3;
        // The output is the mean of old and new state, so the new state is twice the output minus
        // the old.
        band = 2 * bandpass - band;
        low = 2 * lowpass - low;
    }

    public float LowPass(float input)
    {
        Step(input, out float lowpass, out _);
        return lowpass;
    }

    public float BandPass(float input)
    {
        Step(input, out _, out float bandpass);
        // Multiplying by k keeps the gain at the cutoff at 1 for any q.
        return bandpass * k;
    }

    public float HighPass(float input)
    {
        Step(input, out float lowpass, out float bandpass);
        return input - k * bandpass - lowpass;
    }
}
