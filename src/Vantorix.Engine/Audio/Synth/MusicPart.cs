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
    public readonly Dictionary<string, List<NoteEvent>> Rows = [];
    public readonly Dictionary<string, GlidingValue> FilterSweeps = [];
    public readonly Dictionary<string, GlidingValue> VolumeFades = [];
    Chord[] chords = [];

    public int StepCount => chords.Length * StepsPerBar;

    public void ReadChords(string[] words, SoundLineReader text)
    {
        chords = new Chord[words.Length - 1];
        for (int i = 0; i < chords.Length; i++)
        {
            if (!MusicNotes.TryParseChord(words[i + 1], out chords[i]))
                text.Error($"\"{words[i + 1]}\" is not a chord; chords look like C, Am7 or G/B");
        }
        chords = [.. chords.Where(static c => c.Tones != null)];
    }

    public void ReadGlide(Dictionary<string, GlidingValue> into, string[] words, SoundLineReader text)
    {
        if (words.Length == 3 && GlidingValue.Parse(words[2]) is { } slide)
            into[words[1]] = slide;
        else
            text.Error($"\"{words[0]}\" needs an instrument and a value such as 400>8000");
    }

    /// <summary>
    /// Reads either notes with their lengths in sixteenths, such as "A5:4 r:2", or one character for each sixteenth,
    /// repeated to the end of the part.
    /// </summary>
    public void ReadRow(Instrument instrument, string[] words, SoundLineReader text)
    {
        if (StepCount == 0)
        {
            text.Error($"part \"{Name}\" needs its chords before its rows");
            return;
        }
        List<NoteEvent> row = Rows[instrument.Name] = [];
        if (words.Length > 1 && words[1].Contains(':'))
            ReadMelody(row, words, text);
        else
            ReadPattern(row, instrument, string.Concat(words.Skip(1)).Replace("|", ""), text);
    }

    void ReadMelody(List<NoteEvent> row, string[] words, SoundLineReader text)
    {
        int step = 0;
        foreach (string word in words.Skip(1).Where(static w => w != "|"))
        {
            string[] halves = word.Split(':');
            int note = 0;
            if (
                halves.Length != 2
                || !int.TryParse(halves[1], out int steps)
                || steps < 1
                || (halves[0] != "r" && !MusicNotes.TryParseNote(halves[0], out note))
            )
            {
                text.Error($"\"{word}\" is not a note; notes look like A5:4, and rests like r:4");
                return;
            }
            if (note > 0)
                row.Add(new NoteEvent(step, steps, note, BeatLoudness));
            step += steps;
        }
        if (step != StepCount)
            text.Error($"the notes fill {step} sixteenths, but part \"{Name}\" has {StepCount}");
    }

    void ReadPattern(List<NoteEvent> row, Instrument instrument, string pattern, SoundLineReader text)
    {
        if (pattern.Length == 0 || !pattern.All(static c => char.IsDigit(c) || "xXoc.-".Contains(c)))
        {
            text.Error(
                $"row \"{instrument.Name}\" needs characters such as x...o...: x, X or o to strike, 0 to 9 for notes of the chord, c for the chord, - to hold, . to rest"
            );
            return;
        }
        for (int step = 0; step < StepCount; step++)
        {
            char character = pattern[step % pattern.Length];
            if (character is '.' or '-')
                continue;
            int steps = 1;
            while (step + steps < StepCount && pattern[(step + steps) % pattern.Length] == '-')
                steps++;
            Chord chord = chords[step / StepsPerBar];
            float loudness = character switch
            {
                'X' => 1,
                'o' => 0.5f,
                _ => step % 4 == 0 ? BeatLoudness : OffbeatLoudness,
            };
            if (character == 'c')
            {
                int lowestF = 12 * (instrument.Octave + 1) + 5;
                foreach (int note in chord.TonesInOctaveAbove(lowestF))
                    row.Add(new NoteEvent(step, steps, note, loudness));
            }
            else
            {
                int number = char.IsDigit(character) ? character - '0' : 1;
                row.Add(new NoteEvent(step, steps, chord.Tone(number, instrument.Octave), loudness));
            }
        }
    }
}
