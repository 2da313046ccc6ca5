namespace Vantorix.Engine;

/// <summary>Layers that one row of a piece plays together, and their settings in the mix.</summary>
sealed class Instrument(string name)
{
    public readonly string Name = name;
    public readonly List<SoundLayer> Layers = [];

    public readonly Dictionary<string, float> Settings = new()
    {
        ["gain"] = 1,
        // Where chord tones are counted from.
        ["octave"] = 3,
        // How far each beat of the kick lowers the volume.
        ["duck"] = 0,
        // How much of its sound is sent to the echo and to the reverb.
        ["echo"] = 0,
        ["reverb"] = 0,
    };

    public float Gain => Settings["gain"];
    public int Octave => (int)Settings["octave"];

    /// <summary>Reads the settings of a line "instrument NAME SETTING VALUE SETTING VALUE …".</summary>
    public void Read(string[] words, SoundLineReader reader)
    {
        const int FirstSetting = 2;
        for (int i = FirstSetting; i < words.Length; i += 2)
        {
            string setting = words[i];
            if (!Settings.ContainsKey(setting))
                reader.ReportError($"unknown word \"{setting}\"; expected one of {string.Join(", ", Settings.Keys)}");
            else if (i + 1 == words.Length || !Numbers.TryParse(words[i + 1], out float value))
                reader.ReportError($"\"{setting}\" needs a number");
            else
                Settings[setting] = value;
        }
    }

    /// <summary>
    /// Renders one note. The seed of its noise depends only on the note, so that it always sounds the same.
    /// </summary>
    public StereoBuffer RenderNote(int note, float heldSeconds)
    {
        StereoBuffer sound = new(StereoBuffer.SecondsToFrames(Layers.Max(l => l.GetSecondsUntilSilence(heldSeconds))));
        uint seed = (uint)note * 97;
        foreach (SoundLayer layer in Layers)
        {
            seed++;
            sound.Add(SoundLayerRenderer.Render(layer, MusicNotes.GetFrequency(note), heldSeconds, seed));
        }
        return sound;
    }
}
