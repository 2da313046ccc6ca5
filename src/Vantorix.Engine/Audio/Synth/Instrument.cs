namespace Vantorix.Engine;

/// <summary>Layers that one row of a piece plays together, and their settings in the mix.</summary>
sealed class Instrument(string name)
{
    public readonly string Name = name;
    public readonly List<Layer> Layers = [];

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

    public void Read(string[] words, SoundText text)
    {
        for (int at = 2; at < words.Length; at += 2)
        {
            if (!Settings.ContainsKey(words[at]))
                text.Error($"unknown word \"{words[at]}\"; expected one of {string.Join(", ", Settings.Keys)}");
            else if (at + 1 == words.Length || !Numbers.TryParse(words[at + 1], out float value))
                text.Error($"\"{words[at]}\" needs a number");
            else
                Settings[words[at]] = value;
        }
    }

    public StereoBuffer Play(int note, float gate)
    {
        StereoBuffer sound = new(StereoBuffer.FramesIn(Layers.Max(l => l.Length(gate))));
        uint seed = (uint)note * 97;
        foreach (Layer layer in Layers)
            sound.Add(Tone.Render(layer, Notes.Frequency(note), gate, ++seed), 0, 1);
        return sound;
    }
}
