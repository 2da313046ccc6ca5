namespace Vantorix.Game;

/// <summary>
/// Accompanies the bot in one battle: takes the revives that are offered and reports the result. In headless mode, the
/// process then exits.
/// </summary>
public sealed class BotRun : Component
{
    const float MaxSeconds = 15 * 60;
    const float ReviveDelay = 1;

    /// <summary>
    /// Whether the battle is part of a longer session. If so, its result is not reported and the process continues.
    /// </summary>
    public bool isPartOfSession;

    /// <summary>Whether the bot pays for revives like a player. Without enough money, it loses the battle.</summary>
    public bool paysForRevives;

    /// <summary>Number of revives after which the bot gives up.</summary>
    public int maxRevives = int.MaxValue;

    double startTime;
    double offerTime;

    public int Deaths { get; private set; }

    /// <summary>"won", "lost" or "stuck". Null while the battle is running.</summary>
    public string? Result { get; private set; }

    public string Summary
    {
        get
        {
            TimeSpan time = TimeSpan.FromSeconds(GameManager.Instance.timebonus);
            return $"Level {GameManager.levelScene} {Result}: {WavesText}{time:m\\:ss}, {Deaths} deaths";
        }
    }

    /// <summary>The number of waves passed. Empty for battles that consist only of a boss.</summary>
    string WavesText
    {
        get
        {
            if (!LevelManager.instanceExists)
                return "";
            LevelManager waves = LevelManager.Instance;
            int passed = Result == "won" ? waves.waveLength : Math.Max(0, waves.countWave - 1);
            return $"{passed} of {waves.waveLength} waves, ";
        }
    }

    protected override void Wake() => startTime = Time.Now;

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
        else if (Time.Now - startTime > MaxSeconds)
            End("stuck");
    }

    void Revive(UIGameplay screen)
    {
        if (offerTime == 0)
        {
            Deaths++;
            offerTime = Time.Now;
        }
        if (Time.Now - offerTime < ReviveDelay)
            return;
        offerTime = 0;
        if (Deaths > maxRevives)
            UISaveMe.instance!.ClickSkip();
        else if (paysForRevives)
            BuyRevive(screen);
        else
            screen.ClickReviveFree();
    }

    static void BuyRevive(UIGameplay screen)
    {
        List<ReviveOffer> offers = ReviveOffers.Find();
        if (offers.Exists(static offer => offer.IsFree || offer.IsVideo))
            screen.ClickReviveFree();
        else if (offers.Find(static offer => Purchase.CanAfford(offer.Price)) is { } affordable)
            screen.AcceptRevive(affordable);
        else
            UISaveMe.instance!.ClickSkip();
    }

    void End(string result)
    {
        Result = result;
        if (result == "lost")
            Deaths++;
        if (isPartOfSession)
            return;
        Console.WriteLine(Summary);
        if (!World.Headless)
            return;
        GameStart.HasFailed = result != "won";
        World.Quit();
    }
}
