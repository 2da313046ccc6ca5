namespace Vantorix.Game;

/// <summary>
/// Accompanies the bot in one battle: takes the revives that are offered and reports the result. In headless mode, the process then exits.
/// </summary>
public sealed class BotRun : Component
{
    const float Longest = 15 * 60, BeforeRevive = 1;

    /// <summary>Whether the battle is part of a longer session. If so, its result is not reported and the process continues.</summary>
    public bool goesOn;

    /// <summary>Whether the bot pays for revives like a player. Without enough money, it loses the battle.</summary>
    public bool paysForLives;

    /// <summary>Number of revives after which the bot gives up.</summary>
    public int lives = int.MaxValue;

    double begun, offered;

    public int Deaths { get; private set; }

    /// <summary>"won", "lost" or "stuck". Null while the battle is running.</summary>
    public string? Result { get; private set; }

    public string Summary
    {
        get
        {
            TimeSpan time = TimeSpan.FromSeconds(GameManager.Instance.timebonus);
            return $"Level {GameManager.levelScene} {Result}: {Passed}{time:m\\:ss}, {Deaths} deaths";
        }
    }

    /// <summary>The number of waves passed. Empty for battles that consist only of a boss.</summary>
    string Passed
    {
        get
        {
            if (!LevelManager.instanceExists)
                return "";
            LevelManager waves = LevelManager.Instance;
            return $"{(Result == "won" ? waves.waveLength : Math.Max(0, waves.countWave - 1))} of {waves.waveLength} waves, ";
        }
    }

    protected override void Wake() => begun = Time.Now;

    protected override void Update()
    {
        if (Result != null)
            return;
        if (UIGameplay.instance is { isShowSaveMe: true } screen)
            Revive(screen);
        else if (GameManager.state == GameManager.State.Win)
            End("won");
        else if (GameManager.Instance.isGameEnded)
            End("lost");
        else if (Time.Now - begun > Longest)
            End("stuck");
    }

    void Revive(UIGameplay screen)
    {
        if (offered == 0)
        {
            Deaths++;
            offered = Time.Now;
        }
        if (Time.Now - offered < BeforeRevive)
            return;
        offered = 0;
        if (Deaths > lives)
            UISaveMe.instance!.ClickSkip();
        else if (!paysForLives || ReviveOffers.Find() is var offers && offers.Exists(static offer => offer.IsFree || offer.IsVideo))
            screen.ClickReviveFree();
        else if (offers.Find(static offer => Purchase.Affords(offer.Price)) is { } offer)
            screen.TakeRevive(offer);
        else
            UISaveMe.instance!.ClickSkip();
    }

    void End(string how)
    {
        Result = how;
        if (how == "lost")
            Deaths++;
        if (goesOn)
            return;
        Console.WriteLine(Summary);
        if (!World.Headless)
            return;
        GameStart.HasFailed = how != "won";
        World.Quit();
    }
}
