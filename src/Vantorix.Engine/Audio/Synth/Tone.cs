namespace Vantorix.Engine;

/// <summary>Renders one layer at one pitch.</summary>
static class Tone
{
    /// <summary>Frames after which everything that glides, such as pitch and filters, is computed again.</summary>
    const int Block = 32;

    public static StereoBuffer Render(Layer layer, float frequency, float gate, uint seed)
    {
        float length = layer.Length(gate);
        StereoBuffer sound = new(StereoBuffer.FramesIn(length));
        Random chance = new((int)seed);
        for (int voice = 0; voice < layer.Unison; voice++)
        {
            float place = layer.Unison == 1 ? 0 : voice * 2f / (layer.Unison - 1) - 1;
            float pan = Math.Clamp(layer.Pan + place * layer.Width, -1, 1);
            float gain = layer.Gain / MathF.Sqrt(layer.Unison);
            Oscillate(
                layer,
                frequency * MathF.Pow(2, place * layer.Detune / 1200),
                gate,
                length,
                sound,
                gain * MathF.Sqrt((1 - pan) / 2),
                gain * MathF.Sqrt((1 + pan) / 2),
                layer.Unison == 1 ? 0 : chance.NextSingle(),
                chance
            );
        }
        ApplyFilters(layer, length, sound.Left);
        ApplyFilters(layer, length, sound.Right);
        Fade(layer, gate, sound);
        return sound;
    }

    static void Oscillate(
        Layer layer,
        float frequency,
        float gate,
        float length,
        StereoBuffer into,
        float left,
        float right,
        float phase,
        Random chance
    )
    {
        float modulator = 0;
        float step = StepAt(0);
        for (int from = 0; from < into.Frames; from += Block)
        {
            int count = Math.Min(Block, into.Frames - from);
            float stepAfter = StepAt((from + Block) / (float)SoundClip.Rate);
            float change = (stepAfter - step) / Block;
            float index = layer.FmRatio > 0 ? layer.FmIndex.At(from / (float)SoundClip.Rate, length) / MathF.Tau : 0;
            for (int i = from; i < from + count; i++)
            {
                float sample;
                if (layer.Wave == Wave.Noise)
                {
                    sample = chance.NextSingle() * 2 - 1;
                }
                else
                {
                    float at = phase;
                    if (index != 0)
                    {
                        at += MathF.Sin(modulator * MathF.Tau) * index;
                        at -= MathF.Floor(at);
                        modulator += step * layer.FmRatio;
                        modulator -= MathF.Floor(modulator);
                    }
                    sample = Sample(layer, at, step);
                    phase += step;
                    phase -= MathF.Floor(phase);
                }
                into.Left[i] += sample * left;
                into.Right[i] += sample * right;
                step += change;
            }
            step = stepAfter;
        }

        float StepAt(float time)
        {
            float tune = layer.Tune.At(time, length);
            if (layer.VibratoRate > 0)
                tune += MathF.Sin(time * layer.VibratoRate * MathF.Tau) * layer.VibratoDepth * Math.Min(1, time * 4);
            float tone = layer.Pitch?.At(time, length) ?? frequency;
            return Math.Min(0.45f, tone * MathF.Pow(2, tune / 12) / SoundClip.Rate);
        }
    }

    static float Sample(Layer layer, float phase, float step) =>
        layer.Wave switch
        {
            Wave.Sine => MathF.Sin(phase * MathF.Tau),
            Wave.Triangle => 1 - 4 * MathF.Abs(phase - 0.5f),
            Wave.Saw => 2 * phase - 1 - Smooth(phase, step),
            // A narrow square wave is not centred on zero, so shift it back.
            _ => (phase < layer.Duty ? 2 : 0)
                - 2 * layer.Duty
                + Smooth(phase, step)
                - Smooth(phase >= layer.Duty ? phase - layer.Duty : phase - layer.Duty + 1, step),
        };

    /// <summary>Rounds off the jumps of a wave (PolyBLEP), which would otherwise cause aliasing.</summary>
    static float Smooth(float phase, float step)
    {
        if (phase < step)
        {
            float t = phase / step;
            return t + t - t * t - 1;
        }
        if (phase > 1 - step)
        {
            float t = (phase - 1) / step;
            return t * t + t + t + 1;
        }
        return 0;
    }

    static void ApplyFilters(Layer layer, float length, float[] samples)
    {
        Run(layer.Highpass, static (ref Filter f, float s) => f.HighPass(s));
        Run(layer.Bandpass, static (ref Filter f, float s) => f.BandPass(s));
        if (layer.Drive > 0)
        {
            float push = 1 + layer.Drive;
            for (int i = 0; i < samples.Length; i++)
                samples[i] = MathF.Tanh(samples[i] * push);
        }
        Run(layer.Lowpass, static (ref Filter f, float s) => f.LowPass(s));

        void Run(Slide? corner, Pass pass)
        {
            if (corner == null)
                return;
            Filter filter = default;
            for (int from = 0; from < samples.Length; from += Block)
            {
                if (from == 0 || !corner.IsConstant)
                    filter.Set(corner.At(from / (float)SoundClip.Rate, length), layer.Q);
                int end = Math.Min(samples.Length, from + Block);
                for (int i = from; i < end; i++)
                    samples[i] = pass(ref filter, samples[i]);
            }
        }
    }

    delegate float Pass(ref Filter filter, float sample);

    static void Fade(Layer layer, float gate, StereoBuffer sound)
    {
        float level = LevelAt(0);
        for (int from = 0; from < sound.Frames; from += Block)
        {
            int count = Math.Min(Block, sound.Frames - from);
            float after = LevelAt((from + Block) / (float)SoundClip.Rate);
            float change = (after - level) / Block;
            for (int i = from; i < from + count; i++)
            {
                sound.Left[i] *= level;
                sound.Right[i] *= level;
                level += change;
            }
            level = after;
        }

        float LevelAt(float time)
        {
            float level = layer.Envelope(time, gate);
            return layer.TremoloRate > 0
                ? level * (1 - layer.TremoloDepth * (0.5f - 0.5f * MathF.Cos(time * layer.TremoloRate * MathF.Tau)))
                : level;
        }
    }
}
