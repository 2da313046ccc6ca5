/*
 * Turns a layer into stereo samples. Render adds up the unison voices in one buffer through
 * Oscillate, then filters each side, and applies the envelope and tremolo last. Pitch, filters and
 * volume are worked out once per block; pitch and volume move in a straight line in between, while
 * a filter keeps its setting for the block. Phases are counted in cycles from 0 to 1, and a step
 * is the part of a cycle that passes in one frame.
 */
namespace Vantorix.Engine;

/// <summary>Renders one layer at one pitch.</summary>
static class Tone
{
    /// <summary>Frames after which everything that glides, such as pitch and filters, is computed again.</summary>
    const int Block = 32;
    const float CentsPerOctave = 1200;

    public static StereoBuffer Render(Layer layer, float frequency, float gate, uint seed)
    {
        float length = layer.Length(gate);
        StereoBuffer sound = new(StereoBuffer.FramesIn(length));
        // Start phases and noise both come from this generator, so the same seed gives the same
        // sound.
        Random random = new((int)seed);
        for (int voice = 0; voice < layer.Unison; voice++)
        {
            // The voices are spread evenly from -1 to 1, both in pitch and from left to right.
            float spread = layer.Unison == 1 ? 0 : voice * 2f / (layer.Unison - 1) - 1;
            // With three voices and a detune of 10, the voices are at -10, 0 and 10 cents.
            float voiceFrequency = frequency * MathF.Pow(2, spread * layer.Detune / CentsPerOctave);
            float pan = Math.Clamp(layer.Pan + spread * layer.Width, -1, 1);
            // Voices with random phases add up in power, not in amplitude, so four voices get half
            // the gain each.
            float gain = layer.Gain / MathF.Sqrt(layer.Unison);
            // The squares of both gains add up to the square of the whole, so loudness stays even
            // across the pan. In the centre each side gets about 0.71.
            float leftGain = gain * MathF.Sqrt((1 - pan) / 2);
            float rightGain = gain * MathF.Sqrt((1 + pan) / 2);
            // Voices that started in step would reinforce each other at the beginning.
            float phase = layer.Unison == 1 ? 0 : random.NextSingle();
            Oscillate(layer, voiceFrequency, length, sound, leftGain, rightGain, phase, random);
        }
        ApplyFilters(layer, length, sound.Left);
        ApplyFilters(layer, length, sound.Right);
        // Comes after the filters, because the drive in them distorts by level: fading first would
        // change the timbre along with the volume.
        Fade(layer, gate, sound);
        return sound;
    }

    /// <summary>
    /// Adds one voice to the buffer, which already holds the voices before it.
    /// </summary>
    static void Oscillate(
        Layer layer,
        float frequency,
        float length,
        StereoBuffer into,
        float leftGain,
        float rightGain,
        float phase,
        Random random
    )
    {
        float modulator = 0;
        float step = StepAt(0);
        for (int from = 0; from < into.Frames; from += Block)
        {
            int count = Math.Min(Block, into.Frames - from);
            // Looks a full block ahead even if the last block is shorter, so that the slope stays
            // right.
            float nextStep = StepAt((from + Block) / (float)SoundClip.Rate);
            float change = (nextStep - step) / Block;
            // Dividing by Tau turns the index from radians into cycles, the unit of the phase.
            float fmIndex = layer.FmRatio > 0 ? layer.FmIndex.At(from / (float)SoundClip.Rate, length) / MathF.Tau : 0;
            for (int i = from; i < from + count; i++)
            {
                float sample;
                if (layer.Wave == Wave.Noise)
                {
                    sample = random.NextSingle() * 2 - 1;
                }
                else
                {
                    float modulatedPhase = phase;
                    if (fmIndex != 0)
                    {
                        modulatedPhase += MathF.Sin(modulator * MathF.Tau) * fmIndex;
                        // Floor also brings negative phases back into range: -0.25 becomes 0.75.
                        modulatedPhase -= MathF.Floor(modulatedPhase);
                        modulator += step * layer.FmRatio;
                        modulator -= MathF.Floor(modulator);
                    }
                    sample = Sample(layer, modulatedPhase, step);
                    phase += step;
                    phase -= MathF.Floor(phase);
                }
                into.Left[i] += sample * leftGain;
                into.Right[i] += sample * rightGain;
                step += change;
            }
            // Drops the rounding errors that the additions have gathered.
            step = nextStep;
        }

        float StepAt(float time)
        {
            float tune = layer.Tune.At(time, length);
            // The vibrato grows to its full depth, in semitones, over the first quarter of a
            // second.
            if (layer.VibratoRate > 0)
                tune += MathF.Sin(time * layer.VibratoRate * MathF.Tau) * layer.VibratoDepth * Math.Min(1, time * 4);
            // A pitch set in the layer replaces the given frequency, including the voice's
            // detuning.
            float tone = layer.Pitch?.At(time, length) ?? frequency;
            // Twelve semitones double the step. The limit stays below half a cycle per frame, the
            // highest pitch that samples can represent.
            return Math.Min(0.45f, tone * MathF.Pow(2, tune / 12) / SoundClip.Rate);
        }
    }

    /// <summary>
    /// The saw drops where its phase wraps, so the smoothing is subtracted. Noise does not get
    /// here, as Oscillate makes it itself.
    /// </summary>
    static float Sample(Layer layer, float phase, float step) =>
        layer.Wave switch
        {
            Wave.Sine => MathF.Sin(phase * MathF.Tau),
            Wave.Triangle => 1 - 4 * MathF.Abs(phase - 0.5f),
            Wave.Saw => 2 * phase - 1 - Smooth(phase, step),
            _ => Square(layer.Duty, phase, step),
        };

    static float Square(float duty, float phase, float step)
    {
        // A narrow square wave is not centred on zero, so shift it back.
        float level = (phase < duty ? 2 : 0) - 2 * duty;
        // Measures the phase from the falling edge, wrapped into one cycle: with a duty of 0.25, a
        // phase of 0.1 gives 0.85.
        float phaseSinceFall = phase >= duty ? phase - duty : phase - duty + 1;
        return level + Smooth(phase, step) - Smooth(phaseSinceFall, step);
    }

    /// <summary>Rounds off the jumps of a wave (PolyBLEP), which would otherwise cause aliasing.</summary>
    static float Smooth(float phase, float step)
    {
        // Just after a jump from -1 to 1, this starts at -1 and rises to 0; the branch below rises
        // from 0 to 1 just before it. Both sides therefore meet at 0.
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

    /// <summary>
    /// Called once per side, so that each has its own filter state. The lowpass follows the drive,
    /// and so also dampens the overtones that the drive adds.
    /// </summary>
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

        void Run(Slide? cutoff, FilterFunction apply)
        {
            if (cutoff == null)
                return;
            Filter filter = default;
            for (int from = 0; from < samples.Length; from += Block)
            {
                // A constant cutoff is set just once; a gliding one is set anew for each block.
                if (from == 0 || !cutoff.IsConstant)
                    filter.Set(cutoff.At(from / (float)SoundClip.Rate, length), layer.Q);
                int end = Math.Min(samples.Length, from + Block);
                for (int i = from; i < end; i++)
                    samples[i] = apply(ref filter, samples[i]);
            }
        }
    }

    /// <summary>
    /// The filter is passed by reference, so that its state carries over from sample to sample.
    /// </summary>
    delegate float FilterFunction(ref Filter filter, float sample);

    /// <summary>
    /// Multiplies both sides by the same level, which runs in a straight line between block borders
    /// to avoid audible steps.
    /// </summary>
    static void Fade(Layer layer, float gate, StereoBuffer sound)
    {
        float level = LevelAt(0);
        for (int from = 0; from < sound.Frames; from += Block)
        {
            int count = Math.Min(Block, sound.Frames - from);
            float nextLevel = LevelAt((from + Block) / (float)SoundClip.Rate);
            float change = (nextLevel - level) / Block;
            for (int i = from; i < from + count; i++)
            {
                sound.Left[i] *= level;
                sound.Right[i] *= level;
                level += change;
            }
            level = nextLevel;
        }

        float LevelAt(float time)
        {
            float envelope = layer.Envelope(time, gate);
            if (layer.TremoloRate <= 0)
                return envelope;
            // Starts at 0 and peaks at 1 halfway through each cycle, so a depth of 0.5 swings
            // between the full envelope and half of it.
            float tremolo = 0.5f - 0.5f * MathF.Cos(time * layer.TremoloRate * MathF.Tau);
            return envelope * (1 - layer.TremoloDepth * tremolo);
        }
    }
}
