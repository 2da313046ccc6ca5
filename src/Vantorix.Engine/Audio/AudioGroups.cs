namespace Vantorix.Engine;

/// <summary>The groups of sounds, each with its own volume.</summary>
static class AudioGroups
{
    // The numbers of the groups that always exist.
    public const int Effects = 0;
    public const int Music = 1;
    public const int Interface = 2;

    const float SilentDecibels = -80;

    /// <summary>
    /// The names of the groups in the order of their numbers. New ones are added when they are first used.
    /// </summary>
    static readonly List<string> Names = ["SFX", "BGM", "UI"];

    /// <summary>The volume of each group, as a factor. There is room for eight groups.</summary>
    public static readonly float[] Gains = [1, 1, 1, 1, 1, 1, 1, 1];

    /// <summary>Returns the number of a group. If there are too many, a new one counts as effects.</summary>
    public static int IndexOf(string name)
    {
        int index = Names.IndexOf(name);
        if (index >= 0)
            return index;
        if (Names.Count == Gains.Length)
            return Effects;
        Names.Add(name);
        return Names.Count - 1;
    }

    public static void SetVolume(string name, float decibels) =>
        Gains[IndexOf(name)] = decibels <= SilentDecibels ? 0 : MathF.Pow(10, decibels / 20);

    public static void Reset() => Array.Fill(Gains, 1);
}
