namespace Vantorix.Engine;

/// <summary>A note to play. Its start and length are in sixteenths.</summary>
readonly record struct NoteEvent(int StartStep, int StepCount, int Note, float Loudness);

/// <summary>Some bars of a piece: its chords, and a row for each instrument that plays.</summary>
sealed class MusicPart(string name)
{
    public const int StepsPerBar = 16;
    const float BeatLoudness = 0.85f;
    const float OffbeatLoudness = 0.75f;

    public readonly string Name = name;

    // What each instrument plays, by its name.
    public readonly Dictionary<string, List<NoteEvent>> Rows = [];
    public readonly Dictionary<string, GlidingValue> FilterSweeps = [];
    public readonly Dictionary<string, GlidingValue> VolumeFades = [];

    /// <summary>One for each bar.</summary>
    Chord[] chords = [];

    public int StepCount => chords.Length * StepsPerBar;

    public void ReadChords(string[] words, SoundLineReader reader)
    {
        List<Chord> found = [];
        foreach (string word in words.Skip(1))
        {
            if (MusicNotes.TryParseChord(word, out Chord chord))
                found.Add(chord);
            else
                reader.ReportError($"\"{word}\" is not a chord; chords look like C, Am7 or G/B");
        }
        chords = [.. found];
    }

    /// <summary>Reads the value for one instrument from a line such as "sweep NAME 400>8000".</summary>
    public void ReadGlide(Dictionary<string, GlidingValue> glides, string[] words, SoundLineReader reader)
    {
        if (words.Length == 3 && GlidingValue.Parse(words[2]) is { } value)
            glides[words[1]] = value;
        else
            reader.ReportError($"\"{words[0]}\" needs an instrument and a value such as 400>8000");
    }

    /// <summary>
    /// Reads either notes with their lengths in sixteenths, such as "A5:4 r:2", or one character for each sixteenth,
    /// repeated to the end of the part.
    /// </summary>
    public void ReadRow(Instrument instrument, string[] words, SoundLineReader reader)
    {
        if (StepCount == 0)
        {
            reader.ReportError($"part \"{Name}\" needs its chords before its rows");
            return;
        }
        List<NoteEvent> row = [];
        Rows[instrument.Name] = row;
        bool isMelody = words.Length > 1 && words[1].Contains(':');
        if (isMelody)
            ReadMelody(row, words, reader);
        else
            ReadPattern(row, instrument, string.Concat(words.Skip(1)).Replace("|", ""), reader);
    }

    /// <summary>Reads notes with their lengths, such as "A5:4". An r in place of the note is a rest.</summary>
    void ReadMelody(List<NoteEvent> row, string[] words, SoundLineReader reader)
    {
        int step = 0;
        foreach (string word in words.Skip(1).Where(static w => w != "|"))
        {
            if (!TryParseMelodyNote(word, out int? note, out int stepCount))
            {
                reader.ReportError($"\"{word}\" is not a note; notes look like A5:4, and rests like r:4");
                return;
            }
            if (note != null)
                row.Add(new NoteEvent(step, stepCount, note.Value, BeatLoudness));
            step += stepCount;
        }
        if (step != StepCount)
            reader.ReportError($"the notes fill {step} sixteenths, but part \"{Name}\" has {StepCount}");
    }

    /// <summary>Parses a note with its length, such as "A5:4". The note of a rest, such as "r:2", is null.</summary>
    static bool TryParseMelodyNote(string word, out int? note, out int stepCount)
    {
        note = null;
        stepCount = 0;
        if (word.Split(':') is not [var name, var length])
            return false;
        if (!int.TryParse(length, out stepCount) || stepCount < 1)
            return false;
        if (name == "r")
            return true;
        bool isNote = MusicNotes.TryParseNote(name, out int parsed);
        note = parsed;
        return isNote;
    }

    /// <summary>
    /// Reads one character for each sixteenth: x, X or o strike the instrument with different loudness, digits play
    /// single notes of the chord, and c plays the whole chord. A - holds what came before, and a dot is a rest.
    /// </summary>
    void ReadPattern(List<NoteEvent> row, Instrument instrument, string pattern, SoundLineReader reader)
    {
        if (pattern.Length == 0 || !pattern.All(static c => char.IsDigit(c) || "xXoc.-".Contains(c)))
        {
            reader.ReportError(
                $"row \"{instrument.Name}\" needs characters such as x...o...: x, X or o to strike, 0 to 9 for notes of the chord, c for the chord, - to hold, . to rest"
            );
            return;
        }
        for (int step = 0; step < StepCount; step++)
        {
            char character = pattern[step % pattern.Length];
            if (character is '.' or '-')
                continue;
            int end = step + 1;
            while (end < StepCount && pattern[end % pattern.Length] == '-')
                end++;
            float loudness = GetLoudness(character, isOnBeat: step % 4 == 0);
            Chord chord = chords[step / StepsPerBar];
            foreach (int note in GetNotes(character, chord, instrument.Octave))
                row.Add(new NoteEvent(step, end - step, note, loudness));
        }
    }

    static float GetLoudness(char character, bool isOnBeat)
    {
        if (character == 'X')
            return 1;
        if (character == 'o')
            return 0.5f;
        return isOnBeat ? BeatLoudness : OffbeatLoudness;
    }

    static IEnumerable<int> GetNotes(char character, Chord chord, int octave)
    {
        if (character == 'c')
        {
            // All chords use the octave that begins with F, whatever their root is.
            int lowestF = MusicNotes.GetFirstNote(octave) + 5;
            return chord.GetTonesInOctaveAbove(lowestF);
        }
        int number = char.IsDigit(character) ? character - '0' : 1;
        return [chord.GetTone(number, octave)];
    }
}
