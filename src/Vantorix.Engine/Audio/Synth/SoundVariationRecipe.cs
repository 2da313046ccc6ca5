namespace Vantorix.Engine;

/// <summary>Another sound, the source, under a new name and with a different pitch or volume.</summary>
sealed class SoundVariationRecipe(string sourceName, Dictionary<string, ISoundRecipe> recipes, float pitch, float gain)
    : ISoundRecipe
{
    public string SourceName { get; } = sourceName;

    /// <summary>Reads "same NAME SOURCE [pitch NUMBER] [gain NUMBER]". Returns null if the line is invalid.</summary>
    public static SoundVariationRecipe? Read(
        string[] words,
        SoundLineReader reader,
        Dictionary<string, ISoundRecipe> recipes
    )
    {
        const int FirstOption = 3;
        float pitch = 1;
        float gain = 1;
        bool isValid = words.Length is 3 or 5 or 7;
        for (int i = FirstOption; isValid && i < words.Length; i += 2)
        {
            isValid = words[i] switch
            {
                "pitch" => Numbers.TryParse(words[i + 1], out pitch),
                "gain" => Numbers.TryParse(words[i + 1], out gain),
                _ => false,
            };
        }
        if (isValid && pitch > 0)
            return new SoundVariationRecipe(words[2], recipes, pitch, gain);
        reader.ReportError("expected: same NAME SOURCE, optionally followed by pitch NUMBER and gain NUMBER");
        return null;
    }

    /// <summary>
    /// The sound that this is a variation of. Null if there is none, or if it is a variation itself. It is looked up
    /// only when it is needed, because it may come later in the file.
    /// </summary>
    ISoundRecipe? Source
    {
        get
        {
            ISoundRecipe? source = recipes.GetValueOrDefault(SourceName);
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
        StereoBuffer sound = new(StereoBuffer.SecondsToFrames(Seconds));
        for (int i = 0; i < sound.FrameCount; i++)
        {
            // A position between two samples gets a share of each.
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
