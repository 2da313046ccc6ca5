namespace Vantorix.Engine;

/// <summary>
/// Reads a file of sounds or music. A line such as "sound coin" begins a sound, and the lines after that line describe
/// the sound.
/// </summary>
static class SoundFileReader
{
    public static void Read(string file, string content, Dictionary<string, ISoundRecipe> recipes, List<string> errors)
    {
        SoundLineReader reader = new(file, errors);
        // Reads a line of the current sound or piece of music.
        Action<string[], SoundLineReader>? readLine = null;
        foreach (string[] words in reader.ReadLines(content))
        {
            bool isFirstLine = words[0] is "sound" or "music" or "same";
            if (isFirstLine)
                readLine = Begin(words, reader, recipes) ?? readLine;
            else if (readLine != null)
                readLine(words, reader);
            else
                reader.ReportError($"\"{words[0]}\" must come after a line that begins with sound or music");
        }
    }

    /// <summary>
    /// Adds the sound that begins with this line. Returns what reads its further lines. Returns null if it has none,
    /// such as a variation: "same coin2 coin pitch 1.2".
    /// </summary>
    static Action<string[], SoundLineReader>? Begin(
        string[] words,
        SoundLineReader reader,
        Dictionary<string, ISoundRecipe> recipes
    )
    {
        if (words.Length < 2)
        {
            reader.ReportError($"\"{words[0]}\" needs a name");
            return null;
        }
        string name = words[1];
        if (recipes.ContainsKey(name))
            reader.ReportError($"there are two sounds called \"{name}\"");
        switch (words[0])
        {
            case "sound":
                SoundEffectRecipe sound = new(name);
                recipes[name] = sound;
                return sound.Read;
            case "music":
                MusicRecipe piece = BeginPiece(words, reader, recipes);
                recipes[name] = piece;
                return piece.Read;
            default:
                if (SoundVariationRecipe.Read(words, reader, recipes) is { } variation)
                    recipes[name] = variation;
                return null;
        }
    }

    /// <summary>Reads "music NAME" or "music NAME like OTHER".</summary>
    static MusicRecipe BeginPiece(string[] words, SoundLineReader reader, Dictionary<string, ISoundRecipe> recipes)
    {
        MusicRecipe piece = new(words[1]);
        if (words is [_, _, "like", var otherName] && recipes.GetValueOrDefault(otherName) is MusicRecipe other)
            piece.CopyInstruments(other);
        else if (words.Length > 2)
            reader.ReportError("expected: music NAME, or music NAME like OTHER, where OTHER is a piece above it");
        return piece;
    }
}
