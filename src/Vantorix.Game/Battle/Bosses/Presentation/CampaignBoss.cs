using System.Collections;

namespace Vantorix.Game;

/// <summary>Ends a boss battle when the last of its bosses disappears.</summary>
public class CampaignBoss : Component
{
    public static readonly List<CampaignBoss> ActiveBosses = [];

    static CampaignBoss() => World.OnSceneEnd(ActiveBosses.Clear);

    protected override void OnEnable()
    {
        ActiveBosses.AddDistinct(this);
        if (BattleManager.Instance is { IsWorldBoss: true })
            StartRoutine(Roar());
    }

    static IEnumerator Roar()
    {
        while (true)
        {
            yield return Wait.Seconds(5);
            SoundManager.Instance.PlayEffect("boss-roar");
        }
    }

    /// <summary>
    /// Whether the boss rush is won. A large boss may disappear without having died, but a mini-boss that has appeared
    /// never does.
    /// </summary>
    static bool IsRushWon(BattleManager battle) =>
        battle.HasRushBossDied
        || RushState.BossKind == BossRushType.MiniBoss && BossRushTimer.Instance is { HasMetBoss: true };

    protected override void OnDisable()
    {
        if (BattleManager.Instance is not { } battle)
            return;
        bool endsWithBosses = battle.IsBossCampaign || battle.IsWorldBoss || battle.IsClanBoss;
        if (!endsWithBosses && !(battle.IsBossRush && IsRushWon(battle)))
            return;
        ActiveBosses.Remove(this);
        if (World.IsQuitting || Scenes.IsUnloading)
            return;
        if (ActiveBosses.Exists(static boss => boss.IsAlive() && boss.IsActiveAndEnabled))
            return;
        DeveloperLog.Log("bosses", "---WaitWin");
        battle.OnFieldCleared();
    }
}
