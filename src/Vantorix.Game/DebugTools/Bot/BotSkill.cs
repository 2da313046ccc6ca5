namespace Vantorix.Game;

/// <summary>
/// How human the bot's eyes are: how many dangers it minds at once, how many seconds late it learns of them, how often
/// and how long it looks elsewhere, and whether it goes for every pickup, whatever is in the way.
/// </summary>
public sealed record BotSkill(string Name, int Sees, float Late, float LooksAwayEvery, float LooksAwayFor, bool IsGreedy)
{
    public static readonly BotSkill
        Perfect = new("perfect", int.MaxValue, 0, 0, 0, false),
        Careful = new("careful", 8, 0.08f, 5, 0.35f, false),
        Mediocre = new("mediocre", 5, 0.12f, 2.5f, 0.5f, false),
        Greedy = new("greedy", 6, 0.1f, 4, 0.4f, true);

    public static readonly BotSkill[] All = [Perfect, Careful, Mediocre, Greedy];

    public static BotSkill Find(string name) => Array.Find(All, skill => skill.Name == name)
        ?? throw new ArgumentException($"there is no bot \"{name}\", only {string.Join(", ", All.Select(static skill => skill.Name))}");
}
