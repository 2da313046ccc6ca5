namespace Vantorix.Engine;

/// <summary>Splits a text into its sounds, pieces of music and variations.</summary>
static class SoundFileReader
{
    public static void Read(string file, string content, Dictionary<string, ISoundRecipe> into, List<string> errors)
    {
        SoundLineReader text = new(file, errors);
        Action<string[], SoundLineReader>? current = null;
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
            if (into.ContainsKey(words[1]))
                text.Error($"there are two sounds called \"{words[1]}\"");
            switch (words[0])
            {
                case "sound":
                    SoundEffectRecipe sound = new(words[1]);
                    into[words[1]] = sound;
                    current = sound.Read;
                    break;
                case "music":
                    MusicRecipe score = new(words[1]);
                    if (words is [_, _, "like", _] && into.GetValueOrDefault(words[3]) is MusicRecipe other)
                        score.CopyInstruments(other);
                    else if (words.Length > 2)
                        text.Error("expected: music NAME, or music NAME like OTHER, where OTHER is a piece above it");
                    into[words[1]] = score;
                    current = score.Read;
                    break;
                default:
                    if (SoundVariationRecipe.Read(words, text, into) is { } variation)
                        into[words[1]] = variation;
                    break;
            }
        }
    }
}

/// <summary>Another sound under a new name, with a different pitch or volume.</summary>
sealed class SoundVariationRecipe(string sourceName, Dictionary<string, ISoundRecipe> all, float pitch, float gain)
    : ISoundRecipe
{
    public string SourceName { get; } = sourceName;

    public static SoundVariationRecipe? Read(string[] words, SoundLineReader text, Dictionary<string, ISoundRecipe> all)
    {
        float pitch = 1;
        float gain = 1;
        bool isValid = words.Length is 3 or 5 or 7;
        for (int i = 3; isValid && i < words.Length; i += 2)
        {
            isValid = words[i] switch
            {
                "pitch" => Numbers.TryParse(words[i + 1], out pitch),
                "gain" => Numbers.TryParse(words[i + 1], out gain),
                _ => false,
            };
        }
        if (isValid && pitch > 0)
            return new SoundVariationRecipe(words[2], all, pitch, gain);
        text.Error("expected: same NAME SOURCE, optionally followed by pitch NUMBER and gain NUMBER");
        return null;
    }

    /// <summary>Looked up late, because it may follow in the file. It cannot be a variation itself.</summary>
    ISoundRecipe? Source
    {
        get
        {
            ISoundRecipe? source = all.GetValueOrDefault(SourceName);
            return source is SoundVariationRecipe ? null : source;
        }
    }

    public bool HasSource => Source != null;

    public bool IsMusic => Source is { IsMusic: true };

    public MixSettings MixSettings => Source?.MixSettings ?? default;

    public float Seconds => (Source?.Seconds ?? 0) / pitch;

    public string Text => $"{pitch} {gain} {Source?.Text}";

    public StereoBuffer Render()
    {
        StereoBuffer source = Source!.Render();
        StereoBuffer sound = new(StereoBuffer.FramesIn(Seconds));
        for (int i = 0; i < sound.FrameCount; i++)
        {
            float position = i * pitch;
            int index = Math.Min((int)position, source.FrameCount - 1);
            int next = Math.Min(index + 1, source.FrameCount - 1);
            float t = position - index;
            sound.Left[i] = (source.Left[index] + (source.Left[next] - source.Left[index]) * t) * gain;
            sound.Right[i] = (source.Right[index] + (source.Right[next] - source.Right[index]) * t) * gain;
        }
        return sound;
    }
}
