namespace Vantorix.Game;

/// <summary>How a battle of the bot has ended.</summary>
public enum BotRunResult
{
    Won,
    Lost,

    /// <summary>The battle was not decided within the time limit.</summary>
    Stuck,
}

/// <summary>
/// Accompanies the bot in one battle: takes the revives that are offered and reports the result. In headless mode, the
/// process then exits.
/// </summary>
public sealed class BotRun : Component
{
    const float MaxSeconds = 15 * 60;
    const float ReviveDelaySeconds = 1;

    /// <summary>
    /// Whether the battle is part of a longer session. If so, its result is not reported and the process continues.
    /// </summary>
    public bool IsPartOfSession;

    /// <summary>Whether the bot pays for revives like a player. Without enough money, it loses the battle.</summary>
    public bool ShouldPayForRevives;

    /// <summary>Number of revives after which the bot gives up.</summary>
    public int MaxRevives = int.MaxValue;

    double startTime;

    /// <summary>When the revive for the current death was offered. 0 if there was no offer.</summary>
    double reviveOfferTime;

    public int DeathCount { get; private set; }

    /// <summary>Null while the battle is running.</summary>
    public BotRunResult? Result { get; private set; }

    public string Summary
    {
        get
        {
            TimeSpan time = TimeSpan.FromSeconds(BattleManager.Instance.SecondsPlayed);
            string result = $"{Result}".ToLowerInvariant();
            return $"Level {CurrentBattle.Level} {result}: {WavesText}{time:m\\:ss}, {DeathCount} deaths";
        }
    }

    /// <summary>The number of waves passed. Empty for battles that consist only of a boss.</summary>
    string WavesText
    {
        get
        {
            if (!LevelManager.HasInstance)
                return "";
            LevelManager waves = LevelManager.Instance;
            int passed = Result == BotRunResult.Won ? waves.WaveCount : Math.Max(0, waves.WaveNumber - 1);
            return $"{passed} of {waves.WaveCount} waves, ";
        }
    }

    protected override void Wake() => startTime = Time.Now;

    protected override void Update()
    {
        if (Result != null)
            return;
        if (BattleScreen.Instance is { ReviveDialog.IsOpen: true } screen)
            AnswerReviveOffer(screen);
        else if (BattleManager.State == BattleState.Survived)
            Finish(BotRunResult.Won);
        else if (BattleManager.Instance.IsLossSettled)
            Finish(BotRunResult.Lost);
        else if (Time.Now - startTime > MaxSeconds)
            Finish(BotRunResult.Stuck);
    }

    void AnswerReviveOffer(BattleScreen screen)
    {
        if (reviveOfferTime == 0)
        {
            DeathCount++;
            reviveOfferTime = Time.Now;
        }
        if (Time.Now - reviveOfferTime < ReviveDelaySeconds)
            return;
        if (DeathCount > MaxRevives)
            ReviveOfferPanel.Instance!.ClickSkip();
        else if (ShouldPayForRevives)
            BuyRevive(screen);
        else
            screen.ReviveDialog.AcceptFree();
        if (!PlayerShip.Instance.IsDead)
            reviveOfferTime = 0;
    }

    static void BuyRevive(BattleScreen screen)
    {
        List<ReviveOffer> offers = ReviveOffers.CreateOffers();
        if (offers.Exists(static offer => offer.CostsNothing))
            screen.ReviveDialog.AcceptFree();
        else if (offers.Find(static offer => Purchase.CanAfford(offer.Price)) is { } affordableOffer)
            screen.ReviveDialog.Accept(affordableOffer);
        else
            ReviveOfferPanel.Instance!.ClickSkip();
    }

    void Finish(BotRunResult result)
    {
        Result = result;
        bool isLastDeathCounted = reviveOfferTime > 0;
        if (result == BotRunResult.Lost && !isLastDeathCounted)
            DeathCount++;
        if (IsPartOfSession)
            return;
        Console.WriteLine(Summary);
        if (!World.IsHeadless)
            return;
        GameStart.HasFailed = result != BotRunResult.Won;
        World.Quit();
    }
}
