using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Occasionally sends an enemy with a prize across the screen. There is a small chance of it every few minutes.
/// </summary>
public sealed class PrizeCarrierSpawner : Component
{
    const int FirstLevel = 30;

    /// <summary>A player who has met more prize carriers than this today meets no more of them.</summary>
    const int MaxMetPerDay = 6;
    const int SpawnPercent = 5;
    const int MinSecondsBetweenRolls = 50;
    const int MaxSecondsBetweenRolls = 200;

    protected override void Start()
    {
        BattleMode mode = BattleManager.Instance.Mode;
        if (mode.IsEndless || mode.CampaignLevel >= FirstLevel)
            StartRoutine(SpawnNowAndThen());
    }

    IEnumerator SpawnNowAndThen()
    {
        while (true)
        {
            if (BattleManager.State == BattleState.ShipLost)
                yield return null;
            if (EventCounters.GetLuckyItemsToday() > MaxMetPerDay)
                yield break;
            yield return Wait.Seconds(GameRandom.Range(MinSecondsBetweenRolls, MaxSecondsBetweenRolls));
            if (BattleScreen.Instance.Shows(screen => screen.RevivePanel))
                continue;
            if (GameRandom.Range(0, 100) >= SpawnPercent || !Templates.Exists("Enemies/Lucky"))
                continue;
            Pools.Spawn("Enemies/Lucky", Transform.Position, Transform.Rotation);
            EventCounters.AddLuckyItemsToday(1);
        }
    }
}
