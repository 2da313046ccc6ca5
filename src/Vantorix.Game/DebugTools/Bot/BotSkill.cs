namespace Vantorix.Game;

/// <summary>Limits the bot's perception to a human level.</summary>
/// <param name="MaxNoticedDangers">Number of dangers that it notices at once.</param>
/// <param name="NoticeDelaySeconds">Seconds until it notices a danger.</param>
/// <param name="SecondsBetweenLookingAway">Average seconds until it looks away again. 0 if it never does.</param>
/// <param name="LookAwaySeconds">Seconds for which it looks away.</param>
/// <param name="IsGreedy">Whether it goes for every pickup regardless of danger.</param>
public sealed record BotSkill(
    string Name,
    int MaxNoticedDangers,
    float NoticeDelaySeconds,
    float SecondsBetweenLookingAway,
    float LookAwaySeconds,
    bool IsGreedy
)
{
    public static readonly BotSkill Perfect = new("perfect", int.MaxValue, 0, 0, 0, false);
    public static readonly BotSkill Careful = new("careful", 8, 0.08f, 5, 0.35f, false);
    public static readonly BotSkill Mediocre = new("mediocre", 5, 0.12f, 2.5f, 0.5f, false);
    public static readonly BotSkill Greedy = new("greedy", 6, 0.1f, 4, 0.4f, true);

    public static readonly BotSkill[] All = [Perfect, Careful, Mediocre, Greedy];

    public static BotSkill FindByName(string name) =>
        Array.Find(All, skill => skill.Name == name)
        ?? throw new ArgumentException(
            $"Unknown bot \"{name}\". Choose one of: {string.Join(", ", All.Select(static skill => skill.Name))}"
        );
}
