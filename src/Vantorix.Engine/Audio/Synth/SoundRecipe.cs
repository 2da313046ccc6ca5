/*
 * Defines what a clip must offer to be rendered, and implements it for short sounds.
 * SoundRecipe.Read is called once for each line and gathers layers and settings; Render then mixes
 * the tones of all layers, adds echo and reverb, closes the loop and sets the loudness. The
 * lengths are computed from the same settings, so they are only final once all lines have been
 * read.
 */
namespace Vantorix.Engine;

/// <summary>
/// Describes how to render a clip. Its text identifies it, so that an unchanged clip need not be rendered again.
/// </summary>
interface IRecipe
{
    float Seconds { get; }
    string Text { get; }

    /// <summary>Whether it is long, and needed only while it plays.</summary>
    bool IsMusic => false;

    MixSettings MixSettings => default;

    StereoBuffer Render();
}

/// <summary>A short sound: layers, echo, reverb and loudness.</summary>
sealed class SoundRecipe(string name) : IRecipe
{
    const float TailSeconds = 0.02f;

    readonly List<Layer> layers = [];
    /// <summary>
    /// Starts with the name and gets each line, even an invalid one, so a change to any word
    /// changes Text.
    /// </summary>
    readonly List<string> lines = [name];
    float level = -20;
    float[] echo = [];
    float[] reverb = [];
    float crossfadeSeconds;

    public MixSettings MixSettings { get; private set; }

    /// <summary>
    /// A loop gives up its crossfade: 2 rendered seconds with a crossfade of 0.5 leave 1.5. The
    /// result is never shorter than the crossfade.
    /// </summary>
    public float Seconds =>
        crossfadeSeconds > 0 ? Math.Max(crossfadeSeconds, RenderedSeconds - crossfadeSeconds) : RenderedSeconds;

    /// <summary>
    /// A loop ends where the first layer would begin to decay, so that no layer fades within it. It
    /// needs no room for echo or reverb to die away.
    /// </summary>
    float RenderedSeconds =>
        crossfadeSeconds > 0 && layers.Count > 0
            ? layers.Min(static l => l.Attack + l.Hold)
            : DrySeconds
                + TailSeconds
                + (echo.Length > 0 ? echo[0] * EchoCount : 0)
                + (reverb.Length > 0 ? reverb[0] * 0.7f : 0);

    public string Text => string.Join('\n', lines);

    float DrySeconds => layers.Count == 0 ? 0 : layers.Max(static l => l.StartTimes.Max() + l.Length(l.DefaultGate));

    /// <summary>
    /// The number of repeats until the echo falls to 0.02, plus one: a factor of 0.5 gives about
    /// 6.6. The clamp keeps the factor from 1, whose logarithm is 0 and would be the divisor. Needs
    /// a non-empty echo.
    /// </summary>
    float EchoCount => 1 + MathF.Log(0.02f) / MathF.Log(Math.Clamp(echo[1], 0.05f, 0.85f));

    public void Read(string[] words, SoundText text)
    {
        lines.Add(string.Join(' ', words));
        if (text.ReadLayer(words) is { } layer)
        {
            layers.Add(layer);
            return;
        }
        switch (words[0])
        {
            case "level" when text.TryNumbers(words, 1, out float[] one):
                level = one[0];
                break;
            case "echo" when text.TryNumbers(words, 3, out float[] three):
                echo = three;
                break;
            case "reverb" when text.TryNumbers(words, 2, out float[] two):
                reverb = two;
                break;
            case "loop" when text.TryNumbers(words, 1, out float[] one):
                crossfadeSeconds = one[0];
                break;
            case "vary" when text.TryNumbers(words, 1, out float[] one):
                MixSettings = MixSettings with { Vary = one[0] };
                break;
            case "gap" when text.TryNumbers(words, 1, out float[] one):
                MixSettings = MixSettings with { Gap = one[0] };
                break;
            case "duck" when text.TryNumbers(words, 1, out float[] one):
                MixSettings = MixSettings with { Duck = one[0] };
                break;
            // Reached only when the numbers were invalid. The earlier value stays, and the word is
            // not reported as unknown.
            case "level" or "echo" or "reverb" or "loop" or "vary" or "gap" or "duck":
                break;
            default:
                text.Error(
                    $"unknown word \"{words[0]}\"; expected a wave ({string.Join(", ", LayerKeys.Waves.Keys)}), level, echo, reverb, loop, vary, gap or duck"
                );
                break;
        }
    }

    public StereoBuffer Render()
    {
        StereoBuffer sound = new(StereoBuffer.FramesIn(RenderedSeconds));
        // Each tone gets its own seed, but counting starts at 1 in each render, so the same lines
        // give the same noise.
        uint seed = 1;
        foreach (Layer layer in layers)
        {
            // The longer list decides. With 4 notes and 2 start times, the last three notes begin
            // together at the second time; with 2 notes and 4 times, the notes repeat.
            int tones = Math.Max(layer.StartTimes.Length, layer.Melody.Length);
            for (int i = 0; i < tones; i++)
            {
                float frequency =
                    layer.Melody.Length > 0 ? Notes.Frequency(layer.Melody[i % layer.Melody.Length]) : 440;
                float at = layer.StartTimes[Math.Min(i, layer.StartTimes.Length - 1)];
                sound.Add(Tone.Render(layer, frequency, layer.DefaultGate, seed++), (int)(at * SoundClip.Rate), 1);
            }
        }
        // Echo and reverb both get this copy of the plain tones, made before either of them runs.
        StereoBuffer dry = new(sound.Frames);
        dry.Add(sound, 0, 1);
        if (echo.Length > 0)
            Room.Echo(dry, sound, echo[0], echo[1], echo[2]);
        if (reverb.Length > 0)
            Room.Reverb(dry, sound, reverb[0], reverb[1]);
        if (crossfadeSeconds > 0)
            sound = sound.CrossfadeLoop(StereoBuffer.FramesIn(Seconds), StereoBuffer.FramesIn(crossfadeSeconds));
        // Comes last, so that the loudness includes the effects and the crossfade.
        Mastering.Normalise(sound, level, whole: false);
        return sound;
    }
}
