using System.Numerics;

namespace Vantorix.Game;

// What the ship tells the battle.
public partial class GameManager
{
    [Unbuilt("expert items")]
    public static void ExpertItem_OnConditionTriggered(ExpertItem_ConditionId trigger, bool forced, Enemy? enemy) { }

    [Unbuilt("expert items")]
    public static ExpertItemHUDSlot? GetExpertItemSlot(ExpertItemId id) => null;

    /// <summary>Applies the equipped expert items anew.</summary>
    [Unbuilt("expert items")]
    public void OnShipSwitched() { }

    [Unbuilt("expert items")]
    public void PlayEIPopUpEffect(Vector2 pos, ExpertItemId id, float scale, Sprite? icon) { }

    [Unbuilt("expert items")]
    public void OnLevelWaveChanged(int waveIndex) { }

    [Unbuilt("expert items")]
    public void ReportExpertItemUsage() { }

    [Unbuilt("tournament reports")]
    public void SendEndGameTournament() { }

    /// <summary>All enemies nearly stand still.</summary>
    public void SuperSlowAll(float duration)
    {
        foreach (Enemy enemy in aliveEnemies)
        {
            if (enemy.eFly.IsAlive())
                enemy.ApplySlowed(duration, 0.05f);
        }
    }

    [Unbuilt("online survival")]
    public void ShowLoseSurvival(bool isDisconectOrPing) { }
}
