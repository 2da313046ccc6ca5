namespace Vantorix.Engine;

/// <summary>
/// Describes how to render a clip. Its text identifies it, so that an unchanged clip need not be rendered again.
/// </summary>
interface ISoundRecipe
{
    float Seconds { get; }
    string Text { get; }

    /// <summary>Whether it is long, and needed only while it plays.</summary>
    bool IsMusic => false;

    MixSettings MixSettings => default;

    StereoBuffer Render();
}

/// <summary>A short sound: layers, echo, reverb and loudness.</summary>
sealed class SoundEffectRecipe(string name) : ISoundRecipe
{
    const float TailSeconds = 0.02f;

    /// <summary>Share of the reverb's length after which it is too quiet to be heard.</summary>
    const float AudibleReverbShare = 0.7f;

    /// <summary>Frequency of layers without a melody. Most of them set a pitch of their own.</summary>
    const float DefaultFrequency = 440;

    readonly List<SoundLayer> layers = [];
    readonly List<string> lines = [name];
    float loudnessDecibels = -20;
    float[] echo = [];
    float[] reverb = [];
    float crossfadeSeconds;

    public MixSettings MixSettings { get; private set; }

    public float Seconds =>
        crossfadeSeconds > 0 ? Math.Max(crossfadeSeconds, RenderedSeconds - crossfadeSeconds) : RenderedSeconds;

    float RenderedSeconds
    {
        get
        {
            if (crossfadeSeconds > 0 && layers.Count > 0)
                return layers.Min(static l => l.Attack + l.Hold);
            float echoSeconds = echo.Length > 0 ? echo[0] * EchoCount : 0;
            float reverbSeconds = reverb.Length > 0 ? reverb[0] * AudibleReverbShare : 0;
            return SecondsWithoutEffects + TailSeconds + echoSeconds + reverbSeconds;
        }
    }

    public string Text => string.Join('\n', lines);

    float SecondsWithoutEffects =>
        layers.Count == 0
            ? 0
            : layers.Max(static l => l.StartTimes.Max() + l.SecondsUntilSilence(l.DefaultNoteSeconds));

    /// <summary>Number of repeats until the echo has faded to 2 % of its loudness.</summary>
    float EchoCount => 1 + MathF.Log(0.02f) / MathF.Log(Math.Clamp(echo[1], 0.05f, 0.85f));

    public void Read(string[] words, SoundLineReader text)
    {
        lines.Add(string.Join(' ', words));
        if (text.ReadLayer(words) is { } layer)
        {
            layers.Add(layer);
            return;
        }
        switch (words[0])
        {
            case "level" when text.TryReadNumbers(words, 1, out float[] numbers):
                loudnessDecibels = numbers[0];
                break;
            case "echo" when text.TryReadNumbers(words, 3, out float[] numbers):
                echo = numbers;
                break;
            case "reverb" when text.TryReadNumbers(words, 2, out float[] numbers):
                reverb = numbers;
                break;
            case "loop" when text.TryReadNumbers(words, 1, out float[] numbers):
                crossfadeSeconds = numbers[0];
                break;
            case "vary" when text.TryReadNumbers(words, 1, out float[] numbers):
                MixSettings = MixSettings with { MaxPitchVariation = numbers[0] };
                break;
            case "gap" when text.TryReadNumbers(words, 1, out float[] numbers):
                MixSettings = MixSettings with { MinGapSeconds = numbers[0] };
                break;
            case "duck" when text.TryReadNumbers(words, 1, out float[] numbers):
                MixSettings = MixSettings with { MusicReductionDecibels = numbers[0] };
                break;
            case "level" or "echo" or "reverb" or "loop" or "vary" or "gap" or "duck":
                // TryReadNumbers has reported the invalid numbers.
                break;
            default:
                text.Error(
                    $"unknown word \"{words[0]}\"; expected a wave ({string.Join(", ", SoundLayerKeywords.Waveforms.Keys)}), level, echo, reverb, loop, vary, gap or duck"
                );
                break;
        }
    }

    public StereoBuffer Render()
    {
        StereoBuffer sound = new(StereoBuffer.FramesIn(RenderedSeconds));
        uint seed = 1;
        foreach (SoundLayer layer in layers)
        {
            int tones = Math.Max(layer.StartTimes.Length, layer.Melody.Length);
            for (int i = 0; i < tones; i++)
            {
                float frequency = DefaultFrequency;
                if (layer.Melody.Length > 0)
                    frequency = MusicNotes.Frequency(layer.Melody[i % layer.Melody.Length]);
                StereoBuffer tone = SoundLayerRenderer.Render(layer, frequency, layer.DefaultNoteSeconds, seed++);
                float start = layer.StartTimes[Math.Min(i, layer.StartTimes.Length - 1)];
                sound.Add(tone, (int)(start * SoundClip.SampleRate), 1);
            }
        }
        StereoBuffer dry = new(sound.FrameCount);
        dry.Add(sound, 0, 1);
        if (echo.Length > 0)
            EchoEffects.AddEcho(dry, sound, echo[0], echo[1], echo[2]);
        if (reverb.Length > 0)
            EchoEffects.AddReverb(dry, sound, reverb[0], reverb[1]);
        if (crossfadeSeconds > 0)
            sound = sound.CrossfadeLoop(StereoBuffer.FramesIn(Seconds), StereoBuffer.FramesIn(crossfadeSeconds));
        Mastering.Normalise(sound, loudnessDecibels, measureAll: false);
        return sound;
    }
}
