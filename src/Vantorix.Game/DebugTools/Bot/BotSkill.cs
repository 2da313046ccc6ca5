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
    public static readonly BotSkill Perfect = new(
        "perfect",
        MaxNoticedDangers: int.MaxValue,
        NoticeDelaySeconds: 0,
        SecondsBetweenLookingAway: 0,
        LookAwaySeconds: 0,
        IsGreedy: false
    );

    public static readonly BotSkill Careful = new(
        "careful",
        MaxNoticedDangers: 8,
        NoticeDelaySeconds: 0.08f,
        SecondsBetweenLookingAway: 5,
        LookAwaySeconds: 0.35f,
        IsGreedy: false
    );

    public static readonly BotSkill Mediocre = new(
        "mediocre",
        MaxNoticedDangers: 5,
        NoticeDelaySeconds: 0.12f,
        SecondsBetweenLookingAway: 2.5f,
        LookAwaySeconds: 0.5f,
        IsGreedy: false
    );

    public static readonly BotSkill Greedy = new(
        "greedy",
        MaxNoticedDangers: 6,
        NoticeDelaySeconds: 0.1f,
        SecondsBetweenLookingAway: 4,
        LookAwaySeconds: 0.4f,
        IsGreedy: true
    );

    public static readonly BotSkill[] All = [Perfect, Careful, Mediocre, Greedy];

    public static BotSkill FindByName(string name) =>
        Array.Find(All, skill => skill.Name == name)
        ?? throw new ArgumentException(
            $"Unknown bot \"{name}\". Choose one of: {string.Join(", ", All.Select(static skill => skill.Name))}"
        );
}
