using System.Collections;

namespace Vantorix.Game;

/// <summary>Occasionally sends an enemy with a prize across the screen.</summary>
public sealed class PrizeCarrierSpawner : Component
{
    const int FirstLevel = 30;
    const int MaxCollected = 6;
    const int SpawnPercent = 5;

    public int SpawnRoll;
    public int SecondsToNextTry;

    protected override void Start()
    {
        BattleManager battle = BattleManager.Instance;
        if (
            battle.IsEndless
            || battle.IsTournament
            || (battle.GetGameMode() == GamePlayMode.Campaign && BattleManager.PlayedLevel >= FirstLevel)
        )
            StartRoutine(SpawnNowAndThen());
    }

    IEnumerator SpawnNowAndThen()
    {
        while (true)
        {
            if (BattleManager.State == BattleManager.BattleState.ShipLost)
                yield return null;
            if (PlayerState.GetLuckyItemsToday() > MaxCollected)
                yield break;
            SecondsToNextTry = GameRandom.Range(50, 200);
            yield return Wait.Seconds(SecondsToNextTry);
            if (BattleScreen.Instance.Shows(screen => screen.RevivePanel))
                continue;
            SpawnRoll = GameRandom.Range(0, 100);
            if (SpawnRoll >= SpawnPercent || !Templates.Exists("EnemyLucky"))
                continue;
            Pools.Spawn("EnemyLucky", Transform.Position, Transform.Rotation);
            PlayerState.AddLuckyItemsToday(1);
        }
    }
}
