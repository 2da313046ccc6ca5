/*
 * Turns the text of one section of a piece into timed note events. ReadChords comes first, because
 * the number of chords sets Steps, and ReadRow refuses to work while that is 0. ReadRow then picks
 * ReadMelody or ReadPattern by the form of the text, and both fill a list that is stored in Rows
 * under the instrument's name. Sweeps and Fades use the same names as keys, so Score can look up
 * all three for one instrument while it renders.
 */
namespace Vantorix.Engine;

/// <summary>A note to play. Its start and length are in sixteenths.</summary>
readonly record struct NoteEvent(int Step, int Steps, int Note, float Loudness);

/// <summary>Some bars of a piece: its chords, and a row for each instrument that plays.</summary>
sealed class Part(string name)
{
    public const int BarSteps = 16;
    const float BeatLoudness = 0.85f;
    const float OffbeatLoudness = 0.75f;

    public readonly string Name = name;
    public readonly Dictionary<string, List<NoteEvent>> Rows = [];
    public readonly Dictionary<string, Slide> Sweeps = [];
    public readonly Dictionary<string, Slide> Fades = [];
    /// <summary>
    /// One chord for each bar. The length of the part follows from this array alone.
    /// </summary>
    Chord[] chords = [];

    public int Steps => chords.Length * BarSteps;

    public void ReadChords(string[] words, SoundText text)
    {
        chords = new Chord[words.Length - 1];
        for (int i = 0; i < chords.Length; i++)
        {
            if (!Notes.TryParseChord(words[i + 1], out chords[i]))
                text.Error($"\"{words[i + 1]}\" is not a chord; chords look like C, Am7 or G/B");
        }
        // Entries without tones are dropped, so ReadPattern does not meet them. Each one dropped
        // makes the part a bar shorter.
        chords = [.. chords.Where(static c => c.Tones != null)];
    }

    public void ReadSlide(Dictionary<string, Slide> into, string[] words, SoundText text)
    {
        if (words.Length == 3 && Slide.Parse(words[2]) is { } slide)
            into[words[1]] = slide;
        else
            text.Error($"\"{words[0]}\" needs an instrument and a value such as 400>8000");
    }

    /// <summary>
    /// Reads either notes with their lengths in sixteenths, such as "A5:4 r:2", or one character for each sixteenth,
    /// repeated to the end of the part.
    /// </summary>
    public void ReadRow(Instrument instrument, string[] words, SoundText text)
    {
        if (Steps == 0)
        {
            text.Error($"part \"{Name}\" needs its chords before its rows");
            return;
        }
        // The list is stored before it is filled, so a second row for the same instrument replaces
        // the first, and a faulty melody keeps the notes before its error.
        List<NoteEvent> row = Rows[instrument.Name] = [];
        if (words.Length > 1 && words[1].Contains(':'))
            ReadMelody(row, words, text);
        else
            ReadPattern(row, instrument, string.Concat(words.Skip(1)).Replace("|", ""), text);
    }

    /// <summary>
    /// Each length moves the position on, so "A5:4 r:2 C5:2" puts A5 at step 0 and C5 at step 6.
    /// </summary>
    void ReadMelody(List<NoteEvent> row, string[] words, SoundText text)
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
                || (halves[0] != "r" && !Notes.TryParseNote(halves[0], out note))
            )
            {
                text.Error($"\"{word}\" is not a note; notes look like A5:4, and rests like r:4");
                return;
            }
            // A rest leaves the note at 0, so it adds no event but still takes up its time.
            if (note > 0)
                row.Add(new NoteEvent(step, steps, note, BeatLoudness));
            step += steps;
        }
        if (step != Steps)
            text.Error($"the notes fill {step} sixteenths, but part \"{Name}\" has {Steps}");
    }

    void ReadPattern(List<NoteEvent> row, Instrument instrument, string pattern, SoundText text)
    {
        if (pattern.Length == 0 || !pattern.All(static c => char.IsDigit(c) || "xXoc.-".Contains(c)))
        {
            text.Error(
                $"row \"{instrument.Name}\" needs characters such as x...o...: x, X or o to strike, 0 to 9 for notes of the chord, c for the chord, - to hold, . to rest"
            );
            return;
        }
        for (int step = 0; step < Steps; step++)
        {
            // The remainder repeats the pattern: "x..." strikes at 0, 4, 8 and so on.
            char character = pattern[step % pattern.Length];
            if (character is '.' or '-')
                continue;
            int steps = 1;
            // Looking ahead also wraps round, so in "-x--" the strike at step 1 lasts four steps,
            // up to the next x at 5. The end of the part limits it.
            while (step + steps < Steps && pattern[(step + steps) % pattern.Length] == '-')
                steps++;
            // Step 20 lies in the second bar, 20 / 16 = 1, and so takes the second chord.
            Chord chord = chords[step / BarSteps];
            float loudness = character switch
            {
                'X' => 1,
                'o' => 0.5f,
                _ => step % 4 == 0 ? BeatLoudness : OffbeatLoudness,
            };
            if (character == 'c')
            {
                // Octave 3 gives 12 * 4 + 5 = 53, an F when middle C is 60.
                int lowestF = 12 * (instrument.Octave + 1) + 5;
                foreach (int note in chord.Close(lowestF))
                    row.Add(new NoteEvent(step, steps, note, loudness));
            }
            else
            {
                // A digit selects the tone of the chord by its number, and the strikes x, X and o
                // take tone 1.
                int number = char.IsDigit(character) ? character - '0' : 1;
                row.Add(new NoteEvent(step, steps, chord.Tone(number, instrument.Octave), loudness));
            }
        }
    }
}
