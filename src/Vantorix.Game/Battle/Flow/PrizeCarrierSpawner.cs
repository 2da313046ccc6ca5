using System.Collections;

namespace Vantorix.Game;

/// <summary>Occasionally sends an enemy with a prize across the screen.</summary>
public sealed class PrizeCarrierSpawner : Component
{
    const int FirstLevel = 30;

    /// <summary>Once a player has met more prize carriers in a day, no others come.</summary>
    const int MaxCollected = 6;
    const int SpawnPercent = 5;

    protected override void Start()
    {
        BattleManager battle = BattleManager.Instance;
        bool isLateCampaign = battle.GetGameMode() == GamePlayMode.Campaign && BattleManager.PlayedLevel >= FirstLevel;
        if (battle.IsEndless || battle.IsTournament || isLateCampaign)
            StartRoutine(SpawnNowAndThen());
    }

    IEnumerator SpawnNowAndThen()
    {
        while (true)
        {
            if (BattleManager.State == BattleManager.BattleState.ShipLost)
                yield return null;
            if (EventCounters.GetLuckyItemsToday() > MaxCollected)
                yield break;
            yield return Wait.Seconds(GameRandom.Range(50, 200));
            if (BattleScreen.Instance.Shows(screen => screen.RevivePanel))
                continue;
            if (GameRandom.Range(0, 100) >= SpawnPercent || !Templates.Exists("Enemies/Lucky"))
                continue;
            Pools.Spawn("Enemies/Lucky", Transform.Position, Transform.Rotation);
            EventCounters.AddLuckyItemsToday(1);
        }
    }
}
