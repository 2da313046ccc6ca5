namespace Vantorix.Engine;

/// <summary>Splits a text into its sounds, pieces of music and variations.</summary>
static class SoundFileReader
{
    public static void Read(string file, string content, Dictionary<string, ISoundRecipe> into, List<string> errors)
    {
        SoundLineReader text = new(file, errors);
        // Reads a line of the current sound or piece of music.
        Action<string[], SoundLineReader>? readLine = null;
        foreach (string[] words in text.Lines(content))
        {
            bool isFirstLine = words[0] is "sound" or "music" or "same";
            if (!isFirstLine)
            {
                if (readLine == null)
                    text.Error($"\"{words[0]}\" must come after a line that begins with sound or music");
                else
                    readLine(words, text);
                continue;
            }
            if (words.Length < 2)
            {
                text.Error($"\"{words[0]}\" needs a name");
                continue;
            }
            string name = words[1];
            if (into.ContainsKey(name))
                text.Error($"there are two sounds called \"{name}\"");
            switch (words[0])
            {
                case "sound":
                    SoundEffectRecipe sound = new(name);
                    into[name] = sound;
                    readLine = sound.Read;
                    break;
                case "music":
                    MusicRecipe piece = new(name);
                    if (
                        words is [_, _, "like", var otherName]
                        && into.GetValueOrDefault(otherName) is MusicRecipe other
                    )
                        piece.CopyInstruments(other);
                    else if (words.Length > 2)
                        text.Error("expected: music NAME, or music NAME like OTHER, where OTHER is a piece above it");
                    into[name] = piece;
                    readLine = piece.Read;
                    break;
                case "same":
                    if (SoundVariationRecipe.Read(words, text, into) is { } variation)
                        into[name] = variation;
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

    /// <summary>Reads "same NAME SOURCE [pitch NUMBER] [gain NUMBER]". Returns null if the line is invalid.</summary>
    public static SoundVariationRecipe? Read(string[] words, SoundLineReader text, Dictionary<string, ISoundRecipe> all)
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
