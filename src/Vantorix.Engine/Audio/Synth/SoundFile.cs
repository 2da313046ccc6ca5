/*
 * Turns the text of a sound file into named recipes in a dictionary and collects mistakes as it
 * goes on reading. SoundFile.Read creates a recipe at each line that begins with sound, music or
 * same, and hands other lines to the latest sound or piece of music. A Variation keeps the shared
 * dictionary and finds its source there by name when a value is needed, so Render must only be
 * called while HasSource is true.
 */
namespace Vantorix.Engine;

/// <summary>Splits a text into its sounds, pieces of music and variations.</summary>
static class SoundFile
{
    public static void Read(string file, string content, Dictionary<string, IRecipe> into, List<string> errors)
    {
        SoundText text = new(file, errors);
        // A same line leaves this unchanged, so lines below a variation still go to the sound or
        // music before it.
        Action<string[], SoundText>? current = null;
        foreach (string[] words in text.Lines(content))
        {
            if (words[0] is not ("sound" or "music" or "same"))
            {
                if (current == null)
                    text.Error($"\"{words[0]}\" must come after a line that begins with sound or music");
                else
                    current(words, text);
                continue;
            }
            if (words.Length < 2)
            {
                text.Error($"\"{words[0]}\" needs a name");
                continue;
            }
            // A duplicate is reported but still read, and if valid it replaces the earlier entry.
            if (into.ContainsKey(words[1]))
                text.Error($"there are two sounds called \"{words[1]}\"");
            switch (words[0])
            {
                case "sound":
                    SoundRecipe sound = new(words[1]);
                    (into[words[1]], current) = (sound, sound.Read);
                    break;
                case "music":
                    Score score = new(words[1]);
                    // Finds only pieces read so far, and not variations of them. The new piece is
                    // added even if this fails.
                    if (words is [_, _, "like", _] && into.GetValueOrDefault(words[3]) is Score other)
                        score.CopyInstruments(other);
                    else if (words.Length > 2)
                        text.Error("expected: music NAME, or music NAME like OTHER, where OTHER is a piece above it");
                    (into[words[1]], current) = (score, score.Read);
                    break;
                default:
                    if (Variation.Read(words, text, into) is { } variation)
                        into[words[1]] = variation;
                    break;
            }
        }
    }
}

/// <summary>Another sound under a new name, with a different pitch or volume.</summary>
sealed class Variation(string of, Dictionary<string, IRecipe> all, float pitch, float gain) : IRecipe
{
    public string SourceName { get; } = of;

    public static Variation? Read(string[] words, SoundText text, Dictionary<string, IRecipe> all)
    {
        float pitch = 1;
        float gain = 1;
        // Settings come in pairs after the first three words: "same coin2 coin pitch 1.2" has 5
        // words, so the loop runs once, at index 3.
        bool fits = words.Length is 3 or 5 or 7;
        for (int at = 3; fits && at < words.Length; at += 2)
            fits =
                words[at] == "pitch"
                    ? Numbers.TryParse(words[at + 1], out pitch)
                    : words[at] == "gain" && Numbers.TryParse(words[at + 1], out gain);
        // Seconds divides by the pitch, so 0 must not get through.
        if (fits && pitch > 0)
            return new Variation(words[2], all, pitch, gain);
        text.Error("expected: same NAME SOURCE, optionally followed by pitch NUMBER and gain NUMBER");
        return null;
    }

    /// <summary>
    /// Looked up at each use, so the source may stand further down. A variation does not count as a
    /// source, which rules out circles of variations.
    /// </summary>
    IRecipe? Source => all.GetValueOrDefault(SourceName) is var found and not Variation ? found : null;

    public bool HasSource => Source != null;

    public bool IsMusic => Source is { IsMusic: true };

    public MixSettings MixSettings => Source?.MixSettings ?? default;

    public float Seconds => (Source?.Seconds ?? 0) / pitch;

    public string Text => $"{pitch} {gain} {Source?.Text}";

    public StereoBuffer Render()
    {
        StereoBuffer source = Source!.Render();
        StereoBuffer sound = new(StereoBuffer.FramesIn(Seconds));
        for (int i = 0; i < sound.Frames; i++)
        {
            float from = i * pitch;
            // At pitch 1.5, frame 3 reads position 4.5, halfway between source frames 4 and 5.
            // Past the end, both indices stay on the last frame, so t no longer matters.
            int at = Math.Min((int)from, source.Frames - 1);
            int next = Math.Min(at + 1, source.Frames - 1);
            float t = from - at;
            sound.Left[i] = (source.Left[at] + (source.Left[next] - source.Left[at]) * t) * gain;
            sound.Right[i] = (source.Right[at] + (source.Right[next] - source.Right[at]) * t) * gain;
        }
        return sound;
    }
}
