namespace Vantorix.Engine;

/// <summary>Note names, chords and frequencies. Notes are numbered in semitones; 69 is A4, 440 Hz.</summary>
static class MusicNotes
{
    /// <summary>The tones of each kind of chord, in semitones above its root.</summary>
    static readonly Dictionary<string, int[]> ChordTones = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["5"] = [0, 7, 12],
        ["dim"] = [0, 3, 6],
        ["aug"] = [0, 4, 8],
        ["sus2"] = [0, 2, 7],
        ["sus4"] = [0, 5, 7],
        ["add9"] = [0, 4, 7, 14],
        ["madd9"] = [0, 3, 7, 14],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["maj9"] = [0, 4, 7, 11, 14],
        ["m9"] = [0, 3, 7, 10, 14],
    };

    public static float GetFrequency(float note) => 440 * MathF.Pow(2, (note - 69) / 12);

    /// <summary>Returns the C with which an octave begins.</summary>
    public static int GetFirstNote(int octave) => 12 * (octave + 1);

    /// <summary>Parses a note such as "A4", "C#5" or "Bb2".</summary>
    public static bool TryParseNote(string text, out int note)
    {
        note = 0;
        if (!TryParseLetter(text, out int pitch, out string rest) || !int.TryParse(rest, out int octave))
            return false;
        note = pitch + GetFirstNote(octave);
        return note is > 0 and < 128;
    }

    /// <summary>Parses a chord such as "Am", "Fmaj7", or "G/B" with its own bass.</summary>
    public static bool TryParseChord(string text, out Chord chord)
    {
        chord = default;
        string[] chordAndBass = text.Split('/');
        if (chordAndBass.Length > 2)
            return false;
        if (!TryParseLetter(chordAndBass[0], out int root, out string kind))
            return false;
        if (!ChordTones.TryGetValue(kind, out int[]? tones))
            return false;
        int bass = root;
        bool hasOwnBass = chordAndBass.Length == 2;
        if (hasOwnBass && (!TryParseLetter(chordAndBass[1], out bass, out string rest) || rest != ""))
            return false;
        chord = new Chord(root, bass, tones);
        return true;
    }

    /// <summary>
    /// Parses the note with which a text begins, such as "C#", without its octave. The pitch is in semitones above C,
    /// and the rest is what follows.
    /// </summary>
    static bool TryParseLetter(string text, out int pitch, out string rest)
    {
        // The position of a letter in this text is its pitch.
        const string Letters = "C D EF G A B";
        pitch = 0;
        rest = "";
        if (text == "" || text[0] == ' ' || !Letters.Contains(text[0]))
            return false;
        pitch = Letters.IndexOf(text[0]);
        rest = text[1..];
        if (rest.StartsWith('#'))
            pitch++;
        else if (rest.StartsWith('b'))
            pitch--;
        else
            return true;
        rest = rest[1..];
        return true;
    }
}

/// <summary>Root and bass are 0 (C) to 11 (B).</summary>
readonly record struct Chord(int Root, int Bass, int[] Tones)
{
    /// <summary>
    /// Returns a tone by its number: 1 is the bass, and 0 the same an octave lower. Higher numbers go up through the
    /// chord and on into the next octaves. For Am in octave 2, the numbers 0 to 4 are A1, A2, C3, E3 and A3.
    /// </summary>
    public int GetTone(int number, int octave)
    {
        int octaveStart = MusicNotes.GetFirstNote(octave);
        if (number <= 1)
            return octaveStart + RaiseBelowE(Bass) + 12 * (number - 1);
        int index = number - 1;
        // A ninth is an octave and two semitones above the root. Here it sounds an octave lower, near the other tones.
        int tone = Tones[index % Tones.Length] % 12;
        int octavesUp = index / Tones.Length;
        return octaveStart + RaiseBelowE(Root) + tone + 12 * octavesUp;
    }

    /// <summary>Octaves begin at E here, because a bass on C or D would be too low to hear.</summary>
    static int RaiseBelowE(int pitch) => pitch < 4 ? pitch + 12 : pitch;

    /// <summary>
    /// Returns all tones of the chord within the octave above <paramref name="lowest"/>, so that one chord glides into
    /// the next.
    /// </summary>
    public IEnumerable<int> GetTonesInOctaveAbove(int lowest)
    {
        foreach (int tone in Tones)
        {
            int distance = Root + tone - lowest;
            int distanceWithinOctave = (distance % 12 + 12) % 12;
            yield return lowest + distanceWithinOctave;
        }
    }
}
