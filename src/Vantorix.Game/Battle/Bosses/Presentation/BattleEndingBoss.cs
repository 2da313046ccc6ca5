using System.Collections;

namespace Vantorix.Game;

/// <summary>Ends a boss battle when the last of its bosses disappears.</summary>
public class BattleEndingBoss : Component
{
    public static readonly List<BattleEndingBoss> ActiveBosses = [];

    static BattleEndingBoss() => World.OnSceneEnd(ActiveBosses.Clear);

    protected override void OnEnable()
    {
        ActiveBosses.AddDistinct(this);
        if (BattleManager.Instance is { Mode.IsWorldBoss: true })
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

    protected override void OnDisable()
    {
        if (BattleManager.Instance is not { } battle)
            return;
        bool endsWithBosses =
            battle.Mode.IsBossCampaign
            || battle.Mode.IsWorldBoss
            || battle.Mode.IsClanBoss
            || (battle.Mode.IsBossRush && IsRushWon(battle));
        if (!endsWithBosses)
            return;
        ActiveBosses.Remove(this);
        if (World.IsQuitting || Scenes.IsUnloading)
            return;
        if (ActiveBosses.Exists(static boss => boss.Exists() && boss.IsActiveAndEnabled))
            return;
        DeveloperLog.Log(LogChannel.None, "The last boss is gone");
        battle.OnFieldCleared();
    }

    /// <summary>
    /// Whether the boss rush is won. A large boss can disappear without having died, so its death must have been
    /// recorded. A mini-boss cannot, so it is enough that it has appeared.
    /// </summary>
    static bool IsRushWon(BattleManager battle)
    {
        if (battle.Boss.HasDied)
            return true;
        return BossRushState.Boss.Kind == BossKind.MiniBoss && BossRushTimer.Instance is { HasMetBoss: true };
    }
}
