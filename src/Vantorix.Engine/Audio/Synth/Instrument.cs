namespace Vantorix.Engine;

/// <summary>Layers that one row of a piece plays together, and their settings in the mix.</summary>
sealed class Instrument(string name)
{
    public readonly string Name = name;
    public readonly List<SoundLayer> Layers = [];

    /// <summary>
    /// Octave: where chord tones are counted from. Duck: how far each beat of the kick lowers the volume. Echo, reverb:
    /// how much is sent to these effects.
    /// </summary>
    public readonly Dictionary<string, float> Settings = new()
    {
        ["gain"] = 1,
        ["octave"] = 3,
        ["duck"] = 0,
        ["echo"] = 0,
        ["reverb"] = 0,
    };

    public float Gain => Settings["gain"];
    public int Octave => (int)Settings["octave"];

    public void Read(string[] words, SoundLineReader text)
    {
        for (int i = 2; i < words.Length; i += 2)
        {
            if (!Settings.ContainsKey(words[i]))
                text.Error($"unknown word \"{words[i]}\"; expected one of {string.Join(", ", Settings.Keys)}");
            else if (i + 1 == words.Length || !Numbers.TryParse(words[i + 1], out float value))
                text.Error($"\"{words[i]}\" needs a number");
            else
                Settings[words[i]] = value;
        }
    }

    public StereoBuffer RenderNote(int note, float gate)
    {
        StereoBuffer sound = new(StereoBuffer.FramesIn(Layers.Max(l => l.SecondsUntilSilence(gate))));
        uint seed = (uint)note * 97;
        foreach (SoundLayer layer in Layers)
            sound.Add(SoundLayerRenderer.Render(layer, MusicNotes.Frequency(note), gate, ++seed), 0, 1);
        return sound;
    }
}
