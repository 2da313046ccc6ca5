using System.Collections;

namespace Vantorix.Game;

/// <summary>Ends the fight against the world boss after ten minutes. Until then, the boss keeps roaring.</summary>
sealed class WorldBossClock : Component
{
    const int TimeLimit = 600;
    const float RoarInterval = 5;

    protected override void OnEnable() => StartRoutine(Roar());

    protected override void Update()
    {
        BattleManager battle = BattleManager.Instance;
        if (BattleManager.State == BattleState.Playing && battle.SecondsPlayed >= TimeLimit && !battle.IsWon)
            battle.FlyOffAfterTimeout();
    }

    static IEnumerator Roar()
    {
        while (true)
        {
            yield return Wait.Seconds(RoarInterval);
            SoundManager.Instance.PlayEffect("boss-roar");
        }
    }
}
