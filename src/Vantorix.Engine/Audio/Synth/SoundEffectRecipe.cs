namespace Vantorix.Engine;

/// <summary>
/// A short sound: layers, echo, reverb and loudness. data/Sounds/README.md describes the lines of its file.
/// </summary>
sealed class SoundEffectRecipe(string name) : ISoundRecipe
{
    /// <summary>Silence after the last layer, so that its end is not cut off.</summary>
    const float TailSeconds = 0.02f;

    /// <summary>Share of the reverb's length after which it is too quiet to be heard.</summary>
    const float AudibleReverbShare = 0.7f;

    /// <summary>Frequency of layers without a melody. Most of them set a pitch of their own.</summary>
    const float DefaultFrequency = 440;

    /// <summary>A setting of the whole sound.</summary>
    /// <param name="ValueCount">How many numbers follow its word in the file.</param>
    sealed record Setting(int ValueCount, Action<SoundEffectRecipe, float[]> Apply);

    /// <summary>The settings by their words in the file.</summary>
    static readonly Dictionary<string, Setting> Settings = new()
    {
        ["level"] = new(1, static (sound, v) => sound.loudnessDecibels = v[0]),
        ["echo"] = new(3, static (sound, v) => sound.echo = (v[0], v[1], v[2])),
        ["reverb"] = new(2, static (sound, v) => sound.reverb = (v[0], v[1])),
        ["loop"] = new(1, static (sound, v) => sound.crossfadeSeconds = v[0]),
        ["vary"] = new(1, static (sound, v) => sound.MixSettings = sound.MixSettings with { MaxPitchVariation = v[0] }),
        ["gap"] = new(1, static (sound, v) => sound.MixSettings = sound.MixSettings with { MinGapSeconds = v[0] }),
        ["duck"] = new(
            1,
            static (sound, v) => sound.MixSettings = sound.MixSettings with { MusicReductionDecibels = v[0] }
        ),
    };

    readonly List<SoundLayer> layers = [];

    /// <summary>The name and all lines of the file, which identify the sound.</summary>
    readonly List<string> lines = [name];
    float loudnessDecibels = -20;
    (float Seconds, float Feedback, float Gain)? echo;
    (float Seconds, float Gain)? reverb;

    /// <summary>How much of a loop's end is blended with its beginning. 0 for a sound that is no loop.</summary>
    float crossfadeSeconds;

    public MixSettings MixSettings { get; private set; }

    public float Seconds =>
        crossfadeSeconds > 0 ? Math.Max(crossfadeSeconds, RenderedSeconds - crossfadeSeconds) : RenderedSeconds;

    /// <summary>The length before the end of a loop is blended with its beginning.</summary>
    float RenderedSeconds
    {
        get
        {
            // A loop ends before its layers begin to fade.
            if (crossfadeSeconds > 0 && layers.Count > 0)
                return layers.Min(static l => l.Attack + l.Hold);
            float echoSeconds = echo != null ? echo.Value.Seconds * CountRepeats(echo.Value.Feedback) : 0;
            float reverbSeconds = reverb != null ? reverb.Value.Seconds * AudibleReverbShare : 0;
            return SecondsWithoutEffects + TailSeconds + echoSeconds + reverbSeconds;
        }
    }

    public string Text => string.Join('\n', lines);

    float SecondsWithoutEffects =>
        layers.Count == 0
            ? 0
            : layers.Max(static l => l.StartTimes.Max() + l.GetSecondsUntilSilence(l.DefaultNoteSeconds));

    /// <summary>Returns the number of repeats until an echo has faded to 2 % of its loudness.</summary>
    static float CountRepeats(float feedback) => 1 + MathF.Log(0.02f) / MathF.Log(Math.Clamp(feedback, 0.05f, 0.85f));

    /// <summary>Reads the next line of the file: a layer, or a setting of the whole sound.</summary>
    public void Read(string[] words, SoundLineReader reader)
    {
        lines.Add(string.Join(' ', words));
        if (reader.ReadLayer(words) is { } layer)
        {
            layers.Add(layer);
            return;
        }
        if (!Settings.TryGetValue(words[0], out Setting? setting))
            reader.ReportError(
                $"unknown word \"{words[0]}\"; expected a wave ({string.Join(", ", SoundLayerKeywords.Waveforms.Keys)}), level, echo, reverb, loop, vary, gap or duck"
            );
        else if (reader.TryReadNumbers(words, setting.ValueCount, out float[] numbers))
            setting.Apply(this, numbers);
    }

    public StereoBuffer Render()
    {
        StereoBuffer sound = RenderLayers();
        // The effects must not repeat each other, so both are made from a copy without effects.
        StereoBuffer dry = new(sound.FrameCount);
        dry.Add(sound);
        if (echo != null)
            EchoEffects.AddEcho(source: dry, target: sound, echo.Value.Seconds, echo.Value.Feedback, echo.Value.Gain);
        if (reverb != null)
            EchoEffects.AddReverb(source: dry, target: sound, reverb.Value.Seconds, reverb.Value.Gain);
        if (crossfadeSeconds > 0)
            sound = sound.CrossfadeLoop(
                StereoBuffer.SecondsToFrames(Seconds),
                StereoBuffer.SecondsToFrames(crossfadeSeconds)
            );
        Mastering.Normalise(sound, loudnessDecibels, measureAll: false);
        return sound;
    }

    StereoBuffer RenderLayers()
    {
        StereoBuffer sound = new(StereoBuffer.SecondsToFrames(RenderedSeconds));
        uint seed = 1;
        foreach (SoundLayer layer in layers)
        {
            int tones = Math.Max(layer.StartTimes.Length, layer.Melody.Length);
            for (int i = 0; i < tones; i++)
            {
                float frequency = DefaultFrequency;
                if (layer.Melody.Length > 0)
                    frequency = MusicNotes.GetFrequency(layer.Melody[i % layer.Melody.Length]);
                StereoBuffer tone = SoundLayerRenderer.Render(layer, frequency, layer.DefaultNoteSeconds, seed);
                seed++;
                float start = layer.StartTimes[Math.Min(i, layer.StartTimes.Length - 1)];
                sound.Add(tone, (int)(start * SoundClip.SampleRate));
            }
        }
        return sound;
    }
}
