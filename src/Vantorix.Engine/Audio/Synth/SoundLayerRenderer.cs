namespace Vantorix.Engine;

/// <summary>
/// Renders one layer at one pitch: first the wave, several times if it is in unison, then filters and envelope.
/// </summary>
static class SoundLayerRenderer
{
    /// <summary>Frames after which everything that glides, such as pitch and filters, is computed again.</summary>
    const int BlockFrames = 32;
    const float CentsPerOctave = 1200;

    public static StereoBuffer Render(SoundLayer layer, float frequency, float heldSeconds, uint seed)
    {
        float length = layer.GetSecondsUntilSilence(heldSeconds);
        StereoBuffer sound = new(StereoBuffer.SecondsToFrames(length));
        Random random = new((int)seed);
        for (int i = 0; i < layer.UnisonVoiceCount; i++)
        {
            UnisonVoice voice = CreateVoice(layer, i, frequency, random);
            if (layer.Waveform == Waveform.Noise)
                AddNoise(voice, sound, random);
            else
                AddWave(layer, voice, length, sound);
        }
        ApplyFilters(layer, length, sound.Left);
        ApplyFilters(layer, length, sound.Right);
        ApplyEnvelope(layer, heldSeconds, sound);
        return sound;
    }

    /// <summary>One of the waves that a layer plays at the same time.</summary>
    /// <param name="Phase">Where it begins within one wave, from 0 to 1.</param>
    readonly record struct UnisonVoice(float Frequency, float LeftGain, float RightGain, float Phase);

    static UnisonVoice CreateVoice(SoundLayer layer, int index, float frequency, Random random)
    {
        // The voices are spread evenly from -1 to 1, both in pitch and from left to right.
        bool isOnlyOne = layer.UnisonVoiceCount == 1;
        float spread = isOnlyOne ? 0 : index * 2f / (layer.UnisonVoiceCount - 1) - 1;
        float pan = Math.Clamp(layer.Pan + spread * layer.StereoWidth, -1, 1);
        float gain = layer.Gain / MathF.Sqrt(layer.UnisonVoiceCount);
        return new UnisonVoice(
            Frequency: frequency * MathF.Pow(2, spread * layer.DetuneCents / CentsPerOctave),
            LeftGain: gain * MathF.Sqrt((1 - pan) / 2),
            RightGain: gain * MathF.Sqrt((1 + pan) / 2),
            Phase: isOnlyOne ? 0 : random.NextSingle()
        );
    }

    static void AddNoise(UnisonVoice voice, StereoBuffer target, Random random)
    {
        for (int i = 0; i < target.FrameCount; i++)
        {
            float sample = random.NextSingle() * 2 - 1;
            target.Left[i] += sample * voice.LeftGain;
            target.Right[i] += sample * voice.RightGain;
        }
    }

    /// <summary>
    /// Adds one wave. A phase is a position within the wave: it goes from 0 to 1 and then begins again. A step is how
    /// far the phase advances in one frame. A second wave, the modulator, can shift the phase back and forth (FM).
    /// </summary>
    static void AddWave(SoundLayer layer, UnisonVoice voice, float length, StereoBuffer target)
    {
        float phase = voice.Phase;
        float modulatorPhase = 0;
        float step = GetStep(layer, voice, seconds: 0, length);
        for (int from = 0; from < target.FrameCount; from += BlockFrames)
        {
            int end = Math.Min(target.FrameCount, from + BlockFrames);
            // Within a block, the step changes evenly.
            float nextStep = GetStep(layer, voice, ToSeconds(from + BlockFrames), length);
            float change = (nextStep - step) / BlockFrames;
            bool hasModulator = layer.ModulationRatio > 0;
            float maxShift = hasModulator ? layer.ModulationDepth.Evaluate(ToSeconds(from), length) / MathF.Tau : 0;
            for (int i = from; i < end; i++)
            {
                float shiftedPhase = phase;
                if (maxShift != 0)
                {
                    shiftedPhase = Wrap(phase + MathF.Sin(modulatorPhase * MathF.Tau) * maxShift);
                    modulatorPhase = Wrap(modulatorPhase + step * layer.ModulationRatio);
                }
                float sample = SampleWaveform(layer, shiftedPhase, step);
                phase = Wrap(phase + step);
                target.Left[i] += sample * voice.LeftGain;
                target.Right[i] += sample * voice.RightGain;
                step += change;
            }
            step = nextStep;
        }
    }

    static float ToSeconds(int frames) => frames / (float)SoundClip.SampleRate;

    /// <summary>Brings a phase back to the range from 0 to 1.</summary>
    static float Wrap(float phase) => phase - MathF.Floor(phase);

    /// <summary>Returns how far the phase of a wave advances in one frame, which follows from its pitch.</summary>
    static float GetStep(SoundLayer layer, UnisonVoice voice, float seconds, float length)
    {
        // A higher tone could not be told from a lower one.
        const float MaxStep = 0.45f;
        float semitones = layer.TuneSemitones.Evaluate(seconds, length);
        if (layer.VibratoRate > 0)
        {
            // The vibrato sets in within a quarter of a second.
            float strength = Math.Min(1, seconds * 4);
            semitones += MathF.Sin(seconds * layer.VibratoRate * MathF.Tau) * layer.VibratoDepth * strength;
        }
        float tone = layer.Pitch?.Evaluate(seconds, length) ?? voice.Frequency;
        return Math.Min(MaxStep, tone * MathF.Pow(2, semitones / 12) / SoundClip.SampleRate);
    }

    static float SampleWaveform(SoundLayer layer, float phase, float step) =>
        layer.Waveform switch
        {
            Waveform.Sine => MathF.Sin(phase * MathF.Tau),
            Waveform.Triangle => 1 - 4 * MathF.Abs(phase - 0.5f),
            Waveform.Saw => 2 * phase - 1 - CalculateJumpCorrection(phase, step),
            _ => SampleSquare(layer.PulseWidth, phase, step),
        };

    static float SampleSquare(float pulseWidth, float phase, float step)
    {
        // A narrow square wave is not centred on zero, so shift it back.
        float level = (phase < pulseWidth ? 2 : 0) - 2 * pulseWidth;
        float phaseSinceFall = phase >= pulseWidth ? phase - pulseWidth : phase - pulseWidth + 1;
        return level + CalculateJumpCorrection(phase, step) - CalculateJumpCorrection(phaseSinceFall, step);
    }

    /// <summary>
    /// Returns the correction for a wave that jumps from -1 to 1 at phase 0. It turns the last step before the jump and
    /// the first one after it into a smooth curve through 0 (PolyBLEP), because the jump itself would sound harsh. A
    /// wave that jumps down needs the opposite.
    /// </summary>
    static float CalculateJumpCorrection(float phase, float step)
    {
        if (phase < step)
        {
            float framesSinceJump = phase / step;
            // This is -(1 - framesSinceJump)².
            return framesSinceJump + framesSinceJump - framesSinceJump * framesSinceJump - 1;
        }
        if (phase > 1 - step)
        {
            // Negative before the jump.
            float framesSinceJump = (phase - 1) / step;
            // This is (1 + framesSinceJump)².
            return framesSinceJump * framesSinceJump + framesSinceJump + framesSinceJump + 1;
        }
        return 0;
    }

    static void ApplyFilters(SoundLayer layer, float length, float[] samples)
    {
        Run(layer.Highpass, static (ref FrequencyFilter f, float s) => f.ApplyHighPass(s));
        Run(layer.Bandpass, static (ref FrequencyFilter f, float s) => f.ApplyBandPass(s));
        if (layer.Distortion > 0)
        {
            float push = 1 + layer.Distortion;
            for (int i = 0; i < samples.Length; i++)
                samples[i] = MathF.Tanh(samples[i] * push);
        }
        Run(layer.Lowpass, static (ref FrequencyFilter f, float s) => f.ApplyLowPass(s));

        void Run(GlidingValue? cutoff, FilterFunction apply)
        {
            if (cutoff == null)
                return;
            FrequencyFilter filter = default;
            for (int from = 0; from < samples.Length; from += BlockFrames)
            {
                if (from == 0 || !cutoff.IsConstant)
                    filter.SetCutoff(cutoff.Evaluate(ToSeconds(from), length), layer.Resonance);
                int end = Math.Min(samples.Length, from + BlockFrames);
                for (int i = from; i < end; i++)
                    samples[i] = apply(ref filter, samples[i]);
            }
        }
    }

    delegate float FilterFunction(ref FrequencyFilter filter, float sample);

    static void ApplyEnvelope(SoundLayer layer, float heldSeconds, StereoBuffer sound)
    {
        float level = GetLevelAt(0);
        for (int from = 0; from < sound.FrameCount; from += BlockFrames)
        {
            int end = Math.Min(sound.FrameCount, from + BlockFrames);
            float nextLevel = GetLevelAt(ToSeconds(from + BlockFrames));
            float change = (nextLevel - level) / BlockFrames;
            for (int i = from; i < end; i++)
            {
                sound.Left[i] *= level;
                sound.Right[i] *= level;
                level += change;
            }
            level = nextLevel;
        }

        float GetLevelAt(float time)
        {
            float envelope = layer.GetVolume(time, heldSeconds);
            if (layer.TremoloRate <= 0)
                return envelope;
            float tremolo = 0.5f - 0.5f * MathF.Cos(time * layer.TremoloRate * MathF.Tau);
            return envelope * (1 - layer.TremoloDepth * tremolo);
        }
    }
}
