namespace Vantorix.Engine;

/// <summary>
/// A piece of music: instruments, parts, and the order in which the parts are played. Times in it are counted in
/// sixteenths, also called steps. data/Sounds/README.md describes the lines of its file.
/// </summary>
sealed partial class MusicRecipe(string name) : ISoundRecipe
{
    /// <summary>Time for which echo and reverb are rendered after the last note.</summary>
    const float TailSeconds = 5;

    /// <summary>Seconds of the tail that are kept if the piece does not repeat.</summary>
    const float AudibleTailSeconds = TailSeconds * 0.7f;

    /// <summary>The name and all lines of the file, which identify the piece.</summary>
    readonly List<string> lines = [name];
    readonly Dictionary<string, Instrument> instruments = [];
    readonly Dictionary<string, MusicPart> parts = [];

    /// <summary>The parts in playing order, each with the number of semitones by which it is transposed up.</summary>
    readonly List<(MusicPart Part, int Semitones)> playOrder = [];

    /// <summary>The instrument to which the next lines of the file belong, until the first part begins.</summary>
    Instrument? currentInstrument;

    /// <summary>The part to which the next lines of the file belong.</summary>
    MusicPart? currentPart;

    float beatsPerMinute = 120;

    /// <summary>Relative to full scale.</summary>
    float loudnessDecibels = -14;

    /// <summary>Delay of every second sixteenth, as a share of a sixteenth.</summary>
    float swingShare;

    /// <summary>Delay of the echo in sixteenths.</summary>
    float echoSteps = 3;

    /// <summary>How loud each repeat of the echo is, as a share of the one before.</summary>
    float echoFeedback = 0.35f;
    float reverbSeconds = 2.2f;
    bool isPlayedOnce;

    public string Text => string.Join('\n', lines);

    public bool IsMusic => true;

    /// <summary>Length of a sixteenth, which is a quarter of a beat.</summary>
    float StepSeconds => 60 / beatsPerMinute / 4;

    float SecondsWithoutTail => playOrder.Sum(static p => p.Part.StepCount) * StepSeconds;

    public float Seconds => isPlayedOnce ? SecondsWithoutTail + AudibleTailSeconds : SecondsWithoutTail;

    /// <summary>Takes over the instruments of another piece. Later lines may replace them.</summary>
    public void CopyInstruments(MusicRecipe other)
    {
        lines.Add(other.Text);
        foreach ((string key, Instrument copied) in other.instruments)
            instruments[key] = copied;
    }

    /// <summary>Reads the next line of the file.</summary>
    public void Read(string[] words, SoundLineReader reader)
    {
        lines.Add(string.Join(' ', words));
        switch (words[0])
        {
            case "tempo":
                ReadNumber(ref beatsPerMinute);
                break;
            case "level":
                ReadNumber(ref loudnessDecibels);
                break;
            case "swing":
                ReadNumber(ref swingShare);
                break;
            case "reverb":
                ReadNumber(ref reverbSeconds);
                break;
            case "echo":
                if (reader.TryReadNumbers(words, 2, out float[] stepsAndFeedback))
                {
                    echoSteps = stepsAndFeedback[0];
                    echoFeedback = stepsAndFeedback[1];
                }
                break;
            case "once":
                isPlayedOnce = true;
                break;
            case "instrument" when words.Length > 1:
                currentInstrument = new Instrument(words[1]);
                instruments[currentInstrument.Name] = currentInstrument;
                currentInstrument.Read(words, reader);
                break;
            case "part" when words.Length == 2:
                currentPart = new MusicPart(words[1]);
                parts[currentPart.Name] = currentPart;
                break;
            case "play":
                ReadOrder(words, reader);
                break;
            default:
                if (currentPart != null)
                    ReadPartLine(currentPart, words, reader);
                else
                    ReadLayer(words, reader);
                break;
        }

        void ReadNumber(ref float value)
        {
            if (reader.TryReadNumbers(words, 1, out float[] numbers))
                value = numbers[0];
        }
    }

    /// <summary>Reads a line of a part: its chords, or what one instrument does in it.</summary>
    void ReadPartLine(MusicPart part, string[] words, SoundLineReader reader)
    {
        switch (words[0])
        {
            case "chords":
                part.ReadChords(words, reader);
                break;
            case "sweep":
                part.ReadGlide(part.FilterSweeps, words, reader);
                break;
            case "fade":
                part.ReadGlide(part.VolumeFades, words, reader);
                break;
            default:
                if (instruments.TryGetValue(words[0], out Instrument? instrument))
                    part.ReadRow(instrument, words, reader);
                else
                    reader.ReportError($"there is no instrument \"{words[0]}\"");
                break;
        }
    }

    /// <summary>Reads a layer of the current instrument.</summary>
    void ReadLayer(string[] words, SoundLineReader reader)
    {
        if (currentInstrument != null && reader.ReadLayer(words) is { } layer)
            currentInstrument.Layers.Add(layer);
        else
            reader.ReportError(
                $"unknown word \"{words[0]}\"; expected tempo, instrument, a wave ({string.Join(", ", SoundLayerKeywords.Waveforms.Keys)}) or part"
            );
    }

    /// <summary>Reads "play PART PART+SEMITONES …".</summary>
    void ReadOrder(string[] words, SoundLineReader reader)
    {
        foreach (string word in words.Skip(1))
        {
            string[] nameAndSemitones = word.Split('+');
            string partName = nameAndSemitones[0];
            int semitones = 0;
            bool isValid =
                nameAndSemitones.Length == 1
                || (nameAndSemitones.Length == 2 && int.TryParse(nameAndSemitones[1], out semitones));
            if (!parts.TryGetValue(partName, out MusicPart? next))
                reader.ReportError($"there is no part \"{partName}\"");
            else if (!isValid)
                reader.ReportError(
                    $"\"{word}\" is not a part; write {partName}, or {partName}+2 for two semitones higher"
                );
            else
                playOrder.Add((next, semitones));
        }
    }
}
